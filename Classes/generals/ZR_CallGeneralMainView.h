#pragma once

#include "generals/data/ZR_CallGeneralData.h"

#include "ui/ZR_LayerWindow.h"

class Button;
class ZR_CallGeneralCard;

// The recruiting board, a page of the shop and of the events: six cards, and at each stage its buttons and what they
// cost. The store keeps the deal; here its cards turn and mix, one step after the other. Whatever interrupts that, the
// next redraw shows the deal as it is.
class ZR_CallGeneralMainView : public ZR_LayerWindow
{
public:
    explicit ZR_CallGeneralMainView(bool tellsPrizes); // in a pop-up, not on the board alone

    void onEnter() override;
    void onResetWnd() override;

private:
    void showButtons();
    void showPrices();
    void setMoving(bool moves);
    void turn(const std::function<bool(size_t place)>& which, bool toFront, std::function<void()> then);
    void shuffle();
    void openAll(const Untold& drawn = untold());
    void showDrawn(const CardDrawn& card);
    void showNewCards();

    bool m_tellsPrizes;
    int m_moving = 0; // shows under way
    std::array<Ref<ZR_CallGeneralCard>, 6> m_cards;
    std::array<Ref<Node>, 6> m_places;
    Ref<Label> Description, CallGeneralCardNum, OpenAllCost, RefreshPrice;
    Ref<Node> Start, Resume, Openall;
    Ref<Button> Refresh;
    Ref<Node> RefreshFree, RefreshOrGiveUpCost; // one of them is shown
};
