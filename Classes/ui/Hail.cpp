/*
 * Shows celebrating windows one at a time through a Queue node in the running scene, found by its
 * tag. hail() creates the node when needed and joins it; each frame it checks whether the shown
 * window has left its parent, then makes the next or removes itself. isHailing() is simply whether
 * that node exists.
 */
#include "ui/Hail.h"

#include "ui/message/ZR_Message.h"

#include "engine/Director.h"

#include <deque>

namespace {

constexpr int queueTag = 654325;

// Stands in its scene while something is celebrated there.
class Queue : public Node
{
public:
    Queue()
    {
        everyFrame("next", [this](float) { showNext(); });
    }

    void join(std::function<Ref<ZR_LayerWindow>()> make)
    {
        m_waiting.push_back(std::move(make));
        showNext();
    }

private:
    void showNext()
    {
        if (m_shown && m_shown->parent()) return;
        if (m_waiting.empty()) return removeFromParent();
        // Taken out before make() runs, which may call hail() and so come back in here.
        const auto make = std::move(m_waiting.front());
        m_waiting.pop_front();
        const auto window = make();
        m_shown = window.get();
        if (!window) return;
        scene()->add(window, hailZ);
        ZR_Message::putWheelBelow(hailZ);
    }

    std::deque<std::function<Ref<ZR_LayerWindow>()>> m_waiting;
    Weak<ZR_LayerWindow> m_shown;
};

Queue* queue()
{
    Scene* scene = director::runningScene();
    return scene ? dynamic_cast<Queue*>(scene->child(queueTag)) : nullptr;
}

}

void hail(std::function<Ref<ZR_LayerWindow>()> make)
{
    if (!queue()) director::runningScene()->add(::make<Queue>(), 0, queueTag);
    queue()->join(std::move(make));
}

bool isHailing() { return queue(); }
