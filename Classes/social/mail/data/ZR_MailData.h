#pragma once

#include "social/mail/data/ParamListParser.h"

#include "core/RewardTempleteValue.h"
#include "core/Store.h"

#include <array>

// Where the server keeps a lord's letters, and the reports of his battles.
enum kmMailsTable { kmMailsSystem = 1, kmMailsPerson, kmMailsUnion, kmMailsPvp, kmMailsRob };

// A letter, or the report of a battle that somebody has fought with the lord.
struct sMailCell {
    enum Type {
        Notice = 1,
        Reward,
        FriendRequest,
        FriendRequest2,
        Letter,
        UnsignedLetter,
        LadderReport,
        RobReport
    };

    uint64_t uid = 0; // the newest has the highest
    int type = 0;
    uint32_t sender = 0; // or the foe
    std::string senderName;
    std::string text; // unless it is one of the game's own
    uint32_t time = 0;
    uint16_t templete = 0; // of email_content.xml
    ParamListParser params;
    std::vector<RewardTempleteValue> rewards;

    // Of a report.
    uint8_t flags = 0;
    uint16_t value = 0; // the rank, or the piece that was fought for
    // By the sender; otherwise the lord went himself.
    bool wasAttacked() const { return flags & 0x80; }
    bool canBeatBack() const;

    std::string content() const; // for a RichBox
};

// The mailbox.
class ZR_MailData : public Store<ZR_MailData>
{
public:
    ZR_MailData();

    const std::vector<sMailCell>& getMails(kmMailsTable table) const { return m_tables[index(table)].mails; }
    int queryMailUnRead(kmMailsTable table) const { return m_tables[index(table)].unread; }
    int unreadLetters() const;               // all but the reports of battles
    bool hasOlder(kmMailsTable table) const; // as far as is known

    void cs_mail_unread_num();
    // What is new in a table, if anything is; and what is older than all that is known.
    void cs_mail_info(kmMailsTable table);
    void cs_hist_get_list(kmMailsTable table);
    void cs_mail_more(kmMailsTable table);
    void cs_hist_more(kmMailsTable table);

    void cs_mail_draw_reward(kmMailsTable table, uint64_t uid);
    void cs_mail_agree_friend(kmMailsTable table, uint64_t uid);
    void cs_mail_delete(kmMailsTable table, uint64_t uid);
    void cs_mail_new(std::string_view recipient, std::string_view text, std::function<void()> said = {});
    void cs_hist_replay(kmMailsTable table, uint64_t uid);
    void beatBack(const sMailCell& report);

private:
    struct Table {
        std::vector<sMailCell> mails;
        int unread = 0;
        bool isKnown = false, isWhole = false;
        uint64_t oldest = INT64_MAX; // that was ever told, though he may have thrown it away
    };
    static size_t index(int table) { return size_t(table) - 1; }
    Table* find(int table); // null for one that there isn't
    const sMailCell* queryMail(kmMailsTable table, uint64_t uid) const;
    void askForNew(const Question& question, kmMailsTable table);
    static void insert(Table& table, std::vector<sMailCell> mails);
    static void insertOlder(Table& table, std::vector<sMailCell> mails);
    void removeMail(kmMailsTable table, uint64_t uid);
    Heard settled(kmMailsTable table, uint64_t uid, std::string_view results);

    void readUnread(SerBuffer& reply);
    void sc_mail_info(SerBuffer& reply);
    void sc_mail_more(SerBuffer& reply);
    void sc_hist_get_list(SerBuffer& reply);
    void sc_hist_more(SerBuffer& reply);

    std::array<Table, kmMailsRob> m_tables;
};
