#include "items/widgets/Reward.h"

#include "generals/data/ZR_GerManager.h"
#include "generals/widgets/ZR_NodeGer.h"
#include "generals/widgets/ZR_NodeGerCard.h"
#include "items/data/ItemManager.h"
#include "items/widgets/ZR_ItemCard.h"
#include "items/widgets/ZR_LayerRewardMore.h"
#include "items/widgets/ZR_LayerRewardOne.h"
#include "items/widgets/ZR_NodeItem.h"

#include "core/Grade.h"
#include "core/Text.h"

#include "engine/Director.h"

Ref<Node> rewardIcon(const RewardTempleteValue& reward, bool withNumber)
{
    if (reward.type == RewardTempleteValue::General) {
        if (!ZR_GerManager::getInstance()->getGerTempleteByID(reward.valueID)) return nullptr;
        return make<ZR_NodeGer>(reward.valueID);
    }
    if (!ItemManager::getInstance()->getItemTempleteByID(reward.valueID)) return nullptr;
    const auto icon = make<ZR_NodeItem>(reward.valueID);
    if (withNumber) icon->setNum(reward.number);
    return icon;
}

Ref<Node> rewardCard(const RewardTempleteValue& reward)
{
    if (reward.type == RewardTempleteValue::General) {
        if (!ZR_GerManager::getInstance()->getGerTempleteByID(reward.valueID)) return nullptr;
        return make<ZR_NodeGerCard>(reward.valueID);
    }
    if (!ItemManager::getInstance()->getItemTempleteByID(reward.valueID)) return nullptr;
    return make<ZR_ItemCard>(reward.valueID);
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

std::string rewardText(const RewardTempleteValue& reward)
{
    return fill("%s*%d", rewardName(reward), reward.number);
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

void showRewards(std::vector<RewardTempleteValue> rewards, std::string_view title, std::function<void()> then)
{
    std::erase_if(rewards, [](auto& reward) { return rewardName(reward).empty(); }); // the tables lack it
    if (rewards.empty()) return then();
    Ref<ZR_LayerWindow> window;
    if (rewards.size() == 1)
        window = make<ZR_LayerRewardOne>(rewards.front(), title, std::move(then));
    else
        window = make<ZR_LayerRewardMore>(std::move(rewards), title, std::move(then));
    director::runningScene()->add(window, 5);
}
