/*
 * Finds the message ids that some store accepts, sends nonsense to each of them, and then checks
 * that an ordinary packet is still understood.
 */
#include "Upstairs.h"
#include "core/Store.h"

// Every store, with the game's own tables.
class Nonsense : public TablesTest
{
protected:
    Nonsense() { buildStores(); }
};

TEST_F(Nonsense, HarmsNoStore)
{
    MessageIds heard{};
    for (int id = 10000; id < 15000; ++id)
        if (SocketClient::getInstance()->receive(Request(uint16_t(id)).frame())) heard.push_back(id);
    // Guards against a run in which hardly any store listens and the test would pass without
    // testing.
    ASSERT_GT(heard.size(), 50u);
    hearNonsense(heard);

    hear(Request(10014).u32(1700000000));
    EXPECT_EQ(SocketClient::getInstance()->getServerTime(), 1700000000u);
}
