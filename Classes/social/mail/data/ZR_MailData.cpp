#include "social/mail/data/ZR_MailData.h"

#include "battle/data/Replay.h"
#include "contests/data/ZR_DataPVPManager.h"
#include "contests/data/ZR_TreasureScrambleManager.h"
#include "items/data/ItemManager.h"
#include "player/data/ZR_RoleData.h"

#include "core/text/RichText.h"
#include "core/text/Text.h"
#include "core/text/ZR_GameInfo.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

namespace {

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
    sMailCell mail;
    mail.uid = reply.u64();
    mail.type = reply.u8();
    mail.sender = reply.u32();
    mail.senderName = reply.text();
    mail.text = reply.text();
    mail.time = reply.u32();
    mail.templete = reply.u16();
    mail.params.parseParamList(reply);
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
    return type == LadderReport ? (flags & 0xc0) == 0xc0 : type == RobReport && flags & 0x20;
}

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
    const bool hasOwnWords = templete == 0 || known.empty(), isByPlayer = type >= FriendRequest;
    const std::string words = hasOwnWords && isByPlayer
                                  ? plainText(text)
                                  : params.calculateNewRbfStrByOldRbfStr(hasOwnWords ? text : known);
    return type == Letter ? "<prop FFF4C34D-13>" + name + "/n<prop FFEFE3C8-12>" + words : words;
}

// ---- The mailbox.

ZR_MailData::ZR_MailData()
{
    on(11402, &ZR_MailData::sc_mail_info);
    on(11431, &ZR_MailData::sc_mail_more);
    on(11502, &ZR_MailData::sc_hist_get_list);
    on(11511, &ZR_MailData::sc_hist_more);
    on(11421, &ZR_MailData::readUnread);
    on(11531, &ZR_MailData::sc_mail_unread);

    on(11407, &ZR_MailData::sc_mail_draw_reward);
    for (const auto& [id, results] :
         {std::pair(11409, "mail_delete_result.xml"), {11441, "mail_agree_friend_result.xml"}})
        on(id, [this, results](SerBuffer& reply) {
            const uint8_t result = reply.u8();
            ZR_Message::removeWait();
            ZR_GameInfo::ShowWndTip(results, result);
            if (result == Done || result == Gone) removeMail(m_pending);
        });
    on(11411, [](SerBuffer& reply) {
        ZR_Message::removeWait();
        ZR_GameInfo::ShowWndTipLite("mail_send_result.xml", reply.u8());
    });
    on(11521, &ZR_MailData::sc_hist_replay);
}

ZR_MailData::Table* ZR_MailData::find(int table)
{
    return table >= kmMailsSystem && table <= kmMailsRob ? &m_tables[index(table)] : nullptr;
}

const sMailCell* ZR_MailData::queryMail(Place place) const
{
    if (!place.table) return nullptr;
    const auto& mails = m_tables[index(place.table)].mails;
    const auto found = std::ranges::find(mails, place.uid, &sMailCell::uid);
    return found == mails.end() ? nullptr : std::to_address(found);
}

int ZR_MailData::unreadLetters() const
{
    return queryMailUnRead(kmMailsSystem) + queryMailUnRead(kmMailsPerson) + queryMailUnRead(kmMailsUnion);
}

void ZR_MailData::insert(Table& table, std::vector<sMailCell> mails)
{
    for (auto& mail : mails) {
        std::erase_if(table.mails, [&](auto& known) { return known.uid == mail.uid; });
        table.mails.push_back(std::move(mail));
    }
    std::ranges::sort(table.mails, std::greater(), &sMailCell::uid);
}

void ZR_MailData::insertOlder(Table& table, std::vector<sMailCell> mails)
{
    if (mails.empty()) ZR_Message::toast("没有更多内容了");
    insert(table, std::move(mails));
}

void ZR_MailData::removeMail(Place place)
{
    if (Table* table = find(place.table))
        std::erase_if(table->mails, [&](auto& mail) { return mail.uid == place.uid; });
}

// ---- Lists.

void ZR_MailData::cs_mail_unread_num() { Request(11420).send(); }

void ZR_MailData::askForNew(uint16_t request, kmMailsTable table)
{
    const auto& [mails, unread, isKnown] = m_tables[index(table)];
    if (isKnown && unread <= 0) return;
    Request(request).u8(table).u64(mails.empty() ? 0 : mails.front().uid).sendAndWait(60);
}

void ZR_MailData::cs_mail_more(kmMailsTable table)
{
    if (const auto& mails = getMails(table); !mails.empty())
        Request(11430).u8(table).u64(mails.back().uid).sendAndWait(60);
}

