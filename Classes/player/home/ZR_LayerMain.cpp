/*
 * Fills the home screen and decides what its buttons open. The constructor ties the layout's names
 * to badges, nodes and clicks, opens the layout and then follows the stores. onResetWnd reads the
 * numbers afresh from those stores, so this class keeps no counts of its own. A click either
 * leaves through goTo, which checks the page's gate, or opens a window from here, mostly through
 * enterSubLayer. Where a window needs data from the server, the request goes out first and the
 * window is made when the answer is there.
 */
#include "player/home/ZR_LayerMain.h"

#include "events/ZR_LayerOnLineRewards.h"
#include "events/rewards/ZR_LayerRewardAll.h"
#include "events/rewards/ZR_LayerTask.h"
#include "generals/ZR_LayerGerUnion.h"
#include "generals/ZR_LayerShowPic.h"
#include "guild/ZR_LayerGuild.h"
#include "guild/ZR_LayerGuildMain.h"
#include "guild/mining/ZR_LayerMineFriendList.h"
#include "items/ZR_LayerItemListAll.h"
#include "items/ZR_LayerListEquip.h"
#include "items/ZR_LayerListTreasure.h"
#include "social/invitations/ZR_LayerInviteHelp.h"
#include "social/mail/ZR_MailMainView.h"

#include "contests/data/ZR_EmperorDataManager.h"
#include "contests/data/ZR_KingDataManager.h"
#include "events/data/AchieveManager.h"
#include "events/data/DailyRewards.h"
#include "events/data/ZR_OldUserReturnData.h"
#include "events/data/ZR_OnlineRewardData.h"
#include "events/data/ZR_TaskManager.h"
#include "generals/data/ZR_GerManager.h"
#include "guild/data/GuildGifts.h"
#include "guild/data/GuildRanking.h"
#include "guild/data/Messages.h"
#include "guild/mining/data/ZR_MiningDataManager.h"
#include "items/data/ItemManager.h"
#include "player/data/Badges.h"
#include "player/data/Purchases.h"
#include "player/data/ZR_RoleData.h"
#include "raids/data/ZR_EventData2.h"
#include "raids/data/ZR_EventManager.h"
#include "social/mail/data/ZR_MailData.h"
#include "team/data/ZR_TeamData.h"

#include "core/ZR_Audio.h"
#include "core/text/Text.h"
#include "ui/Countdown.h"
#include "ui/Over.h"
#include "ui/message/ZR_Message.h"

namespace {

// The short ways to the fights, at the foot of the screen.
struct Way {
    const char* button;
    Page page;
};
// The order counts: showBadges dims m_ways[i] by the gate of ways[i]. Another entry here also
// needs a button in that place in the layout and a larger m_ways.
constexpr std::array ways{Way{"onBattleClicked", page::campaign}, Way{"onHuLaoClicked", page::huLao},
                          Way{"onPVPRankClicked", page::ladder}, Way{"onPVPTreasureClicked", page::robbery},
                          Way{"onPVPKingClicked", page::king}};

}

ZR_LayerMain::ZR_LayerMain()
{
    bindBadges();
    clickEntries();
    open("ccbfiles/gui_main_index.ccbi");

    // A store that onResetWnd begins to read belongs in this list as well.
    follow<ZR_RoleData, ZR_TeamData, ZR_GerManager, ItemManager, DailyRewards, ZR_OnlineRewardData,
           ZR_MailData, ZR_GuildDataManager, GuildGifts, ZR_MiningDataManager, ZR_EventManager, ZR_EventData2,
           ZR_KingDataManager, ZR_EmperorDataManager, ZR_OldUserReturnData, AchieveManager, ZR_TaskManager>();
    play("open");
}

