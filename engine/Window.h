#pragma once

#include "engine/Geometry.h"

#include <string>

// The director's window, and what the player and the system do to it.
namespace window {

bool open(const std::string& title, int width, int height, bool hidden);
void close();
void hear(); // hands out touches, keys and the window's own events

Transform fromStage(); // from points to pixels, the stage in the middle

}
