// What the game's tables say of every lord: levels and ranks of VIP.

#include "player/data/ZR_RoleData.h"

#include "core/text/Tables.h"

#include <algorithm>

namespace {

// Joins a feature to the element that holds its level in the table. An empty element matches no
// row, so such a feature keeps its start.
struct OpenLevel {
    Feature feature;
    std::string_view element;
    int start = 0; // where the table says nothing
};
constexpr OpenLevel openLevels[] = {
    {Feature::None, ""},
    {Feature::Adventure, "roleadventure"},
    {Feature::Campaign, "rolenormal"},
    {Feature::AdvancedCampaign, "rolepurgatory"},
    {Feature::HardCampaign, "roleinferno"},
    {Feature::RaidHub, "rolecarbon"},
    {Feature::HuLao, "rolehulao"},
    {Feature::HuaRong, "rolehuarong"},
    {Feature::NanMan, "rolenanm"},
    {Feature::ChangBan, "rolelongboard"},
    {Feature::ChallengeGod, "roleger"},
    {Feature::Pvp, "rolepvp"},
    {Feature::Plunder, "roleplunder"},
    {Feature::King, "roleking"},
    {Feature::Emperor, "roleemperor"},
    {Feature::Ones, "roleones"},
    {Feature::OnesSignUp, "roleonessign"},
    {Feature::Mining, "", 32},
    {Feature::Aid, "roleaid"},
    {Feature::Guild, "rocoalition"},
    {Feature::Chat, "rolechat"},
    {Feature::Tasks, "", 10},
    {Feature::Divining, "", 10},
};
// A feature added to the enum without a row here stops the build. The order of rows is free, since
// each is stored by its feature.
static_assert(std::size(openLevels) == size_t(Feature::Count));

}

void ZR_RoleData::loadLevelLimit()
{
    // The starts go in first, so that a feature missing from the table still has a level; the rows
    // then overwrite them.
    for (const auto& known : openLevels) m_openLevels[size_t(known.feature)] = known.start;
    eachRow("xml/role_level_limit.xml", [this](Row row) {
        const auto known = std::ranges::find(openLevels, row.name(), &OpenLevel::element);
        const auto attributes = row.attributes(); // the first is the level, whatever its name
        // Skips elements that no feature claims and those without attributes, for which front()
        // would have nothing to return.
        if (known != std::end(openLevels) && !attributes.empty())
            m_openLevels[size_t(known->feature)] = int(row.number(attributes.front().first));
    });
}

void ZR_RoleData::loadVips()
{
    // The beginnings of attribute names: "pvp" reads "pvprecovery" from the root, one value for
    // all ranks, and "pvpbuymax" from each row.
    static constexpr std::pair<kBuyTimesType, std::string_view> names[] = {{kBuyTimesEnergy, "energy"},
                                                                           {kBuyTimesDiscovery, "dicovery"},
                                                                           {kBuyTimesPvp, "pvp"},
                                                                           {kBuyTimesPlunder, "plunder"},
                                                                           {kBuyTimesCoin, "coin"}};
    const auto table = XmlDocument::load("xml/role_vip_config.xml");
    for (const auto& [kind, name] : names)
        supply(kind).recoveryTimes = int(table.root().number(std::string(name) + "recovery"));
    for (const Row row : table.root()) {
        ZR_VipConfig vip{.lvuppay = row.number("lvuppay")};
        for (const auto& [kind, name] : names)
            vip.buyLimits[kind] = int(row.number(std::string(name) + "buymax"));
        // The position becomes the VIP level by which vip() looks a row up, so the rows must be in
        // order, beginning with level 0.
        vips.push_back(vip);
    }
}

// Table ends are totals. With ends of 100 and 300 for levels 1 and 2, experience 150 at level 2
// gives 50 done of 200. A level without an end counts as 0, which suits level 0; just past the
// table it makes the whole negative, and percent() then says 100.
ZR_RoleData::Progress ZR_RoleData::progress(int level, uint64_t exp)
{
    const auto endOf = [&ends = getInstance()->m_levelEnds](int level) {
        const auto end = ends.find(level);
        return end == ends.end() ? 0 : end->second;
    };
    return {.done = int64_t(exp) - endOf(level - 1), .whole = endOf(level) - endOf(level - 1)};
}

// Beyond the table he stays at its last level.
int ZR_RoleData::getLevelByExp(uint64_t exp)
{
    // The map runs from low to high, so the first end above the experience decides. With ends of
    // 100 and 300, 99 is level 1, but 100 is already level 2. An empty table gives 0.
    int level = 0;
    for (const auto& [each, end] : getInstance()->m_levelEnds) {
        level = each;
        if (end > int64_t(exp)) break;
    }
    return level;
}
