/*
 * Swaps the one page inside the window, from a task in a later frame or from onEnter(), whichever
 * comes first.
 */
#include "ui/ZR_LayerWindowEx.h"

void ZR_LayerWindowEx::replaceChildLayer(Ref<Node> page, float slideSeconds)
{
    if (m_next) return;
    m_next = page;
    m_slideSeconds = slideSeconds;
    everyFrame("page", [this](float) { change(); });
}

void ZR_LayerWindowEx::onEnter()
{
    dirty();
    ZR_LayerWindow::onEnter();
    if (m_next) change();
}

void ZR_LayerWindowEx::change()
{
    stop("page");
    // Moves m_next into m_page, empties m_next so that new requests are accepted, and yields the
    // page that was there.
    const Ref<Node> old = std::exchange(m_page, std::exchange(m_next, nullptr));
    if (m_page) add(m_page);
    if (!old) return;
    if (m_slideSeconds <= 0 || !m_page) return old->removeFromParent();

    const Point way{size().width, 0};
    // It starts one window width to the left, and both pages move right together.
    m_page->setPosition(m_page->position() - way);
    m_page->run(moveBy(m_slideSeconds, way));
    old->run(moveBy(m_slideSeconds, way) + removeSelf());
}
