/*
 * Checks how layout texts become placed nodes, and how views get theirs from files. In the first
 * half read parses a text, puts its root into the scene and collects the named members, whose
 * rectangles where returns; calling arrange on the reading places the same nodes again after a
 * change. In the second half the fixture writes files into a test folder, adds it to the search
 * path and opens them through small View classes. The origin is at the lower left and y grows
 * upwards, so the first child of a column has the highest y.
 */
#include "StageTest.h"

#include "../TestFolder.h"

#include "engine/Log.h"
#include "engine/nodes/View.h"

struct LayoutTest : StageTest {
    // The rectangles of all named members, in points of the stage.
    struct Places : layout::Owner {
        // These references keep members alive after the scene has been cleared. A later member of
        // the same name replaces the earlier one.
        std::map<std::string, Ref<Node>, std::less<>> nodes;
        void assignMember(std::string_view name, Node& node) override { nodes[std::string(name)] = &node; }
        Button::Clicked resolveSelector(std::string_view) override { return {}; }
    };
    Places places;
    // A text that can't be read gives no root and leaves the scene empty. Tests that arrange again
    // keep the returned reading; the others drop it.
    layout::Reading read(std::string_view text)
    {
        auto reading = layout::readText(text, &places);
        scene->removeAllChildren();
        if (reading.root) scene->add(reading.root);
        return reading;
    }
    // Rounds to whole points, so that widths shared out in thirds can be compared exactly. An
    // unknown name makes at throw, which fails the test.
    Rect where(std::string_view name)
    {
        const Rect box = places.nodes.at(std::string(name))->worldBox();
        return {std::round(box.x), std::round(box.y), std::round(box.width), std::round(box.height)};
    }
};

// GoogleTest finds this function by its name and uses it to print the numbers of a Rect when a
// comparison fails.
void PrintTo(const Rect& r, std::ostream* out)
{
    *out << r.x << ", " << r.y << ", " << r.width << ", " << r.height;
}

TEST_F(LayoutTest, WhatIsSpareGoesWhereThereIsLessRoom)
{
    // With its heading the column needs 100 + 10 + 30 + 10 + 400 = 550, which fits into 568 but
    // not into 480. There the spare heading goes together with one gap, and the body gets 480 -
    // 100 - 10 = 370.
    for (const float height : {480.f, 568.f}) {
        director::setDesignSize({320, height});
        const auto reading = read(R"(
            <Screen gap="10">
                <Canvas member="head" height="100"/>
                <Canvas member="heading" height="30" spare="yes"/>
                <Canvas member="body" width="300" height="400" grow="1" fit="yes"/>
            </Screen>)");
        // The second round looks at the result of arranging again: a heading once hidden must not
        // come back, nor the body change its height.
        for (int times = 0; times < 2; ++times) {
            const bool isTall = height == 568;
            EXPECT_EQ(places.nodes["heading"]->visible(), isTall);
            EXPECT_EQ(where("body").height, isTall ? 400 : 370);
            reading.arrange(0);
        }
    }
}

TEST_F(LayoutTest, WhatScrollsGivesWayWhereThereIsLessRoom)
{
    director::setDesignSize({320, 480});
    // The short text makes a column of 10 + 100 + 40 + 10 = 160, centred with its lower edge at
    // 160, so the button is at 170 and the text at 210. The long one is cut to what remains: 480
    // less the screen's 40, the column's 20 and the button's 40 is 380.
    for (const auto& [length, text, button] :
         {std::tuple("100", Rect{10, 210, 300, 100}, Rect{150, 170, 20, 40}),
          {"1000", {10, 70, 300, 380}, {150, 30, 20, 40}}}) {
        read(R"(
            <Screen justify="center" pad="20 0">
                <Column pad="10" items="center">
                    <Scroll member="text" align="fill"><Canvas height=")" +
             std::string(length) + R"("/></Scroll>
                    <Canvas member="button" width="20" height="40"/>
                </Column>
            </Screen>)");
        EXPECT_EQ(where("text"), text);
        EXPECT_EQ(where("button"), button);
    }
}

