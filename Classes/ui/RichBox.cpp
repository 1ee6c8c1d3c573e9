/*
 * Lays out marked-up text as labels in a scrolling box. initWithString() reads the settings of a
 * document and makes the box; setText() has rbf::parse() break the text into rows, sizes the box
 * and rebuilds the labels from the top down. Changing rowSpace or font shows only with the next
 * setText().
 */
#include "ui/RichBox.h"

#include "ui/RbfParser.h"

#include "engine/Numbers.h"
#include "engine/nodes/Label.h"

#include <algorithm>
#include <map>
#include <sstream>

Ref<RichBox> RichBox::initWithString(std::string_view document)
{
    constexpr std::string_view settings[] = {"$LockWidth$", "$LockHeight$", "$IsLockHeight$",
                                             "$RowSpace$",  "$FontName$",   "$Text$"};
    std::map<std::string_view, std::string> said;
    std::istringstream pieces{std::string(document)};
    // Pieces end at "^", so no value can hold one. The first "=" parts name from value, and later
    // ones stay in the value.
    for (std::string piece; std::getline(pieces, piece, '^');) {
        const auto setting = std::ranges::find_if(
            settings, [&](std::string_view name) { return piece.find(name) != piece.npos; });
        const size_t equals = piece.find('='), end = piece.find_last_not_of("\r\n");
        // "$LockWidth$=200" with a line end after it gives "200", as `end` is the last character
        // before that.
        if (setting != std::end(settings) && equals != piece.npos)
            said[*setting] = piece.substr(equals + 1, end - equals);
    }
    const auto number = [&said](std::string_view name, int otherwise) {
        return said.contains(name) ? float(toInteger(said[name])) : float(otherwise);
    };
    // The box grows only when the setting is there and isn't "true"; without it the height is
    // locked, at 100 unless named.
    const bool grows =
        said.contains("$IsLockHeight$") && said["$IsLockHeight$"].find("true") == std::string::npos;
    auto box = make<RichBox>(Size{number("$LockWidth$", 200), grows ? 0 : number("$LockHeight$", 100)});
    box->rowSpace = number("$RowSpace$", 0);
    if (said.contains("$FontName$")) box->font = said["$FontName$"];
    // Comes last, since the layout uses the row space and font set above.
    box->setText(said["$Text$"]);
    return box;
}

void RichBox::setText(std::string_view text)
{
    const auto rows = rbf::parse(text, m_room.width, font);
    float height = 0;
    for (const auto& row : rows) height += row.height + rowSpace;

    // The box may be lower than its content; only then does it take touches for scrolling.
    setSize({m_room.width, m_room.height > 0 ? m_room.height : height});
    setContentSize({m_room.width, height});
    touch.enabled = height > size().height;
    container()->removeAllChildren();

    float top = height;
    for (const auto& row : rows) {
        const float left = m_room.width - row.width;
        float x = row.align == 1 ? left / 2 : row.align == 2 ? left : 0;
        for (const auto& run : row.runs) {
            const auto label = make<Label>(run.text, run.fontSize, run.font);
            label->setColor(run.color);
            label->setOpacity(run.opacity);
            label->setAnchor({0, 1});
            const float room = row.height - run.size.height;
            // Labels hang from their top left corner: a run 14 high in a row of 20 sinks by 3 in
            // the middle and by 6 at the bottom.
            label->setPosition(x, top - (run.place == 0 ? 0 : run.place == 1 ? room / 2 : room));
            container()->add(label);
            x += run.size.width;
        }
        top -= row.height + rowSpace;
    }
    scrollToStart();
}
