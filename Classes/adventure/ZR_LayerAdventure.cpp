/*
 * Runs the page from which the lord explores. A tap on the compass sends a request, the Explored
 * event brings the gains, and a pop-up shows them; only when that is closed does the map receive
 * the new finds, after which each piece of news tells of itself in turn. m_isReading spans the
 * time from the event to the closing and holds back both the map and the next exploration.
 * Everything else on the page is drawn anew in onResetWnd from the role, the items and the
 * explorer.
 */
#include "adventure/ZR_LayerAdventure.h"

#include "adventure/ZR_LayerAdventureReward.h"
#include "adventure/ZR_LayerExploreShop.h"
#include "adventure/ZR_NodeAdventureDetail.h"
#include "adventure/ZR_NodeFastCollect.h"

#include "items/data/ItemManager.h"
#include "player/data/Purchases.h"
#include "player/data/ZR_TutorialManager.h"
#include "player/widgets/Supplies.h"
#include "player/widgets/ZR_LayerRoleLevelUp.h"
#include "player/widgets/ZR_LayerTutorialDialog.h"

#include "core/text/Text.h"
#include "ui/Hail.h"
#include "ui/message/ZR_Message.h"

#include "engine/Director.h"
#include "engine/files/Settings.h"

#include <algorithm>

// The compass that sets out; without strength for it, the one that buys more.
class ZR_NodeQuickSearch : public View
{
public:
    // Both pictures are opened into this one view and share the handler. Which of them is visible
    // changes nothing about the tap: onActivityClicked decides for itself between exploring and
    // buying.
    explicit ZR_NodeQuickSearch(std::function<void()> tapped)
    {
        click("onActivityClicked", std::move(tapped));
        m_find = open("ccbfiles/obj_chapter1_find.ccbi");
        m_buy = open("ccbfiles/obj_chapter1_buy.ccbi");
    }

    void show(bool isAble)
    {
        m_find->setVisible(isAble);
        m_buy->setVisible(!isAble);
    }

private:
    Ref<Node> m_find, m_buy;
};

// The key holds the role's uid, so roles on one device keep separate choices.
static std::string autoSetting() { return fillIn("%dautoGoDiscovery", ZR_RoleData::getInstance()->uid); }

ZR_LayerAdventure::ZR_LayerAdventure() : m_map([this](uint16_t id) { visit(id); })
{
    BIND(m_pSearchCount, m_pSearchRecover, m_pSearchVipLimit, m_pMenuAuto, m_pNodeFind, m_pVipLimit, cost7,
         cost8, m_pFreshCount);
    // The map is no node itself, so its members are bound here on its behalf. The names count from
    // 1 while the arrays count from 0: chapter[0] is "chapter1", chapter[3] is "chapter4".
    bind("m_pShopBack", m_map.m_pShopBack);
    for (size_t i = 0; i < m_map.chapter.size(); ++i)
        bind(fillIn("chapter%d", i + 1), m_map.chapter[i].ground);
    for (size_t i = 0; i < m_map.AdventureShop.size(); ++i)
        bind(fillIn("AdventureShop%d", i + 1), m_map.AdventureShop[i].ground);
    click("onAotuResearchClick", [this] { onAotuResearchClick(); });
    follow<ZR_RoleData, ItemManager, ZR_ExplorerManager>();
    on<Explored>([this](const Explored& gains) {
        // Set at once and not with the pop-up: a refresh within the 0.2 seconds would otherwise
        // put the finds on the map before he has read of them.
        m_isReading = true;
        after(0.2f, [this, gains, found = untold(gains.gains())] { // he is on his way
            found->clear();
            showGains(gains);
        });
    });
    open("ccbfiles/gui_main_chapter_1.ccbi");

    m_search = make<ZR_NodeQuickSearch>([this] { onActivityClicked(); });
    // The members are bound before open() and used only after it, so the compass can't be placed
    // any earlier.
    m_pNodeFind->setContent(m_search);
    if (ZR_TutorialManager::getInstance()->getStatusID(2) == 0) after(0, [this] { introduce(); });
}

void ZR_LayerAdventure::onResetWnd()
{
    const auto* role = ZR_RoleData::getInstance();
    const auto* explorer = ZR_ExplorerManager::getInstance();
    cost7->setText(getNumChangeShow(role->getCurrency(kmCurrency_WarMerit)));
    cost8->setText(getNumChangeShow(role->reputation));
    m_pFreshCount->setText(
        std::to_string(ItemManager::getInstance()->getItemEntityCount(ZR_ExplorerManager::refreshToken)));
    m_pSearchVipLimit->setText(fillIn("VIP%d可以使用", explorer->autoExplorerVipLimit));
    // The hint is for those below the limit; at the limit itself it is gone, as in
    // onAotuResearchClick.
    m_pSearchVipLimit->setVisible(role->vipLevel < explorer->autoExplorerVipLimit);
    m_pMenuAuto->setSelected(settings::getBool(autoSetting()));
    m_search->show(role->discovery.left > 0);
    showSupply(kBuyTimesDiscovery, *m_pSearchCount, "探索次数：%d/%d", *m_pSearchRecover, "次数回复:%s");
    // A refresh may come at any moment, also between request and answer. The finds that are
    // skipped here aren't lost: showGains calls showFound once the pop-up is closed.
    if (!explorer->isExploring && !m_isReading) showFound(); // when he has read what it is
}

