/*
 * Covers the scene with a layer that draws nothing, blocks touches wherever they fall and answers
 * a tap by calling `tapped`. It is hit only while the window is on stage.
 */
#include "ui/Show.h"

#include "engine/nodes/Node.h"

namespace {

class Curtain : public Layer
{
public:
    Curtain(Node* window, std::function<void()> tapped) : m_window(window), m_tapped(std::move(tapped))
    {
        touch = {.enabled = true, .swallows = true, .blocks = true};
    }
    bool hit(Point) const override { return m_window && m_window->onStage(); }
    void touchEnded(const Touch&) override { m_tapped(); }

private:
    const Weak<Node> m_window;
    const std::function<void()> m_tapped;
};

}

Show playShow(Node* window, std::function<void()> tapped)
{
    constexpr int z = 10000; // behind boxes alone
    touches::cancelAll();    // a finger may be on a button
    const auto curtain = make<Curtain>(window, std::move(tapped));
    if (Scene* scene = window->scene()) scene->add(curtain, z);
    // The deleter owns a reference to the curtain and removes it when the last copy of the handle
    // goes.
    return {curtain.get(), [curtain](void*) { curtain->removeFromParent(); }};
}
