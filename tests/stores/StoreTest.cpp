/*
 * Checks the ground that the stores stand on: how requests become bytes, how replies are read, and
 * in which order stores, listeners and followers hear of a message. Purse and Bank are small
 * stores and Window a small listener; they write what happens to them into one shared list, whose
 * order the tests compare. A message goes to the stores and listeners in the order in which they
 * came, and followers are called once after them. A store gets messages from the moment
 * getInstance first makes it until destroyStores.
 */
#include "core/Store.h"

#include "Upstairs.h"
#include "ui/message/ZR_Message.h"

using upstairs::asked;
using Lines = std::vector<std::string>;

// Outlives the stores and windows, whose destructors and handlers write to it, so the fixture
// empties it before each test.
static std::vector<std::string> happened;

// A small feature: a purse that the server fills, and a window that shows it.
class Purse : public Store<Purse>
{
public:
    // One handler serves both 20 and 21, so either message replaces the coins.
    Purse()
    {
        on({20, 21}, &Purse::sc_coins);
        on(31, &Purse::sc_spend);
    }
    ~Purse() override { happened.push_back("purse gone"); }

    void sc_coins(SerBuffer& reply)
    {
        // The braces matter: they fix the order from left to right, so the value is read before
        // the name. Arguments in a plain call have no such order.
        coins = reply.list(reply.u16(), [](SerBuffer& reply) { return Coin{reply.u8(), reply.text()}; });
        happened.push_back("purse filled");
    }

    void sc_spend(SerBuffer& reply)
    {
        // Other catches the codes that aren't listed. accepted tells the matching text itself and
        // returns false, so the coins go just on a yes.
        static constexpr Refusal why[] = {{2, "没有银两"}, {Refusal::Other, "失败"}};
        if (accepted(reply, why)) coins.clear();
    }

    struct Coin {
        int value;
        std::string name;
    };
    std::vector<Coin> coins;
};

class Bank : public Store<Bank>
{
public:
    // Making the purse here completes it before the bank, so it is also destroyed after the bank.
    Bank() { Purse::getInstance(); }
    ~Bank() override { happened.push_back("bank gone"); }
};

class Window : public Object, public Listener<Window>
{
public:
    explicit Window(std::string name) : m_name(std::move(name))
    {
        on(20, &Window::redraw);
        once(21, [this](SerBuffer& reply) {
            happened.push_back(m_name + " once " + std::to_string(reply.u16()));
        });
    }
    void redraw()
    {
        // Written down before then runs, since then may make, destroy or deafen other windows.
        happened.push_back(m_name + " redrawn");
        if (then) then();
    }
    void deafen() { off(20); }
    std::function<void()> then;

private:
    std::string m_name;
};

class Stores : public StoreTest
{
protected:
    Stores() { happened.clear(); }
};

TEST_F(Stores, RequestsAreFramesOfBigEndianNumbersAndCountedTexts)
{
    // The first two bytes are the length of the whole frame, itself included. The id 10013 is
    // 0x271d, at the fourth and fifth byte.
    EXPECT_EQ(Request(10013).frame(), (std::vector<uint8_t>{0, 5, 0, 0x27, 0x1d}));
    // A text is a two-byte count and its bytes, so an empty one takes two bytes. The sum is 5 + 1
    // + 2 + 4 + 8 + 4 + 2 = 26.
    EXPECT_EQ(Request(1).u8(7).u16(0x0102).u32(258).u64(259).text("ab").text("").frame(),
              (std::vector<uint8_t>{0, 26, 0, 0, 1, 7, 1, 2, 0, 0,   1,   2, 0,
                                    0, 0,  0, 0, 0, 1, 3, 0, 2, 'a', 'b', 0, 0}));
}

