#include "ui/Show.h"

#include "engine/Director.h"

namespace {

class Curtain : public Layer
{
public:
    explicit Curtain(std::function<void()> tapped) : m_tapped(std::move(tapped))
    {
        touch = {.enabled = true, .swallows = true, .blocks = true};
    }
    void touchEnded(const Touch&) override { m_tapped(); }

private:
    const std::function<void()> m_tapped;
};

}

Show playShow(std::function<void()> tapped)
{
    constexpr int z = 10000; // behind boxes alone
    const auto curtain = make<Curtain>(std::move(tapped));
    if (Scene* scene = director::runningScene()) scene->add(curtain, z);
    return {curtain.get(), [curtain](void*) { curtain->removeFromParent(); }};
}
