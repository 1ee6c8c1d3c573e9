/*
 * Fills the ring of pages with cards found by uid. The base class asks for pages by index and
 * makePage looks the index up in m_uids, so the list has to be stored before the base's show()
 * runs.
 */
#include "ui/CardCarousel.h"

#include <algorithm>

CardCarousel::CardCarousel(Size view, MakeCard makeCard)
    : ZR_LayerCycleScrollView(view), m_makeCard(std::move(makeCard))
{}

void CardCarousel::show(std::vector<uint64_t> uids, uint64_t uid)
{
    m_uids = std::move(uids);
    const auto makePage = [this](int index) {
        const auto page = make<Node>();
        page->setSize(size());
        page->setContent(m_makeCard(m_uids[size_t(index)]));
        return page;
    };
    // A uid that isn't in the list opens the ring at its first card.
    const auto found = std::ranges::find(m_uids, uid);
    const auto index = found == m_uids.end() ? 0 : found - m_uids.begin();
    ZR_LayerCycleScrollView::show(int(m_uids.size()), makePage, int(index));
}

uint64_t CardCarousel::uid() const { return m_uids.empty() ? 0 : m_uids[size_t(index())]; }
