/*
 * Reads a past fight from a reply and starts it as a Replay, whose isDefence turns the result
 * round for the player.
 */
#include "battle/data/Replay.h"

#include "battle/data/Battle.h"
#include "core/text/Text.h"
#include "player/data/ZR_RoleData.h"
#include "ui/message/ZR_Message.h"

void playReplay(SerBuffer& reply, std::string ownName, std::string otherName, std::function<void()> again,
                int map, bool isDefence)
{
    auto fight = sc_fight::read(reply);
    if (!fight) return;
    if (fight->fighters.empty()) return ZR_Message::toast(getText(10000209));
    // A true from the caller stays true. The name is compared here because it is moved away below.
    isDefence |= otherName == ZR_RoleData::getInstance()->name;
    playBattle({.fight = std::move(*fight),
                .outcome = outcome::Replay{isDefence},
                .ownName = std::move(ownName),
                .otherName = std::move(otherName),
                .map = map,
                .again = std::move(again)});
}
