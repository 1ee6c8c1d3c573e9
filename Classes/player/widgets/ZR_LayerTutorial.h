#pragma once

#include "engine/nodes/View.h"

struct ZR_TutorialTemplete;

// A hand points at what the newcomer is to press next. Everything else is dim, and deaf.
class ZR_LayerTutorial : public View
{
public:
    ZR_LayerTutorial(Node& target, const ZR_TutorialTemplete& step);

    void onEnter() override;
    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch& touch) override;

private:
    void follow();
    void light(const Rect& place);

    Ref<Node> m_target;
    int m_finger = -1; // that presses it
    Ref<Node> m_light, m_ring, m_hand, m_strip;
    std::array<Ref<Node>, 4> m_shade;
    Ref<Label> m_words;
};
