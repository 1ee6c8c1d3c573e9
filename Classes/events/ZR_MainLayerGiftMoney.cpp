/*
 * Fills the shared event window with the rebates that the manager holds, one offer for each.
 * Taking one sends its id to the server, and the followed manager supplies the state for the next
 * redraw.
 */
#include "events/ZR_MainLayerGiftMoney.h"

#include "events/OfferRow.h"
#include "events/data/ZR_GiftMoneyManager.h"

#include "core/text/Text.h"

static Ref<Node> ZR_GiftMoneyActivityUint(const ZR_GiftMoneyManager::Rebate& rebate, int)
{
    return offerRow({.layout = "6",
                     .condition = rebate.name,
                     .left = getText(rebate.statusText()),
                     .rewards = rebate.rewards,
                     .room = 3,
                     .canTake = rebate.status == ZR_GiftMoneyManager::Rebate::Ready,
                     .take = [id = rebate.id] {
                         ZR_GiftMoneyManager::getInstance()->cs_activity_rebate_get_reward(id);
                     }});
}

ZR_MainLayerGiftMoney::ZR_MainLayerGiftMoney() { follow<ZR_GiftMoneyManager>(); }

void ZR_MainLayerGiftMoney::onResetWnd()
{
    const auto* event = ZR_GiftMoneyManager::getInstance();
    showEvent(event->name, {event->description, event->closeTime, ""}, event->rebates,
              ZR_GiftMoneyActivityUint);
}
