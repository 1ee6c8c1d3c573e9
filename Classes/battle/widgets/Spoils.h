#pragma once

#include "core/RewardTempleteValue.h"
#include "engine/nodes/Node.h"

// The icon of something that a fight has brought, with its number on it; null for what the tables lack.
Ref<Node> spoil(const RewardTempleteValue& thing);
