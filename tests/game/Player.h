#pragma once

#include "tests/Noon.h"
#include "tests/Screen.h"
#include "tests/TestFolder.h"

#include "engine/nodes/Label.h"

#include <gtest/gtest.h>

std::string texts(Node& node); // all that can be read on it

// A game without a picture, played by somebody who knows only what the screen says. Servers, game and player take
// turns in one thread.
class PlayerTest : public testing::Test
{
protected:
    PlayerTest();
    ~PlayerTest() override;

    // The shortest way to a feature: the lord's hall, when all that the game asks at its start has been answered.
    void startAtHome();

    // Through the window that showLogin() opens, into one of its servers.
    void logIn(const std::string& world);
    void comeHome(); // past the notices
    void connect();  // to the game server alone

    // The server is far from here, or does worse: its answers are late, and nobody waits for them but as players do. Who
    // hasn't got what he wants after a minute goes the same way once more, from the page on which he has begun.
    void moveAway(localserver::Misbehaviour how = localserver::Misbehaviour::Far);
    bool isFar() const { return !server.isPrompt(); }

    void begin(std::function<void()> goThere);

    void pass(float seconds); // after the server's answers, however busy the machine is
    // Waits for a text; fails when it doesn't come.
    Label* see(const std::string& text, Match match = Match::Part);
    bool isShown(const std::string& text, Match match = Match::Part);
    void tap(const std::string& text, Match match = Match::Part);
    void tapIn(const std::string& row, const std::string& button); // the one that is nearest to the text
    void hearOut(const std::string& words);           // of somebody who speaks to him: to their end, and away
    void type(size_t field, const std::string& text); // counted from the first on the screen

    TestFolder folder;
    localserver::Server server{atNoon()};

private:
    void hearBeat();
    void hearAnswers();
    void goOnceMore();
    void tapOnceReached(const std::function<Label*()>& find);

    std::function<void()> m_begin;              // to the page
    std::vector<std::function<Label*()>> m_way; // and what he has tapped since
};
