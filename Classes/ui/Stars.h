#pragma once

#include "engine/nodes/Sprite.h"

#include <span>

// Lights so many of the stars that the layout's <Stars/> brings: bind("star", m_stars); showStars(m_stars, kind.star);
// The last ones are red when high ranks have added them.
void showStars(std::span<const Ref<Sprite>> stars, int count, int red = 0);
