#pragma once

#include "generals/data/GerLook.h"
#include "generals/widgets/GerCarousel.h"

#include "ui/CardWindow.h"

// What the windows that make a general stronger share: the layout's GeneralHead with his card, his name, a bar and his
// strength.
class GerWindow : public CardWindow
{
protected:
    GerWindow(uint64_t uid, GerCarousel::Who who);

    GerData* general() const; // null when he has gone
    void showName(const GerData& general);
    void showStrength(const GerData& general, int nextLevel, int nextQuality); // as he is, and as he will be
    static std::string rise(const char* what, int64_t now, int64_t then);      // "攻击：5789→6204"
    void close();

    void addCards();
    const GerData* showCards(const std::function<bool(const GerData&)>& leavesOut = {});

    const GerCarousel::Who m_who; // whose cards can be turned to

    Ref<Node> m_pCard;
    Ref<ProgressBar> m_pExpBar;
    Ref<Label> m_pTextLevel, m_pTextAttack, m_pTextLife;

private:
    GerCarousel::Who m_ring;
    Ref<Label> m_pGerName;
};
