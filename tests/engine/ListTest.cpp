/*
 * Drives a List with taps, drags and passing time, then looks at which rows are in sight and what
 * was pressed. show fills it with numbered rows that have a button on their right half; buttons
 * and touched rows write into one log, which heard returns and empties. When rows run from above,
 * lowestOffset is the start of the list, and the offset rises to 0 at its end: 20 rows in a list
 * 200 high go from -800 to 0. Rows exist just near the visible part, so row may return null.
 */
#include "StageTest.h"

#include <numeric>

// Rows are 100 × 50 in a list of 100 × 200, at the stage's lower left corner.
struct ListTest : StageTest {
    Ref<List> list = make<List>();
    ListTest()
    {
        list->setSize({100, 200});
        list->onTouched = [this](int index) { log += "row" + std::to_string(index) + ' '; };
        scene->add(list);
    }
    // Calling this again is a reload with a new number of rows. The counter made goes on across
    // calls.
    void show(int count)
    {
        list->showRows(count, [this](int index) {
            ++made;
            auto row = make<Node>();
            row->setSize({100, 50});
            addButton(*row, {50, 0, 50, 50}, "button" + std::to_string(index));
            return row;
        });
    }
    // The rows whose middle is in sight, from above.
    std::string rows() const
    {
        std::string rows;
        // Rows that aren't made at the moment are null and skipped. The qualified call asks for
        // Node's own hit test, whatever List makes of it.
        for (int i = 0; i < list->count(); ++i)
            if (const Node* row = list->row(i); row && list->Node::hit(row->worldPoint({50, 25})))
                rows += std::to_string(i) + ' ';
        return rows;
    }
    int made = 0;
};

TEST_F(ListTest, ADragThatStartsOnAButtonScrollsAndATapPressesOneThing)
{
    show(20);
    tap({75, 175});
    tap({25, 175});
    EXPECT_EQ(heard(), "button0 row0 ");
    // This starts on the button of row 3 and moves up 100 points, two rows, so 2 to 5 are in sight
    // and nothing is pressed.
    drag({75, 25}, {0, 100});
    pass(1);
    EXPECT_EQ(heard(), "");
    EXPECT_EQ(rows(), "2 3 4 5 ");
    drag({75, 25}, {60, 0}); // across: no scrolling, and no longer on the button
    EXPECT_EQ(heard(), "");
    EXPECT_EQ(rows(), "2 3 4 5 ");
}

TEST_F(ListTest, SaysThatItIsEmptyWhenNobodyWaitsForItsRows)
{
    list->setEmptyText("none");
    // The text for an empty list is its last child.
    const auto isTold = [this] { return list->children().back()->visible(); };
    const auto wheel = make<Node>();
    wheel->setSize({320, 568});
    // While something that blocks touches covers the list, its rows may still be on their way. So
    // the text stays hidden even after two seconds and appears once the cover is gone.
    wheel->touch.blocks = true;
    scene->add(wheel);
    show(0);
    pass(2);
    EXPECT_FALSE(isTold());
    wheel->removeFromParent();
    pass(0.5f);
    EXPECT_TRUE(isTold());
    show(1);
    EXPECT_FALSE(isTold());
}

TEST_F(ListTest, ATouchThatStopsItPressesNothing)
{
    show(60);
    drag({75, 25}, {0, 100}, true);
    pass(0.1f);
    const float gliding = list->offset().y;
    EXPECT_TRUE(list->isGliding());
    tap({75, 100});
    EXPECT_EQ(heard(), "");
    // The tap halts the list where it is: it doesn't jump back, and it stands still from here on.
    // Just the next tap counts as aimed at a row.
    EXPECT_GT(list->offset().y, gliding - 1);
    const float stopped = list->offset().y;
    pass(0.3f);
    EXPECT_FLOAT_EQ(list->offset().y, stopped);
    tap({25, 110});
    EXPECT_NE(heard().find("row"), std::string::npos) << "now he aims at one";

    list->scrollTo(40, 0.5f); // nobody has thrown it
    pass(0.1f);
    tap({25, 60});
    EXPECT_EQ(heard(), "");

    pass(1);
    list->scrollTo(40, 0.5f); // it is there
    tap({25, 60});
    EXPECT_NE(heard().find("row"), std::string::npos);
}

TEST_F(ListTest, RowsInABoxAreAskedWithTheirList)
{
    // Changing the list's own priority must not put it before the buttons in its rows: the right
    // half still presses the button, the left half the row.
    list->touch.priority = -128;
    show(20);
    tap({75, 175});
    tap({25, 175});
    EXPECT_EQ(heard(), "button0 row0 ");
}

