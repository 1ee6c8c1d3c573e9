/*
 * Edits one text at a time: `edited` is the box that has the keyboard, and the keyboard functions
 * pass typing, erasing and caret moves on to it. The text is kept as UTF-8 bytes but the caret,
 * m_before, counts characters, so each edit decodes the text, changes it and encodes it again.
 * After that refresh lays out label, placeholder and caret, and the callbacks come last, when the
 * box is already in its new state.
 */
#include "engine/nodes/EditBox.h"

#include "engine/Director.h"
#include "engine/Utf8.h"
#include "engine/drawing/Font.h"
#include "engine/nodes/View.h"

#include <SDL.h>

namespace {
constexpr float margin = 6;
Weak<EditBox> edited;

// A hidden node hides its whole branch. Boxes are found in tree order, which is the order that
// goOn follows.
void findVisible(Node& node, std::vector<Ref<EditBox>>& boxes)
{
    if (!node.visible()) return;
    if (auto* box = dynamic_cast<EditBox*>(&node)) boxes.emplace_back(box);
    for (const auto& child : node.children()) findVisible(*child, boxes);
}

// Of a text, as many whole characters as have room.
std::string_view beginning(std::string_view text, size_t bytes)
{
    // In UTF-8 the later bytes of a character look like 10xxxxxx. Cutting the two bytes of "é"
    // after the first would land on such a byte, so the cut moves back to 0.
    constexpr int mask = 0xc0, insideCharacter = 0x80;
    while (bytes < text.size() && bytes > 0 && (text[bytes] & mask) == insideCharacter) --bytes;
    return text.substr(0, bytes);
}

void notify(const std::function<void()>& function)
{
    // Calls a copy, since the callback may replace the function or drop its box.
    if (const auto copy = function) copy();
}
}

namespace keyboard {

EditBox* editing() { return edited.get(); }

void type(std::string_view text)
{
    // Keeps the box alive while its callbacks run.
    if (const Ref<EditBox> box = edited.get()) box->type(text);
}

void erase()
{
    if (const Ref<EditBox> box = edited.get()) box->erase();
}

bool moveCaret(int way)
{
    const Ref<EditBox> box = edited.get();
    return box && box->moveCaret(way);
}

void goOn()
{
    Node* window = edited ? above<View>(edited->parent()) : nullptr;
    std::vector<Ref<EditBox>> boxes;
    if (window) findVisible(*window, boxes);
    const auto at = std::ranges::find(boxes, edited.get(), &Ref<EditBox>::get);
    // True too when nothing is edited, as the list is then empty. After the last box comes the
    // first again.
    if (at == boxes.end()) return;
    (at + 1 == boxes.end() ? boxes.front() : at[1])->openKeyboard();
}

void close()
{
    if (const Ref<EditBox> box = edited.get()) box->closeKeyboard();
}

}

EditBox::EditBox()
{
    setAnchor({0.5f, 0.5f});
    touch.enabled = touch.swallows = true;
    touchRole = TouchRole::Press;
    setClips(true);
    m_label = make<Label>("", 13);
    m_label->setAnchor({0, 0.5f});
    m_label->setAlign(Align::Left);
    m_placeholder = make<Label>("", 13);
    m_placeholder->setAnchor({0, 0.5f});
    m_placeholder->setColor(faintText);
    m_caret = make<ColorLayer>(Color{251, 238, 203});
    m_caret->setSize({1.5f, 16});
    m_caret->setVisible(false);
    add(m_label);
    add(m_placeholder);
    add(m_caret);
}

void EditBox::setText(std::string_view text)
{
    m_text = text;
    // The caret goes behind the last character. Neither the limits nor onChanged apply here.
    m_before = characters(text).size();
    refresh();
}

void EditBox::setPlaceholder(std::string_view text)
{
    m_placeholder->setText(text);
    refresh();
}

void EditBox::setPassword(bool password)
{
    m_password = password;
    refresh();
}

void EditBox::setWraps(bool wraps)
{
    m_wraps = wraps;
    refresh();
}

void EditBox::setSize(Size size)
{
    Node::setSize(size);
    refresh();
}

// With showsCaret false a dragged text stays where the finger put it instead of jumping back to
// the caret.
void EditBox::refresh(bool showsCaret)
{
    std::string shown = m_text;
    if (m_password) {
        shown.clear();
        // One dot for each character, not each byte, so that the label's places still match
        // m_before.
        for (size_t i = 0; i < characters(m_text).size(); ++i) shown += "●";
    }
    m_label->setText(shown);
    m_placeholder->setVisible(m_text.empty());

    const Size room{size().width - 2 * margin, size().height};
    for (Label* label : {m_label.get(), m_placeholder.get()}) {
        label->setBox({m_wraps ? room.width : 0, 0});
        const float free = std::max(0.f, room.width - label->size().width);
        // A wrapped text hangs from the top: a label 40 high in a box of 100 has its middle at 80.
        const float middle = m_wraps ? room.height - label->size().height / 2 : room.height / 2;
        const Label& side = isEditing() ? *m_label : *label; // the placeholder stands where he types
        label->setPosition(margin + free * share(side.horizontal()), middle);
    }

    // A text that is larger than its box is pushed aside until the caret can be seen.
    const std::vector<Point> places = m_label->places();
    const float line = Font::get(m_label->font(), m_label->fontSize()).lineHeight();
    // The label is anchored at its left middle and its places count from its lower left corner,
    // hence the half height. There must be at least one place.
    const Point caret = m_label->position() - Point{0, m_label->size().height / 2} +
                        places[std::min(m_before, places.size() - 1)];
    if (!isEditing()) showsCaret = false;
    // Scrolls just far enough: with a height of 60, a line of 16 and the caret at -20, anything
    // from 20 to 64 shows it, so 0 becomes 20.
    if (showsCaret) m_scrolled = std::max(std::min(m_scrolled, room.height - line - caret.y), -caret.y);
    // A wrapped text scrolls by no more than it overflows, a single line not at all.
    m_scrolled =
        std::clamp(m_scrolled, 0.f, m_wraps ? std::max(0.f, m_label->size().height - room.height) : 0);
    // In a box 100 wide the room is 88; a caret at 120 shifts the line left by 26, to the room's
    // right edge at 94. When not editing, the beginning shows.
    const float hidden = isEditing() && !m_wraps ? std::max(0.f, caret.x - margin - room.width) : 0;
    const Point shift{-hidden, m_scrolled};
    m_label->setPosition(m_label->position() + shift);
    m_caret->setPosition(caret + shift + Point{0, (line - m_caret->size().height) / 2});
}

