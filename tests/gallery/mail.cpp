#include "Gallery.h"

#include "social/mail/ZR_MailList.h"
#include "social/widgets/LetterRow.h"
#include "tests/Screen.h"

#include "engine/Director.h"
#include "engine/nodes/EditBox.h"

static const auto mailbox = onPage(page::mail);

static Exhibit reports(const char* name, kmMailsTable table)
{
    return {name, [table] { return make<ZR_MailList>(table); }, "lord12",
            [table] { ZR_MailData::getInstance()->cs_hist_get_list(table); }};
}

static Ref<Node> writing()
{
    director::runningScene()->add(mailbox());
    director::frame(0, false);
    writeLetter("诸葛村夫");
    const Label* hint = findText(*director::runningScene(), "点击这里输入内容");
    above<EditBox>(hint->parent())->setText("明日午时，虎牢关前见。带上你的青龙刀，共讨董卓！");
    return nullptr;
}

static const Exhibits mail{
    {"ZR_MailMainView", mailbox},
    {"ZR_MailMainView lords", mailbox, "lord12", {}, {"来信"}},
    {"ZR_MailMainView guild", mailbox, "lord12", {}, {"联盟"}},
    {"ZR_MailMainView empty", mailbox, "newcomer"},
    {"ZR_MailEdit", writing},
    {"ZR_MailEdit empty", mailbox, "lord12", {}, {"写信"}},
    reports("ZR_MailList ladder", kmMailsPvp),
    reports("ZR_MailList robberies", kmMailsRob),
};