TEST_F(ListTest, ReloadKeepsTheReadersPlace)
{
    // The offset counts in points from the start: 300 points are six rows, so row 6 is the first
    // in sight. Where too few rows remain, the place is pulled back: five rows are 250 high and
    // scroll by 50 at most, which shows 1 to 4.
    struct {
        int before;
        float offset; // from the start
        int after;
        const char *rows, *fromBottom;
    } const cases[] = {
        {20, 0, 20, "0 1 2 3 ", "0 1 2 3 "},   {20, 300, 20, "6 7 8 9 ", "6 7 8 9 "},
        {20, 300, 30, "6 7 8 9 ", "6 7 8 9 "}, {20, 800, 5, "1 2 3 4 ", "1 2 3 4 "},
        {20, 300, 2, "0 1 ", "0 1 "},          {20, 300, 0, "", ""},
        {0, 0, 20, "0 1 2 3 ", "0 1 2 3 "},    {2, 0, 20, "0 1 2 3 ", "0 1 2 3 "},
    };
    for (const bool fromBottom : {false, true})
        for (const auto& each : cases) {
            list->removeFromParent();
            list = make<List>();
            list->setSize({100, 200});
            list->fromBottom = fromBottom;
            scene->add(list);
            show(each.before);
            // The start lies at the lowest offset for rows from above and at 0 for rows from the
            // bottom. With 20 rows, 300 scrolled is -800 + 300 = -500 in the first case and -300
            // in the second.
            list->setOffset({0, fromBottom ? -each.offset : list->lowestOffset().y + each.offset});
            pass(0.1f);
            show(each.after);
            EXPECT_EQ(rows(), fromBottom ? each.fromBottom : each.rows)
                << each.before << " to " << each.after << " rows, " << each.offset << " scrolled";
        }
}

TEST_F(ListTest, WhoIsAtTheEndOfALiveListSeesWhatIsAdded)
{
    list->live = true;
    show(10);
    EXPECT_EQ(rows(), "6 7 8 9 ");
    show(12);
    EXPECT_EQ(rows(), "8 9 10 11 ");
    drag({75, 100}, {0, -100}); // the reader looks back
    pass(1);
    const std::string read = rows();
    show(13);
    EXPECT_EQ(rows(), read);
}

// A full chat: with each new line the oldest one goes.
TEST_F(ListTest, TheReaderOfALiveListKeepsWhatHeReadsAndWhoSpeaksSeesWhatHeHasSaid)
{
    list->live = true;
    const auto show = [this](int oldest) {
        std::vector<int> lines(10);
        // The values name the lines, while their place in the vector is the row. This lets the
        // list find a line again after older ones have gone.
        std::iota(lines.begin(), lines.end(), oldest);
        list->show(lines, [](int, int) {
            auto row = make<Node>();
            row->setSize({100, 50});
            return row;
        });
    };
    show(0);
    drag({75, 100}, {0, -20}); // a trembling finger
    pass(1);
    // 20 points from the end still count as being there, so the list follows the new line. The 110
    // points below don't.
    show(1);
    EXPECT_EQ(rows(), "6 7 8 9 ");
    drag({75, 100}, {0, -110});
    pass(1);
    EXPECT_EQ(rows(), "4 5 6 7 ");
    // The oldest line goes from 1 to 3, so what stood in rows 4 to 7 is now in rows 2 to 5.
    show(3);
    EXPECT_EQ(rows(), "2 3 4 5 ") << "the same lines, which are older now";
    // None of the former lines is left to hold on to, so the list keeps its rows by number.
    show(20);
    EXPECT_EQ(rows(), "2 3 4 5 ") << "all that he read has gone";
    list->scrollToEnd();
    show(21);
    EXPECT_EQ(rows(), "6 7 8 9 ");
}

TEST_F(ListTest, LeadsToARowAsOftenAsItIsAnother)
{
    const auto redraw = [this](int chosen) {
        show(20);
        list->leadTo(chosen);
        pass(0.1f);
        return rows();
    };
    EXPECT_EQ(redraw(10), "9 10 11 12 ");
    list->scrollToStart();
    // Row 10 was led to before, so the same choice leaves the reader at the start where he has
    // scrolled. Another choice, 11, leads again and leaves one row above it in sight.
    EXPECT_EQ(redraw(10), "0 1 2 3 ");
    EXPECT_EQ(redraw(11), "10 11 12 13 ");
}

