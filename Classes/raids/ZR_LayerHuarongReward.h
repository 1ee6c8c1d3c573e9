#pragma once

#include "items/widgets/FlipCard.h"
#include "ui/ZR_LayerWindow.h"

// So many stages are worth a card: the lord turns one of three, and sees what the others have held.
class ZR_LayerHuarongReward : public ZR_LayerWindow
{
public:
    static void offer(); // over everything, once

    ZR_LayerHuarongReward();

private:
    void choose(size_t place);
    void letChooseAgain();
    void reveal();
    void turnOthers();
    void end();

    bool m_canChoose = true;
    int m_chosen = -1;
    std::array<Ref<FlipCard>, 3> m_cards;
    std::array<Ref<Node>, 3> m_places;
    Ref<Node> m_pNodeCommit;
    Ref<Label> m_pWords, m_pNextRewardLevel;
};