bool EditBox::isEditing() const { return edited.get() == this; }

void EditBox::openKeyboard()
{
    if (isEditing()) return SDL_StartTextInput(); // he may have put the phone's keyboard away
    // Closing the other box calls its onEnded, which may remove this one.
    const Ref<EditBox> alive(this);
    // Must come before `edited` changes, as it closes whatever box that names.
    keyboard::close();
    edited = this;
    SDL_StartTextInput();
    director::setTypingPlace(worldBox());
    m_caret->setVisible(true);
    every("caret", 0.5f, [this](float) { m_caret->setVisible(!m_caret->visible()); });
    refresh();
    notify(onBegan);
}

void EditBox::closeKeyboard()
{
    if (!isEditing()) return;
    const Ref<EditBox> alive(this);
    // Comes first, so that onEnded finds no box being edited and may open another.
    stopTyping();
    notify(onEnded);
}

void EditBox::stopTyping()
{
    edited = {};
    SDL_StopTextInput();
    stop("caret");
    m_caret->setVisible(false);
    refresh();
}

void EditBox::touchMoved(const Touch& touch)
{
    if (!m_wraps) return;
    m_scrolled += touch.position.y - touch.previous.y;
    refresh(false);
}

void EditBox::touchEnded(const Touch& touch)
{
    constexpr float drag = 10;
    // In a wrapped text a longer way was scrolling, not a tap.
    if (!hit(touch.position) || (m_wraps && (touch.position - touch.start).length() > drag)) return;
    const Point where = m_label->ownPoint(touch.position);
    const float line = Font::get(m_label->font(), m_label->fontSize()).lineHeight();
    const std::vector<Point> places = m_label->places();
    const auto nearest = std::ranges::min_element(places, {}, [&](Point place) {
        constexpr float lineFirst = 1000;
        // The line counts before the column: 80 aside and 2 off in height costs 2080, while
        // straight below but 14 off costs 14000.
        return std::abs(place.x - where.x) + lineFirst * std::abs(place.y + line / 2 - where.y);
    });
    m_before = size_t(nearest - places.begin());
    // Needed here, because openKeyboard returns early when the box is already being edited.
    refresh();
    openKeyboard();
}

// Off stage the keyboard closes without a word to anybody.
void EditBox::onExit()
{
    if (isEditing()) stopTyping();
}

void EditBox::type(std::string_view text)
{
    // Only what stands before the first line break is typed; the rest is dropped.
    const size_t end = std::min(text.find_first_of("\r\n"), text.size());
    if (const auto insertion = text.substr(0, end); !insertion.empty() && (!accepts || accepts(insertion))) {
        std::u32string typed = characters(m_text), added = characters(insertion);
        std::erase(added, U'\u2006'); // some keyboards leave thin spaces between the letters of a syllable
        // Counted without the thin spaces, so that dropping them doesn't pass for a full box.
        const size_t wanted = added.size();
        // With a limit of 10 and 8 characters there, 5 new ones are cut to 2. The inner min keeps
        // the subtraction from wrapping round when the text is already too long; a limit of 0 is
        // none.
        if (maxLength) added.resize(std::min(added.size(), maxLength - std::min(maxLength, typed.size())));
        if (maxBytes)
            added = characters(beginning(encoded(added), maxBytes - std::min(maxBytes, m_text.size())));
        const bool isFull = added.size() < wanted;
        // Inserting past the end would throw.
        m_before = std::min(m_before, typed.size());
        typed.insert(m_before, added);
        m_before += added.size();
        m_text = encoded(typed);
        refresh();
        notify(onChanged);
        if (isFull) notify(onFull);
    }
    // A line break closes the keyboard, unless `accepts` refuses it.
    if (end == text.size() || (accepts && !accepts("\n"))) return;
    closeKeyboard();
}

void EditBox::erase()
{
    std::u32string typed = characters(m_text);
    if (m_before == 0 || typed.empty()) return;
    // Takes the character before the caret: "abc" with the caret at 2 becomes "ac" with the caret
    // at 1.
    typed.erase(--m_before, 1);
    m_text = encoded(typed);
    refresh();
    notify(onChanged);
}

bool EditBox::moveCaret(int way)
{
    const int wanted = int(m_before) + way, last = int(characters(m_text).size());
    m_before = size_t(std::clamp(wanted, 0, last));
    refresh();
    // False when the caret was already at that end: of 3 characters, one step on from 3 stays at
    // 3.
    return wanted >= 0 && wanted <= last;
}
