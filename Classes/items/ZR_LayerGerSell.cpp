/*
 * Lists idle generals or idle equipment with a mark on each row, and writes each change of a mark
 * straight into the offerings shared with the furnace. That is why the back and commit buttons do
 * the same: there is nothing left to confirm or undo when the layer closes.
 */
#include "items/ZR_LayerGerSell.h"

#include "generals/ZR_NodeGerUnit.h"
#include "items/ZR_NodeItemUnit.h"

#include "ui/message/ZR_Message.h"

#include "engine/nodes/List.h"

ZR_LayerGerSell::ZR_LayerGerSell(Ref<Offerings> offerings, Page page) : m_offerings(std::move(offerings))
{
    BIND(scrollsize, m_pText_ger, m_pMenuGer, m_pMenuItem);
    for (const char* button : {"onBackClicked", "onCommitClicked"}) click(button, [this] { popLayer(); });
    open("ccbfiles/gui_main_generalsale.ccbi");
    chooseByRow(*scrollsize);
    follow<ZR_GerManager, ItemManager>();
    // Only a change of tab asks the list to go back to its start; a refresh for new data calls
    // onResetWnd alone.
    m_tabs.set({m_pMenuGer, m_pMenuItem}, [this](int) {
        onResetWnd();
        scrollsize->scrollToStart();
    });
    m_tabs.show(page);
}

void ZR_LayerGerSell::onResetWnd()
{
    m_offerings->forgetLost();
    m_tabs.chosen() == Generals ? showGenerals() : showEquipment();
    m_pText_ger->setText(std::to_string(m_offerings->things().size()));
}

void ZR_LayerGerSell::showGenerals()
{
    scrollsize->show(ZR_GerManager::getInstance()->idleGenerals(), [this](auto& general, int) {
        // The click keeps this small record with the uid, not the general himself, who may be gone
        // by the time the row is touched.
        const ZR_SaleData offered{.general = general->gerID};
        const auto row = make<ZR_NodeGerUnit>(*general, ZR_NodeGerUnit::Mark,
                                              [this, offered](auto& row) { toggle(row, offered); });
        // Read from the offerings each time, so the marks outlive the rows when the list is built
        // anew.
        row->setMarked(m_offerings->contains(offered));
        row->setIsHeadCanClick(true); // who he is, before he burns
        return row;
    });
}

void ZR_LayerGerSell::showEquipment()
{
    scrollsize->show(ItemManager::getInstance()->idleEquipment(), [this](auto& item, int) {
        const ZR_SaleData offered{.item = item->itemUID};
        const auto row = make<ZR_NodeItemUnit>(*item, ZR_NodeItemUnit::Mark,
                                               [this, offered](auto& row) { toggle(row, offered); });
        row->setMarked(m_offerings->contains(offered));
        return row;
    });
}

// The offerings change first and the mark follows, so the two stay in step. When add refuses, the
// method leaves before the mark is touched and the row stays unmarked. The number counts both
// sorts: two generals and three items give 5, whichever tab is open.
template <class Row>
void ZR_LayerGerSell::toggle(Row& row, ZR_SaleData offered)
{
    if (row.isMarked())
        m_offerings->remove(offered);
    else if (!m_offerings->add(offered))
        return ZR_Message::toast("一次最多可以分解6个武将和装备。");
    row.setMarked(!row.isMarked());
    m_pText_ger->setText(std::to_string(m_offerings->things().size()));
}
