/*
 * Builds a strip button from a page or from an activity of the server. Both public constructors
 * delegate to the private one, which opens the layout, sets picture and name, and passes a press
 * on to the hub above it. A page that can count what waits also gets a timer that keeps the badge
 * current.
 */
#include "events/ZR_LayerEventBtn.h"

#include "events/ZR_LayerAllEvent.h"

#include "engine/files/Files.h"

#include <fmt/format.h>

ZR_LayerEventBtn::ZR_LayerEventBtn(const EventPage& page, int index)
    : ZR_LayerEventBtn(page.button, page.title ? page.title() : EventPage::Title{}, index)
{
    if (!page.waiting) return;
    // The closure has its own copy of waiting, so the timer doesn't depend on the page reference.
    const auto tell = [this, waiting = page.waiting] {
        const int count = waiting();
        // A count of 3 is shown as a number. A negative one is shown as 0 and lights the effect
        // instead, and the dot needs exactly EventPage::Something.
        m_number.show(std::max(count, 0));
        m_pNodeEffect->setVisible(count < 0);
        m_pDot->setVisible(count == EventPage::Something);
    };
    tell();
    every("waiting", 0.25f, [tell](float) { tell(); }); // time brings it as well as the server
}

ZR_LayerEventBtn::ZR_LayerEventBtn(const ZR_MoneyEevntData& activity, int index)
    : ZR_LayerEventBtn("obj_event_btn", {activity.iconName, activity.name}, index)
{}

ZR_LayerEventBtn::ZR_LayerEventBtn(std::string_view layout, const EventPage::Title& title, int index)
{
    Ref<Sprite> m_pIcon;
    Ref<Label> m_pName;
    BIND(m_pMenuItem, m_pIcon, m_pName);
    bind("m_pNodeTre", "m_pTreNumber", m_number);
    BIND(m_pNodeEffect, m_pDot);
    click("onEventClick", [this, index] {
        if (auto* hub = above<ZR_LayerAllEvent>(this)) hub->changeSubLayer(index);
    });
    // The server names a picture, or a whole layout.
    const bool isLayout =
        title.icon.ends_with(".ccbi") && files::isSafeName(title.icon) && files::exists(title.icon);
    open(isLayout ? title.icon : fmt::format("ccbfiles/{}.ccbi", layout));
    if (!isLayout && !title.icon.empty()) m_pIcon->setPicture(title.icon);
    if (!title.name.empty()) m_pName->setText(title.name);
}
