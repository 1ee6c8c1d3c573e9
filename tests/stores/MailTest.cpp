/*
 * Feeds mailbox packets to ZR_MailData and checks the letters and fight reports it keeps and the
 * texts it makes of them. Letters come with packet 11402 and reports with 11502, each into the
 * table that the packet names. A request turns the wheel until its reply is heard, and a letter
 * goes only when the reply says so. The helpers use fixed uids, 7 for a letter and 3 for most
 * reports, and the later requests have to name the same ones.
 */
#include "Upstairs.h"
#include "player/data/ZR_RoleData.h"
#include "social/mail/data/ZR_MailData.h"

class Letters : public TablesTest
{
protected:
    Letters() { buildStores(); }

    static ZR_MailData& box() { return *ZR_MailData::getInstance(); }

    // Sent as two bytes of id and four of number, for items and generals alike.
    struct Gift {
        uint16_t id;
        uint32_t number;
    };
    // A table with one letter: what else comes for its text, and its gifts.
    static void receive(uint8_t type, std::string_view name, std::string_view text,
                        std::vector<Gift> items = {}, std::vector<Gift> generals = {})
    {
        Request reply(11402);
        reply.u8(1).u8(kmMailsPerson).u8(1).u16(1);
        reply.u64(7).u8(type).u32(2001).text(name).text(text).u32(0).u16(0).u16(0);
        // Says whether gifts follow. If so, both lists have to be written, each with its count,
        // even when one of them is empty; if not, neither is.
        reply.u16(!items.empty() || !generals.empty());
        if (!items.empty() || !generals.empty())
            for (const auto& gifts : {items, generals}) {
                reply.u16(uint16_t(gifts.size()));
                for (const auto& gift : gifts) reply.u16(gift.id).u32(gift.number);
            }
        hear(reply.u16(0));
    }

    // Reports sent with the same uid one after another must each be found at place 0, as the tests
    // read it after every packet. The zero after the table means that nothing is cleared.
    static void receiveReport(kmMailsTable table, uint64_t uid, uint8_t flags, uint16_t value)
    {
        hear(Request(11502)
                 .u8(table)
                 .u8(0)
                 .u16(1)
                 .u64(uid)
                 .u8(flags)
                 .text("张三")
                 .u32(9)
                 .u32(0)
                 .u16(value)
                 .u16(0));
    }
};

TEST_F(Letters, FillTheirTextsWithWhatComesAlong)
{
    // The count takes two bytes, the high one first, and then each value follows its type. For
    // instance 241 with 0x80 is a signed byte, -128, while 242 with two 0xff is unsigned, 65535.
    // Any byte but zero is true for 245, and 246 has a length of two bytes before its characters.
    const std::vector<uint8_t> values{0,   9,                                                      // so many
                                      241, 0x80,                                                   //
                                      242, 0xff, 0xff,                                             //
                                      243, 0xff, 0xff, 0xff, 0xff,                                 //
                                      244, 0xff, 0xff, 0xff, 0xff, 0xff, 0xff, 0xff, 0xff, 245, 2, //
                                      246, 0,    3,    'a',  '<',  'b',                            //
                                      240, 1, // a type of two bytes, without a value
                                      255,    // nor has this one
                                      246, 0,    0};
    Request message(1);
    for (const uint8_t byte : values) message.u8(byte);
    SerBuffer reply(message.frame());
    ParamListParser list;
    list.parseParamList(reply);
    EXPECT_TRUE(reply.ok());
    // Nothing may be left over: a type without a value that took a byte too many would shift all
    // that follow.
    EXPECT_FALSE(reply.hasMore());

    // What stands between the brackets is read as far as it is a number: nothing or x gives 0, and
    // " 1" and "1)b" give 1. An index outside the list leaves an empty place, a mark that isn't
    // closed stays as written, and < is replaced so that a value can't open a tag.
    const struct {
        const char *text, *filled;
    } cases[] = {{"@(0)@ @(1)@ @(2)@ @(3)@ @(4)@", "-128 65535 -1 -1 true"},
                 {"@(5)@|@(6)@|@(7)@|@(8)@|@(9)@|@(-1)@", "a〈b|||||"},
                 {"@()@ @(x)@ @( 1)@ @(1)b)@", "-128 -128 65535 65535"},
                 {"<prop FF>@(1", "<prop FF>@(1"},
                 {"@(99999999999999999999)@关羽", "关羽"}};
    for (const auto& [text, filled] : cases) EXPECT_EQ(list.calculateNewRbfStrByOldRbfStr(text), filled);
    // With no values at all the marks stay.
    EXPECT_EQ(ParamListParser().calculateNewRbfStrByOldRbfStr("@(0)@"), "@(0)@");
}

