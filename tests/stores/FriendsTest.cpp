/*
 * Checks the friend list and the chat history, which has to outlive logging out and even the death
 * of the process. The tests play the server: 11702 brings the list, 11711 brings messages, and
 * other replies answer the cs_ calls made just before them. The manager changes friends and passes
 * words to ZR_LocalChatData, which keeps one XML file for each role. Many tests destroy the stores
 * and log in again, so that what they find can only come from that file.
 */
#include "Upstairs.h"
#include "core/Store.h"
#include "core/net/SocketClient.h"
#include "core/net/SocketHeartBit.h"
#include "engine/Log.h"
#include "engine/Scheduler.h"
#include "social/friends/data/ZR_FriendManager.h"

#include "engine/files/Files.h"

#include <csignal>
#include <filesystem>
#include <sys/wait.h>

using quillmore::subUTF8;
using quillmore::ZR_ChatMsg;
using quillmore::ZR_LocalChatData;
using upstairs::asked;

// Writes what is public about a lord. A friend list has one more byte after each lord, which the
// callers add themselves.
static Request& lord(Request& message, uint32_t id, bool online = false, uint64_t standing = 0)
{
    return message.u32(id)
        .text("友" + std::to_string(id))
        .u8(1)
        .u8(1)
        .u8(3)
        .u64(standing)
        .u32(1000)
        .u8(online);
}

static Request friendList(std::initializer_list<uint32_t> ids)
{
    Request reply(11702);
    reply.u16(uint16_t(ids.size()));
    for (const uint32_t id : ids) lord(reply, id).u8(1);
    return reply;
}

// A message as the server tells it. Type 1 is a word from a friend, 2 a request for friendship, 3
// a new friendship, 4 a refusal and 5 a gift of energy.
struct Sent {
    int type;
    uint64_t id;
    uint32_t from;
    const char* text = "";
};
static Request words(std::initializer_list<Sent> all)
{
    Request reply(11711);
    reply.u16(uint16_t(all.size()));
    // The time is made from the id, so that a test can choose it: id 502 was said at 502.
    for (const Sent& each : all)
        reply.u8(uint8_t(each.type))
            .u64(each.id)
            .u32(uint32_t(each.id % 1000))
            .u32(each.from)
            .text("友")
            .text(each.text);
    return reply;
}

// Lord 7, whose friends are 21 and 22.
class FriendsStore : public StoreTest
{
protected:
    FriendsStore()
    {
        // The times in StandInOrder are counted back from this clock.
        hear(Request(10014).u32(200000));
        logIn();
    }

    static void logIn(uint32_t role = 7)
    {
        // New stores have to read the history from its file. The manager must exist before 10102
        // arrives, or it wouldn't hear which role has logged in.
        destroyStores();
        ZR_FriendManager::getInstance();
        hear(Request(10102).u32(role).text("刘玄德"));
        hear(friendList({21, 22}));
        asked.clear();
    }
    // Asked for anew each time, since logIn replaces the stores and a kept reference would outlive
    // its object.
    static ZR_FriendManager& friends() { return *ZR_FriendManager::getInstance(); }
    static ZR_LocalChatData& history() { return *ZR_LocalChatData::getInstance(); }
    static std::string said(uint32_t key)
    {
        std::string all;
        for (const auto& message : history().get_user_chat_data(key)) all += message.text + '/';
        return all;
    }
    std::string file(int role = 7) const
    {
        // The role is part of the name, which keeps the words of two roles on one device apart.
        return folder.path("com_fenwire_wnb_quillmore_save_chat_" + std::to_string(role) + "_friend.bb");
    }
};

