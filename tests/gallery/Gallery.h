#pragma once

#include "core/net/Request.h"
#include "engine/nodes/Node.h"
#include "player/data/Pages.h"

#include <source_location>
#include <string>
#include <vector>

// One window of the gallery: how it is opened, and who plays.
struct Exhibit {
    std::string name;
    // Gives the window, which is put on the screen; or opens it by taps and gives null.
    std::function<Ref<Node>()> open;
    std::string player = "lord12"; // a folder of localserver/players
    // Asks the server for more than it is asked at the start. The window opens when all answers are in.
    std::function<void()> load = {};
    // What is tapped before the picture is taken, by what it says: {"宝物", "五星"}.
    std::vector<std::string> taps = {};
    std::string feature = {}; // the file that lists it
};

// Each feature lists its windows in a file of its own beside this one:
//     static const Exhibits mail{
//         {"ZR_MailMainView", [] { return make<ZR_MailMainView>(); }},
//         {"ZR_MailMainView lords", [] { return make<ZR_MailMainView>(); }, "lord60", {}, {"个人"}},
//     };
struct Exhibits {
    Exhibits(std::initializer_list<Exhibit> exhibits,
             std::source_location file = std::source_location::current());
    static std::vector<Exhibit>& all();
};

// A page of the game, in the main scene.
std::function<Ref<Node>()> onPage(Page page);

// What the server says meanwhile.
void hear(const Request& message);

// A layout file as it stands, without a window behind it.
Ref<Node> layoutFile(std::string_view name);
