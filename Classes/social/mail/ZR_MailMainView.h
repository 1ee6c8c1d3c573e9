#pragma once

#include "social/mail/data/ZR_MailData.h"

#include "ui/ZR_LayerWindow.h"

class List;

// The mailbox, behind the envelope in the lord's hall: letters of the realm with their rewards, those of other lords, and
// those of the guild.
class ZR_MailMainView : public ZR_LayerWindow
{
public:
    ZR_MailMainView();
    void onResetWnd() override;

private:
    void choose(kmMailsTable table);

    // In the order of the first three tables.
    std::array<Ref<Button>, 3> m_tabs;
    std::array<Badge, 3> m_unread;
    kmMailsTable m_table = kmMailsSystem;
    Ref<List> PositionSign;
};
