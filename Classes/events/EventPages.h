#pragma once

#include "ui/ZR_LayerWindow.h"

#include <span>

// An event of the game's own with a page in the hub. A new one is a line in the table of EventPages.cpp.
struct EventPage {
    struct Title {
        std::string icon, name;
    };
    // What the player can have there now: so many things, or one of these.
    enum Waiting {
        Something = -1, // its button shines
        Offer = -2      // it only sparkles
    };

    const char* button; // its layout
    Ref<ZR_LayerWindow> (*open)();
    int sub = 0;              // of its page::…, for what leads straight there
    bool (*isOn)() = nullptr; // otherwise always
    void (*ask)() = nullptr;  // the server, when it isn't: it may have begun since the login
    int (*waiting)() = nullptr;
    void (*look)() = nullptr;   // he looks at the page
    Title (*title)() = nullptr; // where the server chooses picture and name
};

// In the order of their buttons; the server's activities come after them.
std::span<const EventPage> eventPages();
