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

#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "core/text/ZR_GameInfo.h"

#include "engine/Director.h"

#include <ranges>

namespace {

// A thing with its name and number below.
class Thing : public View
{
public:
    Thing(const RewardTempleteValue& thing, bool isPrice)
    {
        Ref<Button> detail;
        Ref<Node> icon, lacking;
        Ref<Label> name;
        bind("detail", detail);
        bind("icon", icon);
        bind("lacking", lacking);
        bind("name", name);
        click("onDetailClick", [thing] { showRewardKind(thing); });
        open("ccbfiles/obj_reward.ccbi");

        const RewardLook look(thing);
        const bool isMissing = isPrice && !ItemManager::getInstance()->affords({thing});
        detail->setEnabled(isPrice);
        icon->setContent(rewardIcon(thing));
        lacking->setVisible(isMissing);
        name->setText(look.text(), isMissing ? lackingColor : look.color());
        arrange();
    }
};

Ref<Node> sideBySide(const std::vector<RewardTempleteValue>& things, bool isPrice)
{
    const auto row = make<Node>();
    Size size;
    for (const auto& each : things | std::views::take(4)) {
        const auto thing = make<Thing>(each, isPrice);
        thing->setPosition(size.width, 0);
        size = {size.width + thing->size().width, std::max(size.height, thing->size().height)};
        row->add(thing);
    }
    row->setSize(size);
    for (const auto& thing : row->children()) // the icons in one line, however many the names take
        thing->setPosition(thing->position().x, size.height - thing->size().height);
    return row;
}

}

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

std::string RewardLook::text() const { return name.empty() ? name : fill("%s*%d", name, number); }

Color RewardLook::color() const { return gradeColor(star); }

Ref<Node> rewardIcon(const RewardTempleteValue& reward)
{
    if (RewardLook(reward).name.empty()) return nullptr;
    if (reward.type == RewardTempleteValue::General) return make<ZR_NodeGer>(reward.valueID, true);
    return make<ZR_NodeItem>(reward.valueID, true);
}

Ref<Node> rewardCard(const RewardTempleteValue& reward)
{
    if (RewardLook(reward).name.empty()) return nullptr;
    if (reward.type == RewardTempleteValue::General) return make<ZR_NodeGerCard>(reward.valueID);
    return make<ZR_ItemCard>(reward.valueID);
}

Ref<Node> rewardRow(const std::vector<RewardTempleteValue>& rewards) { return sideBySide(rewards, false); }
Ref<Node> priceRow(const std::vector<RewardTempleteValue>& price) { return sideBySide(price, true); }

void showRewardKind(const RewardTempleteValue& reward)
{
    if (reward.type == RewardTempleteValue::General)
        showGeneralKind(reward.valueID);
    else
        showItemKind(reward.valueID);
}

void showRewards(std::vector<RewardTempleteValue> rewards, std::string_view title, std::function<void()> then)
{
    std::erase_if(rewards,
                  [](auto& reward) { return RewardLook(reward).name.empty(); }); // the tables lack it
    if (rewards.empty()) return then ? then() : void();
    Ref<ZR_LayerWindow> window;
    if (rewards.size() == 1)
        window = make<ZR_LayerRewardOne>(rewards.front(), title, std::move(then));
    else
        window = make<ZR_LayerRewardMore>(std::move(rewards), title, std::move(then));
    director::runningScene()->add(window, 5);
}
