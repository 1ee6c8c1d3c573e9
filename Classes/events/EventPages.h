#pragma once

#include "ui/ZR_LayerWindow.h"

#include <span>

// An event of the game's own with a page in the hub. A new one is a line in the table of EventPages.cpp.
struct EventPage {
    static constexpr int something = -1;
    struct Title {
        std::string icon, name;
    };

    const char* button; // its layout
    Ref<ZR_LayerWindow> (*open)();
    int sub = 0;              // of its page::…, for what leads straight there
    bool (*isOn)() = nullptr; // otherwise always
    int (*waiting)() =
        nullptr;              // what the player can have there now: its button says how much, or just shines
    void (*look)() = nullptr; // he looks at the page
    Title (*title)() = nullptr; // where the server chooses picture and name
};
std::span<const EventPage>
eventPages(); // in the order of their buttons; the server's activities come after them
