/*
 * Makes a reward's icon and writes the number on it if it is an item and more than one.
 */
#include "battle/widgets/Spoils.h"

#include "items/widgets/Reward.h"
#include "items/widgets/ZR_NodeItem.h"

Ref<Node> spoil(const RewardTempleteValue& thing)
{
    const auto icon = rewardIcon(thing);
    auto* item = dynamic_cast<ZR_NodeItem*>(icon.get());
    if (item && thing.number > 1) item->setNum(thing.number);
    return icon;
}
