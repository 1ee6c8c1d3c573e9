/*
 * Lists the exhibits for the mailbox, the letter editor and the report lists. The long mailbox is
 * fed a message built by hand, and the editor is filled by finding its input box in the running
 * scene.
 */
#include "Gallery.h"

#include "social/mail/ZR_MailList.h"
#include "social/widgets/LetterRow.h"
#include "tests/Screen.h"

#include "core/net/SocketClient.h"
#include "engine/Director.h"
#include "engine/nodes/EditBox.h"

static const auto mailbox = onPage(page::mail);

// The table is used twice, to ask for the reports beforehand and to open the list that shows them.
static Exhibit reports(const char* name, kmMailsTable table)
{
    return {name, [table] { return make<ZR_MailList>(table); }, "lord12",
            [table] { ZR_MailData::getInstance()->cs_hist_get_list(table); }};
}

// A notice that has much to say, and five rewards at once.
static void receiveLongLetters()
{
    const uint32_t now = SocketClient::getInstance()->getServerTime();
    Request letters(11402);
    // The 2 is the number of letters that follow, 900 and 901. The fields have no names in the
    // message, so their order and widths must be kept.
    letters.u8(1).u8(kmMailsSystem).u8(1).u16(2);
    letters.u64(900)
        .u8(sMailCell::Notice)
        .u32(0)
        .text("")
        .text("维护公告：亲爱的主公，为了给您带来更好的游戏体验，服务器将于今晚十二点至次日凌晨四点停机维护。"
              "届时将无法登录"
              "游戏，请各位主公提前安排好粮草与守将，以免蒙受损失。维护结束后，每位主公都会收到一份薄礼。");
    letters.u32(now).u16(0).u16(0).u16(0);
    letters.u64(901).u8(sMailCell::Reward).u32(0).text("").text("").u32(now);
    letters.u16(8).u16(2).u8(246).text("").u8(243).u32(1).u16(1).u16(4);
    // The 4 written just before is the count for this loop, so the two have to change together.
    for (const int item : {21100, 21101, 21102, 612}) letters.u16(uint16_t(item)).u32(128000000);
    hear(letters.u16(1).u16(20).u32(1).u16(0));
}

static Ref<Node> writing()
{
    director::runningScene()->add(mailbox());
    // Runs a frame so that the mailbox is live in the scene before the letter is begun.
    director::frame(0, false);
    writeLetter("诸葛村夫");
    // The hint's text is the way to the box: from its parent the search climbs to the EditBox. The
    // result isn't checked, so the text must match the one on the screen.
    const Label* hint = findText(*director::runningScene(), "点击这里输入内容");
    above<EditBox>(hint->parent())->setText("明日午时，虎牢关前见。带上你的青龙刀，共讨董卓！");
    // The mailbox is in the scene already, so there is no page to hand back.
    return nullptr;
}

static const Exhibits mail{
    {"ZR_MailMainView", mailbox},
    {"ZR_MailMainView long", mailbox, "lord12", receiveLongLetters},
    {"ZR_MailMainView lords", mailbox, "lord12", {}, {"来信"}},
    {"ZR_MailMainView guild", mailbox, "lord60", {}, {"联盟"}},
    {"ZR_MailMainView empty", mailbox, "newcomer"},
    {"ZR_MailEdit", writing},
    {"ZR_MailEdit empty", mailbox, "lord12", {}, {"写信"}},
    reports("ZR_MailList ladder", kmMailsPvp),
    reports("ZR_MailList robberies", kmMailsRob),
};
