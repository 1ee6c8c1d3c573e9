#pragma once

#include "core/RewardTempleteValue.h"
#include "engine/nodes/View.h"

// A card with a prize on its front and words on its back, which can be turned over.
class FlipCard : public View
{
public:
    FlipCard();

    void show(const RewardTempleteValue& prize, std::string_view back, bool isTaken = false);
    void setFront(bool front); // at once
    bool isFront() const { return m_isFront; }
    void turn(bool toFront, std::function<void(bool finished)> then = {});

    std::function<void()> onPressed;

private:
    bool m_isFront = true;
    Ref<Sprite> CardIcon, QualityFrame, TypeOrCountry;
    Ref<Node> front, back, Taked;
    Ref<Label> Reward, Consume;
};
