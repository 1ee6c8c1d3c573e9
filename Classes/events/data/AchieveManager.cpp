#include "events/data/AchieveManager.h"

#include "core/RewardTempleteValue.h"
#include "core/text/Tables.h"

#include <algorithm>

static constexpr int lastPage = 4;

AchieveManager::AchieveManager()
{
    eachRow("xml/achieve.xml", [this](Row row) {
        m_table[int(row.number("id"))] = {
            std::string(row["title"]),      std::string(row["detail"]),
            int(row.number("score")),       std::clamp(int(row.number("page")), 0, lastPage),
            uint16_t(row.number("reward")), int(row.number("rewardnum"))};
    });
    on(14502, &AchieveManager::sc_achieve_list);
    on(14504, &AchieveManager::sc_achieve_changed);
    on(14506, &AchieveManager::sc_achieve_reward);
}

const AchieveStaticData* AchieveManager::getStaticData(int id) const
{
    const auto found = m_table.find(id);
    return found == m_table.end() ? nullptr : &found->second;
}

int AchieveManager::pageOf(int id) const
{
    const auto* achieve = getStaticData(id);
    return achieve ? achieve->page : lastPage;
}

std::vector<AchieveData> AchieveManager::ofPage(int page) const
{
    std::vector<AchieveData> achieves;
    for (const auto& [id, achieve] : m_achieves)
        if (pageOf(id) == page) achieves.push_back(achieve);
    std::ranges::stable_sort(achieves, std::greater(),
                             [](auto& achieve) { return std::min<int>(achieve.state, 2); });
    return achieves;
}

int AchieveManager::getActivedAchieveNumber(int page) const
{
    return static_cast<int>(std::ranges::count(ofPage(page), AchieveData::Finished, &AchieveData::state));
}

int AchieveManager::getTotolAchieveNumber() const
{
    return static_cast<int>(std::ranges::count_if(
        m_achieves, [](auto& achieve) { return achieve.second.state == AchieveData::Finished; }));
}

void AchieveManager::getAchieveListsFromServer() { Request(14501).send(); }
void AchieveManager::loginCheckAchieve() { Request(14507).send(); }

void AchieveManager::getReward(const AchieveData& achieve)
{
    if (achieve.state == AchieveData::Finished) Request(14505).u16(uint16_t(achieve.id)).sendAndWait(10);
}

static AchieveData readAchieve(SerBuffer& reply) { return {reply.u16(), reply.u32(), reply.u8()}; }

void AchieveManager::sc_achieve_list(SerBuffer& reply)
{
    m_achieves.clear();
    reply.u16();
    for (const auto& achieve : reply.list(reply.u16(), readAchieve)) m_achieves[achieve.id] = achieve;
}

void AchieveManager::sc_achieve_changed(SerBuffer& reply)
{
    enum { Added = 1, Changed, Removed };
    reply.u16();
    const int change = reply.u8();
    const AchieveData achieve = readAchieve(reply);
    if (!reply.ok()) return;
    if (change == Added || change == Changed) {
        m_achieves[achieve.id] = achieve;
        if (achieve.state == AchieveData::Finished) news.push_back(achieve);
    }
    if (change == Removed) m_achieves.erase(achieve.id);
}

void AchieveManager::sc_achieve_reward(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{Refusal::Other, "领取失败"}};
    if (accepted(reply, why)) showRewards(readRewards(reply));
}