TEST_F(Stores, WhatAReplyLacksReadsAsNothing)
{
    SerBuffer reply(Request(9).u64(~0ull - 1).text({"a\0b", 3}).text("").u16(5).u8('x').frame());
    EXPECT_EQ(reply.id(), 9);
    EXPECT_EQ(reply.u64(), ~0ull - 1);
    // The text ends at its zero byte, but all three bytes are passed over, or the next text would
    // be read from the wrong place.
    EXPECT_EQ(reply.text(), "a");
    EXPECT_EQ(reply.text(), "");
    EXPECT_TRUE(reply.ok());
    EXPECT_EQ(reply.text(), ""); // five bytes promised, one there
    EXPECT_FALSE(reply.ok());
    // After a failed read the rest isn't handed out either, so this is 0 and not 'x'.
    EXPECT_EQ(reply.u8(), 0);

    // Three bytes are too few to hold an id, which then reads as 0.
    EXPECT_EQ(SerBuffer({0, 5, 0}).id(), 0);
}

TEST_F(Stores, AListEndsWithItsDataWhateverItsCountSays)
{
    hear(Request(20).u16(65535).u8(1).text("one").u8(2).text("two").u8(3).u16(500));
    ASSERT_EQ(Purse::getInstance()->coins.size(), 0u); // nobody had asked for the purse before

    // The third coin has a value, but its name promises 500 bytes that aren't there, so it is
    // dropped whole and two remain.
    hear(Request(20).u16(65535).u8(1).text("one").u8(2).text("two").u8(3).u16(500));
    ASSERT_EQ(Purse::getInstance()->coins.size(), 2u);
    EXPECT_EQ(Purse::getInstance()->coins[1].name, "two");
}

TEST_F(Stores, AllHearInTheOrderOfComingButThoseWhoHaveTurnedAway)
{
    Purse::getInstance();
    auto first = make<Window>("first"), second = make<Window>("second"), third = make<Window>("third");
    hear(Request(20));
    EXPECT_EQ(happened, (Lines{"purse filled", "first redrawn", "second redrawn", "third redrawn"}));

    // What is on its way no longer reaches who has gone or turned away.
    first->then = [&] { second->deafen(), third = nullptr; };
    // The first window's then runs in the middle of the delivery: it deafens the second and
    // destroys the third, so neither may be called any more.
    happened.clear();
    hear(Request(20));
    EXPECT_EQ(happened, (Lines{"purse filled", "first redrawn"}));

    first = nullptr;
    happened.clear();
    // The purse reads the number 4 as its count, and the second window still reads 4: each hearer
    // starts at the beginning of the data. The once is used up by this message, so the 5 isn't
    // reported.
    hear(Request(21).u16(4));
    hear(Request(21).u16(5));
    EXPECT_EQ(happened, (Lines{"purse filled", "second once 4", "purse filled"}));
}

TEST_F(Stores, FollowersHearOnceOfAllThatAMessageHasChanged)
{
    Bank::getInstance();
    const auto window = make<Window>("window");
    followResponseObjects(window, {Purse::getInstance(), Bank::getInstance()},
                          [] { happened.push_back("redrawn"); });
    // Both stores change while one message is handled, yet their common follower is called a
    // single time.
    window->then = [] { Purse::getInstance()->changed(), Bank::getInstance()->changed(); };
    hear(Request(20));
    EXPECT_EQ(happened, (Lines{"purse filled", "window redrawn", "redrawn"}));

    happened.clear();
    Purse::getInstance()->changed(); // without any message
    EXPECT_TRUE(happened.empty());
    // Outside a message the follower waits for the next frame.
    frame();
    EXPECT_EQ(happened, Lines{"redrawn"});
}

TEST_F(Stores, AWindowHearsWhatCameBeforeItOpenedAndIsHandledAfter)
{
    Purse::getInstance();
    const auto opener = make<Window>("opener");
    Ref<Window> window;
    opener->then = [&] { window = window ? window : make<Window>("late"); };
    // receive only queues the frame; the hear below then handles both. The late window is made
    // during the first, which it doesn't hear, and is told of the second.
    SocketClient::getInstance()->receive(Request(20).frame());
    hear(Request(20));
    EXPECT_EQ(happened,
              (Lines{"purse filled", "opener redrawn", "purse filled", "opener redrawn", "late redrawn"}));
}

