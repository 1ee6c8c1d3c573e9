/*
 * Sells the wares of the hidden shops, with one shared counter and two looks: a window with a tab
 * for each shop, and the cards of a shop just found. The counter keeps only the shop's id and asks
 * openShop again for each refresh and each purchase, since a shop can close while it is on screen.
 * onResetWnd deals the shop's goods out to a fixed number of places, and the buttons act on
 * whatever goods id their place holds at that moment. Purchases and refreshes are only requested
 * here; the new state arrives through the managers that are followed.
 */
#include "adventure/ZR_LayerExploreShop.h"

#include "events/shop/data/ZR_ShopManager.h"
#include "items/data/ItemManager.h"
#include "items/widgets/Reward.h"
#include "player/data/ZR_RoleData.h"
#include "player/widgets/Price.h"

#include "core/text/Text.h"
#include "core/text/ZR_GameInfo.h"
#include "ui/Countdown.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

static constexpr int refreshGold = 10; // without one

static void tellClosed() { ZR_Message::box("提示", "时辰到，商店大佬关门啦"); }

// The places get their number here and must never be resized: the handlers below hold references
// into the vector. The derived classes call open() in their own constructors, after all these
// names are bound.
HiddenShop::HiddenShop(uint16_t id, size_t places, std::string_view placeName, bool hasCards)
    : m_id(id), m_hasCards(hasCards), m_places(places)
{
    if (!openShop(id)) {
        tellClosed();
        fail();
    }
    for (size_t i = 0; i < m_places.size(); ++i) {
        Place& place = m_places[i];
        // For the first ware on cards this gives "m_pNode1", "gerNode1" and "gerNumber1"; without
        // cards "m_pItemColor1", "gerNode1" and "gerName1".
        const std::string number = std::to_string(i + 1);
        bind(std::string(placeName) + number, place.place);
        bind("gerNode" + number, place.gerNode);
        bind((hasCards ? "gerNumber" : "gerName") + number, place.gerName);
        bind("cost" + number, place.cost);
        bind("moneyicon" + number, place.moneyicon);
        bind("m_pCollect" + number, place.m_pCollect);
        click("onGer" + number + "Clicked", [this, &place] { buy(place); });
        click("onGer" + number + "DetailClick", [&place] {
            // Looked up at the tap, as a refresh puts other goods in the same place. front() needs
            // a reward, which onResetWnd has made sure of before filling the place.
            if (const auto* goods = ZR_ShopManager::getInstance()->getShopGoodsItemByID(place.goods))
                showRewardKind(goods->rewards.front());
        });
    }
    BIND(m_pRefreshTime, m_pFreshCount, m_pFreshIcon);
    click("onQuickFreeClick", [this] { refresh(); });
    click("onCloseClick", [this] { popLayer(); });
    follow<ZR_ExplorerManager, ZR_RoleData, ItemManager>();
}

const ZR_ExplorerData* HiddenShop::openShop(uint16_t id)
{
    const auto* shop = ZR_ExplorerManager::getInstance()->getExplorerDataByID(id);
    // The one test for all callers: the entry must exist, be a shop and not be past its time.
    return shop && shop->isShop() && !shop->isClosed() ? shop : nullptr;
}

void HiddenShop::onResetWnd()
{
    const auto* shop = openShop(m_id);
    if (!shop) {
        popLayer();
        return tellClosed();
    }
    ZR_ExplorerManager::getInstance()->visited(m_id);

    // Emptied first, so that a place which gets no ware this time keeps no old id; 0 marks it as
    // free and hides it below.
    for (auto& place : m_places) place.goods = 0;
    auto free = m_places.begin();
    for (const auto& each : shop->goods) {
        const auto* goods = ZR_ShopManager::getInstance()->getShopGoodsItemByID(each.sellID);
        // Goods that are unknown or bring nothing are passed over without using up a place: of a
        // known, an unknown and another known one, the two known stand in places 1 and 2. Wares
        // beyond the last place aren't shown.
        if (free == m_places.end() || !goods || goods->rewards.empty()) continue;
        showWare(*free++, *goods, each.buyTimes);
    }
    for (auto& place : m_places) place.place->setVisible(place.goods != 0);
    const int tokens = ItemManager::getInstance()->getItemEntityCount(ZR_ExplorerManager::refreshToken);
    m_pFreshIcon->setPicture(tokens > 0 ? "item_21111.png" : "coin_gold.png");
    // With tokens the price is set to 0 first and its text then replaced by their number, so these
    // two lines keep their order. Three tokens read "拥有 3"; without any, the price is 10 gold.
    showGoldPrice(*m_pFreshCount, tokens > 0 ? 0 : refreshGold);
    if (tokens > 0) m_pFreshCount->setText(fillIn("拥有 %d", tokens));
    countDown(m_pRefreshTime, shop->refreshTime);
}

