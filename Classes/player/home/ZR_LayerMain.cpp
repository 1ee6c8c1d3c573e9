#include "player/home/ZR_LayerMain.h"

#include "events/ZR_LayerOnLineRewards.h"
#include "generals/ZR_LayerGerUnion.h"
#include "generals/ZR_LayerShowPic.h"
#include "generals/ZR_NodeGerList.h"
#include "items/ZR_LayerItemListAll.h"
#include "items/ZR_LayerListEquip.h"
#include "items/ZR_LayerListTreasure.h"
#include "raids/ZR_LayerDugeonAll.h"

#include "contests/data/ZR_EmperorDataManager.h"
#include "contests/data/ZR_KingDataManager.h"
#include "events/data/AchieveManager.h"
#include "events/data/DailyRewards.h"
#include "events/data/ZR_OnlineRewardData.h"
#include "generals/data/ZR_GerManager.h"
#include "guild/data/ZR_GuildDataManager.h"
#include "items/data/ItemManager.h"
#include "player/data/Badges.h"
#include "player/data/Purchases.h"
#include "player/data/ZR_RoleData.h"
#include "raids/data/ZR_EventManager.h"
#include "social/mail/data/ZR_MailData.h"
#include "team/data/ZR_TeamData.h"

#include "core/text/Text.h"
#include "ui/Countdown.h"
#include "ui/message/ZR_Message.h"

#include "engine/Notifications.h"

namespace {

constexpr auto notYet = "主公，此功能尚未开放";

// The short ways to the fights, at the foot of the screen.
struct Way {
    const char* button;
    Page page;
};
constexpr std::array ways{Way{"onBattleClicked", page::campaign},     Way{"onContactClicked", page::adventure},
                          Way{"onHuLaoClicked", page::huLao},         Way{"onPVPRankClicked", page::ladder},
                          Way{"onPVPTreasureClicked", page::robbery}, Way{"onPVPKingClicked", page::king}};

}

ZR_LayerMain::ZR_LayerMain()
{
    bindSlots();
    bindBadges();
    clickEntries();
    bind("m_pEntries", m_pEntries);
    bind("m_pMoreEntries", m_pMoreEntries);
    open("ccbfiles/gui_main_index.ccbi");
    m_pEntries->onScrolled = [this] {
        m_pMoreEntries->setOpacity(m_pEntries->offset().x > m_pEntries->lowestOffset().x + 1 ? 255 : 0);
    };

    follow<ZR_RoleData, ZR_TeamData, ZR_GerManager, ItemManager, DailyRewards, ZR_OnlineRewardData, ZR_MailData,
           ZR_GuildDataManager, ZR_EventManager, ZR_KingDataManager, ZR_EmperorDataManager>();
    on(10410, [this](SerBuffer&) {
        ZR_Message::removeWait();
        rearranged();
    });
    for (const auto* news : {"iback_msg_main", "RefreshAchieveNumber"})
        notifications::observe(this, news, [this](Object*) { dirty(); });
    playOpening();
}

void ZR_LayerMain::bindSlots()
{
    for (int i = 0; i < 6; ++i) {
        const std::string number = std::to_string(i + 1);
        bind("m_pGer" + number, m_slots[i].card);
        bind("m_pOnUp" + number, m_slots[i].add);
        bind("m_pOnLock" + number, m_slots[i].lock);
        bind("m_pTTFLV" + number, m_slots[i].hint);
        click("OnUp" + number, [this, i] { addGeneral(i); });
    }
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
    bind("m_pNodeFB", "m_pFBNumber", m_fb);
    bind("m_pNodeAchieveNum", "m_pAchieveNumber", m_achieve);
    bind("m_pFirstCharge", m_pFirstCharge);
    bind("reward_online", reward_online);
    bind("m_pParticleNode", m_pParticleNode);
    bind("m_pLabelOnLineTime", m_pLabelOnLineTime);
    bind("m_pLabelOnLineTake", m_pLabelOnLineTake);
}

void ZR_LayerMain::clickEntries()
{
    for (const Way& window : {Way{"onScrollGerClicked", page::generals},
                              {"onScrollEquipClicked", page::equipment},
                              {"onScrollTreasureClicked", page::treasures},
                              {"onScrollItemClicked", page::bag}})
        click(window.button, [this, type = window.page.sub] { enterSubLayer(type); });
    for (const Way& way : {Way{"onScrollSettingClicked", page::settings},
                           {"onAchieveClicked", page::achievements},
                           {"OnClickOpenMail", page::mail},
                           {"onActivityClicked", page::events},
                           {"OnClickOpenCoin", page::coinExchange}})
        click(way.button, [way] { goTo(way.page); });
    click("onFBClicked", [this] { pushLayer(make<ZR_LayerDugeonAll>(), true); });

    bind("way", m_ways);
    for (const Way& way : ways) click(way.button, [way] { goTo(way.page); });

    click("onScrollTeamClicked", [this] {
        const auto* role = ZR_RoleData::getInstance();
        if (role->isOpen(Feature::Guild)) return enterSubLayer(page::guild.sub);
        ZR_Message::toast(fill("主公您的等级未达到%d级，无法进入联盟！", role->openLevel(Feature::Guild)));
    });
    click("onFisrtChargeClick", goCharge);
    click("onlineRewardClicked", [this] { scene()->add(make<ZR_LayerOnLineRewards>(), 3); });
    for (const char* button :
         {"OnClickOpenMission", "onInviteClicked", "onActivClicked", "onMineInviteClick"})
        click(button, [] { ZR_Message::toast(notYet); });
}

