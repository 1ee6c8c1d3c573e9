#pragma once

#include "tests/Noon.h"
#include "tests/Screen.h"
#include "tests/TestFolder.h"

#include "engine/nodes/Label.h"
#include "player/data/Pages.h"

#include <gtest/gtest.h>

#include <optional>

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

    // The server is far from here, or doesn't answer everything in time (Silent, Tardy).
    void moveAway(localserver::Misbehaviour how = localserver::Misbehaviour::Far);
    bool isFar() const { return !server.isPrompt(); }
    bool isForgetful() const { return m_isForgetful; }

    // To a page of the game. Who gets no answer there stops waiting, and goes the same way from it once more.
    void begin(const Page& page);

    void pass(float seconds); // after the server's answers, however busy the machine is
    // A wait, as he lives it: frame by frame. An answer takes a few, and the server hears nothing but the game.
    void live(float seconds);
    // Waits for a text; fails when it doesn't come.
    Label* see(const std::string& text, Match match = Match::Part);
    bool isShown(const std::string& text, Match match = Match::Part);
    void tap(const std::string& text, Match match = Match::Part);
    void tapIn(const std::string& row, const std::string& button); // the one that is nearest to the text
    void hearOut(const std::string& words);           // of somebody who speaks to him: to their end, and away
    void type(size_t field, const std::string& text); // counted from the first on the screen

    TestFolder folder;
    localserver::Server server{atNoon()};
    std::vector<std::string> complaints; // of the game's log. Neither it nor the server has any at the end

private:
    void hearBeat();
    void hearAnswers();
    void goOnceMore();
    void tapOnceReached(const std::function<Label*()>& find);

    bool m_isForgetful = false;
    std::optional<Page> m_begin;
    std::vector<std::function<Label*()>> m_way; // what he has tapped since
};
