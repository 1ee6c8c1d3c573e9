#include "battle/data/Battle.h"

#include "player/data/ZR_RoleData.h"

#include "ui/message/ZR_Message.h"

LordBefore LordBefore::now()
{
    const auto* role = ZR_RoleData::getInstance();
    return {role->level, role->energy.left, role->discovery.left, role->exp};
}

// Until there is a scene for fights, whose own takes its place.
[[gnu::weak]] void playBattle(Battle) { ZR_Message::toast("主公，此功能尚未开放"); }
