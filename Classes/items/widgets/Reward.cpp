#include "items/widgets/Reward.h"

#include "generals/data/GerLook.h"
#include "generals/widgets/ZR_LayerGeneralinfo.h"
#include "generals/widgets/ZR_NodeGer.h"
#include "generals/widgets/ZR_NodeGerCard.h"
#include "items/data/ItemManager.h"
#include "items/widgets/ZR_ItemCard.h"
#include "items/widgets/ZR_LayerItemDetail.h"
#include "items/widgets/ZR_LayerRewardMore.h"
#include "items/widgets/ZR_LayerRewardOne.h"
#include "items/widgets/ZR_NodeItem.h"

#include "core/Grade.h"
#include "core/Text.h"
#include "core/ZR_GameInfo.h"

#include "engine/Director.h"

RewardLook::RewardLook(const RewardTempleteValue& reward) : number(reward.number)
{
    if (reward.type == RewardTempleteValue::General) {
        const GerLook general(reward.valueID);
        if (!general) return;
        name = general.kind->gerName;
        icon = general.kind->gerFace;
        card = general.kind->gerCard;
        sign = general.country();
        star = general.kind->gerStar;
    } else if (const auto* item = ItemManager::getInstance()->getItemTempleteByID(reward.valueID)) {
        name = item->name;
        icon = item->icon;
        card = item->card;
        sign = ZR_GameInfo::GetConfigValue("itemtype.xml", item->type, "Icon");
        star = item->star;
    }
}

std::string RewardLook::text() const { return fill("%s*%d", name, number); }

Color RewardLook::color() const { return gradeColor(star); }

Ref<Node> rewardIcon(const RewardTempleteValue& reward, bool withNumber)
{
    if (RewardLook(reward).name.empty()) return nullptr;
    if (reward.type == RewardTempleteValue::General) return make<ZR_NodeGer>(reward.valueID);
    const auto icon = make<ZR_NodeItem>(reward.valueID);
    if (withNumber) icon->setNum(reward.number);
    return icon;
}

Ref<Node> rewardCard(const RewardTempleteValue& reward)
{
    if (RewardLook(reward).name.empty()) return nullptr;
    if (reward.type == RewardTempleteValue::General) return make<ZR_NodeGerCard>(reward.valueID);
    return make<ZR_ItemCard>(reward.valueID);
}

void showRewardKind(const RewardTempleteValue& reward)
{
    if (reward.type == RewardTempleteValue::General) showGeneralKind(reward.valueID);
    else showItemKind(reward.valueID);
}

void showRewards(std::vector<RewardTempleteValue> rewards, std::string_view title, std::function<void()> then)
{
    std::erase_if(rewards, [](auto& reward) { return RewardLook(reward).name.empty(); }); // the tables lack it
    if (rewards.empty()) return then ? then() : void();
    Ref<ZR_LayerWindow> window;
    if (rewards.size() == 1)
        window = make<ZR_LayerRewardOne>(rewards.front(), title, std::move(then));
    else
        window = make<ZR_LayerRewardMore>(std::move(rewards), title, std::move(then));
    director::runningScene()->add(window, 5);
}
