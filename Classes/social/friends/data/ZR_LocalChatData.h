#pragma once

#include "core/Store.h"

#include <map>

namespace quillmore {

// What a friend has written, or what else came through him: a wish to be friends, a refusal, energy.
struct ZR_ChatMsg {
    // Befriended and Refusal are the server's words alone. They are kept as Chat and as Refused.
    enum Type { Letters = 0, Chat = 1, Request = 2, Befriended = 3, Refusal = 4, Energy = 5, Refused = 100 };

    uint64_t id = 0; // the server's; the player's own words have the time instead
    uint32_t userId = 0;
    std::string userName, text;
    bool isRead = false; // of energy: drawn
    int type = Letters;
    uint32_t time = 0; // of the server's clock; 0 when it comes from the file, which has no place for it

    bool operator==(const ZR_ChatMsg&) const = default;
};

// What friends have written to each other. The server tells it once and forgets it, so it lies in a file on the device,
// one for each lord. A list's key is the friend's role id, or one of two others.
class ZR_LocalChatData : public Store<ZR_LocalChatData>
{
public:
    static constexpr uint32_t notices = 10086, gifts = 10087;
    using Which = std::function<bool(const ZR_ChatMsg&)>;

    ZR_LocalChatData();
    ~ZR_LocalChatData() override { flush_all_chat_msgs(); }

    const std::vector<ZR_ChatMsg>& get_user_chat_data(uint32_t key) const; // the oldest first
    // All notices, and the first new word of each friend.
    std::vector<ZR_ChatMsg> get_unread_chat_data() const;
    int get_unread_msg_number(uint32_t key) const;
    int get_unread_msg_number() const { return int(get_unread_chat_data().size()); }

    // The oldest of a full list gives way. A message that is known by its id takes its own place.
    void save_chat_data(uint32_t friendId, ZR_ChatMsg message);
    void setRead(uint32_t key, const Which& which = {});
    void delete_chat_data(uint32_t key, const Which& which = {});
    void dropStrangers(const std::function<bool(uint32_t)>& isFriend); // and their conversations

    // Whether all that is here lies in the file. Until the lord is known there is none.
    bool flush_all_chat_msgs();

    // The first letters of a text, for a row that has no room for more.
    static std::string get_msg_short_show(std::string_view text, size_t letters);

private:
    void load_file(uint32_t role);
    void change(uint32_t key);

    std::string m_file;
    std::map<uint32_t, std::vector<ZR_ChatMsg>> m_lists;
    std::map<uint32_t, std::string> m_written; // lists as the file says them, until they change
    bool m_isChanged = false;
};

// The characters from `start` to before `end`; dots tell of more where they are so short that there is room.
std::string subUTF8(std::string_view text, size_t start, size_t end);

}
