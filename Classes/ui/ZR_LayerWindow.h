#pragma once

#include "core/net/Listener.h"
#include "ui/Badge.h"
#include "ui/Show.h"

#include "engine/nodes/View.h"

// The base of every window. The constructor is its table of contents, and one place shows what the stores know:
//     ZR_LayerGagList::ZR_LayerGagList()
//     {
//         BIND(m_pNodeList);                                 // what its layout file names
//         click("onCloseClick", [this] { popLayer(); });     // what its buttons do
//         follow<ZR_ChatDataManager>();                      // whose news redraw it
//         open("ccbfiles/gui_chat_prohibitchat.ccbi");
//     }
//     void ZR_LayerGagList::onResetWnd()
//     {
//         m_pNodeList->show(ZR_ChatDataManager::getInstance()->gagArray(), makeRow);
//     }
// Another window opens it: openOver(make<ZR_LayerGagList>()).
class ZR_LayerWindow : public View, public Listener<ZR_LayerWindow>
{
public:
    ZR_LayerWindow();

    // Asks for a redraw in the next frame, once, however often it is asked. Off stage it waits for the return, and under
    // a finger for its lifting.
    void dirty();
    // Fills the whole window from the stores, without asking the server: its answer would call for the next redraw.
    virtual void onResetWnd() {}

    // Leads on to another window, which takes this one's place. This one waits off stage until that one pops.
    void pushLayer(Ref<ZR_LayerWindow> window);
    void openOver(Ref<ZR_LayerWindow> window); // which leaves this one in sight
    // Goes back to the window that this one has replaced, or just goes. What appears redraws, or stays as it was.
    void popLayer();
    void popQuietly();
    // Gives way for good: the way back leads to where this window's did, or nowhere with `forgetWay`.
    void replaceLayer(Ref<ZR_LayerWindow> window, bool forgetWay = false);

    ZR_LayerWindow* getSubLayer() const { return m_subLayer.get(); } // the window that lies over it
    ZR_LayerWindow* getLogicParent() const;                          // where the way back leads
    // The window that lay over this one has closed without a way back.
    virtual void onSubLayerClosed() {}

    // Plays a timeline while nothing can be touched, and opens the gate again whatever becomes of the window. Off stage
    // it is over at once, unfinished.
    void playUndisturbed(std::string_view timeline, std::function<void(bool finished)> then = {});
    // Does so with the "open" timeline as soon as the window is on stage.
    void playOpening(std::function<void()> then = {});

    void onEnter() override;

protected:
    // Nothing else can be pressed as long as this is held; see ui/Show.h.
    [[nodiscard]] Show playShow(std::function<void()> tapped) { return ::playShow(this, std::move(tapped)); }

    // Redraws it after every message that one of these stores has heard. A window that celebrates what is new doesn't
    // follow: it asks for its redraw when the show is over.
    template <class... Stores>
    void follow()
    {
        followResponseObjects(this, {Stores::getInstance()...}, [this] { dirty(); });
    }

    // Waits for the answer to what has just been asked, to lead on to another window:
    //     mines->cs_mine_self();
    //     expect(message::ownMine, [this] { pushLayer(make<ZR_LayerMineSelf>()); });
    // A refusal leads nowhere, nor does an answer for which the player has stopped waiting.
    void expect(const Question& question, std::function<void()> then);

    using View::bind;
    void bind(std::string_view dot, std::string_view number, Badge& badge)
    {
        bind(dot, badge.dot);
        bind(number, badge.number);
    }

private:
    void redraw();
    void pop(bool refresh);
    void takePlaceOf(ZR_LayerWindow* other);
    ZR_LayerWindow* windowBelow() const { return dynamic_cast<ZR_LayerWindow*>(parent()); }

    bool m_dirty = false, m_opened = false;
    std::function<void()> m_opening;
    Weak<ZR_LayerWindow> m_subLayer;
    Ref<ZR_LayerWindow> m_logicParent; // waits off stage, kept alive by this window alone
};
