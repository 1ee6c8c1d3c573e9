#include "ui/message/ZR_MessageList.h"

#include "engine/Director.h"
#include "engine/nodes/View.h"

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

}

void ZR_MessageList::showMessageDetail(const std::vector<Line>& lines, float step, Node* parent,
                                       std::function<void()> gone)
{
    if (!parent) parent = director::runningScene();
    if (!parent || lines.empty()) return;
    const Size screen = director::designSize();
    const float stay = float(lines.size()) * step + staySeconds;
    const auto list = make<Node>();
    float y = screen.height * 0.7f, delay = 0;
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
    list->run(wait(delay + stay + step) + call(std::move(gone)) + removeSelf());
    parent->add(list);
}
