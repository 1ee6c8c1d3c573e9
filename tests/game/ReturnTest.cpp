/*
 * Logs in and out ten times, by turns in two worlds, and checks that the same messages still find
 * a listener and that memory hardly grows. heard() offers the client a bare frame of each number
 * from 10000 to 14999 and keeps those that it takes.
 */
#include "Player.h"

#include "core/GameApplication.h"
#include "core/Request.h"
#include "core/SocketClient.h"
#include "core/SocketHeartBit.h"

#include <malloc.h>
#include <set>

class Returning : public PlayerTest
{
protected:
    // The messages of the server that somebody hears.
    static std::set<int> heard()
    {
        std::set<int> heard;
        for (int id = 10000; id < 15000; ++id)
            if (SocketClient::getInstance()->receive(Request(static_cast<uint16_t>(id)).frame()))
                heard.insert(id);
        return heard;
    }
};

TEST_F(Returning, TenTimesLeavesNoStoreDeafAndNothingBehind)
{
    showLogin();
    std::set<int> heardAtFirst;
    size_t memoryAtFirst = 0;
    for (int time = 1; time <= 10; ++time) {
        logIn(time % 2 ? "赤壁之战" : "官渡之战");
        comeHome();
        pass(1);
        // Rounds 2 and 10 are both even and so lead to the same world, which makes them
        // comparable. What is created only once is already there by the second.
        if (time == 2) {
            heardAtFirst = heard();
            memoryAtFirst = mallinfo2().uordblks;
        }
        if (time == 10) {
            EXPECT_EQ(heard(), heardAtFirst);
            EXPECT_LT(mallinfo2().uordblks, memoryAtFirst + 100'000); // the server remembers all requests
        }
        backToLogin();
    }
}