TEST_F(LayoutTest, BoxesFillScreensOfAnySize)
{
    for (const Size stage : {Size{320, 480}, {320, 568}, {384, 512}}) {
        director::setDesignSize(stage);
        read(R"(
            <Screen pad="10 20">
                <Row member="head" height="30" gap="10">
                    <Canvas member="left" width="50" height="20"/>
                    <Canvas member="middle" grow="1" height="20" align="top"/>
                    <Canvas member="right" grow="2"/>
                </Row>
                <Canvas member="body" grow="1">
                    <Canvas member="corner" right="5" top="5" width="10" height="10"/>
                    <Canvas member="center" width="10" height="10"/>
                    <Canvas member="edges" left="7" right="7" bottom="0" height="3"/>
                </Canvas>
                <Row justify="end" height="40">
                    <Canvas member="last but one" width="-100/4" height="40"/><Canvas member="last" width="-100" height="40"/>
                </Row>
            </Screen>)");
        // The 110 are the padding on both sides (40), the fixed left box (50) and two gaps (20).
        // At a width of 320 a share is 70, so "middle" is 70 wide and "right", which grows twice
        // as much, 140.
        const float w = stage.width, h = stage.height, share = (w - 110) / 3;
        // A negative width is what remains of the stage's width, not of the row's. At 320, -100
        // gives 220 and -100/4 a quarter of that, 55; pushed to the right edge at 300, they begin
        // at 80 and 25.
        const std::pair<const char*, Rect> expected[] = {
            {"head", {20, h - 40, w - 40, 30}},
            {"left", {20, h - 35, 50, 20}},
            {"middle", {80, h - 30, std::round(share), 20}},
            {"right", {std::round(90 + share), h - 40, std::round(2 * share), 30}},
            {"body", {20, 50, w - 40, h - 90}},
            {"corner", {w - 35, h - 55, 10, 10}},
            {"center", {w / 2 - 5, h / 2, 10, 10}},
            {"edges", {27, 50, w - 54, 3}},
            {"last", {80, 10, w - 100, 40}},
            {"last but one", {std::round(80 - (w - 100) / 4), 10, std::round((w - 100) / 4), 40}},
        };
        for (const auto& [name, place] : expected)
            EXPECT_EQ(where(name), place) << name << " at height " << h;
    }
}

TEST_F(LayoutTest, TextWrapsInTheWidthThatItsBoxIsGiven)
{
    read(R"(
        <Canvas width="100" height="300">
            <Column fill="yes" pad="10">
                <Label member="text" wrap="yes" size="10" text="一二三四五六七八九十一二三四五六七八九十"/>
                <Canvas member="below" width="10" height="10"/>
            </Column>
        </Canvas>)");
    EXPECT_EQ(where("text").width, 80);
    // The padding leaves 80 points, room for eight characters of size 10, so the twenty characters
    // take three lines of 8, 8 and 4.
    const float three = 3 * make<Label>("一", 10)->size().height;
    EXPECT_EQ(where("text").height, three);
    EXPECT_EQ(where("below").top(), 290 - three);
}

TEST_F(LayoutTest, ANameThatFillsItsRoomToThePointStaysSmall)
{
    // Twelve characters need 168 points at size 14 and exactly 156 at size 13, which is the
    // column's width. Arranging again must not take the exact fit for room to spare and return to
    // the larger size.
    const auto reading = read(R"(
        <Column width="156" items="left"><Label member="name" text="一二三四五六七八九十百千" size="14" smallest="11"/></Column>)");
    for (int times = 0; times < 3; ++times) {
        EXPECT_EQ(where("name").width, 156);
        reading.arrange(0);
    }
}

TEST_F(LayoutTest, FramesAreFilledWhereTheyAreUsed)
{
    read(R"(
        <Column>
            <Define name="Line">
                <Row member="$title" gap="1">
                    <Canvas if="$mark" member="mark-$mark" width="5" height="5"/>
                    <Content/>
                    <Canvas member="end-$title" width="5" height="5"/>
                </Row>
            </Define>
            <Line title="first" mark="red"><Canvas member="inside" width="10" height="10"/></Line>
            <Line title="second" gap="2"><Repeat to="3"><Line title="n$n"/></Repeat></Line>
        </Column>)");
    std::string names;
    for (const auto& [name, node] : places.nodes) names += name + ' ';
    // The map sorts by name, so this shows which members exist, not where they stand. No "mark-"
    // appears for the lines used without a mark, because the condition leaves that canvas out.
    EXPECT_EQ(names, "end-first end-n1 end-n2 end-n3 end-second first inside mark-red n1 n2 n3 second ");
    // In "first" the end follows mark 5, gap 1, inside 10 and gap 1, at 17. "second" replaces the
    // gap by 2 and holds three lines of 5, which start at 0, 7 and 14, so its end is at 21.
    EXPECT_EQ(where("end-first").x, 17);
    EXPECT_EQ(where("end-second").x, 21);
    EXPECT_EQ(where("n3").x, 14);
}

