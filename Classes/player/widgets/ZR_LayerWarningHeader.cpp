/*
 * Queues broadcasts and moves them across the strip one by one. The one passing by stays at the
 * front of m_news until it is through, so the queue's size tells hear() whether a run is under
 * way. Each run ends by dropping its item and calling showNext() again, which hides the strip once
 * the queue is empty.
 */
#include "player/widgets/ZR_LayerWarningHeader.h"

#include "engine/Director.h"

ZR_LayerWarningHeader::ZR_LayerWarningHeader()
{
    BIND(headerInfo, m_pNode);
    click("onCommitClicked", [this] {
        // Drops the waiting news along with the one on the strip.
        m_news.clear();
        showNext();
    });
    open("ccbfiles/gui_warning_header.ccbi");
    headerInfo->setVisible(false);
    setVisible(false);
    on(&ZR_LayerWarningHeader::hear);
}

// A page without the lord's header has tabs of its own there: the strip lies above the command bar instead.
void ZR_LayerWarningHeader::standBelowHeader(bool hasHeader)
{
    constexpr float above = 48.5f, strip = 13, commandBar = 56.5f; // as their layouts have them
    // With a design height of 800, a page without the header gets 118 - 800 = -682.
    setPosition(0, hasHeader ? 0 : above + strip + commandBar - director::designSize().height);
}

void ZR_LayerWarningHeader::hear(const Broadcast& news)
{
    constexpr size_t mostWaiting = 50;
    // The front one is passing by, so the queue may hold 51; later news is dropped until there is
    // room.
    if (m_news.size() > mostWaiting) return;
    m_news.push_back(news);
    // Later arrivals are fetched by the end of the run before them.
    if (m_news.size() == 1) showNext();
}

void ZR_LayerWarningHeader::showNext()
{
    constexpr float crossing = 10; // seconds from one end to the other
    m_pNode->removeAllChildren();
    setVisible(!m_news.empty());
    if (m_news.empty()) return;

    const auto line = make<Node>();
    const Size strip = m_pNode->size();
    float width = 0;
    for (const auto& part : m_news.front()) {
        const auto label = make<Label>(part.text, headerInfo->fontSize(), headerInfo->font());
        label->setColor(part.color.value_or(headerInfo->color()));
        label->setAnchor({0, 0.5f});
        label->setPosition(width, strip.height / 2);
        width += label->size().width;
        line->add(label);
    }
    line->setPosition(strip.width, 0);
    // The time grows with the distance, so all lines move at the same speed: on a strip 300 wide,
    // a line of 600 travels 900 in 30 seconds.
    line->run(moveTo(crossing * (strip.width + width) / strip.width, {-width, 0}) + call([this] {
                  m_news.pop_front();
                  showNext();
              }));
    m_pNode->add(line);
}