TEST_F(FriendsStore, KeepEachWordOverLogOutAnotherRoleAndTheProcessItself)
{
    hear(words({{1, 100, 21, "\"<a> & 'b'\""}, {2, 101, 30}}));
    // All five special characters of XML have to be escaped. The request comes from a stranger, so
    // it is kept under 10086 with the notices, with a text of its own in place of the empty one.
    EXPECT_EQ(files::read(file()), R"(<?xml version="1.0" encoding="UTF-8"?>
<Chat_msgs>
	<Chat_id id="21">
          <Chat_content msg_id="100" user_id="21" user_name="友" user_msg="&quot;&lt;a&gt; &amp; &apos;b&apos;&quot;" is_read="0" msg_type="1" />
	</Chat_id>
	<Chat_id id="10086">
          <Chat_content msg_id="101" user_id="30" user_name="友" user_msg="请求加好友." is_read="0" msg_type="2" />
	</Chat_id>
</Chat_msgs>
)");
    logIn(8);
    EXPECT_EQ(said(21), "");
    hear(words({{1, 5, 22, "for 8"}}));

    logIn(7);
    EXPECT_EQ(said(21), "\"<a> & 'b'\"/");
    EXPECT_EQ(said(22), "");
    // The file has no time in it, so a word that was read back has 0.
    EXPECT_EQ(history().get_user_chat_data(21)[0].time, 0u);

    // The child has a copy of the stores and dies by SIGKILL, which lets no destructor or handler
    // run. Its words reach the parent only if they were written to the file as soon as they were
    // heard or confirmed.
    const pid_t game = fork();
    if (game == 0) {
        hear(words({{1, UINT64_MAX, 21, "last words"}}));
        friends().cs_friend_send_msg(21, "mine");
        hear(Request(11714).u8(1));
        kill(getpid(), SIGKILL);
    }
    waitpid(game, nullptr, 0);
    logIn(7);
    EXPECT_EQ(said(21), "\"<a> & 'b'\"/last words/mine/");
    // A known id replaces its word where it stands, so "told again" comes before "mine". The
    // largest id also shows that all 64 bits survive the file.
    hear(words({{1, UINT64_MAX, 21, "told again"}}));
    EXPECT_EQ(said(21), "\"<a> & 'b'\"/told again/mine/");
}

TEST_F(FriendsStore, AreHeardBeforeTheLordIsKnownAndStrangersLeaveOnlyAfterTheWholeList)
{
    hear(words({{1, 100, 21, "old"}, {1, 101, 22, "old"}}));
    destroyStores();
    ZR_FriendManager::getInstance();
    // Without a role there is no file name yet, so the word waits in memory. Once the role is
    // known it is added after the old ones and saved.
    hear(words({{1, 102, 21, "early"}}));
    EXPECT_EQ(files::read(file())->find("early"), std::string::npos);
    hear(Request(10102).u32(7));
    EXPECT_NE(files::read(file())->find("early"), std::string::npos);
    EXPECT_EQ(said(21), "old/early/");

    // It promises two friends and holds one. That 22 is missing proves nothing here, so his words
    // stay; the whole list below, without him, removes them.
    Request cut(11702);
    lord(cut.u16(2), 21).u8(1);
    hear(cut);
    EXPECT_EQ(said(22), "old/");
    hear(friendList({21}));
    EXPECT_EQ(said(21) + said(22), "old/early/");
}

TEST_F(FriendsStore, MayHaveAHistoryThatNobodyCanRead)
{
    for (const char* broken : {"", "<Chat_msgs></Chat_msgs>", "<Chat_msgs><Chat_id id=\"21\""}) {
        destroyStores();
        files::write(file(), broken);
        logIn();
        EXPECT_FALSE(files::exists(file())) << broken;
    }
    // Each unreadable file is moved aside under this name, and a later one takes the place of an
    // earlier one.
    EXPECT_EQ(files::read(file() + ".broken"), "<Chat_msgs><Chat_id id=\"21\"") << "somebody may mend it";
}

// Whether the disk does what it is asked.
static bool keepsWords = true;
// Having the name and C linkage of the system's function, it is called in its place by the code in
// this program, and so can pretend that the disk fails.
extern "C" int fsync(int) { return keepsWords ? 0 : -1; }

TEST_F(FriendsStore, AreSafeOnTheDiskBeforeTheServerForgetsTheirWords)
{
    keepsWords = false;
    hear(words({{1, 100, 21, "unsafe"}}));
    EXPECT_FALSE(history().flush_all_chat_msgs()) << "so the server isn't told to forget it";
    // The switch is shared by the whole program, so it has to be on again for the tests that
    // follow. The word that failed before is still there to be written.
    keepsWords = true;
    EXPECT_TRUE(history().flush_all_chat_msgs());

    std::filesystem::remove(file());
    // A directory with something in it now stands where the file belongs, so the file can't be
    // written or moved there.
    std::filesystem::create_directories(file() + "/blocked");
    hear(words({{1, 101, 21, "unsafe"}}));
    EXPECT_FALSE(history().flush_all_chat_msgs());
}

