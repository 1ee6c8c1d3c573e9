#pragma once

#include "engine/nodes/Button.h"
#include "engine/nodes/Timeline.h"

// Layout files: text that a designer edits. ARCHITECTURE.md teaches the language, engine/layout/ reads it: Element
// (files, styles and frames), Kinds (what each element becomes), Box (its place) and Steps (timelines).
namespace layout {

// Whoever reads a file is told its members and asked for its handlers, in the order of the file, when everything
// has been built and measured. Names that it doesn't know are ignored.
class Owner
{
public:
    virtual ~Owner() = default;
    virtual void assignMember(std::string_view name, Node& node) = 0;
    virtual Button::Clicked resolveSelector(std::string_view name) = 0;
};

struct Reading {
    Ref<Node> root; // null when there is no such file or it says nothing
    Ref<Timelines> timelines;
    // Places all anew where a text or a picture has got another size or something is hidden, which takes no room; or
    // where the room shall be higher.
    std::function<void(float height)> arrange;
    bool isSoft = false; // a Screen that comes and goes softly
};
Reading read(std::string_view file, Owner* owner = nullptr);
Reading readText(std::string_view text, Owner* owner = nullptr);

void forgetFiles(); // after an update

}