void HiddenShop::showWare(Place& place, const ZR_ShopGoodsItem& goods, int bought)
{
    const auto& reward = goods.rewards.front();
    const RewardLook look(reward);
    place.goods = goods.id;
    place.gerNode->setContent(m_hasCards ? rewardCard(reward) : rewardIcon(reward));
    if (m_hasCards) {
        place.gerName->setText(reward.number > 1 ? fillIn("×%d", reward.number) : "");
    } else {
        place.gerName->setText(look.text(), look.color());
        // The frame's colour follows the stars, with 1 as the least: no stars give
        // "pic_bkg_023_01.png", four give "pic_bkg_023_04.png". A place that isn't a ScaleNine
        // keeps its look.
        if (auto* frame = dynamic_cast<ScaleNine*>(place.place.get()))
            frame->setPicture(fillIn("pic_bkg_023_0%d.png", std::max(look.star, 1)));
    }
    // With a limit of 3, a ware bought twice is still left and one bought three times isn't.
    // Unlimited wares never run out.
    const bool isLeft = goods.buyNum == ZR_ShopGoodsItem::unlimited || bought < goods.buyNum;
    const bool isAffordable = ZR_ExplorerManager::isEngouCost(goods.coinType, goods.price);
    place.m_pCollect->setEnabled(isLeft);
    place.moneyicon->setVisible(isLeft);
    place.moneyicon->setPicture(
        ZR_GameInfo::GetConfigValue("currency.xml", uint16_t(goods.coinType), "Icon"));
    // A sold-out ware is passed as affordable, since its price no longer matters; the next line
    // puts other words in its place.
    showPrice(*place.cost, goods.price, isAffordable || !isLeft);
    if (!isLeft) place.cost->setText("已售罄");
}

void HiddenShop::buy(const Place& place)
{
    const auto* shop = openShop(m_id);
    const auto* goods = ZR_ShopManager::getInstance()->getShopGoodsItemByID(place.goods);
    // Between drawing and tapping the shop may have closed, or the place may have lost its goods;
    // then the tap does nothing.
    if (!shop || !goods) return;
    if (ZR_ExplorerManager::isEngouCost(goods->coinType, goods->price))
        return ZR_ExplorerManager::getInstance()->cs_shop_buy(shop->shop, goods->id);
    ZR_Message::toast(
        fillIn("%s不足", ZR_GameInfo::GetConfigValue("currency.xml", uint16_t(goods->coinType), "Name")));
}

// For a token, or for gold.
void HiddenShop::refresh()
{
    const bool hasToken =
        ItemManager::getInstance()->getItemEntityCount(ZR_ExplorerManager::refreshToken) > 0;
    // Gold counts only when there is no token: 9 gold without one is refused, 10 is enough. The
    // request names just the shop, not the means of payment.
    if (!hasToken && ZR_RoleData::getInstance()->allGold() < refreshGold)
        return ZR_Message::toast("元宝和刷新令都不足");
    if (const auto* shop = openShop(m_id)) ZR_ExplorerManager::getInstance()->cs_shop_refresh(shop->shop);
}

// ---- All of them.

ZR_LayerExploreShop::ZR_LayerExploreShop(uint16_t id) : HiddenShop(id, 6, "m_pItemColor", false)
{
    // In the order of ZR_ExplorerData::shops, because tab and shop are matched by their index.
    constexpr std::pair<const char*, const char*> tabs[] = {{"m_pJinPin", "onJinPinClicked"},
                                                            {"m_pZhenPin", "onZhenPinClicked"},
                                                            {"m_pJuePin", "onJuePinClicked"}};
    for (size_t i = 0; i < m_tabs.size(); ++i) {
        bind(tabs[i].first, m_tabs[i]);
        click(tabs[i].second, [this, shop = ZR_ExplorerData::shops[i]] {
            if (!openShop(shop)) return void(ZR_Message::box("", "主公  您尚未探索出此商店"));
            // Changing tabs only changes the id; the same places are then filled with the other
            // shop's wares.
            m_id = shop;
            dirty();
        });
    }
    BIND(cost7, cost8, m_pOverTime, m_pNodeOverTime);
    open("ccbfiles/gui_shop_buyjingpin.ccbi");
}

void ZR_LayerExploreShop::onResetWnd()
{
    const auto isOpen = std::ranges::find_if(ZR_ExplorerData::shops, openShop);
    // When the shop on view closes, the first one still open takes its place. This has to come
    // before the base's onResetWnd, which would close the whole window over a closed shop. With
    // none open, the id stays and the base does just that.
    if (!openShop(m_id) && isOpen != ZR_ExplorerData::shops.end()) m_id = *isOpen;
    for (size_t i = 0; i < m_tabs.size(); ++i) {
        const uint16_t shop = ZR_ExplorerData::shops[i];
        m_tabs[i]->setSelected(shop == m_id);
        // Tabs of shops not open are only dimmed; they still take taps and answer with a message.
        m_tabs[i]->setOpacity(openShop(shop) ? 255 : 140);
    }
    const auto* role = ZR_RoleData::getInstance();
    cost7->setText(getNumChangeShow(role->getCurrency(kmCurrency_WarMerit)));
    cost8->setText(getNumChangeShow(role->reputation));
    if (const auto* shop = openShop(m_id)) {
        m_pNodeOverTime->setVisible(shop->closeTime != 0);
        // At zero the window refreshes itself, which leads back to the choice of another shop
        // above.
        countDown(m_pOverTime, shop->closeTime, [this] { dirty(); });
    }
    HiddenShop::onResetWnd();
}

// ---- As it is found.

ZR_NodeGerShop::ZR_NodeGerShop(uint16_t id) : HiddenShop(id, 8, "m_pNode", true)
{
    // The base does all the rest; only the layout, the number of places and the cards are its own.
    open("ccbfiles/gui_shop_buygeneral.ccbi");
}
