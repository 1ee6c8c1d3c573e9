/*
 * Lays a cover over a notice that calls `end` when a touch on it ends. The cover can't be hit
 * until sight::reaction has passed.
 */
#include "ui/message/Notice.h"

#include "engine/Sight.h"
#include "engine/nodes/Node.h"

namespace {

class Cover : public Node
{
public:
    Cover(Size size, std::function<void()> end) : m_end(std::move(end))
    {
        setSize(size);
        touchRole = TouchRole::Press;
        touch = {.enabled = true, .blocks = true};
        after(sight::reaction, [this] { change(m_isSeen, true); });
    }
    bool hit(Point where) const override { return m_isSeen && Node::hit(where); }
    bool touchBegan(const Touch&) override { return true; }
    void touchEnded(const Touch&) override { m_end(); }

private:
    const std::function<void()> m_end;
    bool m_isSeen = false;
};

}

void endByTap(Node& notice, std::function<void()> end)
{
    constexpr int tag = 654326;
    // A second call thus replaces the earlier action and starts the delay anew, and an empty `end`
    // leaves no cover.
    notice.removeChildren(tag);
    if (end) notice.add(make<Cover>(notice.size(), std::move(end)), 0, tag);
}
