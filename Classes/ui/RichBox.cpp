#include "ui/RichBox.h"

#include "ui/RbfParser.h"

#include "engine/nodes/Label.h"

void RichBox::setText(std::string_view text)
{
    const auto rows = rbf::parse(text, m_room.width);
    float height = 0;
    for (const auto& row : rows) height += row.height + rowSpace;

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
            label->setPosition(x, top - (run.place == 0 ? 0 : run.place == 1 ? room / 2 : room));
            container()->add(label);
            x += run.size.width;
        }
        top -= row.height + rowSpace;
    }
    scrollToStart();
}
