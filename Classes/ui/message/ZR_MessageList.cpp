/*
 * Lets lines fly in from below, rest in one of nine places and leave at the top. One Lines node
 * per parent keeps the queue, and later calls join it. Only one line arrives at a time: next()
 * starts it, and each arrival and each departure calls next() again until the queue is empty. The
 * node removes itself with its last line, or at once with everything in it when a resting line is
 * tapped.
 */
#include "ui/message/ZR_MessageList.h"

#include "ui/message/Notice.h"

#include "engine/Director.h"
#include "engine/nodes/View.h"

#include <algorithm>
#include <deque>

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
    }

private:
    Ref<Label> m_title, m_detail;
};

// All that is told over one window. Each line flies to the first free place, and waits for it where there is none.
class Lines : public Node
{
public:
    void tell(const std::vector<ZR_MessageList::Line>& lines, float step)
    {
        // Long enough for the whole group to be read together: 3 lines at a step of 0.2 stay 2.1 s
        // each, 20 lines stay 3.3 s, as only nine fit at once.
        const float stay = float(std::min(lines.size(), m_isTaken.size())) * step + staySeconds;
        for (const auto& line : lines) m_waiting.push_back({line, step, stay});
        next();
    }

private:
    struct Waiting {
        ZR_MessageList::Line line;
        float step, stay;
    };

    void next()
    {
        const auto free = std::ranges::find(m_isTaken, false);
        // Giving up here loses nothing: arrived() and leaves() try again as soon as the way or a
        // place is free.
        if (m_isArriving || m_waiting.empty() || free == m_isTaken.end()) return;
        const auto [line, step, stay] = m_waiting.front();
        m_waiting.pop_front();
        const auto unit = make<ZR_MessageUnit>(line);
        // Neither a place nor the way has been taken yet, so a line without a view is simply
        // passed over.
        if (!unit) return next();

        const auto place = size_t(free - m_isTaken.begin());
        const Size screen = director::designSize(), size = unit->size();
        // Place 0 lies at 70% of the height and each further one a unit lower: with a screen of
        // 640 and units of 40, at 448, 408 and so on.
        const float x = (screen.width - size.width) / 2,
                    y = screen.height * 0.7f - float(place) * size.height;
        m_isTaken[place] = m_isArriving = true;
        ++m_told;
        unit->setPosition(x, -size.height);
        unit->run(moveTo(step, {x, y}) + callWithNode([this](Node& line) { arrived(line); }) + wait(stay) +
                  callWithNode([this, place](Node& line) { leaves(line, place); }) +
                  moveTo(step, {x, screen.height + size.height}) + call([this] { gone(); }) + removeSelf());
        add(unit);
    }
    void arrived(Node& line)
    {
        endByTap(line, [this] { removeFromParent(); }); // with all the others
        m_isArriving = false;
        next();
    }
    void leaves(Node& line, size_t place)
    {
        endByTap(line, {});
        // Free from the moment the line starts to leave, and before next() looks for a place.
        m_isTaken[place] = false;
        next();
    }
    void gone()
    {
        if (--m_told == 0 && m_waiting.empty()) removeFromParent();
    }

    std::deque<Waiting> m_waiting;
    std::array<bool, 9> m_isTaken{}; // from above to where the command bar begins
    bool m_isArriving = false;
    int m_told = 0; // and not gone yet
};

}

void ZR_MessageList::showMessageDetail(const std::vector<Line>& lines, float step, Node* parent)
{
    if (!parent) parent = director::runningScene();
    if (!parent || lines.empty()) return;
    // Only direct children are searched, so windows on the same scene each have their own nine
    // places.
    for (const auto& child : parent->children())
        if (const Ref<Lines> told(dynamic_cast<Lines*>(child.get())); told) return told->tell(lines, step);
    const auto told = make<Lines>();
    parent->add(told);
    told->tell(lines, step);
}
