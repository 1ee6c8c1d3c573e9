/*
 * Lists the letters of one table and follows ZR_MailData, so that the rows keep up with it.
 */
#include "social/mail/ZR_MailList.h"

#include "social/widgets/LetterRow.h"

#include "engine/nodes/List.h"

ZR_MailList::ZR_MailList(kmMailsTable table) : m_table(table)
{
    BIND(layout);
    follow<ZR_MailData>();
    open("ccbfiles/gui_main_pvprc_1.ccbi");
}

void ZR_MailList::onResetWnd() { showLetters(*layout, m_table); }