void ZR_LayerMain::bindBadges()
{
    bind("m_pNodeCoinNum", "CoinNum", m_coin);
    bind("m_pNodeGer", "m_pGerNumber", m_ger);
    bind("m_pNodeEq", "m_pEqNumber", m_eq);
    bind("m_pNodeItem", "m_pItemNumber", m_item);
    bind("m_pNodeActiv", "m_pActivNumber", m_activ);
    bind("m_pWarningGuild", "m_pWarningGuildText", m_guild);
    bind("m_pNodeMailNum", "MailNum", m_mail);
    bind("m_pNodeAchieveNum", "m_pAchieveNumber", m_achieve);
    bind("m_pNodeMineInvite", "MineInviteNum", m_mines);
    bind("m_pNodeTasks", "m_pTasksNumber", m_tasks);
    // These two are bound apart from their badges because showBadges dims the door itself,
    // whatever its number says.
    bind("tasks", m_tasksDoor);
    bind("guild", m_guildHall);
    BIND(m_pMineInvite, m_pFirstCharge, m_pOldUserReturn, reward_online, m_pParticleNode, m_pLabelOnLineTime,
         m_pLabelOnLineTake);
}

void ZR_LayerMain::clickEntries()
{
    // Only the sub of the page is handed on, so these four open by the switch in enterSubLayer,
    // without a look at the page's gate.
    for (const Way& window : {Way{"onScrollGerClicked", page::generals},
                              {"onScrollEquipClicked", page::equipment},
                              {"onScrollTreasureClicked", page::treasures},
                              {"onScrollItemClicked", page::bag}})
        click(window.button, [this, type = window.page.sub] { enterSubLayer(type); });
    // These leave by goTo, which asks for the gate before it shows the page.
    for (const Way& way : {Way{"onScrollSettingClicked", page::settings},
                           {"onAchieveClicked", page::achievements},
                           {"OnClickOpenCoin", page::coinExchange},
                           {"OnOldUserReturnClick", page::returning}})
        click(way.button, [way] { goTo(way.page); });
    click("onInviteClicked", [this] { pushLayer(make<ZR_LayerInviteHelp>()); });
    click("OnClickOpenMail", [this] { pushLayer(make<ZR_MailMainView>()); });

    bind("way", m_ways);
    for (const Way& way : ways) click(way.button, [way] { goTo(way.page); });

    click("onScrollTeamClicked", [this] {
        // The level is checked here so that a lord who is too low reads the level he needs: with
        // an opening level of 20 the toast names 20.
        const auto* role = ZR_RoleData::getInstance();
        if (role->isOpen(Feature::Guild)) return enterSubLayer(page::guild.sub);
        ZR_Message::toast(fillIn("主公您的等级未达到%d级，无法进入联盟！", role->openLevel(Feature::Guild)));
    });
    click("onFisrtChargeClick", goCharge);
    click("onlineRewardClicked", [] { showOver(make<ZR_LayerOnLineRewards>()); });
    click("OnClickOpenMission", [this] {
        // This way doesn't pass through goTo, so it has to ask for the gate itself.
        if (ZR_RoleData::getInstance()->admits(Feature::Tasks)) pushLayer(make<ZR_LayerTask>());
    });
    click("onActivClicked", [this] { pushLayer(make<ZR_LayerRewardAll>()); });
    click("onMineInviteClick", [this] { showMineInvitations(); });
}

void ZR_LayerMain::onEnter()
{
    LineupWindow::onEnter();
    ZR_Audio::getInstance()->playMainMusic(); // the guild has its own
}

// Called by the buttons above and by ZR_SceneMain::enterLayer, which passes on the sub of the page
// it was asked for. A number that no case names opens nothing, and the home screen stays as it is.
void ZR_LayerMain::enterSubLayer(int type)
{
    switch (type) {
    case page::generals.sub: return pushLayer(make<ZR_LayerGerUnion>());
    case page::guild.sub: return enterGuild();
    case page::equipment.sub: return pushLayer(make<ZR_LayerListEquip>());
    case page::treasures.sub: return pushLayer(make<ZR_LayerListTreasure>());
    case page::bag.sub: return pushLayer(make<ZR_LayerItemListAll>());
    case page::bagGenerals.sub: return pushLayer(make<ZR_LayerItemListAll>(ZR_LayerItemListAll::Generals));
    case page::bagEquipment.sub: return pushLayer(make<ZR_LayerItemListAll>(ZR_LayerItemListAll::Equipment));
    case page::handbook.sub: return pushLayer(make<ZR_LayerShowPic>());
    }
}