TEST_F(ListTest, OnlyARowThatIsCutOffIsVeiled)
{
    show(20);
    const auto veilAfter = [this](float passed) {
        list->setOffset({0, list->lowestOffset().y + passed});
        return list->softEdges().top;
    };
    // The veil is as high as the part cut off the top row, but 14 at 25 points. At 50 the edge
    // falls between two rows and nothing is cut.
    EXPECT_EQ(veilAfter(0), 0);
    EXPECT_EQ(veilAfter(5), 5);
    EXPECT_EQ(veilAfter(25), 14);
    EXPECT_EQ(veilAfter(50), 0);
}

TEST_F(ListTest, PulledBeyondAnEdgeItSaysSoOnce)
{
    list->onPulled = [this](bool atEnd) { log += atEnd ? "end " : "start "; };
    show(10);
    drag({75, 50}, {0, -30}); // half as far: too little
    pass(1);
    EXPECT_EQ(heard(), "");
    // 80 points of finger pull the list 40 beyond its start, which is enough; the 30 before made
    // 15.
    drag({75, 150}, {0, -80});
    pass(1);
    EXPECT_EQ(heard(), "start ");
    list->scrollTo(9);
    drag({75, 50}, {0, 100});
    pass(1);
    EXPECT_EQ(heard(), "end ");
    show(2); // where nothing scrolls, a small drag means nothing
    drag({75, 50}, {0, 60});
    pass(1);
    EXPECT_EQ(heard(), "");
    drag({75, 50}, {0, 100});
    pass(1);
    EXPECT_EQ(heard(), "end ");
}

TEST_F(ListTest, OnlyRowsInSightAreMade)
{
    show(5000);
    EXPECT_LT(made, 10);
    // Row 2500 jumps to the upper edge. The rows between must not be made on the way, or the
    // counter would run into thousands.
    list->setOffset({0, list->lowestOffset().y + 2500 * 50});
    pass(0.1f);
    EXPECT_LT(made, 20);
    EXPECT_EQ(rows(), "2500 2501 2502 2503 ");
    // An action moves the container here without setOffset, and the list still has to make the
    // rows that come into sight: 100 points are two rows.
    list->container()->run(moveBy(0.1f, {0, 100}));
    pass(0.2f);
    EXPECT_EQ(rows(), "2502 2503 2504 2505 ");
    // Refreshing a row that is out of sight or beyond the end must do no harm.
    list->refresh(0);
    list->refresh(9999);
    EXPECT_EQ(list->row(9999), nullptr);
}

TEST_F(ListTest, ARowsOwnHandlerMayReloadAndEndTheList)
{
    list->showRows(3, [this](int) {
        auto row = make<Node>();
        row->setSize({100, 50});
        addButton(*row, {0, 0, 100, 50}, "")->onClick = [this](Button&) {
            log += "pressed ";
            // This removes the row whose button is still running its handler. The second tap below
            // then finds an empty list, hence one "pressed".
            show(0);
        };
        return row;
    });
    tap({50, 175});
    tap({50, 175});
    EXPECT_EQ(heard(), "pressed ");
    list->onTouched = [this](int) {
        scene->removeAllChildren();
        // The list leaves the scene and loses the test's reference inside its own callback, so it
        // has to last until the call returns.
        list = nullptr;
        log += "gone ";
    };
    list->showRows(1, [](int) {
        auto row = make<Node>();
        row->setSize({100, 50});
        return row;
    });
    pass(1); // he looks at the new rows
    tap({50, 175});
    EXPECT_EQ(heard(), "gone ");
}

TEST_F(ListTest, BeyondAnEdgeItFollowsHalfAsFarAndSpringsBack)
{
    show(20);
    const float top = list->lowestOffset().y;
    drag({75, 150}, {0, -120});
    EXPECT_NEAR(list->offset().y, top - 60, 5);
    pass(2);
    EXPECT_FLOAT_EQ(list->offset().y, top);
}

TEST_F(ListTest, AThrowGoesOnAndARestDoesNot)
{
    show(100);
    const auto place = [this] { return list->offset().y - list->lowestOffset().y; };
    drag({75, 25}, {0, 100});
    const float rested = place();
    pass(1);
    EXPECT_FLOAT_EQ(place(), rested);

    drag({75, 25}, {0, 100}, true);
    const float thrown = place();
    pass(0.2f);
    show(100); // a reload doesn't stop it
    pass(2);
    EXPECT_GT(place(), thrown + 100);
    const float stopped = place();
    pass(0.1f);
    EXPECT_FLOAT_EQ(place(), stopped);

    // An animated scroll must also survive a reload, and a touch must end it at once.
    list->setOffset({0, -100});
    list->setOffset({0, -200}, 0.5f);
    show(100);
    pass(0.2f);
    EXPECT_TRUE(list->container()->isRunningActions());
    tap({75, 100}); // catches it on its way
    EXPECT_FALSE(list->container()->isRunningActions());
}