TEST_F(Letters, KeepARewardUntilTheServerHasGivenIt)
{
    receive(sMailCell::Reward, "", "", {{612, 3}, {601, 2}, {612, 9}}, {{4, 1}});
    // Items come before generals and are sorted by id. Of the two entries for 612 the first
    // counts, so the number is 3 and neither 9 nor 12.
    EXPECT_EQ(box().getMails(kmMailsPerson).at(0).rewards,
              (std::vector<RewardTempleteValue>{{1, 601, 2}, {1, 612, 3}, {2, 4, 1}}));
    box().cs_mail_draw_reward(kmMailsPerson, 7);
    // The reply names no letter. The store has to know from the request that it was 7.
    hear(Request(11407).u8(4));
    EXPECT_EQ(box().getMails(kmMailsPerson).size(), 1u);
    upstairs::asked.clear();
    box().cs_mail_draw_reward(kmMailsPerson, 7);
    // Only this code takes the letter away and shows its three rewards.
    hear(Request(11407).u8(1));
    EXPECT_EQ(upstairs::asked, std::vector<std::string>{"showRewards 3"});
    EXPECT_TRUE(box().getMails(kmMailsPerson).empty());
}

TEST_F(Letters, GoWhenTheServerNoLongerHasThem)
{
    // The three replies agree in two codes: 0 keeps the letter so that the player can try again,
    // and 2 takes it away although nothing was given or done.
    const std::pair<int, void (ZR_MailData::*)(kmMailsTable, uint64_t)> deeds[] = {
        {11407, &ZR_MailData::cs_mail_draw_reward},
        {11409, &ZR_MailData::cs_mail_delete},
        {11441, &ZR_MailData::cs_mail_agree_friend}};
    for (const auto& [answer, deed] : deeds) {
        receive(sMailCell::Reward, "", "", {{612, 3}});
        (box().*deed)(kmMailsPerson, 7);
        hear(Request(answer).u8(0)); // busy
        EXPECT_EQ(box().getMails(kmMailsPerson).size(), 1u) << answer;
        (box().*deed)(kmMailsPerson, 7);
        hear(Request(answer).u8(2));
        EXPECT_TRUE(box().getMails(kmMailsPerson).empty()) << answer;
    }
}

TEST_F(Letters, OlderOnesAreReachedWhenTheNewerAreGone)
{
    receive(sMailCell::Notice, "", "");
    box().cs_mail_delete(kmMailsPerson, 7);
    hear(Request(11409).u8(1));
    EXPECT_TRUE(box().hasOlder(kmMailsPerson));
    // The box is empty here, so there is no letter to count back from, and the question must go
    // out all the same.
    box().cs_mail_more(kmMailsPerson);
    EXPECT_TRUE(upstairs::isWheelTurning());
    hear(Request(11431).u8(1).u8(kmMailsPerson).u16(0).u16(0));
    EXPECT_FALSE(box().hasOlder(kmMailsPerson)) << "there were none";
}

TEST_F(Letters, OlderOnesCanBeFetchedAgainWhenTheServerHasClearedTheBox)
{
    // Like receiveReport, but with several reports and a choice of whether the table is cleared
    // first.
    const auto box3 = [](uint8_t clears, std::vector<uint64_t> uids) {
        Request reply(11502);
        reply.u8(kmMailsPvp).u8(clears).u16(uint16_t(uids.size()));
        for (const uint64_t uid : uids) reply.u64(uid).u8(0x10).text("张三").u32(9).u32(0).u16(5);
        hear(reply.u16(0));
    };
    box3(0, {7});
    box().cs_hist_more(kmMailsPvp);
    // An empty reply means that there is nothing older, and the store remembers it.
    hear(Request(11511).u8(kmMailsPvp).u16(0).u16(0));
    EXPECT_FALSE(box().hasOlder(kmMailsPvp));
    box3(1, {99, 98});
    // The clearing has to undo what was remembered, or the reports that went with it could no
    // longer be reached.
    EXPECT_TRUE(box().hasOlder(kmMailsPvp));
}