TEST_F(FriendsStore, LeaveNoPrivateWordInTheLog)
{
    std::string log;
    listenToLog([&log](LogLevel, std::string_view line) { log += line; });
    hear(words({{1, 100, 21, "secret"}}));
    friends().cs_friend_send_msg(21, "secret");
    hear(Request(11714).u8(1));
    friends().cs_friend_delete(21);
    hear(Request(11710).u8(1));
    // The listener holds a reference to the local string and must be gone before that is.
    listenToLog({});
    // An empty log would pass the next check without proving anything.
    EXPECT_NE(log, "");
    EXPECT_EQ(log.find("secret"), std::string::npos);
    EXPECT_EQ(said(21), "");
    EXPECT_EQ(files::read(file())->find("secret"), std::string::npos);
}

TEST_F(FriendsStore, LoseOnlyTheWordThatNobodyAnswers)
{
    scheduler::holdTime();
    friends().cs_friend_send_msg(21, "lost");
    scheduler::step(61);
    // The answer to this heartbeat overtakes the one to "lost", and as answers keep their order,
    // "lost" will get none. If it stayed in the queue, the next success would be taken for it and
    // each later word would be off by one.
    SocketClient::getInstance()->heartBit().cs_account_heart();
    hear(Request(10014).u32(1700000000)); // the server answers in order
    for (const char* word : {"one", "two"}) {
        friends().cs_friend_send_msg(21, word);
        hear(Request(11714).u8(1));
    }
    EXPECT_EQ(said(21), "one/two/");
}

TEST_F(FriendsStore, AnswerWhatWasSaidBeforeThoughTheirClockIsLate)
{
    hear(Request(10014).u32(500));
    hear(words({{1, 502, 21, "question"}}));
    friends().cs_friend_send_msg(21, "answer");
    hear(Request(11714).u8(1));
    // The answer was said at about 500 by our clock, before the question's 502. It must still
    // stand between the question and the thanks, so the order can't come from the times alone.
    hear(words({{1, 504, 21, "thanks"}}));
    EXPECT_EQ(said(21), "question/answer/thanks/");
}

TEST_F(FriendsStore, SayOnlySoMuch)
{
    // Friends keep 21 words and the notices 11, and the oldest go first. Words with id 0 aren't
    // taken for repetitions of each other, or 22 would have only one.
    for (uint64_t id = 1; id <= 22; ++id) hear(words({{1, id, 21, "x"}, {2, id, 30}, {1, 0, 22, "x"}}));
    EXPECT_EQ(history().get_user_chat_data(21).size(), 21u);
    EXPECT_EQ(history().get_user_chat_data(21)[0].id, 2u);
    EXPECT_EQ(history().get_user_chat_data(22).size(), 21u);
    EXPECT_EQ(history().get_user_chat_data(ZR_LocalChatData::notices).size(), 11u);
    // A friend counts once however many words he left, but each notice counts by itself: 1 + 1 +
    // 11 = 13.
    EXPECT_EQ(history().get_unread_msg_number(), 13);
    history().setRead(21);
    EXPECT_EQ(history().get_unread_msg_number(), 12);

    EXPECT_EQ(subUTF8("abcdef", 0, 4), "abcd...");
    EXPECT_EQ(subUTF8("abc", 0, 3), "abc...");
    EXPECT_EQ(subUTF8("ab", 0, 3), "ab");
    // The length is in characters, not bytes: these two take six bytes.
    EXPECT_EQ(subUTF8("天下三分", 0, 2), "天下");
    EXPECT_EQ(subUTF8("天下三分", 3, 2), "");
}

