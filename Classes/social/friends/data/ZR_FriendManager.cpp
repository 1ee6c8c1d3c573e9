/*
 * Holds the list of friends and carries their traffic between the server and the local stores. The
 * cs_ methods send requests and deal with the replies, while the sc_ handlers, registered in the
 * constructor, take what arrives by message number. Only ids and energy flags are kept here: data
 * about lords goes to OtherLords, and chat, notices and gifts go to ZR_LocalChatData. Two orders
 * matter: received words are acknowledged only after a successful flush, and the history is tidied
 * only once a whole friend list has been read.
 */
#include "social/friends/data/ZR_FriendManager.h"

#include "player/data/Messages.h"
#include "player/data/ZR_RoleData.h"
#include "social/data/Messages.h"

#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>
#include <set>

using quillmore::ZR_ChatMsg;
using quillmore::ZR_LocalChatData;

namespace {

constexpr float patience = 10;
constexpr auto unknown = "未知原因";

// Each reply begins with how it went, and the player reads it, good or bad.
int hearResult(SerBuffer& reply, std::span<const Refusal> words)
{
    const int result = readResult(reply);
    tell(result, words);
    return result;
}

// The fields are read in the order in which they are sent, which isn't that of the struct. isRead
// isn't part of the message; sc_friend_msg sets it for chat.
ZR_ChatMsg readMessage(SerBuffer& reply)
{
    ZR_ChatMsg message;
    message.type = reply.u8();
    message.id = reply.u64();
    message.time = reply.u32();
    message.userId = reply.u32();
    message.userName = reply.text();
    message.text = reply.text();
    return message;
}

}

ZR_FriendManager::ZR_FriendManager()
{
    ZR_RoleData::getInstance(); // hears first, and so do the next two
    OtherLords::getInstance();
    ZR_LocalChatData::getInstance();
    // The first friend list leads to tidyHistory as well. Whichever of the two comes first,
    // strangers are dropped only when the list is there.
    on(message::lord, &ZR_FriendManager::tidyHistory);
    on(newDay, &ZR_FriendManager::cs_friend_info);
    on(message::friends, &ZR_FriendManager::sc_friend_info);
    on(message::friendWords, &ZR_FriendManager::sc_friend_msg);
    on(message::friendCame,
       [](SerBuffer& reply) { OtherLords::getInstance()->update_other_online(reply.u32(), true); });
    on(message::friendLeft,
       [](SerBuffer& reply) { OtherLords::getInstance()->update_other_online(reply.u32(), false); });
    on(message::drawsLeft, keep(drawsLeft, &SerBuffer::u8));
    on(message::otherLord, [] {}); // friends stand in another order then
}

// ---- Who they are

const ZR_DataFriend* ZR_FriendManager::get_frined_data(uint32_t id) const
{
    // The pointer leads into m_friends, so it must not be kept across a change of the list. It is
    // null for anybody who isn't a friend.
    const auto found = std::ranges::find(m_friends, id, &ZR_DataFriend::id);
    return found == m_friends.end() ? nullptr : &*found;
}

std::vector<ZR_DataFriend> ZR_FriendManager::friends() const
{
    // Sorting a copy leaves m_friends as it is, and the stable sort keeps friends with equal keys
    // in the order they have there.
    auto sorted = m_friends;
    std::ranges::stable_sort(sorted, {}, [](const ZR_DataFriend& each) {
        const auto* lord = OtherLords::getInstance()->get_other_public_info(each.id);
        return lord ? std::tuple(true, lord->online, lord->standing) : std::tuple(false, false, uint64_t{0});
    });
    return sorted;
}

Lord ZR_FriendManager::lordOf(uint32_t id, const std::string& name)
{
    const auto* known = OtherLords::getInstance()->get_other_public_info(id);
    // For an unknown lord only uid and name are filled in, so callers get a Lord to show in either
    // case.
    return known ? Lord(*known) : Lord{.uid = id, .name = name};
}

