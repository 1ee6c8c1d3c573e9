/*
 * Tries windows, messages, pagers, a turntable and rich text on a bare stage, with answers put in
 * by hand where one is needed. Time is held and moves by frames alone, so pass decides how far a
 * movement has come when the test looks. Window "a" stands on the stage from the start, and shown
 * writes the windows from back to front as one word, such as "bz". What has just come into sight
 * doesn't hear a finger at once, which is why many taps follow a wait of 0.4 seconds.
 */
#include "core/net/Request.h"
#include "core/net/SocketClient.h"
#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "engine/files/Files.h"
#include "engine/nodes/Button.h"
#include "tests/Screen.h"
#include "ui/GameWndManager.h"
#include "ui/RbfParser.h"
#include "ui/RichBox.h"
#include "ui/Show.h"
#include "ui/ZR_LayerCireCleChange.h"
#include "ui/ZR_LayerCycleScrollView.h"
#include "ui/ZR_LayerWindowEx.h"
#include "ui/ZR_TableCell.h"
#include "ui/message/ZR_Message.h"
#include "ui/message/ZR_MessageList.h"

#include <fmt/format.h>

#include <gtest/gtest.h>

namespace {

// Counts its redraws and the tenths of a second that its clock runs, and opens ask and expect to
// the tests.
class Window : public ZR_LayerWindow
{
public:
    explicit Window(std::string name) : name(std::move(name))
    {
        every("tick", 0.1f, [this](float) { ++ticks; });
    }
    void onResetWnd() override { ++redraws; }
    using ZR_LayerWindow::ask;
    using ZR_LayerWindow::expect;

    std::string name;
    int redraws = 0, ticks = 0;
};

class WindowTest : public testing::Test
{
protected:
    WindowTest()
    {
        scheduler::holdTime();
        files::addSearchPath("Resources/");
        files::addSearchPath("build/resources/");
        director::runScene(scene);
        director::frame(0);
        scene->add(base);
    }
    ~WindowTest() override
    {
        // Touches, stage, clock and search paths belong to the whole program, so they are put back
        // for the next test.
        touches::reset();
        director::close();
        scheduler::reset();
        files::clearSearchPaths();
    }
    static void pass(float seconds)
    {
        // Goes in whole frames and so rounds up: 0.12 takes three of 0.05. A test that needs a
        // shorter moment calls director::frame itself.
        for (; seconds > 0; seconds -= 0.05f) director::frame(0.05f);
    }
    static void swipe(float way)
    {
        touches::began(0, {50, 50});
        // With a way of 60 the finger passes 62, 74, 86, 98 and 110. It leaves without a rest, and
        // the pause after it is for the page to settle.
        for (int i = 1; i <= 5; ++i) touches::moved(0, {50 + way * i / 5, 50});
        touches::ended(0, {50 + way, 50});
        pass(0.3f);
    }
    // The windows that stand on the stage, from back to front.
    std::string shown() const
    {
        std::string names;
        for (const auto& node : scene->children())
            if (auto* window = dynamic_cast<Window*>(node.get())) names += window->name;
        return names;
    }

