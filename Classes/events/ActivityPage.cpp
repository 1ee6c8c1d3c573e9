#include "events/ActivityPage.h"

#include "core/text/Text.h"
#include "generals/data/ZR_GerManager.h"
#include "items/data/ItemManager.h"
#include "items/widgets/Reward.h"
#include "player/data/ZR_RoleData.h"
#include "ui/message/ZR_Message.h"

#include <fmt/format.h>

#include <ranges>

namespace {

// How the lines of each type look: their layout, how many things fit in it, and what the header tells of the player.
struct Look {
    int type;
    const char* layout;
    size_t price, rewards;
    const char* progress = "";
    uint32_t unit = 1;
};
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

class ZR_LayerEventUnit : public View
{
public:
    ZR_LayerEventUnit(const ZR_MoneyEevntData& activity, const ZR_MoneyEevntUnit& unit)
    {
        const Look& look = lookOf(activity.type);
        Ref<Label> m_pCancollect, m_pMutilCollect;
        Ref<Button> m_pCollectBt;
        Ref<Node> m_pRewards, m_pPrice;
        bind("m_pMutilCollect", m_pMutilCollect);
        bind("m_pCancollect", m_pCancollect);
        bind("m_pCollectBt", m_pCollectBt);
        bind("m_pRewards", m_pRewards);
        if (look.price > 0) bind("m_pPrice", m_pPrice);
        click("onClickCollect", [activityID = activity.activityID, drawID = unit.drawID] {
            ZR_MoneyEevntManager::getInstance()->cs_activity_draw(activityID, drawID);
        });
        open(fmt::format("ccbfiles/obj_event_unit_{}.ccbi", look.layout));

        auto price = unit.price;
        price.resize(std::min(price.size(), look.price));
        m_pMutilCollect->setText(unit.description);
        m_pCancollect->setText(
            unit.isUnlimited() ? "无限" : fmt::format("{}/{}", unit.timesLeft(), unit.maxDrawTimes));
        m_pRewards->setContent(rewardRow(unit.rewards, look.rewards));
        if (m_pPrice) m_pPrice->setContent(priceRow(price));
        const bool isReached =
            look.price > 0 ? ItemManager::getInstance()->affords(price) : unit.canDrawTimes > 0;
        m_pCollectBt->setEnabled(isReached && (unit.isUnlimited() || unit.timesLeft() > 0));
        arrange();
    }
};

}

ActivityPage::ActivityPage(Ref<ZR_MoneyEevntData> activity) : m_activity(std::move(activity))
{
    follow<ZR_MoneyEevntManager, ZR_RoleData, ItemManager, ZR_GerManager>();
    onYes(11921, &ActivityPage::celebrate);
    if (m_activity->units.empty())
        ZR_MoneyEevntManager::getInstance()->cs_activity_info(m_activity->activityID);
}

void ActivityPage::onResetWnd()
{
    if (m_activity->units.empty()) return; // the server hasn't told yet
    const Look& look = lookOf(m_activity->type);
    const About about{m_activity->description, m_activity->hasEnd ? m_activity->stopTime : 0,
                      fill(look.progress, m_activity->typeValue / look.unit)};
    showEvent(m_activity->name, about, m_activity->units,
              [activity = m_activity](auto& unit, int) { return make<ZR_LayerEventUnit>(*activity, unit); });
}

void ActivityPage::celebrate(SerBuffer& reply)
{
    if (reply.u16() != m_activity->activityID) return;
    const auto* unit = m_activity->getUnitByID(reply.u16());
    if (!unit) return;
    showRewards(unit->rewards);
    const bool isUsedUp = !unit->isUnlimited() && unit->timesLeft() == 0;
    if (m_activity->type == ZR_MoneyEevntData::ExchangeOne && isUsedUp)
        ZR_Message::toast("主公，兑换次数耗尽。");
}
