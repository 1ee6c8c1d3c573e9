#include "generals/widgets/GerCarousel.h"

#include "generals/data/ZR_GerManager.h"
#include "generals/widgets/ZR_NodeGerCard.h"
#include "team/data/ZR_TeamData.h"

#include <algorithm>

static std::vector<uint64_t> ring(GerCarousel::Who who, const std::function<bool(const GerData&)>& leavesOut)
{
    std::vector<uint64_t> uids;
    const auto add = [&](const Ref<GerData>& general) {
        if (general && !(leavesOut && leavesOut(*general))) uids.push_back(general->gerID);
    };
    if (who == GerCarousel::Lineup) {
        for (const auto& slot : ZR_TeamData::getInstance()->slots) add(slot.ger);
    } else {
        for (const auto& general : ZR_GerManager::getInstance()->getGerDataArray()) add(general);
    }
    return uids;
}

void GerCarousel::show(uint64_t uid, std::function<bool(const GerData&)> leavesOut)
{
    auto uids = ring(m_who, leavesOut);
    if (m_who == Lineup && std::ranges::find(uids, uid) == uids.end())
        uids = ring(m_who = Everybody, leavesOut);
    show(std::move(uids), uid);
}

void GerCarousel::show(std::vector<uint64_t> uids, uint64_t uid)
{
    CardCarousel::show(std::move(uids), uid, [](uint64_t uid) -> Ref<Node> {
        const GerData* general = ZR_GerManager::getInstance()->getGerDataByUID(uid);
        return general ? make<ZR_NodeGerCard>(*general) : nullptr;
    });
}
