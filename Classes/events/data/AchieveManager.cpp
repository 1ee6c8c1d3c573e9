#include "events/data/AchieveManager.h"

#include "engine/Notifications.h"

#include <algorithm>

AchieveManager::AchieveManager()
{
    on(14502, &AchieveManager::sc_achieve_list);
    on(14504, &AchieveManager::sc_achieve_changed);
}

int AchieveManager::getTotolAchieveNumber() const
{
    return static_cast<int>(std::ranges::count_if(
        m_achieves, [](auto& achieve) { return achieve.second.state == AchieveData::Finished; }));
}

void AchieveManager::getAchieveListsFromServer() { Request(14501).send(); }
void AchieveManager::loginCheckAchieve() { Request(14507).send(); }

void AchieveManager::sc_achieve_list(SerBuffer& reply)
{
    m_achieves.clear();
    reply.u16();
    reply.each(reply.u16(), [this](SerBuffer& reply) {
        const int id = reply.u16();
        const AchieveData achieve{reply.u32(), reply.u8()};
        if (reply.ok()) m_achieves[id] = achieve;
    });
    notifications::post("RefreshAchieveNumber");
}

void AchieveManager::sc_achieve_changed(SerBuffer& reply)
{
    enum { Added = 1, Changed, Removed };
    reply.u16();
    const int change = reply.u8(), id = reply.u16();
    const AchieveData achieve{reply.u32(), reply.u8()};
    if (!reply.ok()) return;
    if (change == Added || change == Changed) m_achieves[id] = achieve;
    if (change == Removed) m_achieves.erase(id);
    notifications::post("RefreshAchieveNumber");
}
