/*
 * Checks what the chat store keeps of each channel and in which order. A player's own words can
 * reach it twice, in the reply to his request and as the message that all hear, and must be kept
 * once. Messages are hand-built, and their text is name and time, so that heard() shows at a
 * glance which lines are there.
 */
#include "Upstairs.h"
#include "player/data/ZR_RoleData.h"
#include "social/chat/data/ZR_ChatDataManager.h"

class Chat : public StoreTest
{
protected:
    Chat()
    {
        buildStores();
        ZR_RoleData::getInstance()->name = "刘备";
        ZR_RoleData::getInstance()->uid = 1;
    }

    // Appends one line to a message and returns the same message, so it serves for single lines
    // and for a history. The uid is 1 for the player himself, as in the fixture, and 2 for others.
    static Request& write(Request& message, uint8_t channel, const std::string& name, uint64_t time)
    {
        const uint32_t uid = name == "刘备" ? 1 : 2;
        return message.u8(channel)
            .text(name)
            .text(name + std::to_string(time))
            .u8(0)
            .u64(time)
            .u32(uid)
            .u8(0);
    }
    static void say(uint8_t channel, const std::string& name, uint64_t time)
    {
        Request message(12603);
        hear(write(message, channel, name, time));
    }
    static std::string heard(ZR_ChatData::Channel channel)
    {
        std::string all;
        for (const auto& line : ZR_ChatDataManager::getInstance()->lines(channel)) all += line.text + ' ';
        return all;
    }
};

TEST_F(Chat, KeepsWhatThePlayerSaysOnce)
{
    auto* chat = ZR_ChatDataManager::getInstance();
    chat->cs_talk(ZR_ChatData::World, "诸位可好");
    chat->cs_talk(ZR_ChatData::World, "诸位安好");
    // Replies come in the order of the requests and carry no text: the refusal belongs to the
    // first line, and the next success keeps the second.
    hear(Request(12602).u8(3).u8(1)); // to the first
    EXPECT_EQ(heard(ZR_ChatData::World), "");
    hear(Request(12602).u8(1).u8(1));
    say(1, "刘备", 8); // the same, as the others hear it
    EXPECT_EQ(heard(ZR_ChatData::World), "诸位安好 ");

    chat->cs_talk(ZR_ChatData::Guild, "盟主万岁");
    // In the guild's channel the success alone adds nothing; the line appears when the server
    // sends it to all.
    hear(Request(12602).u8(1).u8(3));
    EXPECT_EQ(heard(ZR_ChatData::Guild), "");
    say(3, "刘备", 9);
    EXPECT_EQ(heard(ZR_ChatData::Guild), "刘备9 ");
}

TEST_F(Chat, OrdersTheHistoryAndForgetsTheOldest)
{
    say(1, "张飞", 20);
    Request history(12609);
    history.u8(1).u16(3);
    // The history comes newest first and includes the line of time 20, which is already there. It
    // must be sorted in and not doubled.
    for (const uint64_t time : {30, 20, 10}) write(history, 1, "张飞", time);
    ZR_ChatDataManager::getInstance()->cs_talk_recent_list(ZR_ChatData::World);
    hear(history);
    EXPECT_EQ(heard(ZR_ChatData::World), "张飞10 张飞20 张飞30 ");
    // Three lines and 48 more make 51, one above the limit of 50, so the one of time 10 goes.
    for (uint64_t time = 100; time < 148; ++time) say(1, "关羽", time);
    const auto& lines = ZR_ChatDataManager::getInstance()->lines(ZR_ChatData::World);
    EXPECT_EQ(lines.size(), 50u);
    EXPECT_EQ(lines.front().time, 20u);
    say(2, "关羽", 200); // there is no such channel
    // A line without a name is dropped too, so the last one is still that of time 147.
    say(1, "", 200);
    EXPECT_EQ(lines.back().time, 147u);
}
