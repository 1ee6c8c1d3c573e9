#include "engine/nodes/EditBox.h"

#include "engine/Director.h"
#include "engine/drawing/Font.h"
#include "engine/nodes/View.h"

#include <SDL.h>

namespace {
constexpr float margin = 6;
Weak<EditBox> edited;

void findVisible(Node& node, std::vector<Ref<EditBox>>& boxes)
{
    if (!node.visible()) return;
    if (auto* box = dynamic_cast<EditBox*>(&node)) boxes.emplace_back(box);
    for (const auto& child : node.children()) findVisible(*child, boxes);
}

void notify(const std::function<void()>& function)
{
    if (const auto copy = function) copy();
}
}

namespace keyboard {

EditBox* editing() { return edited.get(); }

void type(std::string_view text)
{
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

void EditBox::setSize(Size size)
{
    Node::setSize(size);
    refresh();
}

float EditBox::caretAt(size_t character) const
{
    Font& font = Font::get(m_label->font(), m_label->fontSize());
    const std::u32string shown = characters(m_label->text());
    float width = 0;
    for (size_t i = 0; i < std::min(character, shown.size()); ++i) width += font.advance(shown[i]);
    return width;
}

void EditBox::refresh()
{
    std::string shown = m_text;
    if (m_password) {
        shown.clear();
        for (size_t i = 0; i < characters(m_text).size(); ++i) shown += "●";
    }
    m_label->setText(shown);
    m_placeholder->setVisible(m_text.empty() && !isEditing());

    const float room = size().width - 2 * margin, middle = size().height / 2;
    for (Label* label : {m_label.get(), m_placeholder.get()}) {
        const float free = std::max(0.f, room - label->size().width);
        label->setPosition(margin + free * share(m_label->horizontal()), middle);
    }
    // A text that is longer than its box is pushed aside until the caret can be seen.
    const float caret = caretAt(m_before), hidden = isEditing() ? std::max(0.f, caret - room) : 0;
    m_label->setPosition(m_label->position().x - hidden, middle);
    m_caret->setPosition(m_label->position().x + caret, middle - m_caret->size().height / 2);
}

bool EditBox::isEditing() const { return edited.get() == this; }

void EditBox::openKeyboard()
{
    if (isEditing()) return;
    const Ref<EditBox> alive(this);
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

void EditBox::touchEnded(const Touch& touch)
{
    if (!hit(touch.position)) return;
    const float where = m_label->ownPoint(touch.position).x;
    m_before = 0;
    while (m_before < characters(m_text).size() && (caretAt(m_before) + caretAt(m_before + 1)) / 2 < where)
        ++m_before;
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
    const size_t end = std::min(text.find_first_of("\r\n"), text.size());
    if (const auto insertion = text.substr(0, end); !insertion.empty() && (!accepts || accepts(insertion))) {
        std::u32string typed = characters(m_text), added = characters(insertion);
        std::erase(added, U'\u2006'); // some keyboards leave thin spaces between the letters of a syllable
        if (maxLength) added.resize(std::min(added.size(), maxLength - std::min(maxLength, typed.size())));
        m_before = std::min(m_before, typed.size());
        typed.insert(m_before, added);
        m_before += added.size();
        m_text = encoded(typed);
        refresh();
        notify(onChanged);
    }
    if (end == text.size() || (accepts && !accepts("\n"))) return;
    closeKeyboard();
    notify(onReturn);
}

void EditBox::erase()
{
    std::u32string typed = characters(m_text);
    if (m_before == 0 || typed.empty()) return;
    typed.erase(--m_before, 1);
    m_text = encoded(typed);
    refresh();
    notify(onChanged);
}

bool EditBox::moveCaret(int way)
{
    const int wanted = static_cast<int>(m_before) + way, last = static_cast<int>(characters(m_text).size());
    m_before = static_cast<size_t>(std::clamp(wanted, 0, last));
    refresh();
    return wanted >= 0 && wanted <= last;
}
