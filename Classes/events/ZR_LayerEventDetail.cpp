/*
 * Lays an event out as a list whose first row describes it, while the rows after that come from
 * the derived page's maker. The describing row runs a countdown if the event has an end.
 */
#include "events/ZR_LayerEventDetail.h"

#include "ui/Countdown.h"

ZR_LayerEventDetail::ZR_LayerEventDetail()
{
    BIND(m_pEventName, m_pNodeScroller);
    open("ccbfiles/obj_event_1.ccbi");
}

void ZR_LayerEventDetail::showRows(std::string_view name, const About& about, int count,
                                   List::MakeRow makeRow)
{
    m_pEventName->setText(name);
    // Three items make four rows: row 0 is the description, and row 1 asks makeRow for item 0.
    m_pNodeScroller->showRows(count + 1, [about, makeRow = std::move(makeRow)](int index) -> Ref<Node> {
        if (index == 0) return make<ZR_NodeActivityDescribe>(about);
        return makeRow(index - 1);
    });
}

ZR_NodeActivityDescribe::ZR_NodeActivityDescribe(const ZR_LayerEventDetail::About& about)
{
    Ref<Label> m_pDiscription, m_pTimeCount, m_pDetail;
    BIND(m_pDiscription, m_pTimeCount, m_pDetail);
    open("ccbfiles/obj_event_unit_0.ccbi");
    m_pDiscription->setText(about.description);
    m_pDetail->setText(about.detail);
    m_pDetail->setVisible(!about.detail.empty());
    if (about.until > 0)
        countDown(m_pTimeCount, about.until, {}, daysAndClock);
    else
        m_pTimeCount->setText("永久");
}