TEST_F(Letters, ShowWhatOtherLordsWriteAsItIs)
{
    const std::string trick = "<prop ffffffff-9999>哈/n哈";
    receive(sMailCell::Letter, trick, trick);
    const std::string shown = box().getMails(kmMailsPerson).at(0).content();
    EXPECT_EQ(shown.find("<prop ffffffff"), shown.npos);
    // Both < and / are replaced by their wide forms. The > may stay, since without its beginning
    // it closes nothing.
    EXPECT_NE(shown.find("〈prop ffffffff-9999>哈／n哈"), shown.npos);
    receive(sMailCell::Notice, "", trick);
    EXPECT_EQ(box().getMails(kmMailsPerson).at(0).content(), trick) << "the realm writes in colours";
}

TEST_F(Letters, FallBackOnTheirOwnWordsWhereTheTablesLackTheText)
{
    sMailCell letter;
    letter.type = sMailCell::Notice;
    letter.text = "合服补偿";
    // An id that the tables don't have.
    letter.templete = 60000;
    EXPECT_EQ(letter.content(), "合服补偿");
}

TEST_F(Letters, AreAskedForOnceAndThenOnlyWhenThereAreNew)
{
    // The turning wheel shows that a request has gone out.
    const auto asks = [] {
        box().cs_hist_get_list(kmMailsPvp);
        return upstairs::isWheelTurning();
    };
    EXPECT_TRUE(asks());
    receiveReport(kmMailsPvp, 3, 0x10, 5);
    EXPECT_FALSE(asks());
    // Announces new reports, which makes the list worth asking for again.
    hear(Request(11531).u8(kmMailsPvp).u16(1));
    EXPECT_TRUE(asks());
}

TEST_F(Letters, ReportsAreWatchedAgainAndBeatenBack)
{
    // In the first table 0xd1 has both 0x80 and 0x40, while 0x90 lacks the one and 0x50 the other.
    // In the second table 0x20 is enough.
    const struct {
        kmMailsTable table;
        uint8_t flags;
        bool canBeatBack;
    } cases[] = {{kmMailsPvp, 0xd1, true},
                 {kmMailsPvp, 0x90, false},
                 {kmMailsPvp, 0x50, false},
                 {kmMailsRob, 0x20, true},
                 {kmMailsRob, 0x00, false}};
    for (const auto& [table, flags, canBeatBack] : cases) {
        receiveReport(table, 3, flags, 0x0105);
        EXPECT_EQ(box().getMails(table).at(0).canBeatBack(), canBeatBack) << int(flags);
    }
    for (int flags = 0; flags < 256; ++flags) { // of which not all bits have a meaning
        receiveReport(kmMailsPvp, 3, uint8_t(flags), 5);
        const std::string words = box().getMails(kmMailsPvp).at(0).content();
        EXPECT_NE(words.find("张三"), words.npos) << flags;
    }

    upstairs::asked.clear();
    // None of the three may start a replay. The message comes for two of them.
    for (const auto& useless : {Request(11521).u8(1).u16(0),                        // nobody remembers it
                                Request(11521).u8(1).u16(1).u8(1),                  // cut short
                                Request(11521).u8(1).u16(1).u16(0).u16(0).u8(0)}) { // nobody fought
        box().cs_hist_replay(kmMailsPvp, 3);
        hear(useless);
    }
    EXPECT_EQ(upstairs::asked, std::vector<std::string>(2, "toast 这场战斗已经无法回放。"));

    // A record is told from the side of him who attacked.
    ZR_RoleData::getInstance()->name = "刘备";
    // The same record is played both times. The flags differ in 0x80 alone, which puts the other
    // lord first and turns the victory into a defeat.
    for (const auto& [flags, names] :
         {std::pair(0x90, "张三, 刘备: defeat"), {0x10, "刘备, 张三: victory"}}) {
        receiveReport(kmMailsPvp, 3, uint8_t(flags), 5);
        box().cs_hist_replay(kmMailsPvp, 3);
        hear(Request(11521).u8(1).u16(1).u16(1).u64(7).u16(4).u8(1).u32(9).u32(9).u32(0).u8(0).u16(0).u8(1));
        EXPECT_EQ(upstairs::asked.back(), std::string("playReplay ") + names);
    }
}
