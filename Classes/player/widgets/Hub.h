#pragma once

#include "player/data/Pages.h"
#include "ui/ZR_LayerWindow.h"

#include <span>

// The ground under the pages of one kind, such as all contests. It shows one at a time, and has no buttons of its own:
// windows on it find it with above<Hub>(this).
class Hub : public ZR_LayerWindow
{
public:
    struct Door {
        Page page;
        // Opens the page's first window in the hub, perhaps after asking the server; null for a page that is to come.
        void (*open)(Hub& hub) = nullptr;
    };

    void enter(int type); // the second number of a page; another one changes nothing
    int type() const { return m_type; }
    void reopen() { enter(m_type); } // with the page's first window
    void show(const Ref<ZR_LayerWindow>& window);

    void onSubLayerClosed() override { popQuietly(); }

    // A door that simply opens a window.
    template <class Window>
    static void open(Hub& hub)
    {
        hub.show(make<Window>());
    }

protected:
    Hub(std::string_view file, std::span<const Door> doors, int type);

private:
    std::span<const Door> m_doors;
    int m_type = 0;
};
