/*
 * Fills a ranking window with one row for each leader and, if the player is given, a row for him
 * in one of two places.
 */
#include "events/EventRanks.h"

#include "items/widgets/RankRow.h"

#include "engine/nodes/List.h"

static Ref<Node> ZR_NodeKingHouseRankUint(const EventRanker& lord)
{
    // An empty name or a score of 0 is shown as question marks.
    return rankRow(lord.rank, lord.name.empty() ? "???" : lord.name,
                   lord.score > 0 ? std::to_string(lord.score) : "???", lord.rewards);
}

EventRanks::EventRanks(std::string_view layout, const std::vector<EventRanker>& leaders,
                       const std::optional<EventRanker>& player)
{
    Ref<List> m_pScoller;
    std::array<Ref<Node>, 2> selfranknode; // for who wins nothing, and for who does
    BIND(m_pScoller);
    if (player) BIND(selfranknode);
    click("onCloseClick", [this] { popQuietly(); });
    open(layout);
    m_pScoller->show(leaders, [](auto& lord, int) { return ZR_NodeKingHouseRankUint(lord); });
    if (!player) return;
    const bool wins = !player->rewards.empty();
    // The bool is the index: without rewards it is 0, so the row goes into the first node and the
    // second is hidden.
    selfranknode[wins]->setContent(ZR_NodeKingHouseRankUint(*player));
    selfranknode[!wins]->setVisible(false);
}
