/*
 * Joins the fixed table of achievements with the player's progress, which the server sends as a
 * whole list and then as single changes. Both maps are keyed by the achievement's id. Windows read
 * them page by page, and those newly finished are also queued in news.
 */
#include "events/data/AchieveManager.h"

#include "events/data/Messages.h"

#include "core/RewardTempleteValue.h"
#include "core/text/Tables.h"

#include <algorithm>

static constexpr int lastPage = 4;

AchieveManager::AchieveManager()
{
    eachRow("xml/achieve.xml", [this](Row row) {
        // The page is forced into 0 to lastPage: a 7 in the table becomes 4, and a -1 becomes 0.
        m_table[int(row.number("id"))] = {
            std::string(row["title"]),      std::string(row["detail"]),
            int(row.number("score")),       std::clamp(int(row.number("page")), 0, lastPage),
            uint16_t(row.number("reward")), int(row.number("rewardnum"))};
    });
    on(message::achievements, &AchieveManager::sc_achieve_list);
    on(message::achievementChanged, &AchieveManager::sc_achieve_changed);
}

const AchieveStaticData* AchieveManager::getStaticData(int id) const
{
    const auto found = m_table.find(id);
    return found == m_table.end() ? nullptr : &found->second;
}

int AchieveManager::pageOf(int id) const
{
    const auto* achieve = getStaticData(id);
    // An achievement that the table lacks goes to the last page, so it is still listed and counted
    // somewhere.
    return achieve ? achieve->page : lastPage;
}

std::vector<AchieveData> AchieveManager::ofPage(int page) const
{
    std::vector<AchieveData> achieves;
    for (const auto& [id, achieve] : m_achieves)
        if (pageOf(id) == page) achieves.push_back(achieve);
    // Sorts by state downwards, with everything from 2 up counted as 2: states 0, 3, 1 come out as
    // 3, 1, 0. The map delivers ids in ascending order, and the stable sort keeps that order
    // within a state.
    std::ranges::stable_sort(achieves, std::greater(),
                             [](auto& achieve) { return std::min<int>(achieve.state, 2); });
    return achieves;
}

int AchieveManager::getActivedAchieveNumber(int page) const
{
    return int(std::ranges::count(ofPage(page), AchieveData::Finished, &AchieveData::state));
}

int AchieveManager::getTotolAchieveNumber() const
{
    return int(std::ranges::count_if(
        m_achieves, [](auto& achieve) { return achieve.second.state == AchieveData::Finished; }));
}

void AchieveManager::getAchieveListsFromServer() { Request(message::achievements).send(); }
void AchieveManager::loginCheckAchieve() { Request(message::achievementsDone).send(); }

void AchieveManager::getReward(const AchieveData& achieve)
{
    static constexpr Refusal why[] = {{Refusal::Other, "领取失败"}};
    if (achieve.state != AchieveData::Finished) return;
    // The id is copied because the reply comes later, when the caller's achievement may be gone.
    ask(Request(message::takeAchievementReward).u16(uint16_t(achieve.id)), 10,
        [this, id = achieve.id](SerBuffer& reply) {
            if (!accepted(reply, why)) return;
            const auto own = m_achieves.find(id); // unless it has made room for the next
            if (own != m_achieves.end()) own->second.state = AchieveData::Rewarded;
            showRewards(readRewards(reply));
        });
}

// Braces evaluate from left to right, so the fields are read in the order in which they are sent.
// Parentheses wouldn't promise that.
static AchieveData readAchieve(SerBuffer& reply) { return {reply.u16(), reply.u32(), reply.u8()}; }

void AchieveManager::sc_achieve_list(SerBuffer& reply)
{
    m_achieves.clear();
    // Read to step over it; the next u16 is the length of the list.
    reply.u16();
    for (const auto& achieve : reply.list(reply.u16(), readAchieve)) m_achieves[achieve.id] = achieve;
}

void AchieveManager::sc_achieve_changed(SerBuffer& reply)
{
    enum { Added = 1, Changed, Removed };
    reply.u16();
    const int change = reply.u8();
    const AchieveData achieve = readAchieve(reply);
    // A message cut short would leave a half-read achievement, so nothing is stored from it.
    if (!reply.ok()) return;
    if (change == Added || change == Changed) {
        m_achieves[achieve.id] = achieve;
        // Queued here and not in sc_achieve_list(), so a full list doesn't announce old successes
        // again.
        if (achieve.state == AchieveData::Finished) news.push_back(achieve);
    }
    if (change == Removed) m_achieves.erase(achieve.id);
}
