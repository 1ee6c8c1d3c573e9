/*
 * Puts a message together from fixed bytes and from lists that each remember their place in them.
 * Each take shares one frame's room among the lists and removes what it tells, but the fixed bytes
 * stay, so a caller may take again while elements are left.
 */
#include "localserver/script/Payload.h"

#include <algorithm>

namespace localserver {

void Payload::add(const Type& count, std::vector<std::string> elements)
{
    m_lists.push_back({m_bytes.size(), count, std::move(elements)});
}

bool Payload::hasMore() const
{
    return std::ranges::any_of(m_lists, [](auto& list) { return !list.elements.empty(); });
}

std::string Payload::take()
{
    size_t room = UINT16_MAX - 20; // a frame has a head, and a page its number
    room -= std::min(room, m_bytes.size());
    std::vector<size_t> shortestFirst;
    for (size_t i = 0; i < m_lists.size(); ++i) shortestFirst.push_back(i);
    // Short lists are served first, so the longest gives way when room is scarce.
    std::ranges::sort(shortestFirst, {}, [this](size_t i) { return m_lists[i].elements.size(); });
    std::vector<std::string> told(m_lists.size());
    for (const size_t i : shortestFirst) told[i] = newest(m_lists[i], room);

    std::string message = m_bytes;
    // From the last list to the first, for an insertion would shift the places after it.
    for (size_t i = m_lists.size(); i-- > 0;) message.insert(m_lists[i].at, told[i]);
    return message;
}

std::string Payload::newest(List& list, size_t& room)
{
    auto& elements = list.elements;
    room -= std::min(room, size_t(list.count.bytes));
    std::erase_if(elements, [room](auto& each) { return each.size() > room; }); // one that never fits
    const size_t most = list.count.bytes == 1 ? UINT8_MAX : UINT16_MAX;
    size_t first = elements.size();
    // Goes back from the end; a count of one byte stops it at 255 elements.
    while (first > 0 && elements.size() - first < most && elements[first - 1].size() <= room)
        room -= elements[--first].size();
    std::string told = bytes(list.count, int64_t(elements.size() - first));
    for (size_t i = first; i < elements.size(); ++i) told += elements[i];
    elements.resize(first);
    return told;
}

}
