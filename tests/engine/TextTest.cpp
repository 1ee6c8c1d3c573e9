/*
 * Measures labels, checks where lines may break, and types into edit boxes through the keyboard
 * functions. One box at a time is being edited: a tap or openKeyboard() chooses it, and typing,
 * erasing and moving the caret go there. The boxes write began, changed and ended into the
 * fixture's log, so the tests see both the text and who was told of it.
 */
#include "StageTest.h"

#include "engine/nodes/EditBox.h"
#include "engine/nodes/View.h"

#include <SDL.h>

using TextTest = StageTest;

TEST_F(TextTest, ALabelIsAsLargeAsItsText)
{
    const auto wide = [](std::string_view text) { return make<Label>(text, 12)->size().width; };
    const float line = make<Label>("", 12)->size().height;
    EXPECT_EQ(wide(""), 0);
    EXPECT_GT(line, 12);
    EXPECT_FLOAT_EQ(wide("关羽"), 24);
    EXPECT_FLOAT_EQ(wide("关羽Lv.37"),
                    wide("关羽") + wide("L") + wide("v") + wide(".") + wide("3") + wide("7"));
    // The longest line sets the width, and the line break characters add none. For the height, the
    // break at the end opens one more, empty line.
    EXPECT_FLOAT_EQ(wide("关羽\r\n张飞\n"), 24);
    EXPECT_FLOAT_EQ(make<Label>("关羽\n张飞\n", 12)->size().height, 3 * line);
    EXPECT_FLOAT_EQ(make<Label>("关羽", 12, "Helvetica")->size().width, 24);
    for (const char* broken : {"关羽\xe5", "\xff关羽", "关\xed\xa0\x80羽", "\xf8\x88\x80\x80\x80关羽"})
        EXPECT_GT(wide(broken), 24) << "drawn with a mark for what can't be read";
}

TEST_F(TextTest, TextWrapsBetweenAnyTwoCharactersButKeepsWordsAndMarks)
{
    // A Chinese character is 12 wide at this size, so 60 holds five. The full stop in the fifth
    // case may not begin a line and takes the character before it along. The word of twenty
    // letters has no place to break and is cut all the same.
    struct {
        const char* text;
        float width;
        int lines;
    } const cases[] = {
        {"", 60, 1},
        {"一二三四五", 60, 1},
        {"一二三四五六", 60, 2},
        {"一二三四五六七八九十一", 60, 3},
        {"一二三四五。", 60, 2},
        {"一二\n三", 60, 2},
        {"一二", 5, 2}, // never less than one character a line
        {"wwwwwwwwwwwwwwwwwwww", 60, 4},
    };
    const float line = make<Label>("一", 12)->size().height;
    for (const auto& each : cases) {
        auto label = make<Label>(each.text, 12);
        label->setBox({each.width, 0});
        EXPECT_FLOAT_EQ(label->size().width, each.width);
        EXPECT_FLOAT_EQ(label->size().height / line, each.lines) << each.text;
        EXPECT_LE(label->textSize().width, std::max(each.width, 12.f)) << each.text;
    }
    // Six characters would fill a line of five and leave one over. Centred text is evened out to
    // three and three, 36 wide; aligned to the left it keeps the full line of 60.
    auto label = make<Label>("一二三四五六", 12);
    label->setBox({60, 0});
    EXPECT_FLOAT_EQ(label->textSize().width, 36) << "in the middle no character stands alone";
    label->setAlign(Align::Left);
    EXPECT_FLOAT_EQ(label->textSize().width, 60);
}

struct EditTest : StageTest {
    Ref<EditBox> name = addBox(100), other = addBox(200);
    Ref<EditBox> addBox(float y)
    {
        auto box = make<EditBox>();
        box->setSize({200, 30});
        box->setPosition(160, y);
        box->onBegan = logs("began");
        box->onChanged = logs("changed");
        box->onEnded = logs("ended");
        scene->add(box);
        return box;
    }
};

TEST_F(EditTest, WhatIsTypedGoesToTheBoxThatWasTouched)
{
    keyboard::type("nowhere");
    tap(name->position());
    name->setText("刘"); // by code: nobody hears of it
    keyboard::type("备");
    // The literal is split because b is a hexadecimal digit and would be read as part of the
    // escape. The lone byte turns into the replacement character.
    keyboard::type("\xe5"
                   "broken");
    keyboard::erase();
    EXPECT_EQ(name->text(), "刘备\xef\xbf\xbd"
                            "broke");
    EXPECT_EQ(heard(), "began changed changed changed ");
    tap(other->position());
    EXPECT_EQ(keyboard::editing(), other.get());
    EXPECT_EQ(heard(), "ended began ");
    other->maxLength = 3;
    // The first three characters are kept, and the line break ends the editing, so "five" goes
    // nowhere.
    keyboard::type("一二三四\r\nfive");
    EXPECT_EQ(other->text(), "一二三");
    EXPECT_EQ(heard(), "changed ended ");
    EXPECT_EQ(keyboard::editing(), nullptr);
}

TEST_F(EditTest, TheCaretGoesWhereTheTextIsTouched)
{
    name->setText("一二三");
    // The box begins at x 60, its text 6 further in, and a character is 13 wide. 1.4 characters
    // along is nearer to the front of the second one, so the caret goes between the first and the
    // second.
    tap({60 + 6 + 1.4f * 13, 100}); // in the first half of the second character
    keyboard::type("ha\u2006lf");
    EXPECT_EQ(name->text(), "一half二三") << "without the thin space that a keyboard has left";
    EXPECT_TRUE(keyboard::moveCaret(1));
    keyboard::erase();
    // False means that the end of the text came first; the caret has gone as far as it could, as
    // the "!" at the end shows.
    EXPECT_FALSE(keyboard::moveCaret(99));
    keyboard::type("!");
    EXPECT_FALSE(keyboard::moveCaret(-99));
    keyboard::erase();
    keyboard::type("?");
    EXPECT_EQ(name->text(), "?一half三!");
}

