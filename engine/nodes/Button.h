#pragma once

#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

#include <array>
#include <string>

// Anything to press: a picture, a lacquer plate with a title, a tab, a medallion.
class Button : public Node
{
public:
    enum State { Normal, Selected, Disabled };
    using Clicked = std::function<void(Button&)>;

    Button();

    // What each state looks like, as nodes that can be read, replaced, hidden or scaled. A state without a look of
    // its own shows the normal one.
    Node* look(State state) const { return m_looks[state]; }
    void setLook(State state, Ref<Node> look);
    void setPicture(std::string_view name, State state = Normal); // at the picture's own size
    // The title's texts and colours; a state without its own shows the normal one.
    Label* title() const { return m_title; }
    void setTitle(std::string_view text, State state = Normal);
    void setTitleColor(Color color, State state = Normal);
    void setTitleLift(float lift); // above the middle, where a plate has a shadow below

    // Disabled, it never fires and lets the touch through.
    void setEnabled(bool enabled);
    bool enabled() const { return m_enabled; }
    // The choice that it stands for is made: tabs show their page so.
    void setSelected(bool selected);
    bool selected() const { return m_selected; }
    State state() const { return !m_enabled ? Disabled : m_selected ? Selected : Normal; }

    Clicked onClick;
    std::string sound; // empty: the usual one, " ": none
    bool shrinks = true;
    void press(); // as if it had been tapped

    static std::function<void(std::string_view sound)> playSound;

    void setSize(Size size) override;
    bool touchBegan(const Touch&) override;
    void touchMoved(const Touch&) override;
    void touchEnded(const Touch&) override;
    void touchCancelled(const Touch&) override;
    bool hit(Point world) const override;
    Rect reach() const; // in its own points: the finger is wider than a small icon
    void onExit() override;
    void cleanup() override;

private:
    void refresh();
    void shrink(bool pressed);

    std::array<Ref<Node>, 3> m_looks;
    Ref<Label> m_title;
    std::array<std::string, 3> m_titles;
    std::array<std::optional<Color>, 3> m_titleColors;
    float m_titleLift = 0;
    Point m_restingScale{1, 1};
    bool m_enabled = true, m_selected = false, m_pressed = false, m_held = false;
};
