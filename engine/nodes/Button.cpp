/*
 * Shows a button by its state and turns touches into clicks. The setters end in refresh, which
 * picks look, text and colour with the normal ones as fallback, while setSize puts looks and title
 * in their places. During a touch m_held says that the button has the finger and m_pressed that
 * the finger is over it; touchEnded calls press only if it lifts inside.
 */
#include "engine/nodes/Button.h"

namespace {
constexpr int shrinking = 1901; // the tag of its action
constexpr float finger = 28;    // points that every button listens on
}

std::function<void(std::string_view)> Button::playSound;

Button::Button()
{
    setAnchor({0.5f, 0.5f});
    touch.enabled = touch.swallows = true;
    touchRole = TouchRole::Press;
    m_title = make<Label>();
    m_title->setFont("bold", 12);
    add(m_title, 1);
}

void Button::setLook(State state, Ref<Node> look)
{
    if (m_looks[state] == look) return;
    // One node may serve several states, so it leaves the tree only when this was the last state
    // to use it.
    if (m_looks[state] && std::ranges::count(m_looks, m_looks[state]) == 1)
        m_looks[state]->removeFromParent();
    m_looks[state] = look;
    if (look && look->parent() != this) add(look);
    if (state == Normal && look && size() == Size{}) setSize(look->size());
    // The same size again, to put the new look in its place.
    setSize(size());
    refresh();
}

void Button::setPicture(std::string_view name, State state)
{
    // A sprite that is already there is reused; a look of another kind is replaced.
    Ref<Sprite> sprite = dynamic_cast<Sprite*>(m_looks[state].get());
    if (!sprite)
        setLook(state, sprite = make<Sprite>(name));
    else
        sprite->setPicture(name);
    if (state == Normal && sprite->picture()) setSize(sprite->picture()->size());
}

void Button::setTitle(std::string_view text, State state)
{
    m_titles[state] = text;
    refresh();
}

void Button::setTitleColor(Color color, State state)
{
    m_titleColors[state] = color;
    refresh();
}

void Button::setTitleLift(float lift)
{
    m_titleLift = lift;
    setSize(size());
}

void Button::setEnabled(bool enabled)
{
    if (m_enabled == enabled) return;
    m_enabled = enabled;
    refresh();
}

void Button::setSelected(bool selected)
{
    m_selected = selected;
    refresh();
}

void Button::setSize(Size size)
{
    Node::setSize(size);
    for (const auto& look : m_looks) {
        if (!look) continue;
        // Only a ScaleNine is stretched; other looks keep their size and are centred.
        if (dynamic_cast<ScaleNine*>(look.get())) look->setSize(size);
        look->setPosition(size.width / 2, size.height / 2);
    }
    m_title->setPosition(size.width / 2, size.height / 2 + m_titleLift);
}

void Button::refresh()
{
    const State now = state();
    const Node* shown = m_looks[now] ? m_looks[now] : m_looks[Normal];
    for (const auto& look : m_looks)
        if (look) look->setVisible(look == shown);
    m_title->setText(m_titles[now].empty() ? m_titles[Normal] : m_titles[now]);
    if (const auto color = m_titleColors[now] ? m_titleColors[now] : m_titleColors[Normal])
        m_title->setColor(*color);
}

Rect Button::reach() const
{
    const float width = std::max(size().width, finger), height = std::max(size().height, finger);
    // An icon of 20 x 40 is reached on 28 x 40, starting at x = -4.
    return {(size().width - width) / 2, (size().height - height) / 2, width, height};
}

// One that shrinks under the finger stays under it.
bool Button::hit(Point world) const
{
    const Point own = ownPoint(world);
    // The point is measured in the shrunken button's own units. At 0.9 of its resting scale the
    // reach is multiplied by 1 / 0.9, about 1.11, which gives back the area it had at rest.
    const float shrunk = m_held && scaleX() != 0 ? m_restingScale.x / scaleX() : 1;
    return std::abs(own.x - size().width / 2) < reach().width / 2 * shrunk &&
           std::abs(own.y - size().height / 2) < reach().height / 2 * shrunk;
}

void Button::shrink(bool pressed)
{
    m_pressed = pressed;
    if (!shrinks) return;
    // Not while it still springs back: a half shrunken scale would be taken for the resting one,
    // and the button would get smaller with quick taps.
    if (pressed && !isRunningActions(shrinking)) m_restingScale = {scaleX(), scaleY()};
    stopActions(shrinking);
    const float factor = pressed && !m_selected ? 0.9f : 1;
    run(scaleTo(0.05f, m_restingScale.x * factor, m_restingScale.y * factor), shrinking);
}

// A touch that somebody passes on by hand ends with the stage, too.
void Button::onExit() { touchCancelled({}); }

// A button that is put away while it springs back is found at its full size again.
void Button::cleanup()
{
    if (isRunningActions(shrinking)) setScale(m_restingScale.x, m_restingScale.y);
    Node::cleanup();
}

bool Button::touchBegan(const Touch& touch)
{
    if (!m_enabled || !isReached(touch.position)) return false;
    if (m_held) return true;
    m_held = true;
    shrink(true);
    return true;
}

void Button::touchMoved(const Touch& touch)
{
    if (m_held && m_pressed != hit(touch.position)) shrink(!m_pressed);
}

void Button::touchEnded(const Touch& touch)
{
    if (!m_held) return;
    // Asked before m_held is cleared, because hit allows for the shrinking only while the button
    // is held.
    const bool inside = hit(touch.position);
    // Cleared before press, so if the handler takes the button off the stage, onExit finds nothing
    // to cancel.
    m_held = false;
    if (m_pressed) shrink(false);
    if (inside) press();
}

void Button::touchCancelled(const Touch&)
{
    if (!m_held) return;
    m_held = false;
    if (m_pressed) shrink(false);
}

void Button::press()
{
    // It may have been disabled since the touch began.
    if (!m_enabled) return;
    // The handler may remove the button, which must last until press returns.
    const Ref<Button> alive(this);
    if (playSound && sound != " ") playSound(sound);
    // Calls a copy, so that the handler may replace onClick while it runs.
    if (const auto clicked = onClick) clicked(*this);
}
