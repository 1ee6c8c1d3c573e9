/*
 * Fills a page of the market with the goods of one shop, whose number is looked up in
 * shop_setting.xml by the page's entry. The base binds the list and redraws it; a derived page
 * opens its layout and may hold goods back through isShown. ZR_ShopPoints adds the points, which
 * it requests on opening and after each purchase.
 */
#include "events/shop/ZR_ShopBase.h"

#include "events/shop/ZR_ShopSubItem.h"
#include "player/data/ZR_RoleData.h"

#include "core/text/ZR_GameInfo.h"

#include <algorithm>

static constexpr uint16_t pointsEntry = 2;

ZR_ShopBase::ZR_ShopBase(uint16_t entry) : m_shop(shopOf(entry))
{
    BIND(panel);
    follow<ZR_ShopManager, ZR_RoleData>();
}

uint16_t ZR_ShopBase::shopOf(uint16_t entry)
{
    const auto* setting = ZR_GameInfo::GetConfigCommon("shop_setting.xml", entry);
    // A missing entry gives shop 0.
    return setting ? uint16_t(setting->toInt("shopid")) : 0;
}

void ZR_ShopBase::onResetWnd()
{
    auto goods = ZR_ShopManager::getInstance()->goodsOf(m_shop);
    // This is a copy, so the store keeps the goods that are left out.
    std::erase_if(goods, [this](auto& each) { return !isShown(each); });
    panel->show(std::move(goods),
                [shop = m_shop](auto& each, int) { return make<ZR_ShopSubItem>(shop, each); });
}

ZR_ShopPoints::ZR_ShopPoints() : ZR_ShopBase(pointsEntry)
{
    BIND(bonus);
    on<GoodsBought>([](auto&) { askForPoints(); });
    open("ccbfiles/gui_main_shop_3.ccbi");
    askForPoints();
}

// No message tells them alone: they come with all about the lord.
void ZR_ShopPoints::askForPoints() { ZR_RoleData::getInstance()->cs_role_info(); }

void ZR_ShopPoints::onResetWnd()
{
    bonus->setText(std::to_string(ZR_RoleData::getInstance()->goldUsed));
    ZR_ShopBase::onResetWnd();
}

// He also sees what his next VIP rank would open.
bool ZR_ShopPoints::isShown(const ZR_ShopGoodsItem& goods) const
{
    // At VIP 3, goods for rank 4 are shown and those for rank 5 are not. What is bought up to its
    // limit disappears.
    return goods.realBuyNum < goods.buyNum && ZR_RoleData::getInstance()->vipLevel >= goods.vipLimit - 1;
}

int ZR_ShopPoints::waiting()
{
    const auto goods = ZR_ShopManager::getInstance()->goodsOf(shopOf(pointsEntry));
    return int(std::ranges::count_if(goods, [](auto& each) {
        // Stricter than isShown: goods of the next rank are listed but not counted, as he can't
        // buy them yet.
        return each.realBuyNum < each.buyNum && ZR_RoleData::getInstance()->vipLevel >= each.vipLimit;
    }));
}