// A member comes into his guild's hall; who has none sees which he could join.
void ZR_LayerMain::enterGuild()
{
    // A clan of 0 means that he has no guild.
    if (ZR_RoleData::getInstance()->clan == 0) {
        GuildRanking::getInstance()->cs_family_get_list(0);
        return expect(message::guilds, [this] { pushLayer(make<ZR_LayerGuild>(ZR_LayerGuild::Join)); });
    }
    auto* guild = ZR_GuildDataManager::getInstance();
    // The hall waits only for message::guild; the answer about the errands may come later.
    guild->cs_family_get_errands();
    guild->cs_family_get_info();
    expect(message::guild, [this] { pushLayer(make<ZR_LayerGuildMain>()); });
    // The answer may show that he has lost his guild since the check above. The second call then
    // finds a clan of 0 and takes the first branch, so it ends at the list and can't go round in a
    // circle.
    once(message::guild, [this] {
        if (onStage() && ZR_RoleData::getInstance()->clan == 0) enterGuild(); // it is his no more
    });
}

void ZR_LayerMain::showMineInvitations()
{
    ZR_MiningDataManager::getInstance()->cs_mine_partner_invite_list();
    expect(message::guardInvitations, [this] { pushLayer(make<ZR_LayerMinePartnerInvite>()); });
}

void ZR_LayerMain::onResetWnd()
{
    showLineup();
    showBadges();
    showOnlineReward();
}

// ---- What waits for him.

void ZR_LayerMain::showBadges()
{
    const auto* role = ZR_RoleData::getInstance();
    const auto* items = ItemManager::getInstance();
    const int generals = items->getCanComposGerNum(), things = items->getCanComposItemNum();

    m_coin.show(purchasesLeft(kBuyTimesCoin));
    m_ger.show(generals);
    m_eq.show(things);
    // The bag counts what the two badges above count already: 2 boxes, 3 generals and 1 thing give
    // 6 here, beside the 3 and the 1 there.
    m_item.show(items->getBoxCount() + generals + things);
    m_activ.show(DailyRewards::getInstance()->waiting());
    m_guild.show(guildErrands());
    const int invitations = ZR_MiningDataManager::getInstance()->openInvitations();
    m_mines.show(invitations);
    m_pMineInvite->setVisible(invitations > 0);
    // Only the look changes, to 110 of 255. A dimmed door can still be pressed, and its click
    // handler does the refusing.
    const auto dim = [role](Node& door, Feature gate) { door.setOpacity(role->isOpen(gate) ? 255 : 110); };
    for (size_t i = 0; i < ways.size(); ++i) dim(*m_ways[i], ways[i].page.gate);
    dim(*m_tasksDoor, Feature::Tasks);
    dim(*m_guildHall, Feature::Guild);
    m_pFirstCharge->setVisible(role->goldPay == 0);
    m_pOldUserReturn->setVisible(ZR_OldUserReturnData::getInstance()->isOpen());
    m_mail.show(ZR_MailData::getInstance()->unreadLetters());
    m_achieve.show(AchieveManager::getInstance()->getTotolAchieveNumber());
    m_tasks.show(ZR_TaskManager::getInstance()->waiting());
}

void ZR_LayerMain::showOnlineReward()
{
    // One of the two labels is visible at a time: the one to take the reward when it is ready,
    // otherwise the time that is left.
    const auto* reward = ZR_OnlineRewardData::getInstance();
    const bool isReady = reward->isReady();
    reward_online->setVisible(reward->hasReward);
    m_pParticleNode->setVisible(isReady);
    m_pLabelOnLineTake->setVisible(isReady);
    m_pLabelOnLineTime->setVisible(!isReady);
    // At zero the window is marked for another onResetWnd, which asks isReady() again and changes
    // the labels over.
    const auto atZero = [this] { dirty(); };
    countDown(m_pLabelOnLineTime, reward->readyTime, atZero, "在线\n%s");
}
