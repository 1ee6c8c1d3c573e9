#include "Gallery.h"

#include "social/mail/data/ZR_MailData.h"
#include "social/widgets/ZR_MailList.h"

static const auto mailbox = onPage(page::mail);

static Exhibit reports(const char* name, kmMailsTable table)
{
    return {name, [table] { return make<ZR_MailList>(table); }, "lord12",
            [table] { ZR_MailData::getInstance()->cs_hist_get_list(table); }};
}

static const Exhibits mail{
    {"ZR_MailMainView", mailbox},
    {"ZR_MailMainView lords", mailbox, "lord12", {}, {"来信"}},
    {"ZR_MailMainView guild", mailbox, "lord12", {}, {"联盟"}},
    {"ZR_MailMainView empty", mailbox, "newcomer", {}, {"来信"}},
    {"ZR_MailEdit", mailbox, "lord12", {}, {"来信", "回信"}},
    reports("ZR_MailList ladder", kmMailsPvp),
    reports("ZR_MailList robberies", kmMailsRob),
};
