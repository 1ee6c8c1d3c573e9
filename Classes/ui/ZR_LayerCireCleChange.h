#pragma once

#include "engine/nodes/Node.h"

// Cards on a turntable seen from slightly above: the one in front is the largest, and the only one that listens to
// touches. A swipe turns it by one card.
class ZR_LayerCireCleChange : public Node
{
public:
    ZR_LayerCireCleChange(Size view, std::vector<Ref<Node>> cards, int front = 0);

    Node* getChoose() const { return m_cards.empty() ? nullptr : m_cards[m_front].get(); }
    int front() const { return m_front; }
    void goto_next() { turn(1); }
    void goto_prev() { turn(-1); }

    std::function<void(Node& card)> onChosen; // whenever the turntable stops

    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch&) override { m_finger = -1; }

private:
    void turn(int cards);
    void stopAfter(int cards);
    void place(float turned); // in cards, 0 when the one in front is in the middle
    void listen(bool front);

    std::vector<Ref<Node>> m_cards;
    int m_front;
    int m_finger = -1;
    bool m_turning = false;
};
