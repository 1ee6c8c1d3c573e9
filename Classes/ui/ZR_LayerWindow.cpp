/*
 * Runs the redraws of a window and the ways between windows. dirty() only schedules: redraw()
 * follows from a task that runs every frame, or from onEnter() if the window is still dirty then.
 * pushLayer() puts a new window into the old one's place and keeps the old one in m_logicParent,
 * from where pop() brings it back. A window from openOver() is instead a child of the one below,
 * which refers to it weakly.
 */
#include "ui/ZR_LayerWindow.h"

#include "core/net/Questions.h"
#include "ui/message/ZR_Message.h"

#include "engine/Log.h"

ZR_LayerWindow::ZR_LayerWindow() { dirty(); }

void ZR_LayerWindow::dirty()
{
    if (!std::exchange(m_dirty, true)) everyFrame("dirty", [this](float) { redraw(); });
}

void ZR_LayerWindow::redraw()
{
    // The task isn't stopped here, so it tries again in the next frame.
    if (touches::isPressed(*this)) return; // the button that he presses would be taken from under his finger
    stop("dirty");
    const Request::Quiet quiet;
    onResetWnd();
    m_dirty = false; // what was asked for meanwhile has just been done
}

// What has changed while the window was away, or is new, is right in its first picture.
void ZR_LayerWindow::onEnter()
{
    View::onEnter();
    if (!std::exchange(m_opened, true)) ZR_Message::removeReadToast();
    if (m_dirty) redraw();
    if (const auto open = std::exchange(m_opening, {})) open();
}

ZR_LayerWindow* ZR_LayerWindow::getLogicParent() const
{
    return m_logicParent ? m_logicParent.get() : windowBelow();
}

void ZR_LayerWindow::takePlaceOf(ZR_LayerWindow* other)
{
    Node* place = other->parent();
    place->add(this);
    if (parent() != place) return; // its first redraw has led back already
    place->exchangeChildren(this, other);
    // The window below must now name this one as its sub layer, or pop() would find isTop false
    // and leave out onSubLayerClosed().
    if (auto* window = dynamic_cast<ZR_LayerWindow*>(place)) window->m_subLayer = this;
}

void ZR_LayerWindow::openOver(Ref<ZR_LayerWindow> window)
{
    if (!window) return;
    m_subLayer = window;
    add(window);
}

void ZR_LayerWindow::pushLayer(Ref<ZR_LayerWindow> window)
{
    if (!window) return;
    if (!parent()) return logError("{} can't give way to another window: it is nowhere", file());
    // Set before the new window enters, since its first redraw may already pop it and then needs
    // the way back.
    window->m_logicParent = this;
    window->takePlaceOf(this);
    // If the new window has already popped, this one is needed again and stays.
    if (window->parent()) removeFromParent(false);
}

void ZR_LayerWindow::popLayer() { pop(true); }
void ZR_LayerWindow::popQuietly() { pop(false); }

void ZR_LayerWindow::pop(bool refresh)
{
    if (!parent()) return;
    // Both are held to the end, because leaving the parent may drop the last other reference, and
    // both are still used after that.
    const Ref<ZR_LayerWindow> self(this), below(windowBelow());
    const bool isTop = below && below->m_subLayer.get() == this;
    if (const auto back = std::exchange(m_logicParent, nullptr)) {
        // Marked before it enters, so that onEnter() redraws it for its first picture.
        if (refresh) back->dirty();
        back->takePlaceOf(this);
        return removeFromParent();
    }
    if (below && refresh) below->dirty();
    if (isTop) below->m_subLayer = {};
    removeFromParent();
    if (isTop) below->onSubLayerClosed();
}

void ZR_LayerWindow::replaceLayer(Ref<ZR_LayerWindow> window, bool forgetWay)
{
    if (!window) return;
    if (!parent()) return logError("{} can't give way to another window: it is nowhere", file());
    // If A has pushed B and C replaces B, C takes over A as its way back, unless `forgetWay` is
    // set.
    const bool leadsBack = !forgetWay && m_logicParent;
    if (leadsBack) window->m_logicParent = m_logicParent;
    window->takePlaceOf(this);
    if (window->parent() || leadsBack)
        removeFromParent(); // else it has gone already, and nobody would be here
}

void ZR_LayerWindow::playOpening(std::function<void()> then)
{
    const auto open = [this, then = std::move(then)] {
        playUndisturbed("open", [then](bool finished) {
            if (finished && then) then();
        });
    };
    if (onStage())
        open();
    else
        m_opening = open;
}

void ZR_LayerWindow::expect(const Question& question, std::function<void()> then)
{
    questions::leadOn(question, bound(this, [this, then = std::move(then)] {
                          if (onStage()) then();
                      }));
}

void ZR_LayerWindow::playUndisturbed(std::string_view timeline, std::function<void(bool)> then)
{
    if (!onStage()) return then ? then(false) : void();
    play(timeline, [pause = touches::pause(), then = std::move(then)](bool finished) mutable {
        // Touches are released before `then` runs. If the callback is destroyed without having
        // run, the pause it has captured goes with it.
        pause = nullptr;
        if (then) then(finished);
    });
}