TEST_F(LayoutTest, ArrangingAgainLeavesOutWhatIsHidden)
{
    const auto reading = read(R"(
        <Column gap="5" member="column">
            <Canvas member="one" width="50" height="10"/>
            <Canvas member="two" width="50" height="20"/>
            <Label member="text" text="一"/>
        </Column>)");
    const float height = where("column").height;
    EXPECT_EQ(where("one").top(), height);
    places.nodes["one"]->setVisible(false);
    dynamic_cast<Label&>(*places.nodes["text"]).setText("一二三四五六七八九十");
    reading.arrange(0);
    // The hidden member takes its gap along: 10 + 5 = 15 less. The width is now that of the text,
    // ten characters of 12 points.
    EXPECT_EQ(where("column").height, height - 15);
    EXPECT_EQ(where("column").width, 120);
    EXPECT_EQ(where("two").top(), height - 15);
    places.nodes["one"]->setVisible(true);
    reading.arrange(0);
    EXPECT_EQ(where("column").height, height);
}

TEST_F(LayoutTest, AScrollsContentIsAsLongAsItNeedsToBe)
{
    const auto reading = read(R"(
        <Canvas width="100" height="100">
            <Scroll member="scroll" fill="yes" gap="10">
                <Canvas member="first" width="50" height="90"/>
                <Canvas member="last" width="50" height="90"/>
            </Scroll>
        </Canvas>)");
    auto& scroll = dynamic_cast<ScrollView&>(*places.nodes["scroll"]);
    // The content is 90 + 10 + 90 = 190 high. Its top is in view at first, so the first box of 90
    // in a view of 100 has its lower edge at 10.
    EXPECT_EQ(scroll.contentSize(), (Size{100, 190}));
    EXPECT_EQ(where("first"), (Rect{25, 10, 50, 90}));
    drag({50, 50}, {0, 60});
    EXPECT_EQ(where("first").y, 70);
    // The remaining 90 fit into the view, so the 60 points scrolled before must be taken back when
    // it is arranged again.
    places.nodes["last"]->setVisible(false);
    reading.arrange(0);
    EXPECT_EQ(where("first"), (Rect{25, 10, 50, 90}));
}

// ---- Windows, which read their layouts from files.

struct ViewTest : StageTest {
    TestFolder folder;
    ViewTest()
    {
        files::write(folder.path("one.ccbi"), R"(
            <Canvas width="200" height="100">
                <Label member="text" text="关羽"/>
                <Button member="button" click="onPress" width="50" height="20" x="50" y="20"/>
                <Button click="nobody" width="50" height="20" x="150" y="20"/>
            </Canvas>)");
        files::write(folder.path("two.ccbi"),
                     R"(<Canvas width="10" height="10"><Label member="text" text="张飞"/></Canvas>)");
        files::write(folder.path("broken.ccbi"), "<Canvas><Label></Canvas>");
        files::addSearchPath(folder.path(""), true);
        // This comes last because the window's constructor opens "one.ccbi", which must be written
        // and findable by then.
        window = make<Window>(logs("pressed"));
    }
    // The next test writes files of the same names again, so nothing read in this one may remain.
    ~ViewTest() override { layout::forgetFiles(); }

    struct Window : View {
        Ref<Label> text;
        Ref<Button> button;
        Ref<Label> missingOne;
        // A plain pointer keeps nothing alive, so it may be used just as long as the root hangs in
        // the window.
        Node* root;
        explicit Window(std::function<void()> pressed)
        {
            // Members and handlers must be named before open, because that is what connects them
            // with the nodes in the file.
            BIND(text, button);
            bind("nowhere", missingOne);
            click("onPress", std::move(pressed));
            root = open("one.ccbi");
        }
        using View::open;
    };
    Ref<Window> window;
};

