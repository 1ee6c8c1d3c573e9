#include "battle/data/Replay.h"

#include "battle/data/Battle.h"
#include "player/data/ZR_RoleData.h"

void playReplay(SerBuffer& reply, std::string ownName, std::string otherName, std::function<void()> again,
                int map)
{
    auto fight = sc_fight::read(reply);
    if (!fight) return;
    const bool isDefence = otherName == ZR_RoleData::getInstance()->name;
    playBattle({.fight = std::move(*fight),
                .outcome = outcome::Replay{isDefence},
                .ownName = std::move(ownName),
                .otherName = std::move(otherName),
                .map = map,
                .again = std::move(again)});
}
