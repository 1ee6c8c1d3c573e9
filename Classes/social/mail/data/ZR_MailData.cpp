#include "social/mail/data/ZR_MailData.h"

ZR_MailData::ZR_MailData()
{
    on(11421, &ZR_MailData::sc_mail_unread_num);
    on(11531, &ZR_MailData::sc_mail_new);
}

int ZR_MailData::unreadLetters() const
{
    return queryMailUnRead(kmMailsSystem) + queryMailUnRead(kmMailsPerson) + queryMailUnRead(kmMailsUnion);
}

void ZR_MailData::cs_mail_unread_num() { Request(11420).send(); }

void ZR_MailData::sc_mail_unread_num(SerBuffer& reply)
{
    const auto told = reply.list(reply.u16(), [](SerBuffer& reply) { return reply.u8(); });
    std::copy_n(told.begin(), std::min(told.size(), m_unread.size()), m_unread.begin());
}

void ZR_MailData::sc_mail_new(SerBuffer& reply)
{
    const size_t table = reply.u8();
    const int unread = reply.u16();
    if (reply.ok() && table >= 1 && table <= m_unread.size()) m_unread[table - 1] = unread;
}
