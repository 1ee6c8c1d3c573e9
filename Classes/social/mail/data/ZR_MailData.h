#pragma once

#include "core/Store.h"

#include <array>

// Where the server keeps a lord's letters, and the reports of his battles.
enum kmMailsTable { kmMailsSystem = 1, kmMailsPerson, kmMailsUnion, kmMailsPvp, kmMailsRob };

// The mailbox.
class ZR_MailData : public Store<ZR_MailData>
{
public:
    ZR_MailData();

    int queryMailUnRead(kmMailsTable table) const { return m_unread[static_cast<size_t>(table) - 1]; }
    int unreadLetters() const; // all but the reports of battles

    void cs_mail_unread_num();

private:
    void sc_mail_unread_num(SerBuffer& reply);
    void sc_mail_new(SerBuffer& reply);

    std::array<int, kmMailsRob> m_unread{};
};
