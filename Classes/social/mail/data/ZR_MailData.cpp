/*
 * Holds the tables of letters and battle reports, asks the server for newer and older ones, and
 * carries out what the player does with them. Answers are parsed by readMail or readReport and go
 * through insert, which keeps each table sorted with the newest first and free of doubles. Each
 * table also remembers its unread count, its oldest uid and whether there is anything older, and
 * these decide what is asked next. A letter is removed here after the server has said that it is
 * dealt with or gone.
 */
#include "social/mail/data/ZR_MailData.h"

#include "battle/data/Replay.h"
#include "contests/data/ZR_DataPVPManager.h"
#include "contests/data/ZR_TreasureScrambleManager.h"
#include "items/data/ItemManager.h"
#include "player/data/ZR_RoleData.h"
#include "social/data/Messages.h"

#include "core/text/RichText.h"
#include "core/text/Text.h"
#include "core/text/ZR_GameInfo.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

namespace {

constexpr float patience = 60;

// What has become of a letter. One that the server no longer has goes, too: nothing can be done about it any more.
enum Result { Done = 1, Gone = 2, TakenBefore = 3 };

// Ordered by their numbers; of one that comes twice the first counts.
void readGifts(SerBuffer& reply, RewardTempleteValue::Type type, std::vector<RewardTempleteValue>& rewards)
{
    std::map<uint16_t, uint32_t> numbers;
    reply.each(reply.u16(), [&](SerBuffer& reply) {
        const uint16_t id = reply.u16();
        numbers.emplace(id, reply.u32());
    });
    for (const auto& [id, number] : numbers) rewards.push_back({type, id, number});
}

sMailCell readMail(SerBuffer& reply)
{
    // The fields are read in the order in which they are sent, so these lines can't change places.
    sMailCell mail;
    mail.uid = reply.u64();
    mail.type = reply.u8();
    mail.sender = reply.u32();
    mail.senderName = reply.text();
    mail.text = reply.text();
    mail.time = reply.u32();
    mail.templete = reply.u16();
    mail.params.parseParamList(reply);
    // A zero here ends the letter: no lists of rewards follow it.
    if (reply.u16() == 0) return mail;
    readGifts(reply, RewardTempleteValue::Item, mail.rewards);
    readGifts(reply, RewardTempleteValue::General, mail.rewards);
    return mail;
}

sMailCell readReport(SerBuffer& reply)
{
    sMailCell report;
    report.uid = reply.u64();
    report.flags = reply.u8();
    // One bit tells the kinds of report apart, and content() and canBeatBack() read the other
    // flags and the value by that kind.
    report.type = report.flags & 0x10 ? sMailCell::LadderReport : sMailCell::RobReport;
    report.senderName = reply.text();
    report.sender = reply.u32();
    report.time = reply.u32();
    report.value = reply.u16();
    return report;
}

}

// ---- A letter.

bool sMailCell::canBeatBack() const
{
    // The ladder needs both upper bits: 0xd0 & 0xc0 gives 0xc0 and passes, while 0x50 gives 0x40
    // and does not. For a robbery the single bit 0x20 is enough.
    return type == LadderReport ? (flags & 0xc0) == 0xc0 : type == RobReport && flags & 0x20;
}

// The masks drop the bits that don't choose a text: ladder flags of 0xd3 give 0xd0, which is entry
// 208 of the file.
std::string sMailCell::content() const
{
    // The text of a report goes by its flags: who had come, and who has won.
    const uint16_t entry = type == LadderReport ? flags & 0xd0 : type == RobReport ? flags & 0xa0 : templete;
    const std::string name = plainText(senderName),
                      known = withTags(ZR_GameInfo::GetConfigValue("email_content.xml", entry, "des"));
    if (type == LadderReport) return fillIn(known, name, value);
    if (type == RobReport) {
        const auto* piece = ItemManager::getInstance()->getItemTempleteByID(value);
        return fillIn(known, name, piece ? piece->name : "");
    }
    // A letter has its own words if it names no template or the template has no text. A player's
    // own words go through plainText and get no values filled in; other letters have their places
    // filled from params.
    const bool hasOwnWords = templete == 0 || known.empty(), isByPlayer = type >= FriendRequest;
    const std::string words = hasOwnWords && isByPlayer
                                  ? plainText(text)
                                  : params.calculateNewRbfStrByOldRbfStr(hasOwnWords ? text : known);
    return type == Letter ? "<prop FFF4C34D-13>" + name + "/n<prop FFEFE3C8-12>" + words : words;
}

// ---- The mailbox.