TEST_F(ViewTest, MembersOutliveTheirFileAndNoLaterOneTakesTheirPlace)
{
    EXPECT_EQ(window->size(), (Size{200, 100}));
    EXPECT_EQ(window->missing(), std::vector<std::string>{"nowhere"});
    // The file has no such member, yet the label can be used without a check for null; missing()
    // tells which names weren't found.
    window->missingOne->setText("nobody sees it");
    scene->add(window);
    tap({50, 20});
    // This hits the second button, whose "nobody" no handler was given for, so the log has a
    // single "pressed".
    tap({150, 20});
    EXPECT_EQ(heard(), "pressed ");

    // The window's own references keep the label, though the tree it came from is gone. Its two
    // characters of 12 points still measure 24.
    window->root->removeFromParent();
    pass(0.1f);
    EXPECT_EQ(window->text->text(), "关羽");
    EXPECT_EQ(window->text->size().width, 24);

    // The second file also has a member "text" and a size of its own, 10 × 10. Neither the bound
    // label nor the window's size may change.
    window->open("two.ccbi");
    pass(0.1f);
    EXPECT_EQ(window->text->text(), "关羽");
    EXPECT_EQ(window->size(), (Size{200, 100}));
}

TEST_F(ViewTest, NeighboursGiveWayToWhatGrowsAndCloseUpToWhatHides)
{
    files::write(folder.path("row.ccbi"), R"(
        <Row>
            <Label member="name" text="一"/>
            <Canvas member="mark" width="10" height="10"/>
            <Canvas member="end" width="10" height="10"/>
        </Row>)");
    struct Row : View {
        Ref<Label> name;
        Ref<Node> mark, end;
        Row()
        {
            BIND(name, mark, end);
            open("row.ccbi");
            // This changes the text after the file has been arranged, so size() has to measure
            // afresh: 3 × 12 + 10 + 10 = 56, without a frame in between.
            name->setText("一二三");
        }
    };
    const auto row = make<Row>();
    EXPECT_EQ(row->size().width, 56) << "a list measures it before it is drawn";

    scene->add(row);
    row->name->setText("一二三四五");
    pass(0.1f);
    // Five characters take 60 and the mark 10, so the end begins at 70. With the mark hidden it
    // moves up to 60.
    EXPECT_EQ(row->end->box().x, 70);
    row->mark->setVisible(false);
    pass(0.1f);
    EXPECT_EQ(row->end->box().x, 60);

    // A position and a size set by hand are no reason to arrange again; if they were, the end
    // would return to 60.
    row->end->setPosition(90, 0);
    row->setSize({200, 20});
    pass(0.1f);
    EXPECT_EQ(row->end->box().x, 90) << "where nothing has changed all stays where it is";
    EXPECT_EQ(row->size().width, 200);
}

TEST_F(ViewTest, AFileThatCantBeReadFailsTheView)
{
    EXPECT_EQ(layout::read("none.ccbi").root, nullptr);
    EXPECT_EQ(layout::read("broken.ccbi").root, nullptr);
    struct Row : View {
        explicit Row(std::string_view file) { open(file); }
    };
    // The name is found without its ".ccbi". A constructor can't return a failure, so a failed
    // open shows as a null result from make.
    EXPECT_NE(make<Row>("two"), nullptr);
    EXPECT_EQ(make<Row>("none"), nullptr);
    EXPECT_EQ(make<Row>("broken"), nullptr);
}

TEST_F(ViewTest, MisspeltWordsAreToldOnce)
{
    files::write(folder.path("misspelt.ccbi"), R"(
        <Column gap="3">
            <Define name="Mark"><Canvas width="$size" height="$size"/></Define>
            <Mark size="5" member="known" tsize="5"/>
        </Column>)");
    listenToLog([this](LogLevel, std::string_view line) { log += line; });
    // The file is read twice to see that the second reading stays silent. Lines are logged without
    // a separator, so a repeated one would make the text longer.
    layout::read("misspelt");
    layout::read("misspelt");
    // The listener refers to this fixture and must be taken off before the fixture ends.
    listenToLog({});
    EXPECT_EQ(heard(), "misspelt.ccbi: Canvas has no use for tsize=\"5\"");
}

TEST_F(ViewTest, WhoeverWaitsForATimelineIsToldWhenTheWindowLeaves)
{
    scene->add(window);
    const auto told = [this](bool finished) { log += finished ? "finished " : "left "; };
    // No file here has such a timeline, but whoever waits is still told: false if the window
    // leaves first, true at the next frame otherwise.
    window->play("unknown", told);
    window->removeFromParent(false);
    EXPECT_EQ(heard(), "left ");
    // Played outside the scene, it is neither finished nor dropped. Adding the window tells
    // nothing yet; the next frame does.
    window->play("unknown", told);
    scene->add(window);
    EXPECT_EQ(heard(), "");
    pass(0.1f);
    EXPECT_EQ(heard(), "finished ");
}
