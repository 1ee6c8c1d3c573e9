/*
 * Places cards on an ellipse by their angle and turns them with a tween. A swipe or a call such as
 * goto_next() leads to turn(), which moves the cards through place() and ends in stopAfter(),
 * where the front index changes and onChosen is called. While m_turning is set, further turns are
 * dropped and the cards are deaf.
 */
#include "ui/ZR_LayerCireCleChange.h"

#include "engine/Director.h"

#include <numbers>

namespace {
constexpr float turnSeconds = 0.2f;
constexpr float depth = 36;         // of the turntable, half from front to back
constexpr float swipeInches = 0.5f; // for the next card
constexpr float circle = 2 * std::numbers::pi_v<float>;
}

// `front` may lie beyond the last card, so that 7 of 5 cards means card 2, but it must not be
// negative.
ZR_LayerCireCleChange::ZR_LayerCireCleChange(Size view, std::vector<Ref<Node>> cards, int front)
    : m_cards(std::move(cards)), m_front(m_cards.empty() ? 0 : front % int(m_cards.size()))
{
    setSize(view);
    setClips(true);
    touch.enabled = true;
    touchRole = TouchRole::Scroll;
    for (const auto& card : m_cards) {
        card->setAnchor({0.5f, 0.5f});
        add(card);
    }
    place(0);
    listen(true);
}

void ZR_LayerCireCleChange::place(float turned)
{
    const int count = int(m_cards.size());
    for (int i = 0; i < count; ++i) {
        // The front card gets -90 degrees: sine -1, nearness 1, scale 1.1. Of four cards, the next
        // one stands at 0 degrees, to the right, and the opposite one at 90 degrees: nearness 0,
        // scale 0.8, half opaque.
        const float angle = (i - m_front - turned) * circle / count - circle / 4;
        const float radius = 0.9f * size().width - 0.4f * m_cards[i]->size().width;
        const float nearness = (1 - std::sin(angle)) / 2; // 1 in front, 0 at the back
        m_cards[i]->setPosition(size().width / 2 + radius * std::cos(angle),
                                size().height * 0.6f + depth * std::sin(angle));
        m_cards[i]->setScale(0.8f + 0.3f * nearness);
        m_cards[i]->setOpacity(int(255 * std::min(1.f, 0.5f + 0.5f * nearness)));
        m_cards[i]->setZ(int(nearness * 1000));
    }
}

void ZR_LayerCireCleChange::listen(bool front)
{
    for (int i = 0; i < int(m_cards.size()); ++i) m_cards[i]->touch.deaf = !front || i != m_front;
}

void ZR_LayerCireCleChange::turn(int cards)
{
    if (m_turning || m_cards.size() < 2) return;
    m_turning = true;
    listen(false);
    const auto move = [this](Node&, float turned) { place(turned); };
    run(tween(turnSeconds, 0, float(cards), move) + call([this, cards] { stopAfter(cards); }));
}

void ZR_LayerCireCleChange::stopAfter(int cards)
{
    const int count = int(m_cards.size());
    // Adding the count keeps the sum from going below zero: from card 0 of 5, a turn by -1 gives
    // (0 - 1 + 5) % 5 = 4.
    m_front = (m_front + cards + count) % count;
    m_turning = false;
    place(0);
    listen(true);
    // The turntable is at rest by now, so the handler may turn it again. It is called through a
    // copy because it may also replace onChosen while it runs.
    if (const auto chosen = onChosen) chosen(*m_cards[m_front]);
}

bool ZR_LayerCireCleChange::touchBegan(const Touch& touch)
{
    if (m_finger >= 0) return false;
    m_finger = touch.id;
    return true;
}

void ZR_LayerCireCleChange::touchMoved(const Touch& touch)
{
    const float way = touch.position.x - touch.start.x;
    if (touch.id != m_finger || !touches::takeOver(touch, *this, Direction::Horizontal)) return;
    if (std::abs(way) <= swipeInches * director::pointsPerInch()) return;
    m_finger = -1; // one swipe, one card
    turn(way < 0 ? 1 : -1);
}

void ZR_LayerCireCleChange::touchEnded(const Touch& touch)
{
    if (touch.id == m_finger) m_finger = -1;
}