TEST_F(EditTest, ATouchBringsBackTheKeyboardThatThePhoneHasPutAway)
{
    tap(name->position());
    SDL_StopTextInput(); // its Back key, or a call
    tap(name->position());
    EXPECT_TRUE(SDL_IsTextInputActive());
    EXPECT_EQ(heard(), "began ");
}

TEST_F(EditTest, TabGoesFromLineToLineOfOneWindow)
{
    const auto window = make<View>();
    scene->add(window);
    // add() takes the boxes over from the scene. The hidden one and the one left in the scene are
    // passed over, so the second goOn() comes round to the first box.
    for (EditBox* box : {name.get(), other.get()}) window->add(box);
    const auto hidden = addBox(300), elsewhere = addBox(400);
    window->add(hidden);
    hidden->setVisible(false);
    name->openKeyboard();
    keyboard::goOn();
    EXPECT_EQ(keyboard::editing(), other.get());
    keyboard::goOn();
    EXPECT_EQ(keyboard::editing(), name.get());
}

TEST_F(EditTest, ATouchElsewhereEndsEditingBeforeItIsHandedOut)
{
    name->onEnded = [this] { name->setText(name->text() + "!"); };
    addButton(*scene, {0, 300, 100, 50}, "")->onClick = [this](Button&) { log += name->text(); };
    tap(name->position());
    keyboard::type("hello");
    heard();
    tap({50, 325});
    EXPECT_EQ(heard(), "hello!");

    tap(name->position());
    heard();
    name->removeFromParent();
    EXPECT_EQ(keyboard::editing(), nullptr);
    EXPECT_EQ(heard(), "");
}

TEST_F(EditTest, TheOwnerMayRefuseOrSetTheTextItself)
{
    name->accepts = [this](std::string_view insertion) {
        log += "<" + std::string(insertion) + ">";
        // The owner sets the text itself and then refuses the insertion, so "123" stands alone.
        // The line break is asked about separately and ends the editing, so "more" is never
        // offered.
        if (insertion == "digits") name->setText("123");
        return insertion == "fine" || insertion == "\n";
    };
    name->onChanged = {};
    name->openKeyboard();
    heard();
    keyboard::type("fine");
    keyboard::type("bad");
    EXPECT_EQ(name->text(), "fine");
    keyboard::type("digits\nmore");
    EXPECT_EQ(name->text(), "123");
    EXPECT_EQ(heard(), "<fine><bad><digits><\n>ended ");
}

TEST_F(EditTest, OfAPastedBookTheFirstWordsAreThereAtOnce)
{
    std::string book;
    for (int i = 0; i < 10000; ++i) book += "滚滚长江东逝水";
    // A character here takes 3 bytes: sixteen make 48, and a seventeenth would make 51.
    name->maxBytes = 49;
    name->openKeyboard();
    const double start = scheduler::realTime();
    keyboard::type(book);
    EXPECT_LT(scheduler::realTime() - start, 2);
    EXPECT_EQ(name->text(), "滚滚长江东逝水滚滚长江东逝水滚滚");
}

TEST_F(EditTest, ALongTextWrapsAndScrollsToItsCaret)
{
    name->setWraps(true);
    name->setSize({6 + 4 * 13 + 6, 2 * name->label()->size().height});
    name->onChanged = {}, name->onFull = logs("full");
    // 27 bytes are nine characters, in lines of four, four and one, while the box shows two lines.
    // The tenth character is refused and calls onFull.
    name->maxBytes = 27;
    name->openKeyboard();
    const float top = name->label()->worldBox().top();
    keyboard::type("一二三四五六七");
    EXPECT_EQ(heard(), "began ");
    EXPECT_FLOAT_EQ(name->label()->worldBox().top(), top) << "two lines have room";
    keyboard::type("八九十");
    EXPECT_EQ(name->text(), "一二三四五六七八九") << "only whole characters";
    EXPECT_EQ(heard(), "full ");
    EXPECT_GT(name->label()->worldBox().top(), top) << "the caret stands in a third line";

    // The tap lands behind the first character of the second line, so the fifth of the text is
    // erased. Eight are left, which fit into two lines, and the label goes back to where it began.
    const Rect shown = name->worldBox();
    tap({shown.x + 6 + 13, shown.top() - 3}); // the second line is the first in sight
    keyboard::erase();
    EXPECT_EQ(name->text(), "一二三四六七八九");
    EXPECT_FLOAT_EQ(name->label()->worldBox().top(), top);
}

TEST(LineBreaks, KeepNumbersAndBracketsWithWhatTheyBelongTo)
{
    // Signs stay with the number after them, closing marks with what is before them. Not all that
    // follows a digit is tied to it: the pair with 3 in the second list may be parted.
    for (const std::u32string_view kept : {U"×3", U"3万", U"+5", U"5%", U"（三", U"国）", U"国。"})
        EXPECT_FALSE(breaksBetween(kept[0], kept[1])) << uint32_t(kept[0]);
    for (const std::u32string_view broken : {U"三国", U"两×", U" ×", U"3次"})
        EXPECT_TRUE(breaksBetween(broken[0], broken[1])) << uint32_t(broken[0]);
}
