/*
 * Frames the market: the lord's gold, coin and VIP rank stay in view while the tabs exchange the
 * page within. The table of doors ties a page type to its button and to the function that makes
 * its window. A tap or the type given at the start ends in m_tabs.choose, which leads to enter,
 * and enter puts the new page in the place of the old one.
 */
#include "events/shop/ZR_ShopMainView.h"

#include "events/shop/ZR_LayerShopBox.h"
#include "events/shop/ZR_LayerVipInfo.h"
#include "events/shop/ZR_ShopBase.h"
#include "events/shop/ZR_ShopPay.h"
#include "generals/ZR_CallGeneralMainView.h"
#include "player/data/ZR_RoleData.h"

#include "core/text/Text.h"

#include <algorithm>

namespace {

// Gives each window class a function of the same type, so the table can hold them side by side.
template <class Window>
Ref<ZR_LayerWindow> open()
{
    return make<Window>();
}

struct Door {
    int type;
    const char* handler;
    Ref<ZR_LayerWindow> (*open)();
};
// The position counts: it is the tab's number, must match the order of the "shop" buttons, and is
// what cardTable and boxes below refer to.
constexpr Door doors[] = {
    {page::recruiting.sub, "clickcallgeneral",
     [] { return Ref<ZR_LayerWindow>(make<ZR_CallGeneralMainView>(false)); }},
    {page::ingots.sub, "clickingots", open<ZR_ShopIngots>},
    {page::points.sub, "clickpoints", open<ZR_ShopPoints>},
    {page::charge.sub, "clickpay", open<ZR_ShopPay>},
    {page::boxes.sub, "clickbox", open<ZR_LayerShopBox>},
};
constexpr int cardTable = 0, boxes = 4;

}

ZR_ShopMainView::ZR_ShopMainView(int type)
{
    bind("shop", m_doors);
    BIND(m_pVip, m_pCoin, m_pGold, payDouble, m_pNodeGer);
    bind("m_pNodeNum", "Num", m_points);
    for (int i = 0; i < int(std::size(doors)); ++i) click(doors[i].handler, [this, i] { m_tabs.choose(i); });
    click("onMonthClick", [] { goTo(page::monthCard); });
    click("vipShow", [this] { pushLayer(make<ZR_LayerVipInfo>()); });
    follow<ZR_RoleData, ZR_ShopManager>();
    open("ccbfiles/gui_main_shop_0.ccbi");

    ZR_ShopManager::getInstance()->cs_exger_info();
    // The tabs must know what to do before one is chosen, or the first page would not be opened.
    m_tabs.set({m_doors.begin(), m_doors.end()}, [this](int door) { enter(door); });
    const auto door = std::ranges::find(doors, type, &Door::type);
    // A type that has no door leads to the boxes.
    m_tabs.choose(door == std::end(doors) ? boxes : int(door - doors));
}

void ZR_ShopMainView::enter(int door)
{
    // The page is made anew at each visit, so nothing of its earlier state remains.
    const auto page = doors[door].open();
    m_pNodeGer->setVisible(door == cardTable);
    if (door == cardTable) {
        const Rect table = m_pNodeGer->worldBox();
        // The card page is centred on its table: a table at 20 with a width of 600 puts a page 500
        // wide at 70.
        page->setPosition(table.x + (table.width - page->size().width) / 2,
                          table.y + (table.height - page->size().height) / 2);
    }
    // Only the first page is laid over the frame; later ones replace it, so that pages don't pile
    // up.
    if (ZR_LayerWindow* shown = getSubLayer())
        shown->replaceLayer(page, true);
    else
        openOver(page);
}

void ZR_ShopMainView::onResetWnd()
{
    showHeader(false); // the VIP pages have one
    const auto* role = ZR_RoleData::getInstance();
    m_pVip->setText(fillIn("VIP-%d", role->vipLevel));
    m_pCoin->setText(formatBigNumber(role->coin));
    m_pGold->setText(formatBigNumber(role->allGold()));
    // Shown only as long as he has never paid.
    payDouble->setVisible(role->goldPay == 0);
    m_points.show(ZR_ShopPoints::waiting());
}
