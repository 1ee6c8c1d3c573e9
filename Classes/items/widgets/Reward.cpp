/*
 * Turns rewards into what the player sees: names, icons, cards, rows and windows. RewardLook
 * gathers name and pictures from the tables and leaves the name empty if they don't know the
 * thing; rows, icons, cards and windows test that name to leave it out. Rows are laid out by
 * sideBySide from Things, which also mark what the player lacks when they stand for a price.
 * showRewards picks its window by how many known rewards remain.
 */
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
#include "ui/Hail.h"

#include <algorithm>

namespace {

// A thing with its name and number below.
class Thing : public View
{
public:
    Thing(const RewardTempleteValue& thing, bool isPrice)
    {
        Ref<Node> icon, lacking;
        Ref<Label> name, number;
        BIND(icon, lacking, name, number);
        // Copies the reward, as the click comes long after the constructor's reference has ended.
        click("onDetailClick", [thing] { showRewardKind(thing); });
        open("ccbfiles/obj_reward.ccbi");

        const RewardLook look(thing);
        // Asked for this thing alone, so a price marks just those parts that the player can't pay.
        const bool isMissing = isPrice && !ItemManager::getInstance()->affords({thing});
        icon->setContent(rewardIcon(thing));
        lacking->setVisible(isMissing);
        constexpr uint32_t tooLong = 1'000'000; // to be told to the unit on an icon
        // A single thing gets no number, but 0 is written out. 999,999 is still told by
        // amountText, 1,000,000 by getNumChangeShow.
        if (thing.number != 1)
            number->setText(thing.number < tooLong ? amountText(thing.number)
                                                   : getNumChangeShow(thing.number));
        if (isMissing) number->setColor(lackingColor);
        name->setText(look.name, isMissing ? lackingColor : look.color());
    }
};

// Lines of up to four, the icons of each in one height, however many lines the names take. What the tables lack takes no
// place.
Ref<Node> sideBySide(std::span<const RewardTempleteValue> things, size_t room, bool isPrice)
{
    constexpr size_t longest = 4;
    std::vector<std::vector<Ref<Thing>>> lines;
    size_t shown = 0;
    for (const auto& thing : things) {
        // Counts things shown, not things looked at, so unknown ones don't use up the room.
        if (shown == room) break;
        if (RewardLook(thing).name.empty()) continue;
        // A new line starts at 0, 4, 8 and so on: six things make lines of four and two.
        if (shown++ % longest == 0) lines.emplace_back();
        lines.back().push_back(make<Thing>(thing, isPrice));
    }
    const auto all = make<Node>();
    Size size;
    // Heights are counted upwards from 0, so the last line has to be placed first.
    std::ranges::reverse(lines); // from the lowest up
    for (const auto& line : lines) {
        constexpr float gap = 6; // below the names of the line above
        // Skipped for the lowest line, which has nothing beneath it.
        if (size.height > 0) size.height += gap;
        float x = 0, height = 0;
        for (const auto& thing : line) height = std::max(height, thing->size().height);
        for (const auto& thing : line) {
            thing->setPosition(x, size.height + height - thing->size().height);
            x += thing->size().width;
            all->add(thing);
        }
        // The height so far is where the next line starts, and the widest line sets the width.
        size = {std::max(size.width, x), size.height + height};
    }
    all->setSize(size);
    return all;
}

}

RewardLook::RewardLook(const RewardTempleteValue& reward) : number(reward.number)
{
    if (reward.type == RewardTempleteValue::General) {
        const GerLook general(reward.valueID, reward.rank);
        // Leaves the name empty, which is how the others recognise an unknown reward.
        if (!general) return;
        name = general.name();
        icon = general.kind->gerFace;
        card = general.kind->gerCard;
        largeCard = general.kind->largeCard();
        sign = general.country();
        star = general.grade();
    } else if (const auto* item = ItemManager::getInstance()->getItemTempleteByID(reward.valueID)) {
        name = item->name;
        icon = item->icon;
        // Items have one picture for both sizes of card.
        card = largeCard = item->card;
        sign = ZR_GameInfo::GetConfigValue("itemtype.xml", item->type, "Icon");
        star = item->star;
    }
}

std::string RewardLook::text() const
{
    return name.empty() || number < 2 ? name : fillIn("%s ×%s", name, amountText(number));
}

Color RewardLook::color() const { return gradeColor(star); }

Ref<Node> rewardIcon(const RewardTempleteValue& reward)
{
    // Null tells the caller that there is nothing to show.
    if (RewardLook(reward).name.empty()) return nullptr;
    if (reward.type == RewardTempleteValue::General)
        return make<ZR_NodeGer>(GerLook(reward.valueID, reward.rank, reward.level), true);
    return make<ZR_NodeItem>(reward.valueID, true);
}

Ref<Node> rewardCard(const RewardTempleteValue& reward)
{
    if (RewardLook(reward).name.empty()) return nullptr;
    if (reward.type == RewardTempleteValue::General) return make<ZR_NodeGerCard>(reward.valueID);
    return make<ZR_ItemCard>(reward.valueID);
}

Ref<Node> rewardRow(std::span<const RewardTempleteValue> rewards, size_t room)
{
    return sideBySide(rewards, room, false);
}
// Unlike a row of rewards, a price is shown in full, however many lines it takes.
Ref<Node> priceRow(std::span<const RewardTempleteValue> price) { return sideBySide(price, SIZE_MAX, true); }

Ref<Node> rewardCell(const RewardTempleteValue& reward)
{
    constexpr float height = 76; // with a name of two lines
    const auto cell = make<Node>();
    const auto thing = make<Thing>(reward, false);
    // The height is fixed and the thing hangs from the top, so icons in neighbouring cells line up
    // whether their names take one line or two.
    thing->setPosition(0, height - thing->size().height);
    cell->setSize({thing->size().width, height});
    cell->add(thing);
    return cell;
}

void showRewardKind(const RewardTempleteValue& reward)
{
    if (reward.type == RewardTempleteValue::General)
        showGeneralKind(reward.valueID);
    else
        showItemKind(reward.valueID);
}

void showRewards(std::vector<RewardTempleteValue> rewards, std::string_view title, std::function<void()> then,
                 RewardManner manner)
{
    const auto isUnknown = [](auto& reward) { return RewardLook(reward).name.empty(); }; // to the tables
    std::erase_if(rewards, isUnknown);
    // With nothing left to show, the next step runs at once; otherwise whoever waits for the
    // window to close would wait in vain.
    if (rewards.empty()) return then ? then() : void();
    // Everything is captured by value, the title as a string of its own, because the window may be
    // made after this call has returned.
    hail([=, title = std::string(title)]() -> Ref<ZR_LayerWindow> {
        if (rewards.size() == 1) return make<ZR_LayerRewardOne>(rewards.front(), title, then, manner);
        return make<ZR_LayerRewardMore>(rewards, title, then, manner);
    });
}
