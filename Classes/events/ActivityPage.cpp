/*
 * Draws the page of one activity from the server. On a redraw the activity's type picks a row of a
 * fixed table, which settles the layout, the room in it and the header text; each unit then
 * becomes an offer row whose button sends the draw request. If the activity has no units yet,
 * making the page asks the server for them.
 */
#include "events/ActivityPage.h"

#include "events/OfferRow.h"

#include "core/text/Text.h"
#include "generals/data/ZR_GerManager.h"
#include "items/data/ItemManager.h"
#include "player/data/ZR_RoleData.h"

#include <algorithm>

namespace {

// How the lines of each type look: their layout, how many things fit in it, and what the header tells of the player.
struct Look {
    int type;
    const char* layout;
    size_t price, rewards;
    const char* progress = "";
    // The player's value is divided by this before it is told: 1280 with a unit of 10 reads 128.
    uint32_t unit = 1;
};
// The last row is what lookOf falls back on, so a new type goes above it.
constexpr Look looks[] = {
    {ZR_MoneyEevntData::Exchange, "1", 3, 1},
    {ZR_MoneyEevntData::TotalPaid, "2", 0, 4, "活动期间，已经累计充值%d元", 10},
    {ZR_MoneyEevntData::Present, "3", 0, 3},
    {ZR_MoneyEevntData::DaysPaid, "4", 0, 4, "活动期间，已经累计充值%d天"},
    {ZR_MoneyEevntData::ExchangeOne, "1_2", 1, 3},
    {ZR_MoneyEevntData::TotalSpent, "7", 0, 4, "活动期间，已经累计消费%d元宝"},
    {0, "2", 0, 4}, // any other
};
const Look& lookOf(int type)
{
    const auto found = std::ranges::find(looks, type, &Look::type);
    return found == std::end(looks) ? looks[std::size(looks) - 1] : *found;
}

Ref<Node> ZR_LayerEventUnit(const ZR_MoneyEevntData& activity, const ZR_MoneyEevntUnit& unit)
{
    const Look& look = lookOf(activity.type);
    auto price = unit.price;
    // Only as much of the price as the layout holds is kept, and only that is checked below. Where
    // the table says 0 the price becomes empty, and the row then looks for no place to show it.
    price.resize(std::min(price.size(), look.price));
    const bool isReached =
        look.price > 0 ? ItemManager::getInstance()->affords(price) : unit.canDrawTimes > 0;
    return offerRow(
        {.layout = look.layout,
         .condition = unit.description,
         .left = unit.isUnlimited() ? "无限" : fillIn("%d/%d", unit.timesLeft(), unit.maxDrawTimes),
         .rewards = unit.rewards,
         .room = look.rewards,
         .canTake = isReached && (unit.isUnlimited() || unit.timesLeft() > 0),
         .take =
             [activityID = activity.activityID, drawID = unit.drawID] {
                 // The ids were copied, so a click needs nothing of the unit itself.
                 ZR_MoneyEevntManager::getInstance()->cs_activity_draw(activityID, drawID);
             },
         .price = std::move(price)});
}

}

ActivityPage::ActivityPage(Ref<ZR_MoneyEevntData> activity) : m_activity(std::move(activity))
{
    follow<ZR_MoneyEevntManager, ZR_RoleData, ItemManager, ZR_GerManager>();
    if (m_activity->units.empty())
        ZR_MoneyEevntManager::getInstance()->cs_activity_info(m_activity->activityID);
}

void ActivityPage::onResetWnd()
{
    if (!m_activity->isKnown) return;
    const Look& look = lookOf(m_activity->type);
    const About about{m_activity->description, m_activity->hasEnd ? m_activity->stopTime : 0,
                      fillIn(look.progress, m_activity->typeValue / look.unit)};
    showEvent(m_activity->name, about, m_activity->units,
              [activity = m_activity](auto& unit, int) { return ZR_LayerEventUnit(*activity, unit); });
}
