#pragma once

#include "engine/nodes/Label.h"

// What the player types: one line, or a longer text that wraps. Return ends the typing in both.
class EditBox : public Node
{
public:
    EditBox();

    const std::string& text() const { return m_text; }
    void setText(std::string_view text); // by code: no callback hears of it
    void setPlaceholder(std::string_view text);
    void setPassword(bool password);
    Label* label() const { return m_label; } // font, colour and alignment of the text
    Label* placeholder() const { return m_placeholder; }
    void setWraps(bool wraps); // and scrolls where its text is higher than the box
    size_t maxLength = 0;      // characters; 0 = any
    size_t maxBytes = 0;       // the same for servers that count bytes

    void openKeyboard();
    void closeKeyboard();
    bool isEditing() const;

    std::function<void()> onBegan, onChanged, onEnded;
    std::function<void()> onFull; // not all that he typed had room
    // Asked before each insertion; may set the text itself and refuse. Return arrives as "\n".
    std::function<bool(std::string_view insertion)> accepts;

    void setSize(Size size) override;
    bool touchBegan(const Touch& touch) override { return isReached(touch.position); }
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void onExit() override;

    void type(std::string_view text);
    void erase();            // the character before the caret
    bool moveCaret(int way); // false at the end of the text

private:
    void refresh(bool showsCaret = true);
    void stopTyping();

    std::string m_text;
    bool m_password = false, m_wraps = false;
    float m_scrolled = 0; // how much of a wrapping text is out of sight above
    size_t m_before = 0;  // characters in front of the caret
    Ref<Label> m_label, m_placeholder;
    Ref<Node> m_caret;
};

// What the player types goes to the box that is being edited.
namespace keyboard {
void type(std::string_view text);
void erase();
bool moveCaret(int way);
void goOn();  // to the window's next line to type in, and from the last to the first
void close(); // with its "ended": a touch elsewhere does this before it is handed out
EditBox* editing();
}
