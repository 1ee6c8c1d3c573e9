#pragma once

#include "engine/nodes/View.h"

// One card of the recruiting board: its prize on the front, the price of turning it on the back.
class ZR_CallGeneralCard : public View
{
public:
    explicit ZR_CallGeneralCard(size_t place);

    void show();               // as the store has it
    void setFront(bool front); // at once
    bool isFront() const { return m_isFront; }
    void turn(bool toFront, std::function<void(bool finished)> then);

private:
    void onClickCard();

    size_t m_place;
    bool m_isFront = true;
    Ref<Sprite> CardIcon, QualityFrame, TypeOrCountry;
    Ref<Node> front, back, Taked;
    Ref<Label> Reward, Consume;
};