ZR_MailData::ZR_MailData()
{
    on(message::letters, &ZR_MailData::sc_mail_info);
    on(message::olderLetters, &ZR_MailData::sc_mail_more);
    on(message::reports, &ZR_MailData::sc_hist_get_list);
    on(message::olderReports, &ZR_MailData::sc_hist_more);
    on(message::unread, &ZR_MailData::readUnread);
    on(message::newLetter, [this](SerBuffer& reply) {
        Table* table = find(reply.u8());
        const int unread = reply.u16();
        // Both numbers have been read by now. A message that is cut short or names an unknown
        // table changes nothing.
        if (table && reply.ok()) table->unread = unread;
    });
}

ZR_MailData::Table* ZR_MailData::find(int table)
{
    // The number may come straight from a reply, so it is checked before it becomes an index;
    // callers have to expect null.
    return table >= kmMailsSystem && table <= kmMailsRob ? &m_tables[index(table)] : nullptr;
}

const sMailCell* ZR_MailData::queryMail(kmMailsTable table, uint64_t uid) const
{
    const auto& mails = getMails(table);
    const auto found = std::ranges::find(mails, uid, &sMailCell::uid);
    return found == mails.end() ? nullptr : std::to_address(found);
}

bool ZR_MailData::hasOlder(kmMailsTable table) const
{
    // Before the first answer nothing is known of older letters, so the answer is no until then.
    return m_tables[index(table)].isKnown && !m_tables[index(table)].isWhole;
}

int ZR_MailData::unreadLetters() const
{
    // Reports of battles are left out of this sum.
    return queryMailUnRead(kmMailsSystem) + queryMailUnRead(kmMailsPerson) + queryMailUnRead(kmMailsUnion);
}

void ZR_MailData::insert(Table& table, std::vector<sMailCell> mails)
{
    for (auto& mail : mails) {
        // The oldest uid is kept apart from the list, so removing letters doesn't move the point
        // from which older ones are fetched.
        table.oldest = std::min(table.oldest, mail.uid);
        std::erase_if(table.mails, [&](auto& known) { return known.uid == mail.uid; });
        table.mails.push_back(std::move(mail));
    }
    // askForNew relies on this order: it takes the front as the newest.
    std::ranges::sort(table.mails, std::greater(), &sMailCell::uid);
}

void ZR_MailData::insertOlder(Table& table, std::vector<sMailCell> mails)
{
    // An empty answer is the sign that nothing older exists. The toast is left out for an empty
    // table, since sc_mail_info and sc_hist_get_list ask for older ones by themselves there.
    table.isWhole = mails.empty();
    if (table.isWhole && !table.mails.empty()) ZR_Message::toast("没有更多内容了");
    insert(table, std::move(mails));
}

void ZR_MailData::removeMail(kmMailsTable table, uint64_t uid)
{
    std::erase_if(m_tables[index(table)].mails, [uid](auto& mail) { return mail.uid == uid; });
}

// ---- Lists.

void ZR_MailData::cs_mail_unread_num() { Request(message::unread).send(); }

void ZR_MailData::askForNew(const Question& question, kmMailsTable table)
{
    // The first request for a table always goes out; later ones go out only while something is
    // unread. The newest uid held here goes with it, or 0 when the list is empty.
    const auto& known = m_tables[index(table)];
    if (known.isKnown && known.unread <= 0) return;
    ask(Request(question).u8(table).u64(known.mails.empty() ? 0 : known.mails.front().uid), patience);
}

void ZR_MailData::cs_mail_info(kmMailsTable table) { askForNew(message::letters, table); }
void ZR_MailData::cs_hist_get_list(kmMailsTable table) { askForNew(message::reports, table); }

void ZR_MailData::cs_mail_more(kmMailsTable table)
{
    ask(Request(message::olderLetters).u8(table).u64(m_tables[index(table)].oldest), patience);
}

void ZR_MailData::cs_hist_more(kmMailsTable table)
{
    // Here the uid goes before the table, the other way round than in cs_mail_more. Each message
    // has its own order.
    ask(Request(message::olderReports).u64(m_tables[index(table)].oldest).u8(table), patience);
}

void ZR_MailData::readUnread(SerBuffer& reply)
{
    // The counts come in the order of the tables. If fewer are told than there are tables, the
    // rest keep theirs.
    const auto told = reply.list(reply.u16(), &SerBuffer::u8);
    for (size_t i = 0; i < std::min(told.size(), m_tables.size()); ++i) m_tables[i].unread = told[i];
}

void ZR_MailData::sc_mail_info(SerBuffer& reply)
{
    if (!accepted(reply, "mail_quest_result.xml")) return;
    const auto which = kmMailsTable(reply.u8());
    Table* table = find(which);
    if (!table) return;
    // A 1 means starting over: letters, oldest uid and isWhole are all reset before the new ones
    // are put in.
    if (reply.u8() == 1) *table = {}; // the older ones can be fetched anew
    table->isKnown = true;
    insert(*table, reply.list(reply.u16(), readMail));
    readUnread(reply);
    // This can't go round in circles: sc_mail_more doesn't ask again, and an empty answer there
    // sets isWhole.
    if (table->mails.empty() && !table->isWhole) cs_mail_more(which); // nothing in the last weeks
}

