/*
 * Lets the player write a letter and sends it through ZR_MailData. The edit box limits the length
 * in bytes, and showRoom turns what is left into characters after each change. send() refuses an
 * empty text or recipient, and the page closes when the server answers.
 */
#include "social/mail/ZR_MailEdit.h"

#include "social/data/Messages.h"
#include "social/mail/data/ZR_MailData.h"
#include "social/widgets/LetterRow.h"
#include "social/widgets/Talk.h"

#include "core/text/Text.h"
#include "core/text/ZR_GameInfo.h"
#include "ui/message/ZR_Message.h"

#include "engine/nodes/EditBox.h"

ZR_MailEdit::ZR_MailEdit(std::string_view recipient)
{
    BIND(RoleName, m_pEditBox, m_pRoom);
    click("OnClickClose", [this] { popLayer(); });
    click("OnClickSend", [this] { send(); });
    open("ccbfiles/gui_mail_edit.ccbi");

    RoleName->setPlaceholder(ZR_GameInfo::GetDescription("gameinfo.xml", 28));
    RoleName->setText(recipient);
    m_pEditBox->setPlaceholder(ZR_GameInfo::GetDescription("gameinfo.xml", 29));
    m_pEditBox->maxBytes = 84; // the server takes no more
    m_pEditBox->onFull = sayFull;
    m_pEditBox->onEnded = [this] {
        // The words are masked before the room is counted, as the count goes by the text then in
        // the box.
        mask(m_pEditBox);
        m_pEditBox->setPlaceholder(getText(10000210));
        showRoom();
    };
    m_pEditBox->onChanged = [this] { showRoom(); };
    showRoom();
}

void ZR_MailEdit::showRoom()
{
    // An empty box of 84 bytes has room for 28 characters; after two ASCII letters 82 / 3 gives
    // 27, rounded down.
    constexpr size_t bytesOfACharacter = 3;
    m_pRoom->setText(
        fillIn("还可写%d字", (m_pEditBox->maxBytes - m_pEditBox->text().size()) / bytesOfACharacter));
}

void ZR_MailEdit::send()
{
    keyboard::close(); // the text is checked then
    if (m_pEditBox->text().empty()) return ZR_Message::toast(getText(10000211));
    if (RoleName->text().empty()) return ZR_Message::toast(getText(10000212));
    ZR_MailData::getInstance()->cs_mail_new(RoleName->text(), m_pEditBox->text(), emptyOnceSaid(m_pEditBox));
    expect(message::writeLetter, [this] { popLayer(); });
}