std::string ZR_FriendManager::get_str_online(const p_role_public& lord)
{
    // A lord without a time of leaving counts as online too, since no span could be worked out for
    // him.
    if (lord.online || lord.lastOffline == 0) return "在线";
    const uint32_t now = SocketClient::getInstance()->getServerTime();
    // A time of leaving ahead of now is cut to now: 105 against 100 gives 0 seconds, where the
    // plain unsigned difference would wrap round to a huge number.
    const uint32_t seconds = now - std::min(lord.lastOffline, now);
    const uint32_t minutes = seconds / 60, hours = minutes / 60;
    // The two largest fitting units are shown: 90000 seconds are 25 hours and give 1 day 01 hours,
    // while 3700 seconds give 01 hours 01 minutes.
    if (hours >= 24) return fillIn("离线：%d天%02d小时", hours / 24, hours % 24);
    if (hours > 0) return fillIn("离线：%02d小时%02d分钟", hours, minutes % 60);
    return fillIn("离线：%02d分钟%02d秒", minutes, seconds % 60);
}

void ZR_FriendManager::add_friend(uint32_t id)
{
    // This can be reached twice for the same lord, by the reply to an agreement and by a
    // Befriended message. He is listed once, but the requests are settled each time.
    if (!is_friend(id)) {
        m_friends.push_back({id});
        OtherLords::getInstance()->cs_role_public(id);
    }
    settleRequests();
}

void ZR_FriendManager::delete_friend(uint32_t id)
{
    std::erase_if(m_friends, [id](auto& each) { return each.id == id; });
    ZR_LocalChatData::getInstance()->delete_chat_data(id);
    ZR_LocalChatData::getInstance()->flush_all_chat_msgs();
}

// Wishes to be friends that are answered: with yes, wherever that was, or with no.
void ZR_FriendManager::settleRequests(uint32_t refused)
{
    // A request goes if its sender is the refused lord or has become a friend. Refusals lie in the
    // same list and stay, because their type differs.
    ZR_LocalChatData::getInstance()->delete_chat_data(ZR_LocalChatData::notices, [=, this](auto& notice) {
        return notice.type == ZR_ChatMsg::Request && (notice.userId == refused || is_friend(notice.userId));
    });
}

void ZR_FriendManager::cs_friend_info() { Request(message::friends).send(); }

void ZR_FriendManager::sc_friend_info(SerBuffer& reply)
{
    m_friends = reply.list(reply.u16(), [](SerBuffer& reply) {
        const auto lord = p_role_public::read(reply);
        const int energy = reply.u8();
        // A reply that was cut short leaves fields that were never sent, and these must not
        // overwrite what is known of a lord.
        if (reply.ok()) OtherLords::getInstance()->update_other_info(lord);
        return ZR_DataFriend{lord.uid, energy == 1};
    });
    // The flag turns true with the first list that is read whole and stays so. isFirst takes its
    // old value: it is true for each reply up to and including that one, and false afterwards,
    // when settling the requests is enough.
    const bool isFirst = !std::exchange(m_isListWhole, m_isListWhole || reply.ok());
    isFirst ? tidyHistory() : settleRequests();
}

// Once lord and friends are known: conversations with those who are no longer friends go.
void ZR_FriendManager::tidyHistory()
{
    auto* history = ZR_LocalChatData::getInstance();
    // Before a whole list has come, is_friend would deny real friends, and their conversations
    // would be dropped as those of strangers.
    if (m_isListWhole) {
        history->dropStrangers([this](uint32_t id) { return is_friend(id); });
        settleRequests();
        // A set, so that a lord with several notices or gifts is asked about once.
        std::set<uint32_t> senders;
        for (const uint32_t list : {ZR_LocalChatData::notices, ZR_LocalChatData::gifts})
            for (const auto& message : history->get_user_chat_data(list)) senders.insert(message.userId);
        for (const uint32_t sender : senders) OtherLords::getInstance()->cs_role_public(sender);
    }
    acknowledge();
}

// ---- How they are found, and how they part

void ZR_FriendManager::cs_friend_search(std::string_view name)
{
    // An empty name is sent as a single space.
    ask(Request(message::searchLord).text(name.empty() ? " " : name), patience, [this](SerBuffer& reply) {
        found = reply.list(reply.u16(), [](SerBuffer& reply) { return Found{p_role_public::read(reply)}; });
        if (found.empty()) ZR_Message::toast("目前没有在线的主公.洗洗睡吧");
    });
}