void ZR_MailData::sc_mail_more(SerBuffer& reply)
{
    if (!accepted(reply, "mail_more_result.xml")) return;
    Table* table = find(reply.u8());
    if (!table) return;
    insertOlder(*table, reply.list(reply.u16(), readMail));
    readUnread(reply);
}

void ZR_MailData::sc_hist_get_list(SerBuffer& reply)
{
    const auto which = kmMailsTable(reply.u8());
    Table* table = find(which);
    if (!table) return;
    if (reply.u8()) *table = {};
    table->isKnown = true;
    insert(*table, reply.list(reply.u16(), readReport));
    // Replies about reports end with one count for this table alone, where those about letters
    // bring a list for several.
    table->unread = reply.u16();
    if (table->mails.empty() && !table->isWhole) cs_hist_more(which);
}

void ZR_MailData::sc_hist_more(SerBuffer& reply)
{
    Table* table = find(reply.u8());
    if (!table) return;
    insertOlder(*table, reply.list(reply.u16(), readReport));
    table->unread = reply.u16();
}

// ---- What can be done about a letter.

void ZR_MailData::cs_mail_draw_reward(kmMailsTable table, uint64_t uid)
{
    const sMailCell* mail = queryMail(table, uid);
    if (!mail) return;
    // The rewards are copied into the handler, because the letter itself is removed before they
    // are shown and may have gone even earlier.
    ask(Request(message::takeLetterReward).u64(uid), patience,
        [=, this, rewards = mail->rewards](SerBuffer& reply) {
            const int result = readResult(reply, {Done});
            if (result == Done || result == Gone || result == TakenBefore) removeMail(table, uid);
            if (result == Done) return showRewards(rewards);
            ZR_GameInfo::ShowWndTip("mail_rewardget_result.xml", uint16_t(result));
        });
}

// The player reads how it went, good or bad.
Heard ZR_MailData::settled(kmMailsTable table, uint64_t uid, std::string_view results)
{
    // The handler keeps just a view of the file name until the answer comes, so callers must pass
    // text that lasts, as the literals below do. With any result other than Done or Gone the
    // letter stays.
    return [=, this](SerBuffer& reply) {
        const int result = readResult(reply, {Done});
        ZR_GameInfo::ShowWndTip(results, uint16_t(result));
        if (result == Done || result == Gone) removeMail(table, uid);
    };
}

void ZR_MailData::cs_mail_agree_friend(kmMailsTable table, uint64_t uid)
{
    ask(Request(message::befriendByLetter).u64(uid), patience,
        settled(table, uid, "mail_agree_friend_result.xml"));
}

void ZR_MailData::cs_mail_delete(kmMailsTable table, uint64_t uid)
{
    ask(Request(message::deleteLetter).u64(uid).u8(table), patience,
        settled(table, uid, "mail_delete_result.xml"));
}

void ZR_MailData::cs_mail_new(std::string_view recipient, std::string_view text)
{
    constexpr uint32_t byName = 0;
    ask(Request(message::writeLetter).u32(byName).text(recipient).text(text), patience, [](SerBuffer& reply) {
        const int result = readResult(reply, {Done});
        ZR_GameInfo::ShowWndTipLite("mail_send_result.xml", uint16_t(result));
    });
}

// ---- Reports of battles.

void ZR_MailData::beatBack(const sMailCell& report)
{
    // A robbery hands over the piece twice, as its lower byte and whole: a value of 4660 (0x1234)
    // gives 52 (0x34) and 4660.
    const Lord foe{.uid = report.sender, .name = report.senderName};
    if (report.type == sMailCell::LadderReport)
        ZR_DataPVPManager::getInstance()->cs_pvp_fight(foe);
    else // the server knows the piece by its lower byte
        ZR_TreasureScrambleManager::getInstance()->cs_plunder_fight(
            {foe, uint8_t(report.value), report.value});
}

void ZR_MailData::cs_hist_replay(kmMailsTable table, uint64_t uid)
{
    std::string first, second;
    // If the report is no longer held, the names stay empty and the replay is still asked for.
    if (const sMailCell* report = queryMail(table, uid)) {
        first = ZR_RoleData::getInstance()->name;
        second = report->senderName;
        if (report->wasAttacked()) std::swap(first, second); // the fight is his who began it
    }
    ask(Request(message::reportReplay).u64(uid).u8(table), patience, [=, this](SerBuffer& reply) {
        // The second number is read only if the first is 1. After both, the reply stands where
        // playReplay goes on reading.
        const bool isRemembered = reply.u8() == 1 && reply.u16() != 0;
        if (!isRemembered) return ZR_Message::toast(getText(10000209));
        playReplay(reply, first, second, bound(this, [=, this] { cs_hist_replay(table, uid); }));
    });
}
