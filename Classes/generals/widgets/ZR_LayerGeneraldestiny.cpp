/*
 * Shows a general's name and country, then one row of name, effect and need for each of his
 * destinies. The texts come from the destiny's data, the colour from what the team data says of it
 * for this general.
 */
#include "generals/widgets/ZR_LayerGeneraldestiny.h"

#include "generals/data/ZR_DestinyManager.h"
#include "items/widgets/Reward.h"
#include "team/data/ZR_TeamData.h"

#include <fmt/ranges.h>

// Two generals A and B give "同A、B组队", a single item A gives "装备A".
static std::string needOf(const ZR_DestinyData& destiny)
{
    const bool generals = destiny.destinyType == ZR_DestinyData::Generals;
    const auto type = generals ? RewardTempleteValue::General : RewardTempleteValue::Item;
    std::vector<std::string> names;
    for (int need : destiny.needs) names.push_back(RewardLook({type, uint16_t(need)}).name);
    // Needs without a name go before the join, or they would leave stray separators.
    std::erase(names, "");
    const std::string all = fmt::format("{}", fmt::join(names, "、"));
    return generals ? "同" + all + "组队" : "装备" + all;
}

static std::string detailOf(const ZR_DestinyData& destiny)
{
    std::string text;
    for (const auto& bonus : destiny.attributes)
        if (bonus.value > 0) text += bonus.name + " +" + bonus.amount() + " ";
    return text;
}

ZR_LayerGeneraldestiny::ZR_LayerGeneraldestiny(const GerLook& look, const GerData* general)
{
    BIND(m_pGerName, m_pCountry, destiny_name, destiny_detail, destiny_need);
    open("ccbfiles/obj_general_destiny.ccbi");
    if (!look) return;

    m_pGerName->setText(look.isOwned ? look.name() : look.kind->gerName, look.color());
    m_pCountry->setPicture(look.country());

    // The index picks the labels too, so a kind may name at most five destinies. An unknown id is
    // passed over without moving the later ones up.
    for (size_t i = 0; i < look.kind->destinyIDs.size(); ++i) {
        const auto* destiny = ZR_DestinyManager::getInstance()->getDestinyDataByID(look.kind->destinyIDs[i]);
        if (!destiny) continue;
        destiny_name[i]->setText(destiny->destinyName);
        destiny_detail[i]->setText(detailOf(*destiny));
        destiny_need[i]->setText(needOf(*destiny));
        const auto state = ZR_TeamData::getInstance()->IsUnLockDestiny(*destiny, general);
        // The state serves as index, so destinyColors must follow the order of its values.
        for (const auto& label : {destiny_name[i], destiny_detail[i], destiny_need[i]})
            label->setColor(destinyColors[size_t(state)]);
    }
}
