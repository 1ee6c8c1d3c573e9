#include "events/EventRanks.h"

#include "items/widgets/RankRow.h"

#include "engine/nodes/List.h"

static Ref<Node> ZR_NodeKingHouseRankUint(const EventRanker& lord)
{
    return rankRow(lord.rank, lord.name.empty() ? "???" : lord.name,
                   lord.score > 0 ? std::to_string(lord.score) : "???", lord.rewards);
}

EventRanks::EventRanks(std::string_view layout, const std::vector<EventRanker>& leaders,
                       const std::optional<EventRanker>& player)
{
    Ref<List> m_pScoller;
    Ref<Node> selfranknode;
    bind("m_pScoller", m_pScoller);
    if (player) bind("selfranknode", selfranknode);
    click("onCloseClick", [this] { popLayer(false); });
    open(layout);
    m_pScoller->show(leaders, [](auto& lord, int) { return ZR_NodeKingHouseRankUint(lord); });
    if (player) selfranknode->setContent(ZR_NodeKingHouseRankUint(*player));
}