TEST_F(ListTest, GridsAndStrips)
{
    const auto make = [](int) {
        // The local make hides the function of that name, hence the leading colons.
        auto row = ::make<Node>();
        row->setSize({40, 50});
        return row;
    };
    const auto place = [this](int index) { return list->row(index)->worldPoint({0, 0}); };
    list->columns = 2;
    list->showRows(9, make);
    // Two columns of 40 leave 20 of the width, 10 on each side. Row 3 is the second in the second
    // line: x = 10 + 40, y = 200 - 2 × 50.
    EXPECT_EQ(place(0), (Point{10, 150}));
    EXPECT_EQ(place(3), (Point{50, 100}));
    list->scrollTo(8);
    pass(0.1f);
    // Nine rows make five lines, and the last one lies at the lower edge.
    EXPECT_EQ(place(8), (Point{10, 0}));
    list->setSize({120, 250}); // the layout may give it more room later
    EXPECT_EQ(place(8), (Point{20, 0}));
    EXPECT_EQ(place(1), (Point{60, 200}));

    list->columns = 1;
    list->setSize({100, 50});
    list->setDirection(Direction::Horizontal);
    list->showRows(10, make);
    EXPECT_EQ(place(2), (Point{80, 0}));
    list->setOffset({-100, 0});
    list->showRows(8, make);
    // The offset of -100 outlasts the reload: 4 × 40 - 100 = 60. Row 7 would begin at 180, outside
    // the width of 100, and so isn't made.
    EXPECT_EQ(place(4), (Point{60, 0}));
    EXPECT_EQ(list->row(7), nullptr);
    drag({50, 20}, {-60, 0});
    EXPECT_EQ(place(5), (Point{40, 0}));
    list->scrollToStart();
    pass(0.1f);
    EXPECT_EQ(place(0), (Point{0, 0}));
}

TEST_F(ListTest, UnevenRowsStandOneBelowTheOther)
{
    const auto show = [this](int count) {
        list->showRows(count, [](int index) {
            auto row = make<Node>();
            row->setSize({100, index % 2 ? 90.f : 30.f});
            return row;
        });
    };
    const auto place = [this](int index) { return list->row(index)->worldBox(); };
    list->uneven = list->live = true;
    list->gap = 10;
    // Rows with even numbers are 30 high, the others 90. A live list begins at its end, so row
    // 1000 lies at 0 and row 999 above it at 30 + 10 = 40.
    show(1001);
    EXPECT_EQ(place(1000), (Rect{0, 0, 100, 30}));
    EXPECT_EQ(place(999), (Rect{0, 40, 100, 90}));
    list->scrollTo(501);
    pass(0.1f);
    // Row 501 touches the upper edge: 200 - 90 = 110. The next one is at 110 - 10 - 30 = 70 and
    // must stay there when two rows are added.
    EXPECT_EQ(place(501), (Rect{0, 110, 100, 90}));
    show(1003);
    EXPECT_EQ(place(502), (Rect{0, 70, 100, 30})) << "the reader keeps his place";
    EXPECT_EQ(list->row(505), nullptr);
    list->fromBottom = true;
    list->live = false;
    show(5);
    list->scrollToStart();
    pass(0.1f);
    // From the bottom, row 0 takes 0 to 30, and row 1 follows after the gap at 40.
    EXPECT_EQ(place(1), (Rect{0, 40, 100, 90}));
}

TEST_F(ListTest, OfTwoInOneAnotherOneFollowsTheFingerByTheWayItFirstGoes)
{
    const auto outer = make<ScrollView>();
    outer->setSize({100, 200});
    outer->setDirection(Direction::Horizontal);
    outer->setContentSize({300, 200});
    list->removeFromParent();
    outer->container()->add(list);
    scene->add(outer);
    // The longer part of the way decides which one moves, and the other must stay still: (-40, 30)
    // goes to the outer view, (-30, 40) to the list. When both parts are equal, the list gets it.
    const struct {
        Point way;
        bool listMoves;
    } cases[] = {
        {{-40, 0}, false}, {{0, 40}, true}, {{-40, 30}, false}, {{-30, 40}, true}, {{-40, 40}, true}};
    for (const auto& [way, listMoves] : cases) {
        show(20);
        list->scrollToStart();
        outer->scrollToStart();
        drag({75, 25}, way);
        EXPECT_EQ(list->offset().y != list->lowestOffset().y, listMoves) << way.x << ", " << way.y;
        EXPECT_EQ(outer->offset().x != 0, !listMoves) << way.x << ", " << way.y;
        EXPECT_EQ(heard(), "") << "and no button is pressed";
    }
}
