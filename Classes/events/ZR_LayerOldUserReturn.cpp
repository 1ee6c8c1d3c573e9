/*
 * Fills the shared event window with one offer for each reward of a returning player. Each redraw
 * takes its texts, rewards and end time from the manager, and arranges another redraw for the
 * moment the event ends.
 */
#include "events/ZR_LayerOldUserReturn.h"

#include "events/OfferRow.h"
#include "events/data/ZR_OldUserReturnData.h"

#include "core/text/Text.h"
#include "ui/Countdown.h"

static ZR_OldUserReturnData& event() { return *ZR_OldUserReturnData::getInstance(); }

static Ref<Node> ZR_UnitOldUserReturn(const ZR_OldUserReturnData::Reward& reward, int index)
{
    // Whether it can be taken goes by the place in the list, but the request names the reward's
    // own index.
    return offerRow({.layout = "2",
                     .condition = fillIn(getText(80000050), index + 1),
                     .left = event().isTaken(reward) ? "0/1" : "1/1",
                     .rewards = reward.rewards,
                     .room = 3,
                     .canTake = event().canTake(index),
                     .take = [id = reward.index] { event().cs_iback_get_reward(id); }});
}

ZR_LayerOldUserReturn::ZR_LayerOldUserReturn() { follow<ZR_OldUserReturnData>(); }

void ZR_LayerOldUserReturn::onResetWnd()
{
    const std::string detail = fillIn(getText(80000046), event().payAmount, event().vipLevel);
    showEvent(getText(80000045), {getText(80000051), event().stopTime, detail}, event().rewards,
              ZR_UnitOldUserReturn);
    whenOver(this, event().isStopped() ? never : event().stopTime, [this] { dirty(); });
}
