#include "localserver/Game.h"
#include "localserver/script/Wire.h"

#include <gtest/gtest.h>

using namespace localserver;

namespace {

struct Line {
    uint16_t message;
    std::string payload;
};

class Campaigns : public testing::Test, public Caller
{
protected:
    int64_t now() const override { return time; }
    void send(uint16_t message, const std::string& payload) override { told.push_back({message, payload}); }
    void later(int64_t, std::function<void()>) override {}
    Player& enter(int64_t, int64_t) override { return *lord; }

    std::string ask(uint16_t message, uint16_t id)
    {
        told.clear();
        const std::string request{char(id >> 8), char(id)};
        Turn turn{*this, lord, request, {}, {}};
        (*lord->scripts.request(message))(turn);
        return told.back().payload;
    }
    int64_t has(const char* name) { return number(lord->lasting.at(name)); }

    int64_t time = 1700000000;
    std::vector<Line> told;
    Clock clock;
    Diary diary;
    Game game{"localserver/players", {}, clock, diary};
    Player* lord = nullptr;
};

}

TEST_F(Campaigns, Simulate)
{
    for (uint16_t first : {1, 2, 3}) {
        for (int account = 0; account < 3; ++account) {
        lord = &game.player("newcomer", 100 * first + account);
        ask(10182, first);
        std::string s="\2\0\0\0\0\0\0\0\1";
        { std::string r("\2\0\0\0\0\0\0\0\1", 9); Turn turn{*this, lord, r, {}, {}}; (*lord->scripts.request(10407))(turn); }
        if (account==2){ std::string r("\3\0\0\0\0\0\0\0\2", 9); Turn turn{*this, lord, r, {}, {}}; (*lord->scripts.request(10407))(turn); }
        printf("first %d:", first);
        int64_t energy = 0;
        for (uint16_t id = 1; id <= 24; ++id) {
            int tries = 0, sweeps = 0, stars=0;
            while (sweeps < 60) { ++tries; lord->lasting["energy"] = int64_t(20); stars = ask(10206, id).back(); energy += 20-has("energy"); if (stars==3) break; 
              if (stars == 4) break;
              if (id > 1 && tries % 3==0) { ++sweeps; time += 86400; lord->lasting["energy"] = int64_t(5); ask(10214, id - 1); energy += 5; }
            }
            printf(" %d:%d/%d*%dL%d", id, tries, sweeps, stars, int(has("level")));
            if (id%8==0) printf(" [%d]",int(energy));
        }
        printf("\n");
        }
    }
}
