#include "ui/ZR_LayerCycleScrollView.h"

#include "engine/Scheduler.h"

#include <algorithm>

namespace {
constexpr float thrownTurn = 0.2f; // of a page's width
constexpr double rest = 0.1;       // seconds
}

ZR_LayerCycleScrollView::ZR_LayerCycleScrollView(Size view)
{
    setSize(view);
    setClips(true);
    touch.enabled = true;
    touchRole = TouchRole::Scroll;
    m_container = make<Node>();
    add(m_container);
}

void ZR_LayerCycleScrollView::show(int count, MakePage makePage, int index)
{
    m_count = count;
    m_makePage = std::move(makePage);
    m_index = wrapped(index);
    m_isOutdated = true;
    if (arrows) arrows->setVisible(count > 1);
    if (!moves()) place();
}

bool ZR_LayerCycleScrollView::moves() const
{
    return (m_finger >= 0 && m_dragging) || m_container->isRunningActions() || m_container->position().x != 0;
}

Node* ZR_LayerCycleScrollView::page() const
{
    const auto found = m_pages.find(0);
    return found == m_pages.end() ? nullptr : found->second.get();
}

bool ZR_LayerCycleScrollView::hasNeighbour(int side) const
{
    return m_count > 1 && (isRing || (m_index + side >= 0 && m_index + side < m_count));
}

float ZR_LayerCycleScrollView::pageWidth() const { return page() ? page()->size().width : size().width; }

void ZR_LayerCycleScrollView::moveNodeByIndex(int index)
{
    if (wrapped(index) == m_index) return;
    m_index = wrapped(index);
    m_pages.clear();
    place();
}

void ZR_LayerCycleScrollView::place()
{
    if (std::exchange(m_isOutdated, false)) m_pages.clear();
    m_container->stopActions();
    m_container->setPosition(0, 0);
    stand({0, -1, 1});
}

// The pages at these places, and no others. Those that stay never leave the stage: a finger may be on one of their buttons.
void ZR_LayerCycleScrollView::stand(std::initializer_list<int> sides)
{
    m_container->setVisible(false); // nobody sees who comes and goes, so the screen doesn't dissolve for it
    for (const int side : sides) {
        if (m_count == 0 || (side != 0 && !hasNeighbour(side))) continue;
        Ref<Node>& page = m_pages[side];
        if (!page) page = m_makePage(wrapped(m_index + side));
        if (!page) continue;
        const float x = side < 0 ? -page->size().width : side * pageWidth();
        page->setPosition(x + page->anchor().x * page->size().width, page->anchor().y * page->size().height);
        if (page->parent() != m_container) m_container->add(page);
    }
    const auto shown = m_container->children();
    for (const auto& page : shown)
        if (std::ranges::none_of(m_pages, [&](auto& each) { return each.second == page; }))
            page->removeFromParent();
    m_container->setVisible(true);
}

// The page that comes into view keeps its node; the next place() makes a new neighbour for it.
void ZR_LayerCycleScrollView::turn(int step)
{
    endTurn();
    if (!hasNeighbour(step)) return springBack();
    m_index = wrapped(m_index + step);
    m_goal = -step * pageWidth();
    std::map<int, Ref<Node>> pages;
    for (const auto& [side, page] : m_pages)
        if (std::abs(side - step) <= 1) pages[side - step] = page;
    m_pages = std::move(pages);
    m_container->run(moveTo(speed, {m_goal, 0}) + call([this] { place(); }));
}

// The page comes in as a neighbour; the one that was in view isn't its neighbour and goes after the turn.
void ZR_LayerCycleScrollView::turnTo(int index)
{
    if (m_count == 0 || wrapped(index) == m_index) return;
    endTurn();
    const int step = wrapped(index) > m_index ? 1 : -1;
    m_index = wrapped(index) - step;
    m_pages = {{0, m_pages[0]}};
    stand({0, step});
    turn(step);
    m_pages.erase(-step);
}

// A turn that is under way ends here, and the pages stay where they are seen: nothing jumps.
void ZR_LayerCycleScrollView::endTurn()
{
    if (!m_container->isRunningActions()) return;
    const float left = m_container->position().x - m_goal;
    place();
    m_container->setPosition(left, 0);
}

void ZR_LayerCycleScrollView::springBack()
{
    m_goal = 0;
    m_container->run(moveTo(0.1f, {0, 0}) + call([this] { place(); }));
}

bool ZR_LayerCycleScrollView::touchBegan(const Touch& touch)
{
    if (m_finger >= 0) return false;
    endTurn();
    m_finger = touch.id;
    m_dragging = false;
    return true;
}

void ZR_LayerCycleScrollView::touchMoved(const Touch& touch)
{
    if (touch.id != m_finger) return;
    m_movedAt = scheduler::realTime();
    if (!m_dragging) {
        if (!touches::takeOver(touch, *this, Direction::Horizontal)) return;
        m_dragging = true;
        return;
    }
    const float step = toWorld().inverse().distance(touch.position - touch.previous).x;
    m_container->setPosition(m_container->position() + Point{step, 0});
}

void ZR_LayerCycleScrollView::touchEnded(const Touch& touch)
{
    if (touch.id != m_finger) return;
    m_finger = -1;
    if (!m_dragging) return moves() ? springBack() : void();
    const float pulled = m_container->position().x / pageWidth();
    const int step = pulled < 0 ? 1 : -1;
    const float enough = scheduler::realTime() - m_movedAt < rest ? thrownTurn : restingTurn;
    if (!hasNeighbour(step) || std::abs(pulled) <= enough) return springBack();
    turn(step);
    if (const auto turned = onTurned) turned();
}

void ZR_LayerCycleScrollView::touchCancelled(const Touch&)
{
    m_finger = -1;
    springBack();
}
