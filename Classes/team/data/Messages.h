/*
 * Numbers the messages that ask for and change the lineup and its aides. ZR_TeamData listens for
 * lineupPower, a bare number, and sends no question with it.
 */
#pragma once

#include "core/net/Question.h"

// Who fights, and who helps.
namespace message {

constexpr Question lineup{looking, 10411}, standUp{10407}, changePlaces{10409};
constexpr int lineupPower = 10440;
constexpr Question otherLineup{looking, 10419}, otherGeneral{looking, 10442};

constexpr Question aides{looking, 10450}, standUpAide{10452}, openAidePlace{10456}, changeAides{10461};
constexpr Question aideBoxes{looking, 10459}, aideTies{looking, 10469};
constexpr Question lockBox{10463}, unlockBox{10465};
constexpr Question drillAide{10467}, keepDrill{10474}, freeDrills{looking, 10472};

}
