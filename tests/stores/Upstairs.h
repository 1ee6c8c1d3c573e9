#pragma once

#include "core/net/Listener.h"
#include "core/net/Request.h"
#include "core/net/SocketClient.h"
#include "tests/TestFolder.h"

#include <gtest/gtest.h>
#include <string>
#include <vector>

// Stands in for all that lives above the stores, and writes down what was asked there: "toast 装备不存在",
// "box 标题|文字", "backToLogin".
namespace upstairs {

extern std::vector<std::string> asked;

// Presses the button of the box that is open.
void press();

bool isWheelTurning(); // the player waits for an answer

}

// Writes down what stores say: const auto opened = make<Said<BoxOpened>>(); … opened->all.
template <class News>
struct Said : Object, Listener<Said<News>> {
    Said()
    {
        this->template on<News>([this](const News& news) { all.push_back(news); });
    }
    std::vector<News> all;
};

// A game without a picture: each test starts with no stores, no connection and nothing asked.
class StoreTest : public testing::Test
{
protected:
    TestFolder folder;

    StoreTest();
    ~StoreTest() override;

    static void frame();

    // What the server says, handled by all who listen.
    static void hear(const Request& reply);

    // 20,000 of these messages, none of which makes sense.
    static void hearNonsense(const MessageIds& messages);
};

// With the game's own tables and texts.
class TablesTest : public StoreTest
{
protected:
    TablesTest();
    ~TablesTest() override;
};
