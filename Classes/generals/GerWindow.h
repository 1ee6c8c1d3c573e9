#pragma once

#include "generals/data/GerLook.h"
#include "generals/widgets/GerCarousel.h"

#include "ui/ZR_LayerWindow.h"

// What the windows that make a general stronger share: whom they are about, his cards to swipe through, and the
// layout's GeneralHead with his name, a bar and his strength.
class GerWindow : public ZR_LayerWindow
{
protected:
    GerWindow(uint64_t uid, GerCarousel::Who who);

    GerData* general() const; // null when he has gone
    void showName(const GerData& general);
    void showStrength(const GerData& general, int nextLevel, int nextQuality); // as he is, and as he will be
    static std::string rise(const char* what, int64_t now, int64_t then);      // "攻击：5789→6204"
    void close();

    // Whoever comes into view is the one that the window is about.
    void addCards(std::function<void()> turned = {});
    const GerData* showCards(std::function<bool(const GerData&)> leavesOut = {});

    uint64_t m_uid;
    GerCarousel::Who m_who; // whose cards can be turned to

    Ref<Node> m_pCard;
    Ref<ProgressBar> m_pExpBar;
    Ref<Label> m_pTextLevel, m_pTextAttack, m_pTextLife;

private:
    Ref<GerCarousel> m_cards;
    Ref<Label> m_pGerName;
};
