/*
 * Notes the lord's level, energy and discovery, and later compares the level with his present one.
 */
#include "player/data/LordBefore.h"

#include "player/data/ZR_RoleData.h"

LordBefore LordBefore::now()
{
    const auto* role = ZR_RoleData::getInstance();
    return {role->level, role->energy.left, role->discovery.left};
}

// Without the test for 0, a snapshot never taken would count as a rise.
bool LordBefore::hasRisen() const { return level > 0 && level < ZR_RoleData::getInstance()->level; }
