/*
 * Runs the firecracker window through its two periods: first crackers are set off and the price
 * falls in steps, then the ranked players fetch rewards. Buttons send requests through the
 * manager, and onResetWnd() redraws prices, discounts and period from the data it holds. At the
 * end of a period the window asks the server for the event's state again.
 */
#include "events/ZR_MainLayerFireCracker.h"

#include "events/EventRanks.h"
#include "events/data/Messages.h"
#include "events/data/ZR_FireCrackerManager.h"

#include "core/text/Text.h"
#include "player/data/ZR_RoleData.h"
#include "player/widgets/Price.h"
#include "ui/Countdown.h"
#include "ui/Over.h"

#include "engine/nodes/Sprite.h"

namespace {

ZR_FireCrackerManager& event() { return *ZR_FireCrackerManager::getInstance(); }

class ZR_LayerFireCrackerRuleDetail : public ZR_LayerWindow
{
public:
    ZR_LayerFireCrackerRuleDetail()
    {
        click("onCloseClick", [this] { popQuietly(); });
        open("ccbfiles/gui_fire_help.ccbi");
    }
};

}

ZR_MainLayerFireCracker::ZR_MainLayerFireCracker()
{
    BIND(label_server_setoff_times, self_setoff_times, return_gold, label_original_price, label_current_price,
         time_desc, label_time_left, sprite_firecracker, price_cost_node, node_original_price,
         node_get_reward, ger_reward_btn, m_pNoReward, progress_bar);
    // The layout counts its names from 1: step 0 is bound to open1, close1, discount_1 and
    // count_1.
    for (size_t i = 0; i < discounts; ++i) {
        const auto number = std::to_string(i + 1);
        bind("open" + number, m_discounts[i].open);
        bind("close" + number, m_discounts[i].close);
        bind("discount_" + number, m_discounts[i].tenths);
        bind("count_" + number, m_discounts[i].from);
    }
    click("onSetOffClicked", [] { event().cs_firecracker_setoff(ZR_FireCrackerManager::Once); });
    click("onSetOffTenTimesClicked", [] { event().cs_firecracker_setoff(ZR_FireCrackerManager::TenTimes); });
    click("onRankbarClick", [this] { showRanks(); });
    click("onRuleViewClick", [] { showOver(make<ZR_LayerFireCrackerRuleDetail>()); });
    click("onGetRewardClicked", [] { event().cs_firecracker_get_reward(); });
    follow<ZR_FireCrackerManager, ZR_RoleData>();
    open("ccbfiles/obj_event_fire1.ccbi");
    event().cs_firecracker_open(); // what others set off isn't told to who has left
}

void ZR_MainLayerFireCracker::onResetWnd()
{
    label_server_setoff_times->setText(std::to_string(event().serverCount));
    self_setoff_times->setText(std::to_string(event().ownCount));
    return_gold->setText(std::to_string(event().returnGold));
    showPrice();
    showDiscounts();
    showPeriod();
}

void ZR_MainLayerFireCracker::showPrice()
{
    // The marked price appears beside the current one when the two differ, so without a discount
    // there is a single price.
    const bool isCheaper = event().price != event().markedPrice;
    node_original_price->setVisible(isCheaper);
    label_original_price->setText(fillIn("%d/次", event().markedPrice));
    showGoldPrice(*label_current_price, event().price);
    // Set after showGoldPrice(), so that the text with the unit is the one that stays.
    label_current_price->setText(fillIn("%d/次", event().price));
}

void ZR_MainLayerFireCracker::showDiscounts()
{
    const int reached = event().reachedDiscounts();
    for (size_t i = 0; i < discounts; ++i) {
        const auto& [open, close, tenths, from] = m_discounts[i];
        // The window has room for three steps, but the event may list fewer. With two listed and
        // one reached, the first shows its open node, the second its closed one, and the third
        // neither node nor text. Testing isKnown first also keeps the index inside the list.
        const bool isKnown = i < event().discounts.size(), isReached = int(i) < reached;
        open->setVisible(isKnown && isReached);
        close->setVisible(isKnown && !isReached);
        tenths->setText(isKnown ? fillIn("%d折", event().discounts[i].tenths) : "");
        from->setText(isKnown ? fillIn("%d次", event().discounts[i].from) : "");
    }
    progress_bar->setPercent(event().discountPercent());
}

void ZR_MainLayerFireCracker::showPeriod()
{
    const bool isRewardTime = event().isRewardTime();
    sprite_firecracker->setVisible(!isRewardTime);
    price_cost_node->setVisible(!isRewardTime);
    node_get_reward->setVisible(isRewardTime);
    ger_reward_btn->setVisible(event().canGetReward());
    m_pNoReward->setVisible(!event().canGetReward());
    // The order matters: a player who has fetched the reward is told so whatever the rank. After
    // that a rank above 0 means a place on the list without anything to fetch, and the rest didn't
    // make the list.
    m_pNoReward->setText(event().hasGotReward() ? "主公的奖励已领取"
                         : event().rank > 0     ? "主公没有可领取的奖励"
                                                : "主公此番未能登榜");
    time_desc->setText(isRewardTime ? "距离领奖结束时间还有" : "距离燃放结束还有");
    // rewardTime ends the first period and begins the second, which lasts until closeTime.
    const uint32_t end = isRewardTime ? event().closeTime : event().rewardTime;
    countDown(label_time_left, end, {}, daysAndClock);
    // Waits one past the end, so that the server has surely changed periods when it is asked.
    whenOver(this, end + 1, [] { event().cs_firecracker_open(); });
}

void ZR_MainLayerFireCracker::showRanks()
{
    // The list opens when the answer has arrived, so it is built from the ranking just received
    // and not from an older one.
    event().cs_firecracker_rank();
    expect(message::firecrackerRanking,
           [] { showOver(make<EventRanks>("ccbfiles/gui_fire_rank.ccbi", event().ranking)); });
}
