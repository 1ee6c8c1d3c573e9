#include "ui/message/ZR_MessageList.h"

#include "engine/Director.h"
#include "engine/nodes/View.h"

#include <algorithm>

namespace {

constexpr float staySeconds = 1.5f;

class ZR_MessageUnit : public View
{
public:
    explicit ZR_MessageUnit(const ZR_MessageList::Line& line)
    {
        bind("title", m_title);
        bind("detail", m_detail);
        open("ccbfiles/obj_messagelist_unit.ccbi");
        m_title->setText(line.title);
        m_detail->setText(line.detail, line.color);
        arrange();
    }

private:
    Ref<Label> m_title, m_detail;
};

class Lines : public Node
{
public:
    float bottom = 0;
};

// Below those that he is still reading, as long as there is room.
float firstLine(const Node& parent)
{
    const float screen = director::designSize().height, top = screen * 0.7f;
    float y = top;
    for (const auto& child : parent.children())
        if (const auto* lines = dynamic_cast<const Lines*>(child.get())) y = std::min(y, lines->bottom);
    return y > screen * 0.2f ? y : top;
}

}

void ZR_MessageList::showMessageDetail(const std::vector<Line>& lines, float step, Node* parent,
                                       std::function<void()> gone)
{
    if (!parent) parent = director::runningScene();
    if (!parent || lines.empty()) return;
    const Size screen = director::designSize();
    const float stay = float(lines.size()) * step + staySeconds;
    const auto list = make<Lines>();
    float y = firstLine(*parent), delay = 0;
    for (const auto& line : lines) {
        const auto unit = make<ZR_MessageUnit>(line);
        if (!unit) continue;
        const float x = (screen.width - unit->size().width) / 2;
        unit->setPosition(x, -unit->size().height);
        unit->run(wait(delay) + moveTo(step, {x, y}) + wait(stay) +
                  moveTo(step, {x, screen.height + unit->size().height}));
        list->add(unit);
        y -= unit->size().height;
        delay += step;
    }
    list->bottom = y;
    list->run(wait(delay + stay + step) + call(std::move(gone)) + removeSelf());
    parent->add(list);
}
