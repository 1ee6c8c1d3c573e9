#include "events/ZR_MainLayerGiftMoney.h"

#include "events/data/ZR_GiftMoneyManager.h"

#include "core/text/Text.h"
#include "items/widgets/Reward.h"

namespace {

class ZR_GiftMoneyActivityUint : public View
{
public:
    explicit ZR_GiftMoneyActivityUint(const ZR_GiftMoneyManager::Rebate& rebate)
    {
        Ref<Label> activity_name, status;
        Ref<Button> get_gift_btn;
        Ref<Node> m_pRewards;
        bind("activity_name", activity_name);
        bind("status", status);
        bind("get_gift_btn", get_gift_btn);
        bind("m_pRewards", m_pRewards);
        click("onClickCollect",
              [id = rebate.id] { ZR_GiftMoneyManager::getInstance()->cs_activity_rebate_get_reward(id); });
        open("ccbfiles/obj_event_unit_6.ccbi");
        activity_name->setText(rebate.name);
        status->setText(getText(rebate.statusText()));
        get_gift_btn->setEnabled(rebate.status == ZR_GiftMoneyManager::Rebate::Ready);
        m_pRewards->setContent(rewardRow(rebate.rewards));
        arrange();
    }
};

}

ZR_MainLayerGiftMoney::ZR_MainLayerGiftMoney()
{
    follow<ZR_GiftMoneyManager>();
    onYes(11956, [](SerBuffer& reply) {
        std::vector<RewardTempleteValue> rewards;
        reply.each(reply.u16(), [&](SerBuffer& reply) {
            for (uint16_t kind : {currency::silver, currency::gold, currency::reputation})
                if (const auto number = reply.u32())
                    rewards.push_back({RewardTempleteValue::Item, kind, number});
        });
        showRewards(std::move(rewards));
    });
}

void ZR_MainLayerGiftMoney::onResetWnd()
{
    const auto* event = ZR_GiftMoneyManager::getInstance();
    showEvent(event->name, {event->description, event->closeTime, ""}, event->rebates,
              [](auto& rebate, int) { return make<ZR_GiftMoneyActivityUint>(rebate); });
}
