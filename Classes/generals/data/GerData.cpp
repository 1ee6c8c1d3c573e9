/*
 * Mirrors one general from the server's records and works out his strength from his kind where the
 * server sends none. `read` takes id and type and leaves the rest to `readState`, which also
 * serves updates of a general already held.
 */
#include "generals/data/GerData.h"

#include "generals/data/ZR_GerManager.h"

#include "core/net/SerBuffer.h"

#include <algorithm>

const GerTemplete* GerData::templete() const
{
    return ZR_GerManager::getInstance()->getGerTempleteByID(gerTypeID);
}

GerData::Strength GerData::strengthAt(int level, int quality) const
{
    const GerTemplete* kind = templete();
    if (!kind) return {};
    return {ZR_GerManager::calGerAttack(kind->gerAttack, level, quality),
            ZR_GerManager::calGerHP(kind->gerHpMax, level, quality)};
}

void GerData::reckon()
{
    if (!templete()) return; // what the server says is all there is
    const auto [attack, hpMax] = strengthAt(gerLevel, gerQuality);
    gerAttack = attack;
    gerHpMax = hpMax;
}

Ref<GerData> GerData::read(SerBuffer& reply)
{
    const auto general = make<GerData>();
    general->gerID = reply.u64();
    general->gerTypeID = reply.u16();
    general->readState(reply);
    return general;
}

void GerData::readState(SerBuffer& reply)
{
    const int quality = reply.u16(), level = std::min<int>(reply.u16(), ZR_GerManager::levelMax);
    const uint32_t attack = reply.u32(), hpMax = reply.u32();
    const uint64_t fightPower = reply.amount(), exp = reply.amount();
    // Everything is read before anything is stored, so a reply that fails here leaves the general
    // unchanged.
    if (!reply.ok()) return;

    gerQuality = quality;
    gerLevel = level;
    gerAttack = attack;
    gerHpMax = hpMax;
    gerFightPower = fightPower;
    gerExp = exp;
    // Comes last because reckon() uses the level and quality just stored. It replaces the attack
    // as well as the HP.
    if (hpMax == 0) reckon(); // the server leaves it to us
}