TEST_F(Stores, EachWayOfHearingIsItsOwn)
{
    // The using lines make these calls public, so that the test can register from outside.
    struct Ear : Object, Listener<Ear> {
        using Listener::off;
        using Listener::on;
        using Listener::once;
        using Listener::onYes;
    };
    std::string heard;
    const auto says = [&heard](const char* word) { return [&heard, word](SerBuffer&) { heard += word; }; };
    const auto ear = make<Ear>();
    ear->on(50, says("a"));
    ear->on(50, says("b"));
    // A second once for the same id takes the place of the first, so "old" is never heard, while
    // both on handlers stay.
    ear->once(50, says("old"));
    ear->once(50, says("c"));
    // The last argument, 0, is the code that counts as yes. It is read before the handler, which
    // therefore gets 7; the second message starts with 1 and is passed over.
    ear->onYes(
        50, [&heard](SerBuffer& reply) { heard += std::to_string(reply.u8()); }, 0);
    hear(Request(50).u8(0).u8(7));
    hear(Request(50).u8(1).u8(8));
    EXPECT_EQ(heard, "abc7ab");
    ear->off(50);
    hear(Request(50));
    EXPECT_EQ(heard, "abc7ab");
}

TEST_F(Stores, WhoFollowsAStoreIsToldOnceAllHaveHeard)
{
    Purse* purse = Purse::getInstance();
    const auto window = make<Window>("window");
    struct Follower : Object {};
    auto follower = make<Follower>();
    followResponseObjects(follower, {purse}, [] { happened.push_back("follower told"); });
    hear(Request(20));
    EXPECT_EQ(happened, (Lines{"purse filled", "window redrawn", "follower told"}));
    hear(Request(19)); // nothing to the purse
    follower = nullptr;
    hear(Request(20));
    // Three entries from before and two new ones, from the purse and the window. The follower that
    // is gone is no longer told.
    EXPECT_EQ(happened.size(), 5u);
}

TEST_F(Stores, AllStoresGoTheNewestFirstAndHearAgainWhenTheyAreBack)
{
    Bank::getInstance(); // makes the purse that it leans on
    destroyStores();
    EXPECT_EQ(happened, (Lines{"bank gone", "purse gone"}));

    // The new purse registers its handlers again and is filled as the old one was.
    Purse::getInstance();
    hear(Request(20).u16(1).u8(1).text(""));
    EXPECT_EQ(happened.back(), "purse filled");
    EXPECT_EQ(Purse::getInstance()->coins.size(), 1u);
}

TEST_F(Stores, ARefusalSaysWhy)
{
    // One coin shows the difference: refusals 2 and 9 leave it there, and code 1 clears it.
    Purse::getInstance()->coins.resize(1);
    hear(Request(31).u8(2));
    hear(Request(31).u8(9));
    EXPECT_EQ(Purse::getInstance()->coins.size(), 1u);
    hear(Request(31).u8(1));
    EXPECT_EQ(Purse::getInstance()->coins.size(), 0u);
    EXPECT_EQ(asked, (Lines{"toast 没有银两", "toast 失败"}));

    asked.clear();
    SerBuffer reply(Request(1).u8(2).frame());
    static constexpr Refusal why[] = {{2, "不行"}};
    // With a boxTitle the refusal opens a box instead of a toast.
    EXPECT_FALSE(accepted(reply, why, {.boxTitle = "提示"}));
    EXPECT_EQ(asked, (Lines{"box 提示|不行"}));
}

TEST_F(Stores, NonsenseFromTheServerDoesNoHarm)
{
    Purse::getInstance();
    hearNonsense({20, 21, 31, 10007, 10014});
    // After the garbage an ordinary message must still be read in full.
    hear(Request(20).u16(2).u8(1).text("one").u8(2).text("two"));
    EXPECT_EQ(Purse::getInstance()->coins.size(), 2u);
}
