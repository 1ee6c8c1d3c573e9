/*
 * Runs the hub of events, a strip of buttons with pages that turn. ongoing lists afresh what is on
 * now, while m_events holds what is shown; a difference between them, noticed by the timer or on a
 * redraw, leads to showChange. show replaces list, pages and buttons together, so that one index
 * means the same event in all three.
 */
#include "events/ZR_LayerAllEvent.h"

#include "events/ActivityPage.h"
#include "events/ZR_LayerEventBtn.h"

#include "core/text/Text.h"
#include "player/data/ZR_RoleData.h"
#include "ui/ZR_LayerCycleScrollView.h"
#include "ui/message/ZR_Message.h"

#include "engine/nodes/Action.h"
#include "engine/nodes/List.h"

#include <algorithm>

ZR_LayerAllEvent::ZR_LayerAllEvent(int sub)
{
    BIND(m_pNodeNaveigation, m_pNodeScroller, m_pCoin, m_pGold, m_pReputation);
    open("ccbfiles/gui_main_event_0.ccbi");
    follow<ZR_RoleData, ZR_MoneyEevntManager>();

    m_pages = make<ZR_LayerCycleScrollView>(m_pNodeScroller->size());
    m_pages->isRing = false;
    m_pages->speed = 0.2f;
    m_pages->restingTurn = 0.5f;
    m_pages->onTurned = [this] { lightButton(); };
    m_pNodeScroller->add(m_pages);

    auto events = ongoing();
    // A sub of 0 asks for no special page. Then, or when the wanted page isn't on, the first event
    // is chosen.
    const auto wanted = std::ranges::find_if(
        events, [sub](const Event& event) { return event.page && sub != 0 && event.page->sub == sub; });
    const int chosen = wanted == events.end() ? 0 : int(wanted - events.begin());
    show(std::move(events), chosen);

    every("events", 1, [this](float) { // some begin or end by the clock
        if (ongoing() != m_events) dirty();
    });
    ZR_MoneyEevntManager::getInstance()->cs_activity_get_list();
    for (const auto& page : eventPages())
        if (page.ask && !page.isOn()) page.ask();
}

std::vector<ZR_LayerAllEvent::Event> ZR_LayerAllEvent::ongoing()
{
    std::vector<Event> events;
    // Entries start without a window; showChange puts the known ones in their place, with the
    // windows already made.
    for (const auto& page : eventPages())
        if (!page.isOn || page.isOn()) events.push_back({&page, nullptr, {}});
    for (const auto& activity : ZR_MoneyEevntManager::getInstance()->eventList)
        if (!activity->isOver()) events.push_back({nullptr, activity, {}});
    return events;
}

void ZR_LayerAllEvent::onResetWnd()
{
    const auto* role = ZR_RoleData::getInstance();
    m_pCoin->setText(formatBigNumber(role->coin));
    m_pGold->setText(formatBigNumber(role->allGold()));
    m_pReputation->setText(formatBigNumber(role->reputation));
    if (ongoing() != m_events)
        run(call([this] { showChange(); })); // pages may ask the server, a redraw mustn't
}

void ZR_LayerAllEvent::showChange()
{
    auto events = ongoing();
    // Several redraws may have queued this before it ran; the later ones find nothing left to do.
    if (events == m_events) return;
    for (auto& event : events)
        if (const auto known = std::ranges::find(m_events, event); known != m_events.end()) event = *known;
    // This refers into m_events, so it must not be used any more once show has replaced the list.
    const Event& seen = m_events[size_t(m_pages->index())];
    const auto chosen = std::ranges::find_if(events, [&seen](const Event& event) {
        return event.page == seen.page && event.number() == seen.number();
    });
    const bool isOver = chosen == events.end();
    if (isOver) ZR_Message::toast("活动已结束，敬请关注最新活动公告");
    const int index = isOver ? 0 : int(chosen - events.begin());
    show(std::move(events), index);
}

void ZR_LayerAllEvent::show(std::vector<Event> events, int chosen)
{
    // Set first, because the pages and buttons made below look up their event by its index in this
    // list.
    m_events = std::move(events);
    const auto open = [this](int index) -> Ref<ZR_LayerWindow> {
        auto& [page, activity, window] = m_events[size_t(index)];
        // A window that still has a parent is used again, so a change in the list doesn't build
        // its page anew. One without a parent is replaced.
        if (window && window->parent()) return window.get();
        const Ref<ZR_LayerWindow> made = page ? page->open() : make<ActivityPage>(activity);
        window = made;
        return made;
    };
    m_pages->show(int(m_events.size()), open, chosen);
    m_pNodeNaveigation->show(m_events, [this](const Event& event, int index) {
        const auto button = event.page ? make<ZR_LayerEventBtn>(*event.page, index)
                                       : make<ZR_LayerEventBtn>(*event.activity, index);
        button->setSelect(index == m_pages->index());
        return button;
    });
    lightButton();
}

void ZR_LayerAllEvent::changeSubLayer(int index)
{
    m_pages->turnTo(index);
    lightButton();
}

// The strip follows; the button before it stays in sight, too.
void ZR_LayerAllEvent::lightButton()
{
    for (int i = 0; i < m_pNodeNaveigation->count(); ++i)
        if (auto* button = dynamic_cast<ZR_LayerEventBtn*>(m_pNodeNaveigation->row(i)))
            button->setSelect(i == m_pages->index());
    // This happens at each lighting, even when the same page stays in front, so look must bear
    // being called repeatedly.
    if (const auto* page = m_events[size_t(m_pages->index())].page; page && page->look) page->look();
    // Page 3 scrolls to button 2; for page 0 the target stays 0 instead of -1.
    m_pNodeNaveigation->scrollTo(std::max(m_pages->index() - 1, 0), m_pages->speed);
}
