#pragma once

#include "localserver/Connection.h"
#include "localserver/Game.h"

namespace localserver {

// A client in the game: its frames are answered from the scripts of the lord it plays.
class GameConnection : public Connection, private Caller
{
public:
    GameConnection(Socket socket, const Clock& clock, Game& game, Diary& diary, Player& player);

    void run(const Step& step, std::string_view request = {}, const std::string& name = {});
    double wakeAt() const override;
    bool isBehind() const; // it owes an answer that has to wait
    Player& player() const { return *m_player; }

private:
    struct Question {
        double at; // when it is answered
        uint16_t message;
        std::string payload;
    };

    void received(std::string& bytes) override;
    void tick() override;
    bool isKnown() const override { return m_isKnown || !m_game.refusesStrangers; }
    double distance();
    bool isPutOff(uint16_t message, std::string_view payload);
    void answer(uint16_t message, std::string_view payload);

    int64_t clockTime() const override { return int64_t(m_clock.now()); }
    void pass(int64_t seconds) override;
    void clockChanged(double seconds);
    void send(uint16_t message, const std::string& payload) override;
    void later(int64_t seconds, std::function<void()> action) override;
    bool knows(int64_t account, const std::string& ticket) const override;
    Player& enter(int64_t server, int64_t account) override;

    Game& m_game;
    Diary& m_diary;
    Player* m_player;
    bool m_isKnown = false;
    double m_time = 0; // when it was looked after last
    std::deque<Question> m_questions;
    std::mt19937 m_random;
    std::multimap<double, std::function<void()>> m_later;
};

}
