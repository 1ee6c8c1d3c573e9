#pragma once

#include "events/EventPages.h"
#include "events/data/ZR_MoneyEevntManager.h"

class List;
class ZR_LayerCycleScrollView;

// All events, the command bar's last tab: a strip of buttons, and a page for each to swipe through. Events come and go
// while it is open.
class ZR_LayerAllEvent : public ZR_LayerWindow
{
public:
    explicit ZR_LayerAllEvent(int sub); // the second number of a page::…

    void onResetWnd() override;
    void changeSubLayer(int index);

private:
    // Either of them, and its window once it was made: that stays when others begin or end.
    struct Event {
        const EventPage* page = nullptr;
        Ref<ZR_MoneyEevntData> activity;
        Weak<ZR_LayerWindow> window;
        bool operator==(const Event& other) const { return page == other.page && activity == other.activity; }
        // By which it is known again, though it may have a new picture.
        int number() const { return activity ? activity->activityID : 0; }
    };
    static std::vector<Event> ongoing();
    void showChange();
    void show(std::vector<Event> events, int chosen);
    void lightButton();

    std::vector<Event> m_events;
    Ref<ZR_LayerCycleScrollView> m_pages;
    Ref<Node> m_pNodeScroller;
    Ref<List> m_pNodeNaveigation;
    Ref<Label> m_pCoin, m_pGold, m_pReputation;
};
