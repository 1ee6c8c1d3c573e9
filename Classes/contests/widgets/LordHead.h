#pragma once

#include "player/data/Lord.h"

#include "engine/nodes/Node.h"

// A lord's face in a bracket, with his name below, and his server's where lords of several meet. A tap shows his lineup.
// On the throne his name stands beside it.
Ref<Node> lordHead(const Lord& lord, bool onThrone = false);
