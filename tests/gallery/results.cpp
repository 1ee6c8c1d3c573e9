/*
 * Stages the windows that follow a fight or a sweep, with made-up numbers. A table entry holds a
 * closure; when run, it builds its battle or sweep afresh, starts it and steps the director itself
 * until the animations have had their time. The closures return null, since what they show doesn't
 * pass through their result. The outcome type given to `after` varies from entry to entry, while
 * the fighters stay the same.
 */
#include "Gallery.h"

#include "battle/Results.h"
#include "campaign/data/Sweep.h"
#include "engine/Director.h"
#include "player/data/Rise.h"
#include "player/data/ZR_RoleData.h"

#include <ranges>

namespace {

using Learnt = p_reward::Learnt;
constexpr auto item = RewardTempleteValue::Item, general = RewardTempleteValue::General;

// A fight of few blows, and over the field its end, when all has come to rest.
std::function<Ref<Node>()> after(bool isWon, int map, decltype(Battle::outcome) outcome, int levels = 0)
{
    return [=]() -> Ref<Node> {
        Battle fought{.fight = {},
                      .outcome = outcome,
                      .ownName = "江东小霸王孙伯符之义兄权",
                      .otherName = "江东小霸王孙伯符之义弟周",
                      .map = map};
        const auto* role = ZR_RoleData::getInstance();
        // Records where the lord stood before the fight, so the present role counts as the state
        // after it. With levels = 1 and a lord of level 12, the entry says level 11 and one energy
        // less than now.
        if (levels > 0)
            Rise::getInstance()->add(
                {role->level - levels, role->energy.left - levels, role->discovery.left});
        fought.fight.isWon = isWon;
        fought.again = [] {};

        // Two parallel lists: the fighter at places[i] has types[i], so they must stay equally
        // long. Positive places are the lord's own side, negative ones the other.
        const int places[] = {1, 2, 3, 5, -1, -2, -4, -6}, types[] = {4, 8, 87, 3, 91, 104, 63, 2};
        for (size_t i = 0; i < std::size(places); ++i) {
            const int place = places[i];
            fought.fight.fighters.push_back({i, uint16_t(types[i]), place, 160900, 160900, 0, int(i) * 3});
            // The losing side falls, and so does the last fighter of either side (i = 3 and i =
            // 7). A won fight thus kills -1, -2, -4, -6 and also 5, which leaves 1, 2 and 3
            // standing.
            if ((place > 0) != isWon || i % 4 == 3)
                fought.fight.actions.push_back(
                    {.actor = place, .action = 2, .hpChange = -160900, .flags = p_action::Dies});
        }
        playBattle(std::move(fought));
        // 300 frames of 0.05 make 15 seconds of play.
        for (int i = 0; i < 300; ++i) director::frame(0.05f, false);
        return nullptr;
    };
}

outcome::Pve won(int stars, std::vector<Learnt> learnt = {{1, 340, false}})
{
    const std::vector<RewardTempleteValue> drops{
        {item, 119, 1}, {item, 703, 999}, {item, 22121, 2}, {item, 25201, 1}, {general, 4, 1, 20, 150}};
    return {{123456789, 98765432, std::move(learnt), drops, stars}};
}

const std::vector<Learnt> risen{{1, 9000, true}, {2, 9000, false}, {3, 9000, true}};
const std::string longName = "江东小霸王孙伯符之义弟周";
const outcome::Robbery taken{longName, 25201, true, 2004}, missed{longName, 25201, false, 2004};

Ref<Node> sweep(size_t rounds)
{
    // Makes that many copies of one round. At least one is needed, because back() and rounds - 1
    // below don't hold for zero.
    Sweep told{.title = "扫 荡", .rounds{rounds, {won(0).reward}}, .end = "主公，您的体力不足了！"};
    if (rounds > 2) told.rounds[1] = {{}, false};
    auto& drops = told.rounds.back().reward.drops;
    drops.insert(drops.end(), {{item, 601, 2}, {general, 110, 1}, {item, 602, 1}});
    // The last round is left out, so it keeps its five drops and the three added above, eight in
    // all.
    for (auto& round : told.rounds | std::views::take(rounds - 1)) round.reward.drops.resize(2);
    showSweep(told);
    // Two seconds for each round: 4 rounds run 160 frames, or 8 seconds.
    for (size_t i = 0; i < rounds * 40; ++i) director::frame(0.05f, false);
    return nullptr;
}

const Exhibits results{
    {"ZR_LayerResultPve won", after(true, 1, won(2))},
    {"ZR_LayerResultPve lord", after(true, 1, won(2, risen), 1)},
    {"ZR_LayerResultPve generals", after(true, 1, won(1, risen))},
    {"ZR_LayerResultPve lost", after(false, 9, outcome::Pve{})},
    {"ZR_LayerResultHuaRong", after(true, 7, outcome::HuaRong{won(0).reward, 35})},
    {"ZR_LayerResultPVPRanking won", after(true, 10, outcome::Ladder{128, 96, 2016})},
    {"ZR_LayerResultPVPRanking lost", after(false, 10, outcome::Ladder{128, 0, 2016})},
    {"ZR_TreasureRobResult taken", after(true, 10, taken)},
    {"ZR_TreasureRobResult lost", after(false, 10, missed)},
    {"ZR_LayerResultHuLao", after(false, 2, outcome::Raid{520000, 12000})},
    {"ZR_LayerResultUnionWar won", after(true, 4, outcome::UnionWar{3, 2016, 2})},
    {"ZR_LayerResultUnionWar lost", after(false, 4, outcome::UnionWar{0, 2016, 2})},
    {"ZR_LayerResultMining", after(true, 3, outcome::Mining{38600})},
    {"ZR_LayerResultRepLay", after(true, 10, outcome::Replay{})},
    {"ZR_LayerSweep", [] { return sweep(4); }},
    {"ZR_LayerSweep ten", [] { return sweep(10); }},
};

}
