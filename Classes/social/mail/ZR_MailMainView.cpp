/*
 * Shows three tables of letters behind tabs, with the number of unread ones on each. choose() asks
 * ZR_MailData for news and marks the page dirty; onResetWnd then draws tabs, numbers and rows from
 * what the data holds at that time.
 */
#include "social/mail/ZR_MailMainView.h"

#include "social/widgets/LetterRow.h"

#include "engine/nodes/List.h"

ZR_MailMainView::ZR_MailMainView()
{
    constexpr const char* names[][4] = {{"System", "OnSelectSystem", "m_pNodeMailSystem", "MailNumSystem"},
                                        {"Preson", "OnSelectPreson", "m_pNodeMailPerson", "MailNumPreson"},
                                        {"Union", "OnSelectUnion", "m_pNodeMailUnion", "MailNumUnion"}};
    for (size_t i = 0; i < m_tabs.size(); ++i) {
        const auto& [tab, select, dot, number] = names[i];
        bind(tab, m_tabs[i]);
        bind(dot, number, m_unread[i]);
        // The tables count from 1 and the tabs from 0, so the first tab opens table 1.
        click(select, [this, i] { choose(kmMailsTable(i + 1)); });
    }
    BIND(PositionSign);
    click("OnWriteNewMail", [] { writeLetter(""); });
    click("OnClose", [this] { popLayer(); });
    follow<ZR_MailData>();
    open("ccbfiles/gui_main_maillist.ccbi");
    choose(kmMailsSystem);
}

// A tap on the tab that is open fetches what has come meanwhile.
void ZR_MailMainView::choose(kmMailsTable table)
{
    ZR_MailData::getInstance()->cs_mail_info(table);
    // The list goes back to its start just when the table changes; a second tap on the same tab
    // keeps the player's place.
    if (m_table != table) PositionSign->scrollToStart();
    m_table = table;
    dirty();
}

void ZR_MailMainView::onResetWnd()
{
    for (size_t i = 0; i < m_tabs.size(); ++i) {
        const auto table = kmMailsTable(i + 1);
        m_unread[i].show(ZR_MailData::getInstance()->queryMailUnRead(table));
        m_tabs[i]->setSelected(table == m_table);
    }
    showLetters(*PositionSign, m_table);
}
