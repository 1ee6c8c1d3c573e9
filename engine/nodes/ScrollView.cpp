#include "engine/nodes/ScrollView.h"

#include "engine/Scheduler.h"

namespace {
constexpr float friction = 0.95f; // of the speed stays from one frame to the next
constexpr float spring = 0.2f;    // of the way back in a frame
constexpr int restFrames = 5;     // a finger that rested so long lets go without a throw
constexpr float frame = 1 / 60.f;
}

ScrollView::ScrollView()
{
    setClips(true);
    touch.enabled = touch.swallows = true;
    touchRole = TouchRole::Scroll;
    add(m_container);
}

Point ScrollView::lowestOffset() const
{
    return {std::min(0.f, size().width - contentSize().width), size().height - contentSize().height};
}

// Content that is shorter than the view hangs from the top.
Point ScrollView::highestOffset() const { return {0, std::max(0.f, size().height - contentSize().height)}; }

Point ScrollView::limited(Point offset) const
{
    const Point low = lowestOffset(), high = highestOffset();
    return {std::clamp(offset.x, low.x, high.x), std::clamp(offset.y, low.y, high.y)};
}

void ScrollView::setOffset(Point offset, float seconds)
{
    m_speed = {};
    stop("glide");
    m_container->stopActions();
    if (seconds > 0 && offset != this->offset())
        m_container->run(moveTo(seconds, offset));
    else
        m_container->setPosition(offset);
}

void ScrollView::show(const std::vector<Ref<Node>>& parts, float gap)
{
    m_container->removeAllChildren();
    float height = parts.empty() ? 0 : -gap;
    for (const auto& part : parts) height += part->size().height + gap;
    setContentSize({size().width, height});
    for (const auto& part : parts) {
        const Size own = part->size();
        height -= own.height;
        part->standIn({(size().width - own.width) / 2, height, own.width, own.height});
        m_container->add(part);
        height -= gap;
    }
    scrollToStart();
}

void ScrollView::scrollToStart() { setOffset({0, lowestOffset().y}); }

Edges ScrollView::softEdges() const
{
    constexpr float most = 14;
    if (m_direction != Direction::Vertical) return {};
    const float above = offset().y - lowestOffset().y, below = highestOffset().y - offset().y;
    return {.top = std::clamp(above, 0.f, most), .bottom = std::clamp(below, 0.f, most)};
}

void ScrollView::moveBy(Point distance)
{
    const Point here = offset();
    Point there = here + distance;
    const Point inside = limited(there);
    if (!bounces) {
        there = inside;
    } else if (dragging()) { // beyond the edge the list follows the finger half as far
        if (there.x != inside.x) there.x = here.x + distance.x / 2;
        if (there.y != inside.y) there.y = here.y + distance.y / 2;
    }
    pullTo(there);
}

void ScrollView::pullTo(Point there)
{
    m_pulled = m_pulled + there - offset();
    m_container->setPosition(there);
}

bool ScrollView::touchBegan(const Touch& touch)
{
    if (dragging()) return m_finger == touch.id;
    if (!isReached(touch.position)) return false;
    m_container->stopActions();
    stop("glide");
    m_finger = touch.id;
    m_fingerAt = touch.position;
    m_step = m_speed = {};
    everyFrame("measure", [this](float seconds) { measure(seconds); });
    return true;
}

// Fingers and frames don't beat alike: a frame without a step is no rest yet.
void ScrollView::measure(float seconds)
{
    if (seconds <= 0) return;
    if (m_step != Point{}) {
        m_speed = m_step * (frame / seconds);
        m_restingFrames = 0;
    } else if (++m_restingFrames >= restFrames) {
        m_speed = {};
    }
    m_step = {};
}

void ScrollView::touchMoved(const Touch& touch)
{
    if (touch.id != m_finger) return;
    const Point moved = touch.position - std::exchange(m_fingerAt, touch.position);
    const bool down = m_direction == Direction::Vertical;
    if (!m_moved) {
        if (!touches::takeOver(touch, *this, m_direction)) return;
        m_moved = true;
    }
    const Point own = toWorld().inverse().distance(moved);
    const Point step = down ? Point{0, own.y} : Point{own.x, 0};
    m_step = m_step + step;
    moveBy(step);
}

void ScrollView::touchEnded(const Touch& touch)
{
    if (touch.id != m_finger) return;
    m_finger = -1;
    stop("measure");
    if (m_speed == Point{}) m_speed = m_step; // quicker than a frame
    m_moved = false;
    everyFrame("glide", [this](float seconds) { glide(seconds); });
}

// So fast that what lies below the finger isn't what he aimed at.
bool ScrollView::isGliding() const
{
    constexpr float slow = 0.5f; // points in a sixtieth of a second
    const float step = std::max(m_speed.length(), (limited(offset()) - offset()).length() * spring);
    return m_container->isRunningActions() || (scheduler::isRunning(this, "glide") && step > slow);
}

void ScrollView::touchCancelled(const Touch& touch) { touchEnded(touch); }

// A touch that somebody passes on by hand ends with the stage, too.
void ScrollView::onExit()
{
    if (dragging()) touchEnded({m_finger, m_fingerAt, m_fingerAt, m_fingerAt});
}

void ScrollView::glide(float seconds)
{
    const float frames = seconds / frame;
    const Point out = limited(offset()) - offset();
    if (out == Point{} && m_speed == Point{}) return stop("glide");
    if (out != Point{}) { // springs back
        m_speed = {};
        const float share = 1 - std::pow(1 - spring, frames);
        pullTo(out.length() < 0.5f ? limited(offset()) : offset() + out * share);
    } else {
        moveBy(m_speed * frames);
        m_speed = m_speed * std::pow(friction, frames);
        if (m_speed.length() < 0.1f) m_speed = {};
    }
    if (m_speed == Point{} && limited(offset()) == offset()) stop("glide");
}
