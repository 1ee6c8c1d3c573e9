#include "items/widgets/Reward.h"

#include "generals/data/ZR_GerManager.h"
#include "generals/widgets/ZR_NodeGer.h"
#include "items/data/ItemManager.h"
#include "items/widgets/ZR_NodeItem.h"

#include "core/Grade.h"

Ref<Node> rewardIcon(const RewardTempleteValue& reward)
{
    if (reward.type == RewardTempleteValue::General) {
        if (!ZR_GerManager::getInstance()->getGerTempleteByID(reward.valueID)) return nullptr;
        return make<ZR_NodeGer>(reward.valueID);
    }
    if (!ItemManager::getInstance()->getItemTempleteByID(reward.valueID)) return nullptr;
    const auto icon = make<ZR_NodeItem>(reward.valueID);
    icon->setNum(reward.number);
    return icon;
}

std::string rewardName(const RewardTempleteValue& reward)
{
    if (reward.type == RewardTempleteValue::General) {
        const auto* general = ZR_GerManager::getInstance()->getGerTempleteByID(reward.valueID);
        return general ? general->gerName : std::string();
    }
    const auto* item = ItemManager::getInstance()->getItemTempleteByID(reward.valueID);
    return item ? item->name : std::string();
}

Color rewardColor(const RewardTempleteValue& reward)
{
    if (reward.type == RewardTempleteValue::General) {
        const auto* general = ZR_GerManager::getInstance()->getGerTempleteByID(reward.valueID);
        return gradeColor(general ? general->gerStar : 1);
    }
    const auto* item = ItemManager::getInstance()->getItemTempleteByID(reward.valueID);
    return gradeColor(item ? item->star : 1);
}