void ZR_LayerMain::enterSubLayer(int type)
{
    switch (type) {
    case 0: return;
    case page::generals.sub: return pushLayer(make<ZR_LayerGerUnion>(), true);
    case page::equipment.sub: return pushLayer(make<ZR_LayerListEquip>(), true);
    case page::treasures.sub: return pushLayer(make<ZR_LayerListTreasure>(), true);
    case page::bag.sub: return pushLayer(make<ZR_LayerItemListAll>(), true);
    case page::bagGenerals.sub:
        return pushLayer(make<ZR_LayerItemListAll>(ZR_LayerItemListAll::Generals), true);
    case page::bagEquipment.sub:
        return pushLayer(make<ZR_LayerItemListAll>(ZR_LayerItemListAll::Equipment), true);
    case page::handbook.sub: return pushLayer(make<ZR_LayerShowPic>(), true);
    default: ZR_Message::toast(notYet);
    }
}

void ZR_LayerMain::onResetWnd()
{
    if (!m_isRearranging) showLineup(); // a card that he holds stays in his hand
    showBadges();
    showOnlineReward();
    arrange();
}

// ---- The lineup.

void ZR_LayerMain::showLineup()
{
    const auto* team = ZR_TeamData::getInstance();
    const int usable = team->getLimitGer();
    auto free = usable - std::ranges::count_if(team->slots, [](auto& place) { return place.ger != nullptr; });
    auto opensNext = ZR_TeamData::morePlacesFrom.begin() + usable - 3;
    for (int i = 0; i < 6; ++i) {
        const Slot& slot = m_slots[i];
        const GerData* general = team->slots[i].ger;
        const bool isFree = !general && free-- > 0, isLocked = !general && !isFree;
        slot.card->setContent(general ? make<ZR_NodeLineupCard>(*general, i) : nullptr);
        slot.add->setVisible(isFree);
        slot.lock->setVisible(isLocked);
        if (isLocked) slot.hint->setText(fill("%d级开启", *opensNext++));
    }
}

void ZR_LayerMain::cardTapped(int slot)
{
    auto* team = ZR_TeamData::getInstance();
    const GerData* general = team->slots[slot].ger;
    if (!general) return;
    team->curIndex = slot;
    team->nowGer = general->gerID;
    goTo(page::general);
}

void ZR_LayerMain::rearranged()
{
    m_isRearranging = false;
    dirty();
}

Node* ZR_LayerMain::cardDropped(int slot, Point world)
{
    for (int target = 0; target < 6; ++target) {
        if (!m_slots[target].card->hit(world)) continue;
        if (target == slot) {
            cardTapped(slot);
            return nullptr;
        }
        if (m_slots[target].lock->visible()) return nullptr;
        ZR_TeamData::getInstance()->cs_ger_move_pos(slot + 1, target + 1, bound(this, [this] { rearranged(); }));
        return m_slots[target].card;
    }
    return nullptr;
}

void ZR_LayerMain::addGeneral(int slot)
{
    pushLayer(make<ZR_NodeGerList>(ZR_NodeGerList::Fights, slot, true), true);
}

// ---- What waits for him.

void ZR_LayerMain::showBadges()
{
    const auto* role = ZR_RoleData::getInstance();
    const auto* items = ItemManager::getInstance();
    const int generals = items->getCanComposGerNum(), things = items->getCanComposItemNum();

    m_coin.show(getNowBuyLimit(kBuyTimesCoin) - role->coinPurchase.buyTimes);
    m_ger.show(generals);
    m_eq.show(things);
    m_item.show(items->getBoxCount() + generals + things);
    m_activ.show(waitingRewards());
    m_guild.show(guildErrands());
    m_fb.show(openChallenges());
    for (size_t i = 0; i < ways.size(); ++i) m_ways[i]->setOpacity(role->isOpen(ways[i].page.gate) ? 255 : 110);
    m_pFirstCharge->setVisible(role->goldPay == 0);
    m_mail.show(ZR_MailData::getInstance()->unreadLetters());
    m_achieve.show(AchieveManager::getInstance()->getTotolAchieveNumber());
}

void ZR_LayerMain::showOnlineReward()
{
    const auto* reward = ZR_OnlineRewardData::getInstance();
    const bool isReady = reward->isReady();
    reward_online->setVisible(reward->hasReward);
    m_pParticleNode->setVisible(isReady);
    m_pLabelOnLineTake->setVisible(isReady);
    m_pLabelOnLineTime->setVisible(!isReady);
    const auto atZero = [this] { dirty(); };
    countDown(m_pLabelOnLineTime, reward->readyTime, atZero, "在线 %s");
}
