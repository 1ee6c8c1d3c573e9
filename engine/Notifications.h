#pragma once

#include "engine/Object.h"

#include <string_view>

// News between parts of the game that don't know each other, by name.
namespace notifications {

using Heard = std::function<void(Object* subject)>;

void observe(Object* target, std::string_view name, Heard heard);
void stop(Object* target, std::string_view name);
void stopAll(Object* target);
void clear();
void post(std::string_view name, Object* subject = nullptr);

}