void ZR_FriendManager::cs_friend_send_apply(uint32_t id)
{
    static constexpr Refusal words[] = {{1, "发送请求成功"},
                                        {2, "对方已经是您的好友"},
                                        {3, "您的好友已满不能继续添加"},
                                        {4, "对方好友已满不能继续添加"},
                                        {5, "对方消息队列已满不能发送"},
                                        {6, "您已发过申请消息不能重复发送"},
                                        {Refusal::Other, unknown}};
    ask(Request(message::proposeFriendship).u32(id), patience, [this, id](SerBuffer& reply) {
        const int result = hearResult(reply, words);
        // Result 6 means that he has been asked before, so the row is closed just as after 1. He
        // is looked up by uid when the reply comes, since another search may have replaced the
        // results meanwhile.
        for (auto& each : found)
            if (each.lord.uid == id && (result == 1 || result == 6)) each.isAsked = true;
    });
}

void ZR_FriendManager::cs_friend_handle_apply(uint32_t id, Answer answer)
{
    static constexpr Refusal agreed[] = {{1, "已添加对方为好友"},
                                         {2, "对方已经是您的好友"},
                                         {3, "您的好友已满不能继续添加"},
                                         {4, "对方好友已满不能继续添加"},
                                         {Refusal::Other, unknown}};
    static constexpr Refusal refused[] = {{1, "拒绝对方为好友"}, agreed[1], agreed[2], agreed[3], agreed[4]};
    ask(Request(message::answerFriendship).u32(id).u8(answer), patience, [=, this](SerBuffer& reply) {
        const int result = hearResult(reply, answer == Agree ? agreed : refused);
        if (result == 1 && answer == Agree) add_friend(id);
        // After 1 the request is answered, and after 2 it has no purpose any more. After 3 or 4,
        // when one side has no room for friends, it stays and can be answered later.
        if (result == 1 || result == 2) settleRequests(id);
        ZR_LocalChatData::getInstance()->flush_all_chat_msgs();
    });
}

void ZR_FriendManager::cs_friend_delete(uint32_t id)
{
    static constexpr Refusal words[] = {
        {1, "删除成功"}, {2, "对方不是自己好友，不能删除"}, {Refusal::Other, unknown}};
    ask(Request(message::deleteFriend).u32(id), patience, [this, id](SerBuffer& reply) {
        const int result = hearResult(reply, words);
        // With 2 the server doesn't count him as a friend, so the local list is brought into line
        // in the same way.
        if (result == 1 || result == 2) delete_friend(id);
    });
}

// ---- What they say

void ZR_FriendManager::sc_friend_msg(SerBuffer& reply)
{
    for (auto& message : reply.list(reply.u16(), readMessage)) {
        // Only the highest id is kept, because one acknowledgement is sent for the batch: 5, 9 and
        // 7 leave 9.
        m_received = std::max(m_received, message.id);
        if (message.type == ZR_ChatMsg::Request) message.text = "请求加好友.";
        // Becoming friends is turned into an ordinary chat message, so the branch for Chat below
        // applies to it and it is stored in the new friend's conversation.
        if (message.type == ZR_ChatMsg::Befriended) {
            message.text = "hi,我们已经是好友，快来和我一起聊天吧";
            message.type = ZR_ChatMsg::Chat;
            add_friend(message.userId);
        }
        if (message.type == ZR_ChatMsg::Refusal) {
            message.text = "拒绝了你的好友请求";
            message.type = ZR_ChatMsg::Refused;
        }
        // Chat arrives read only if its sender's page is open. Other kinds can come from
        // strangers, so the sender's data is asked for to fill the row.
        if (message.type == ZR_ChatMsg::Chat)
            message.isRead = message.userId == chatPartner;
        else
            OtherLords::getInstance()->cs_role_public(message.userId);
        ZR_LocalChatData::getInstance()->save_chat_data(message.userId, message);
    }
    acknowledge();
}

// The server forgets what it knows to have arrived, so that has to be safe first.
void ZR_FriendManager::acknowledge()
{
    // If the flush fails, m_received keeps its value, and the next call tries again with that id
    // or a higher one.
    if (m_received == 0 || !ZR_LocalChatData::getInstance()->flush_all_chat_msgs()) return;
    // The exchange puts the id back to 0, so a later call without new words sends nothing.
    Request(message::friendWordsKept).u64(std::exchange(m_received, 0)).send();
}

