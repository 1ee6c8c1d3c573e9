#pragma once

#include "engine/Object.h"

#include <string>

// A new player's way into the game. The server keeps how far he has come, so that each step is taken once. `then` leads on
// when it is done, now or before; a refusal is told.
void cs_account_create(Object* window, const std::string& name, bool isMan, const std::string& inviteCode,
                       std::function<void()> then);
void cs_role_select_ger(Object* window, int typeID, std::function<void()> then); // the first general
void cs_role_demo_fight(Object* window, std::function<void()> then); // before Hulao; also without the fight
