#pragma once

#include "player/home/ZR_NodeLineupCard.h"

#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/ScrollView.h"

// The home screen: the six generals of the lineup, to drag between their places, and around them the ways into the
// game, with numbers on those where something waits.
class ZR_LayerMain : public ZR_LayerWindow, public LineupTable
{
public:
    ZR_LayerMain();

    void onResetWnd() override;

    // Opens a window of its own kind in place of the home screen, as page::generals and its like number them.
    void enterSubLayer(int type);

private:
    struct Slot {
        Ref<Node> card, lock;
        Ref<Button> add;
        Ref<Label> hint;
    };
    void bindSlots();
    void bindBadges();
    void clickEntries();
    void showLineup();
    void showBadges();
    void showOnlineReward();

    void cardTapped(int slot) override;
    void cardLifted() override { m_isRearranging = true; }
    void cardReturned() override { rearranged(); }
    void rearranged();
    Node* cardDropped(int slot, Point world) override;
    void addGeneral(int slot);

    std::array<Slot, 6> m_slots;
    bool m_isRearranging = false; // since a card was lifted, until it is back or the server has answered
    Badge m_coin, m_ger, m_eq, m_item, m_activ, m_guild, m_mail, m_fb, m_achieve;
    std::array<Ref<Button>, 6> m_ways;
    Ref<ScrollView> m_pEntries;
    Ref<Node> m_pMoreEntries; // an arrow, until he has come to the last of them
    Ref<Node> m_pFirstCharge; // until he has charged
    Ref<Node> reward_online, m_pParticleNode;
    Ref<Label> m_pLabelOnLineTime, m_pLabelOnLineTake;
};
