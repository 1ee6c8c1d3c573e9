#pragma once

#include "team/LineupWindow.h"

// The home screen: the six generals of the lineup, to drag between their places, and around them the ways into the
// game, with numbers on those where something waits.
class ZR_LayerMain : public LineupWindow
{
public:
    ZR_LayerMain();

    void onResetWnd() override;
    void onEnter() override;

    // Opens a window of its own kind in place of the home screen, as page::generals and its like number them.
    void enterSubLayer(int type);

private:
    void enterGuild();
    void showMineInvitations();
    void bindBadges();
    void clickEntries();
    void showBadges();
    void showOnlineReward();

    Badge m_coin, m_ger, m_eq, m_item, m_activ, m_guild, m_mail, m_achieve, m_mines, m_tasks;
    std::array<Ref<Button>, 5> m_ways;
    Ref<Node> m_tasksDoor, m_guildHall;
    Ref<Node> m_pMineInvite;    // while somebody invites him
    Ref<Node> m_pFirstCharge;   // until he has charged
    Ref<Node> m_pOldUserReturn; // while he is welcomed back
    Ref<Node> reward_online, m_pParticleNode;
    Ref<Label> m_pLabelOnLineTime, m_pLabelOnLineTake;
};