void ZR_MailData::cs_hist_more(kmMailsTable table)
{
    if (const auto& reports = getMails(table); !reports.empty())
        Request(11510).u64(reports.back().uid).u8(table).sendAndWait(60);
}

void ZR_MailData::readUnread(SerBuffer& reply)
{
    const auto told = reply.list(reply.u16(), &SerBuffer::u8);
    for (size_t i = 0; i < std::min(told.size(), m_tables.size()); ++i) m_tables[i].unread = told[i];
}

void ZR_MailData::sc_mail_unread(SerBuffer& reply)
{
    ZR_Message::removeWait(); // this may be all that comes of a question
    Table* table = find(reply.u8());
    const int unread = reply.u16();
    if (table && reply.ok()) table->unread = unread;
}

void ZR_MailData::sc_mail_info(SerBuffer& reply)
{
    if (!accepted(reply, "mail_quest_result.xml")) return;
    Table* table = find(reply.u8());
    if (!table) return;
    table->isKnown = true;
    if (reply.u8() == 1) table->mails.clear();
    insert(*table, reply.list(reply.u16(), readMail));
    readUnread(reply);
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
    ZR_Message::removeWait();
    Table* table = find(reply.u8());
    if (!table) return;
    table->isKnown = true;
    if (reply.u8()) table->mails.clear();
    insert(*table, reply.list(reply.u16(), readReport));
    table->unread = reply.u16();
}

void ZR_MailData::sc_hist_more(SerBuffer& reply)
{
    ZR_Message::removeWait();
    Table* table = find(reply.u8());
    if (!table) return;
    insertOlder(*table, reply.list(reply.u16(), readReport));
    table->unread = reply.u16();
}

// ---- What can be done about a letter.

void ZR_MailData::cs_mail_draw_reward(kmMailsTable table, uint64_t uid)
{
    m_pending = {table, uid};
    Request(11406).u64(uid).sendAndWait(60);
}

void ZR_MailData::cs_mail_agree_friend(kmMailsTable table, uint64_t uid)
{
    m_pending = {table, uid};
    Request(11440).u64(uid).sendAndWait(60);
}

void ZR_MailData::cs_mail_delete(kmMailsTable table, uint64_t uid)
{
    m_pending = {table, uid};
    Request(11408).u64(uid).u8(table).sendAndWait(60);
}

void ZR_MailData::cs_mail_new(std::string_view recipient, std::string_view text)
{
    Request(11410).u32(0).text(recipient).text(text).sendAndWait(60); // the name alone says to whom
}

void ZR_MailData::sc_mail_draw_reward(SerBuffer& reply)
{
    ZR_Message::removeWait();
    const int result = reply.u8();
    const sMailCell* mail = queryMail(m_pending);
    const auto rewards = mail ? mail->rewards : std::vector<RewardTempleteValue>();
    if (result == Done || result == Gone || result == TakenBefore) removeMail(m_pending);
    if (result == Done) return showRewards(rewards);
    ZR_GameInfo::ShowWndTip("mail_rewardget_result.xml", uint16_t(result));
}

// ---- Reports of battles.

void ZR_MailData::beatBack(const sMailCell& report)
{
    const Lord foe{.uid = report.sender, .name = report.senderName};
    if (report.type == sMailCell::LadderReport)
        ZR_DataPVPManager::getInstance()->cs_pvp_fight(foe);
    else // the server knows the piece by its lower byte
        ZR_TreasureScrambleManager::getInstance()->cs_plunder_fight(
            {foe, uint8_t(report.value), report.value});
}

void ZR_MailData::cs_hist_replay(kmMailsTable table, uint64_t uid)
{
    m_replay = {table, uid};
    Request(11520).u64(uid).u8(table).sendAndWait(60);
}

void ZR_MailData::sc_hist_replay(SerBuffer& reply)
{
    ZR_Message::removeWait();
    const bool isRemembered = reply.u8() == 1 && reply.u16() != 0;
    if (!isRemembered) return ZR_Message::toast(getText(10000209));
    std::string ownName, otherName;
    if (const sMailCell* report = queryMail(m_replay)) {
        ownName = ZR_RoleData::getInstance()->name;
        otherName = report->senderName;
        if (report->wasAttacked()) std::swap(ownName, otherName); // the fight is his who began it
    }
    playReplay(reply, ownName, otherName, [replay = m_replay] {
        getInstance()->cs_hist_replay(kmMailsTable(replay.table), replay.uid);
    });
}
