#pragma once

#include "events/data/EventRanker.h"
#include "ui/ZR_LayerWindow.h"

#include <optional>

// Who leads in an event, over its page; below them how the player himself stands, where the layout has a place for it.
class EventRanks : public ZR_LayerWindow
{
public:
    EventRanks(std::string_view layout, const std::vector<EventRanker>& leaders,
               const std::optional<EventRanker>& player = {});
};