TEST_F(FriendsStore, ComeAndGo)
{
    hear(words({{2, 1, 30}, {2, 2, 31}, {3, 3, 21}, {3, 4, 40}, {4, 5, 50}}));
    EXPECT_EQ(friends().friends().size(), 3u) << "21 was one already";
    EXPECT_EQ(said(40), "hi,我们已经是好友，快来和我一起聊天吧/");

    friends().cs_friend_handle_apply(30, ZR_FriendManager::Refuse);
    hear(Request(11708).u8(1));
    EXPECT_EQ(asked.back(), "toast 拒绝对方为好友");
    EXPECT_FALSE(friends().is_friend(30));
    friends().cs_friend_handle_apply(31, ZR_FriendManager::Agree);
    hear(Request(11708).u8(3));
    // A failed answer leaves the request of 31 in place. The refusal came from 50, and the request
    // of 30 is gone because it was answered.
    EXPECT_EQ(said(ZR_LocalChatData::notices), "请求加好友./拒绝了你的好友请求/")
        << "he can be answered later";
    friends().cs_friend_handle_apply(31, ZR_FriendManager::Agree);
    hear(Request(11708).u8(1));
    EXPECT_TRUE(friends().is_friend(31));
    EXPECT_EQ(asked.back(), "toast 已添加对方为好友");

    hear(words({{2, 6, 32}, {3, 7, 32}})); // his letter was answered instead
    EXPECT_EQ(said(ZR_LocalChatData::notices), "拒绝了你的好友请求/");
    hear(words({{2, 8, 33}}));
    hear(friendList({31, 33, 40})); // or on another device
    EXPECT_EQ(said(ZR_LocalChatData::notices), "拒绝了你的好友请求/");

    friends().cs_friend_delete(40);
    // Both sides agree that he is no friend, so he and his words go just as after a success.
    hear(Request(11710).u8(2)); // the server doesn't know him as one
    EXPECT_FALSE(friends().is_friend(40));
    EXPECT_EQ(said(40), "");
}

TEST_F(FriendsStore, StandInOrder)
{
    Request list(11702);
    list.u16(4);
    lord(list, 1, true, 5).u8(1), lord(list, 2, false, 9).u8(1), lord(list, 3, true, 4).u8(1),
        lord(list, 4, false, 8).u8(2);
    hear(list);
    hear(words({{3, 1, 99}})); // nobody knows yet who that is
    std::string order;
    for (const auto& each : friends().friends()) order += std::to_string(each.id) + ' ';
    // Those who are offline come before those who are online, and among each the lower standing is
    // first: 8 before 9, then 4 before 5.
    EXPECT_EQ(order, "99 4 2 3 1 ");

    const auto online = [](uint32_t lastOffline) {
        p_role_public lord;
        lord.lastOffline = lastOffline;
        return ZR_FriendManager::get_str_online(lord);
    };
    // The two largest units are shown: 90 seconds are 01 and 30, 26 hours are one day and 02
    // hours. A time ahead of the clock counts as 0 and doesn't wrap round to a huge one.
    EXPECT_EQ(online(200000 - 90), "离线：01分钟30秒");
    EXPECT_EQ(online(200000 - 3 * 3600 - 60), "离线：03小时01分钟");
    EXPECT_EQ(online(200000 - 26 * 3600), "离线：1天02小时");
    EXPECT_EQ(online(300000), "离线：00分钟00秒");
}

TEST_F(FriendsStore, SendEnergy)
{
    hear(words({{5, 1, 21}, {5, 2, 22}, {5, 3, 22}, {5, 4, 21}}));
    const auto waiting = [] { return history().get_unread_msg_number(ZR_LocalChatData::gifts); };
    friends().cs_friend_draw_energy(1);
    hear(Request(11718).u8(4));
    EXPECT_EQ(waiting(), 4) << "he had no room for it";
    friends().cs_friend_draw_energy(1);
    hear(Request(11718).u8(1));
    EXPECT_EQ(waiting(), 3);
    EXPECT_EQ(asked.back(), "toast 领取成功");

    friends().cs_friend_draw_energy_and_return_onekey();
    // Gifts 2 and 3, both from 22, are taken and answered with energy, so 22 can't get more. Gift
    // 4 isn't named and stays. Gift 1 was taken without a return, so 21 can still be sent some.
    hear(Request(11720).u8(1).u16(2).u64(2).u64(3));
    EXPECT_EQ(waiting(), 1);
    EXPECT_FALSE(friends().get_frined_data(22)->canGetEnergy);
    EXPECT_TRUE(friends().get_frined_data(21)->canGetEnergy);
    friends().cs_friend_send_energy(21);
    hear(Request(11716).u8(1));
    EXPECT_FALSE(friends().get_frined_data(21)->canGetEnergy);
}