void ZR_LayerAdventure::showFound()
{
    constexpr int lastReminded = 4; // higher VIPs need no words about the shops' haste
    m_map.show();
    const auto isOpenShop = [](auto& found) { return found.isShop() && !found.isClosed(); };
    // Needs both: a VIP level up to 4 and at least one shop that is still open. The full list is
    // asked, as it may still hold closed shops.
    m_pVipLimit->setVisible(
        ZR_RoleData::getInstance()->vipLevel <= lastReminded &&
        std::ranges::any_of(ZR_ExplorerManager::getInstance()->getExplorerArray(), isOpenShop));
}

// ---- What was found.

void ZR_LayerAdventure::visit(uint16_t id)
{
    // The find is looked up by its id at the time of the tap, since it may have gone since the map
    // was drawn. The order of the cases matters: shops and battles leave first, and only what
    // yields something goes on to collecting. What is still being collected gets the pop-up for
    // speeding it up, the rest is collected directly.
    auto* explorer = ZR_ExplorerManager::getInstance();
    const auto* found = explorer->getExplorerDataByID(id);
    if (!found) return ZR_Message::toast("此章节已关闭");
    if (found->isShop()) return pushLayer(make<ZR_LayerExploreShop>(id));
    if (found->type == ZR_ExplorerData::Battles) return explorer->cs_explore_dungeons(id);
    if (!found->hasYield()) return;
    if (found->isCollecting())
        pushLayer(make<ZR_NodeFastCollect>(id));
    else
        explorer->cs_explore_collect(id);
}

// ---- Exploring.

void ZR_LayerAdventure::onActivityClicked()
{
    auto* explorer = ZR_ExplorerManager::getInstance();
    // While gains wait to be read, a tap on the compass does nothing, so no second result can
    // arrive over the first.
    if (m_isReading) return;
    if (ZR_RoleData::getInstance()->discovery.left < 1) return offerTimes(kBuyTimesDiscovery);
    m_search->play("explore");
    play("explore");
    if (settings::getBool(autoSetting()))
        explorer->cs_explore_auto();
    else
        explorer->cs_explore_one();
}

void ZR_LayerAdventure::onAotuResearchClick()
{
    const int needed = ZR_ExplorerManager::getInstance()->autoExplorerVipLimit;
    // With a limit of 5, level 4 gets the message and level 5 may switch.
    if (ZR_RoleData::getInstance()->vipLevel < needed)
        return ZR_Message::toast(fillIn("VIP%d 以上才能使用这个功能", needed));
    settings::set(autoSetting(), !settings::getBool(autoSetting()));
    // The button takes its state from the setting in onResetWnd, so the page must be refreshed
    // after the change.
    dirty();
}

void ZR_LayerAdventure::showGains(const Explored& gains)
{
    // Called by the pop-up when it closes. The flag falls first, so that later refreshes may draw
    // the map again. The result goes back to the tap that closed the pop-up: true ends it there,
    // false lets it go on to what lies beneath.
    const auto read = [this] {
        m_isReading = false;
        showFound();
        return tellNews();
    };
    Ref<Node> popup;
    if (gains.isAuto)
        popup = make<ZR_LayerAdventureRewardAll>(gains, read);
    else
        popup = make<ZR_LayerAdventureReward>(gains, read);
    popup->setPosition(size().width / 2, size().height / 2);
    add(popup, 3);
}

// What was found tells of itself, one after the other; a new level comes last. Says whether there was anything to tell.
bool ZR_LayerAdventure::tellNews()
{
    // Takes one piece of news at a time, and each way out of its pop-up leads back here: `closed`
    // directly, `go` by way of enter(). With two finds and a new level, he sees the first find,
    // the second, then the level; the call after that returns false.
    if (const auto news = ZR_ExplorerManager::getInstance()->takeNews()) {
        const auto go = bound(this, [this, news = *news] { enter(news); });
        const auto closed = bound(this, [this] { tellNews(); });
        hail([=, news = *news] { return make<ZR_NodeAdventureDetail>(news, go, closed); });
        return true;
    }
    if (!Rise::getInstance()->isNews()) return false;
    hail([] { return make<ZR_LayerRoleLevelUp>(); });
    return true;
}

// At its first visit a hidden shop shows its wares as cards. Of what was found with it he hears when he is back.
void ZR_LayerAdventure::enter(const ZR_ExplorerData& news)
{
    if (news.isShop())
        pushLayer(make<ZR_NodeGerShop>(news.id));
    else
        visit(news.id);
    after(0, [this] { tellNews(); });
}

// What the adventure is about, told at the lord's first visit.
void ZR_LayerAdventure::introduce()
{
    // The callback ends tutorial 2, the one whose status the constructor asks for before it calls
    // this.
    const auto adviser = make<ZR_LayerTutorialDialog>("主公，有趣的奇遇开启了哦", true, 1,
                                                      [] { ZR_TutorialManager::getInstance()->end(2); });
    adviser->goOn("奇遇探索中，可以开启隐藏的珍品铺，纳贤堂，神兵铺，可以买到各种武将，装备，道具，"
                  "主公可以使用刷新令来刷新店铺的商品，自动刷新时间到时也会自动更新商品");
    adviser->goOn(
        "探索可以直接探索到各种武将将魂及装备碎片，还能获得经验和银两，升级vip更能一键探索，奖励哗哗的哦");
    // Added to the running scene and not to this page, so the dialog isn't bound to the page's
    // place or layers.
    director::runningScene()->add(adviser, 10086);
}