    Ref<Scene> scene = make<Scene>();
    Ref<Window> base = make<Window>("a");
};

TEST_F(WindowTest, IsLedOnOnceByAnAnswerInTime)
{
    constexpr Question guilds{13205};
    int ledOn = 0;
    const auto ask = [&] {
        base->ask(Request(guilds), 5);
        base->expect(guilds, [&] { ++ledOn; });
    };
    // The answer bears the number after the question's, 13206 for 13205, and goes in as if it had
    // come from the socket.
    const auto answer = [] {
        SocketClient::getInstance()->receive(Request(13206).frame());
        pass(0.1f);
    };
    ask();
    answer();
    // A second answer to the same question finds nobody waiting, so the count stays at 1.
    answer();
    EXPECT_EQ(ledOn, 1);
    ask();
    // Six seconds are more than the five that he is ready to wait.
    pass(6);
    answer();
    EXPECT_EQ(ledOn, 1) << "he has stopped waiting";
    ask();
    answer();
    EXPECT_EQ(ledOn, 2);
    SocketClient::destroyInstance();
}

TEST_F(WindowTest, LinesThatTellOfGainsCanAllBeReadHoweverManyThereAre)
{
    const auto tell = [](char first, char last) {
        std::vector<ZR_MessageList::Line> lines;
        for (char name = first; name <= last; ++name) lines.push_back({"", std::string(1, name), {}});
        ZR_MessageList::showMessageDetail(lines, 0.1f);
    };
    std::map<char, float> places;
    std::map<char, int> read; // for so many tenths of a second
    tell('a', 'l');
    for (int i = 0; i < 150; ++i) {
        // Three more lines come after a second, while the first twelve are still on their way, and
        // may not push them out unread.
        if (i == 10) tell('m', 'o');
        pass(0.1f);
        std::map<float, char> resting;
        for (char name = 'a'; name <= 'o'; ++name) {
            const Label* line = findText(*scene, std::string(1, name), Match::Whole);
            const float y = line ? line->worldBox().y : 0;
            // A line that stands where it stood a tenth of a second ago is at rest and can be
            // read. The old place is exchanged in the same step, for the next round. Two lines at
            // rest at the same height would lie over each other, which the map finds by its key.
            if (!line || std::exchange(places[name], y) != y) continue; // it is still on its way
            EXPECT_TRUE(resting.emplace(y, name).second) << name << " lies over " << resting[y];
            ++read[name];
        }
    }
    // More than 12 rounds at rest, so over 1.2 seconds for each line.
    for (char name = 'a'; name <= 'o'; ++name) EXPECT_GT(read[name], 12) << name;
    EXPECT_EQ(scene->children().size(), 1u) << "nothing of them is left";
}

TEST_F(WindowTest, WhatIsToldOverAButtonEndsByATapAndLetsNoneThrough)
{
    const std::function<void()> tellings[] = {
        [] { ZR_Message::toast("news\nof\nmany\nlines"); },
        [] {
            ZR_MessageList::showMessageDetail({{"", "news", {}}}, 0.05f);
        },
    };
    for (const auto& tell : tellings) {
        const auto find = [this] { return findText(*scene, "news"); };
        tell();
        // Told once merely to learn where it will stand; then the stage is emptied and the button
        // put at that place, 5 below its upper edge.
        pass(0.2f);
        const Point place{middleOf(*find()).x, find()->worldBox().top() - 5};
        scene->removeAllChildren();
        int presses = 0;
        const auto button = make<Button>();
        button->setSize({100, 30});
        button->setTitle("buys");
        button->setPosition(place);
        button->onClick = [&](Button&) { ++presses; };
        scene->add(button);
        // Gives the sum of presses so far, so a tap that the message swallows leaves the number as
        // it was.
        const auto press = [&](float later) {
            pass(later);
            touches::began(0, place);
            touches::ended(0, place);
            return presses;
        };
        pass(0.4f);
        tell();
        EXPECT_EQ(press(0.2f), 1) << "he hasn't seen it yet";
        EXPECT_EQ(press(0.4f), 1);
        EXPECT_FALSE(find());
        EXPECT_EQ(press(0.1f), 1) << "nor has he seen yet what was below";
        EXPECT_EQ(press(0.4f), 2);
    }
}

TEST_F(WindowTest, NamedOnesStayAsTheyWereWhileNobodySeesThem)
{
    auto* windows = GameWndManager::getInstance();
    auto mail = make<Window>("mail");
    windows->AddWnd("mail", mail);
    EXPECT_EQ(windows->QueryWnd("guild"), nullptr);
    // The same call opens a window that is away and takes away one that is there.
    windows->SwapWnd("mail", scene.get());
    EXPECT_EQ(mail->parent(), scene.get());
    windows->SwapWnd("mail", scene.get());
    EXPECT_EQ(mail->parent(), nullptr);
    windows->OpenWnd("mail", scene.get());
    const int ticks = mail->ticks;
    pass(0.3f);
    EXPECT_GT(mail->ticks, ticks) << "its clock goes on";
    windows->ReleaseWnd("mail");
    // A release takes effect with the next frame, so a window may ask for its own without
    // vanishing under its feet.
    EXPECT_EQ(windows->QueryWnd("mail"), mail.get());
    pass(0.1f);
    EXPECT_EQ(windows->QueryWnd("mail"), nullptr);
    EXPECT_EQ(mail->parent(), nullptr);
    GameWndManager::destroyInstance();
}

TEST_F(WindowTest, ACellIsPressedWhereTheFingerLetsGo)
{
    struct Cell : ZR_TableCell {
        void activate() override { heard += "pressed "; }
        void selected() override { heard += "held "; }
        void unselected() override { heard += "free "; }
        std::string heard;
    };
    const auto cell = make<Cell>();
    cell->setSize({100, 20});
    scene->add(cell);
    pass(0.4f);
    // The first tap ends inside, at 99 of 100, and counts. The second begins inside but ends at
    // 30, above the height of 20, so the cell is held and freed only. The third begins outside and
    // isn't heard.
    touches::began(0, {99, 10});
    touches::ended(0, {99, 10});
    touches::began(0, {50, 10});
    touches::ended(0, {50, 30});
    touches::began(0, {101, 10});
    touches::ended(0, {101, 10});
    EXPECT_EQ(cell->heard, "held free pressed held free ");
    EXPECT_TRUE(cell->checkInTouch({100, 20})) << "its edge belongs to it";
}

TEST_F(WindowTest, LeadOnAndBackToWhereTheyStood)
{
    const auto front = make<Window>("z");
    scene->add(front);
    const auto b = make<Window>("b"), c = make<Window>("c"), d = make<Window>("d");
    base->pushLayer(b);
    // The new window takes the place of the old one in the order, so "z" stays in front.
    EXPECT_EQ(shown(), "bz");
    b->pushLayer(c);
    // The window that is replaced leaves the way back as well: from d it goes to b, not to c.
    c->replaceLayer(d);
    EXPECT_EQ(shown(), "dz");

    const int ticks = base->ticks, redraws = base->redraws;
    pass(0.5f);
    EXPECT_EQ(base->ticks, ticks) << "time stands still for a window that waits";
    // Told while it waits, and kept until its return. No frame passes between that and the count
    // below, so the redraw comes with the return itself.
    base->dirty();

    d->popLayer();
    EXPECT_EQ(shown(), "bz");
    b->popQuietly();
    EXPECT_EQ(shown(), "az");
    EXPECT_EQ(base->redraws, redraws + 1) << "it shows what it was told meanwhile";
    pass(0.5f);
    EXPECT_GT(base->ticks, ticks);
}

// A shop that has closed meanwhile.
TEST_F(WindowTest, MayGoBackInTheirFirstRedraw)
{
    struct Closed : Window {
        using Window::Window;
        void onResetWnd() override { popLayer(); }
    };
    // The first redraw comes within the call that opens the window, so it closes before that call
    // is over. Both ways of opening must bear this and leave no sub layer behind.
    for (const auto lead : {&ZR_LayerWindow::pushLayer, &ZR_LayerWindow::openOver}) {
        (*base.*lead)(make<Closed>("closed"));
        pass(0.1f);
        EXPECT_EQ(shown(), "a");
        EXPECT_EQ(base->getSubLayer(), nullptr);
    }
    const auto b = make<Window>("b");
    base->pushLayer(b);
    // The window that closes at once has taken over b's way back, so it ends at "a" and not at b.
    b->replaceLayer(make<Closed>("closed"));
    EXPECT_EQ(shown(), "a");
    base->replaceLayer(make<Closed>("closed"));
    EXPECT_EQ(shown(), "a") << "there is no way back";
}

TEST_F(WindowTest, PlayUndisturbedUntilTheyLeaveTheStage)
{
    int skipped = 0;
    // The show lasts as long as its handle is held and base stands on the stage. The button comes
    // later and lies in front, and is still out of reach.
    auto show = playShow(base, [&] { ++skipped; });
    const auto other = make<Button>();
    other->setSize({100, 100});
    scene->add(other);
    const auto isReached = [&] { return touches::reach(*other, {10, 10}); };
    pass(0.4f);
    EXPECT_FALSE(isReached());
    touches::began(0, {10, 10});
    touches::ended(0, {10, 10});
    EXPECT_EQ(skipped, 1);
    // Leaving the stage ends the shield after a moment, and coming back raises it at once, as the
    // handle is still held.
    base->removeFromParent(false);
    EXPECT_FALSE(isReached()) << "he still taps to skip";
    pass(0.4f);
    EXPECT_TRUE(isReached());
    scene->add(base);
    EXPECT_FALSE(isReached());
    show = nullptr;
    pass(0.4f);
    EXPECT_TRUE(isReached());
}

TEST_F(WindowTest, RedrawOnceAFrameAndForgetAWayThatIsGivenUp)
{
    const int redraws = base->redraws;
    // Three wishes before the next frame make one redraw.
    for (int i = 0; i < 3; ++i) base->dirty();
    pass(0.1f);
    EXPECT_EQ(base->redraws, redraws + 1);

    const Weak<Window> first(base.get());
    base->pushLayer(make<Window>("b"));
    // Gives up the test's own reference, so that only the way back from b can keep the window
    // alive.
    base = nullptr;
    EXPECT_TRUE(first) << "the way back keeps it";
    auto* b = dynamic_cast<Window*>(scene->children().front().get());
    // With true the way back is given up, and with it the last hold on the first window. The raw
    // pointer b isn't used after this, since b leaves the stage too.
    b->replaceLayer(make<Window>("c"), true);
    pass(0.1f);
    EXPECT_FALSE(first);
    EXPECT_EQ(shown(), "c");
}

TEST_F(WindowTest, StayClosedWithoutTheirLayout)
{
    struct Lost : ZR_LayerWindow {
        Lost()
        {
            BIND(title);
            open("ccbfiles/lost.ccbi");
            // The constructor runs on after the layout wasn't found, so title has to hold a label
            // even then, and the calls after it have to bear an empty window.
            title->setText("nobody sees it");
            arrange();
            playOpening();
        }
        Ref<Label> title;
    };
    base->pushLayer(make<Lost>());
    EXPECT_EQ(shown(), "a");
}

TEST_F(WindowTest, HoldOnePageAndSlideToTheNext)
{
    const auto window = make<ZR_LayerWindowEx>();
    window->setSize({320, 400});
    base->openOver(window);
    const auto one = make<Node>(), two = make<Node>();
    window->replaceChildLayer(one);
    window->replaceChildLayer(two); // in the same frame: too late
    pass(0.1f);
    EXPECT_EQ(one->parent(), window.get());
    EXPECT_FALSE(two->parent());

    window->replaceChildLayer(two, 0.2f);
    // Half of the 0.2 seconds: the old page has gone to the right, and the new one is still coming
    // from the left.
    pass(0.1f);
    EXPECT_GT(one->position().x, 0);
    EXPECT_LT(two->position().x, 0);
    pass(0.3f);
    EXPECT_FALSE(one->parent());
    EXPECT_EQ(two->position(), Point());
}

TEST_F(WindowTest, WhatIsToldTogetherIsReadOneAfterTheOther)
{
    const auto isAlone = [this](const std::string& text) {
        pass(0.1f);
        // Each of the three must be on the stage exactly if it is the one asked for; with "" none
        // may be.
        for (const char* each : {"one", "two", "three"})
            EXPECT_EQ(findText(*scene, each) != nullptr, text == each) << each << " for " << text;
    };
    const auto answer = [this] {
        pass(1);
        tapOn(*findText(*scene, "确定"));
    };
    auto wheel = ZR_Message::turnWheel();
    ZR_Message::box("", "one", [] { ZR_Message::box("", "two"); });
    ZR_Message::box("", "three");
    // The new wheel is made before the old one is let go, so there is no moment without one, and
    // the boxes stay back. They come when the last is gone.
    wheel = ZR_Message::turnWheel(); // something else is asked meanwhile
    pass(0.6f);
    wheel = nullptr;
    isAlone("one");
    // The answer to "one" opens "two", which goes before "three" although that was told earlier.
    answer();
    isAlone("two"); // belongs to it
    answer();
    isAlone("three");
    answer();
    isAlone("");

    ZR_Message::toast("背包已满");
    ZR_Message::toast("银两不足");
    tapOn(*findText(*scene, "银两不足")); // the next one steps aside from the finger
    ZR_Message::toast("背包已满");
    pass(0.2f);
    ASSERT_TRUE(findText(*scene, "银两不足"));
    // Toasts that are there together must stand more than 20 apart, or they would cover each
    // other.
    EXPECT_GT(middleOf(*findText(*scene, "银两不足")).y, middleOf(*findText(*scene, "背包已满")).y + 20);
    pass(3);
    EXPECT_FALSE(findText(*scene, "银两不足") || findText(*scene, "背包已满"));
}

TEST_F(WindowTest, NobodyAgreesToAPriceThatHeHasntRead)
{
    int price = 100, paid = 0;
    ZR_Message::box({.yes = "buys",
                     .no = "leaves",
                     .then = [&] { paid = price; },
                     .asks = [&] { return fmt::format("for {}?", price); }});
    pass(0.4f);
    // The question is asked anew while the box stands, so its text follows the price. A change
    // makes the button deaf again: the tap soon after it pays nothing, and the one 0.4 seconds
    // later pays 200, which has been read.
    price = 200;
    pass(0.3f);
    const Label& yes = *findText(*scene, "buys");
    ASSERT_TRUE(findText(*scene, "for 200?"));
    tapOn(yes);
    EXPECT_EQ(paid, 0);
    pass(0.4f);
    tapOn(yes);
    EXPECT_EQ(paid, 200);
}

// He has seen his button below it all the time.
TEST_F(WindowTest, WhatTheWheelHasCoveredIsHeardAtOnce)
{
    const auto button = make<Button>();
    button->setSize({100, 100});
    int presses = 0;
    button->onClick = [&](Button&) { ++presses; };
    scene->add(button);
    pass(0.4f);
    auto wheel = ZR_Message::turnWheel();
    pass(0.4f);
    tapOn(*button);
    EXPECT_EQ(presses, 0);
    // No wait follows here, unlike after a message: the button was in sight under the wheel.
    wheel = nullptr;
    tapOn(*button);
    EXPECT_EQ(presses, 1);
}

TEST_F(WindowTest, ANewOneSweepsAwayWhatHasBeenRead)
{
    ZR_Message::toast("银两不足");
    // The same step twice: a toast that has just come outlives a new window, and one that is 1.2
    // seconds old doesn't.
    base->openOver(make<Window>("a"));
    EXPECT_TRUE(findText(*scene, "银两不足")) << "it has just come";
    pass(1.2f);
    base->openOver(make<Window>("b"));
    EXPECT_FALSE(findText(*scene, "银两不足"));
}

TEST_F(WindowTest, ARingOfPagesTurnsBothWaysAndTellsOfSwipesAlone)
{
    const auto pager = make<ZR_LayerCycleScrollView>(Size{100, 100});
    int made = 0, turned = 0;
    pager->onTurned = [&] { ++turned; };
    pager->show(300, [&](int index) {
        ++made;
        auto page = make<Node>();
        page->setSize({100, 100});
        page->tag = index;
        return page;
    });
    scene->add(pager);
    // Of 300 pages the one in front and its two neighbours are made.
    EXPECT_EQ(made, 3) << "pages far away don't exist";

    // To the right leads back, and from page 0 that is 299 on a ring.
    swipe(60);
    EXPECT_EQ(pager->page()->tag, 299);
    swipe(-60);
    EXPECT_EQ(pager->page()->tag, 0);
    swipe(-15);
    EXPECT_EQ(pager->page()->tag, 0) << "too short";
    pager->moveToNextLeft();
    pass(0.3f);
    EXPECT_EQ(pager->index(), 1);
    // Both full swipes are told; the short one and moveToNextLeft aren't.
    EXPECT_EQ(turned, 2);
    pager->moveToNextLeft();
    // The second turn starts from where the first one leads, so two calls from page 1 end on 3 and
    // none is lost.
    pager->moveToNextLeft(); // sooner than the first turn ends
    EXPECT_EQ(pager->page()->tag, 3);

    pager->turnTo(7);
    pass(0.3f);
    EXPECT_EQ(pager->page()->tag, 7);
    swipe(60);
    // After a leap from 3 to 7 the neighbour to the left is 6, so the pages around have to be put
    // right once the leap is over.
    EXPECT_EQ(pager->page()->tag, 6) << "not where he came from";

    pager->isRing = false;
    pager->turnTo(0);
    pass(0.3f);
    swipe(60);
    EXPECT_EQ(pager->page()->tag, 0) << "there is nothing before the first";

    // A finger that rests before it leaves must have drawn the page half its width. Here it is 30
    // of 100, so the page goes back. The swipe of 40 below is short of half as well, but ends in
    // motion and turns.
    pager->restingTurn = 0.5f;
    touches::began(0, {90, 50});
    for (const float x : {80.f, 60.f}) touches::moved(0, {x, 50});
    pass(0.3f);
    touches::ended(0, {60, 50});
    pass(0.3f);
    EXPECT_EQ(pager->index(), 0) << "the finger has thought better of it";
    swipe(-40);
    EXPECT_EQ(pager->index(), 1);
}

TEST_F(WindowTest, APageStaysInSightWhileTheOneAfterTheNextComes)
{
    const auto pager = make<ZR_LayerCycleScrollView>(Size{100, 100});
    std::vector<Ref<Node>> pages; // which their owner keeps
    for (int i = 0; i < 5; ++i) pages.push_back(make<Node>());
    for (const auto& page : pages) page->setSize({100, 100});
    // Gives the same nodes again and again, so a page that was only moved to a new place would be
    // missing from the old one.
    pager->show(5, [&](int index) { return pages[size_t(index)]; });
    scene->add(pager);
    pager->turnTo(2);
    // A very short frame, as both pages have to be seen at the beginning of the leap.
    director::frame(0.01f);
    EXPECT_GT(pages[0]->worldBox().right(), 50);
    EXPECT_LT(pages[2]->worldBox().x, 100);
}

TEST_F(WindowTest, ARedrawLeavesAPageInMotionAlone)
{
    const auto pager = make<ZR_LayerCycleScrollView>(Size{100, 100});
    int edition = 0;
    const auto redraw = [&] {
        ++edition;
        pager->show(
            5,
            [edition](int) {
                auto page = make<Node>();
                page->setSize({100, 100});
                page->tag = edition;
                return page;
            },
            pager->index());
    };
    pager->onTurned = redraw;
    redraw();
    scene->add(pager);
    const auto place = [&] { return pager->children().front()->position().x; };

    touches::began(0, {90, 50});
    for (const float x : {80.f, 70.f, 40.f}) touches::moved(0, {x, 50});
    const float dragged = place();
    EXPECT_LT(dragged, -20);
    // A redraw while the finger holds the page must wait, so the page in hand stays and keeps its
    // tag of 1.
    redraw();
    EXPECT_EQ(place(), dragged) << "it stays under the finger";
    touches::ended(0, {40, 50});
    pass(0.05f);
    EXPECT_LT(place(), dragged) << "and glides on";
    // The release has told of the turn, and that has asked for edition 3. Page 1 glides on to the
    // end, and then 3 stands there; edition 2 is skipped.
    EXPECT_EQ(pager->page()->tag, 1);
    pass(0.3f);
    EXPECT_EQ(place(), 0);
    EXPECT_EQ(pager->page()->tag, 3);
    EXPECT_EQ(pager->index(), 1);

    touches::began(0, {90, 50});
    for (const float x : {80.f, 70.f, 40.f}) touches::moved(0, {x, 50});
    touches::ended(0, {40, 50});
    pass(0.04f);
    const auto left = [&] { return pager->page()->worldBox().x; };
    const float underway = left();
    EXPECT_GT(underway, 0);
    touches::began(0, {50, 50});
    EXPECT_NEAR(left(), underway, 0.1f) << "a finger that comes too soon catches it where it is";
    // Let go without a move, the page goes on to its place.
    touches::ended(0, {50, 50});
    pass(0.3f);
    EXPECT_EQ(left(), 0);
}

TEST_F(WindowTest, ATurntableTurnsByOneCardAndOnlyTheFrontOneListens)
{
    std::vector<Ref<Node>> cards;
    for (int i = 0; i < 4; ++i) cards.push_back(make<Button>());
    const auto table = make<ZR_LayerCireCleChange>(Size{300, 200}, cards, 1);
    std::vector<Node*> chosen;
    table->onChosen = [&](Node& card) { chosen.push_back(&card); };
    scene->add(table);
    EXPECT_EQ(table->getChoose(), cards[1]);
    // Twice as far as a card is not twice as many cards: from 1 to 2, back to 1, then to 0. The
    // last call comes while the table turns and is dropped, or the list would hold a fourth.
    swipe(-200);
    swipe(200);
    table->goto_prev();
    table->goto_prev(); // while it turns
    pass(0.3f);
    EXPECT_EQ(chosen, (std::vector<Node*>{cards[2], cards[1], cards[0]}));
    for (const auto& card : cards) EXPECT_EQ(!card->touch.deaf, card == cards[0]);
}

// Rows as "text/colour/size", runs apart by "|", rows by a line.
std::string laidOut(std::string_view text, float width)
{
    // An empty text gives no rows and so an empty result; a row with no runs would still show as a
    // bare line.
    std::string result;
    for (const auto& row : rbf::parse(text, width)) {
        for (const auto& run : row.runs)
            result += fmt::format("{}/{:02x}{:02x}{:02x}/{}|", run.text, run.color.r, run.color.g,
                                  run.color.b, run.fontSize);
        result += '\n';
    }
    return result;
}

TEST(RichText, ComesFromOthersAndIsDrawnWhateverItHolds)
{
    // White and size 14 hold until a tag says otherwise. In "propFF00FF00-20" the last six digits
    // are the colour and 20 the size, and a tag without values changes nothing. At 14 each, two
    // signs fit into 30 and three into 42, but a comma may not begin a row, so it takes the sign
    // before it along. A width of 5 still gets one sign a row, and a sign cut off in the middle of
    // its bytes becomes U+FFFD.
    const struct {
        std::string_view text, rows;
        float width = 200;
    } cases[] = {
        {"关羽", "关羽/ffffff/14|\n"},
        {"<propFF00FF00-20>关/n羽", "关/00ff00/20|\n羽/00ff00/20|\n"},
        {"a<prop----->b", "a/ffffff/14|b/ffffff/14|\n"},
        {"1 < 2 <b> 3", "1 < 2 <b> 3/ffffff/14|\n"},
        {"1 < 2<propFF00FF00>关", "1 < 2/ffffff/14|关/00ff00/14|\n"},
        {"<b><关羽><propFFFF0000><张飞>", "<关羽>/ffffff/14|<张飞>/ff0000/14|\n"},
        {"关羽张飞", "关羽/ffffff/14|\n张飞/ffffff/14|\n", 30},
        {"关羽张，飞", "关羽/ffffff/14|\n张，飞/ffffff/14|\n", 42},
        {"关羽张<propFF00FF00>，飞", "关羽/ffffff/14|\n张/ffffff/14|，飞/00ff00/14|\n", 42},
        {"关羽", "关/ffffff/14|\n羽/ffffff/14|\n", 5},
        {"\xf0\x9f\x90\x8e", "\xf0\x9f\x90\x8e/ffffff/14|\n"},
        {"关\xe5\x85", "关\xef\xbf\xbd/ffffff/14|\n"},
        {"<prop", "<prop/ffffff/14|\n"},
        {"", ""},
    };
    for (const auto& [text, rows, width] : cases) EXPECT_EQ(laidOut(text, width), rows) << text;
}

TEST_F(WindowTest, ADocumentSaysItsRoomAndFontOnLinesOfTheirOwn)
{
    // Each setting ends with ^ and may have spaces around its equals sign; a line with ^ alone is
    // passed over. None of them may show up in the text.
    const auto box = RichBox::initWithString("$LockWidth$ = 100^\n$IsLockHeight$=false^\n$FontName$=bold\n^\n"
                                             "$Text$=桃園");
    scene->add(box);
    EXPECT_EQ(box->size().width, 100);
    const Label* label = findText(*scene, "桃園");
    ASSERT_TRUE(label);
    EXPECT_EQ(label->font(), "bold");
}

}
