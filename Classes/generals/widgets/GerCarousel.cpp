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

void GerCarousel::show(Who who, uint64_t uid, std::function<bool(const GerData&)> leavesOut)
{
    m_uids = ring(who, leavesOut);
    if (who == Lineup && std::ranges::find(m_uids, uid) == m_uids.end()) m_uids = ring(Everybody, leavesOut);

    const auto makePage = [this](int index) {
        const auto page = make<Node>();
        page->setSize(size());
        const uint64_t uid = m_uids[static_cast<size_t>(index)];
        // Who has gone since is left out by the next redraw.
        if (const GerData* general = ZR_GerManager::getInstance()->getGerDataByUID(uid))
            page->setContent(make<ZR_NodeGerCard>(*general));
        return page;
    };
    const auto found = std::ranges::find(m_uids, uid);
    const auto index = found == m_uids.end() ? 0 : found - m_uids.begin();
    ZR_LayerCycleScrollView::show(static_cast<int>(m_uids.size()), makePage, static_cast<int>(index));
}

uint64_t GerCarousel::uid() const { return m_uids.empty() ? 0 : m_uids[static_cast<size_t>(index())]; }