void ZR_FriendManager::cs_friend_send_msg(uint32_t id, const std::string& text)
{
    static constexpr Refusal why[] = {{2, "对方不是您的好友不能发送消息"},
                                      {3, "对方离线消息队列已满不能继续发送"},
                                      {4, "消息不符合规范(长度过长、敏感词)"},
                                      {Refusal::Other, unknown}};
    const auto* role = ZR_RoleData::getInstance();
    // What he answers was said before, though this clock may be a little late.
    const auto& talk = ZR_LocalChatData::getInstance()->get_user_chat_data(id);
    const uint32_t answered = talk.empty() ? 0 : talk.back().time;
    // This number is the message's id as well, so it has to rise with each message even within one
    // second: after 100, a second message at server time 100 gets 101.
    m_lastSaid = std::max(m_lastSaid + 1, SocketClient::getInstance()->getServerTime());
    const ZR_ChatMsg said{.id = m_lastSaid,
                          .userId = role->uid,
                          .userName = role->name,
                          .text = text,
                          .isRead = true,
                          .type = ZR_ChatMsg::Chat,
                          .time = std::max(m_lastSaid, answered)};
    ask(Request(message::sayToFriend).u32(id).text(text), patience, [=](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        // The message is stored only once the server has accepted it. It was built before sending
        // and copied into the lambda, so it bears the time of sending and not that of the reply.
        ZR_LocalChatData::getInstance()->save_chat_data(id, said);
        ZR_LocalChatData::getInstance()->flush_all_chat_msgs();
    });
}

// ---- The energy that they send each other

void ZR_FriendManager::energySent(uint32_t id)
{
    // The flag stays off until sc_friend_info brings a new list, which is also asked for on a new
    // day.
    for (auto& each : m_friends)
        if (each.id == id) each.canGetEnergy = false;
}

void ZR_FriendManager::cs_friend_send_energy(uint32_t id)
{
    static constexpr Refusal words[] = {{1, "赠送成功"},
                                        {2, "对方不是您的好友不能赠送体力"},
                                        {3, "您的赠送上限已满不能继续赠送"},
                                        {Refusal::Other, unknown}};
    ask(Request(message::sendEnergy).u32(id), patience, [this, id](SerBuffer& reply) {
        if (hearResult(reply, words) == 1) energySent(id);
    });
}

// Both ways of drawing use these. The single draw puts its own words for success in front, while
// drawing all leaves result 1 to accepted.
static constexpr Refusal notDrawn[] = {{2, "对方没有向您赠送体力"},
                                       {3, "您的领取上限已满不能继续领取"},
                                       {4, "您的体力已满暂时不能领取"},
                                       {Refusal::Other, unknown}};

void ZR_FriendManager::cs_friend_draw_energy(uint64_t id)
{
    static constexpr Refusal words[] = {{1, "领取成功"}, notDrawn[0], notDrawn[1], notDrawn[2], notDrawn[3]};
    ask(Request(message::drawEnergy).u64(id), patience, [id](SerBuffer& reply) {
        const int result = hearResult(reply, words);
        auto* history = ZR_LocalChatData::getInstance();
        const auto isThis = [id](auto& gift) { return gift.id == id; };
        // A drawn gift is only marked, so that it stays in the list until showPage removes it.
        // After 3 or 4 it remains unread and can be drawn later.
        if (result == 1) history->setRead(ZR_LocalChatData::gifts, isThis);
        if (result == 2) history->delete_chat_data(ZR_LocalChatData::gifts, isThis); // there is no such gift
        history->flush_all_chat_msgs();
    });
}

void ZR_FriendManager::cs_friend_draw_energy_and_return_onekey()
{
    ask(Request(message::drawAllEnergy), patience, [this](SerBuffer& reply) {
        if (accepted(reply, notDrawn)) ZR_Message::toast("回赠好友成功");
        auto* history = ZR_LocalChatData::getInstance();
        // The reply names the gifts that were drawn. Unlike after a single draw, they are deleted
        // at once.
        for (const uint64_t drawn : reply.list(reply.u16(), &SerBuffer::u64))
            history->delete_chat_data(ZR_LocalChatData::gifts, [&](auto& gift) {
                // Drawing all also sends energy back, so the sender can't be given any more for
                // now. This has to happen inside the predicate, because the reply holds only gift
                // ids, and the sender is known only from the gift about to be deleted.
                if (gift.id == drawn) energySent(gift.userId);
                return gift.id == drawn;
            });
        history->flush_all_chat_msgs();
    });
}
