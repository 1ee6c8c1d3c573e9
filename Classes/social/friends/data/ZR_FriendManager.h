#pragma once

#include "player/data/OtherLords.h"
#include "social/friends/data/ZR_LocalChatData.h"

struct ZR_DataFriend {
    uint32_t id = 0;
    bool canGetEnergy = true; // today, from the player
};

// The player's friends, and what goes between them: requests, private words, energy. Who they are stands in ZR_RoleData,
// what they have said in quillmore::ZR_LocalChatData.
class ZR_FriendManager : public Store<ZR_FriendManager>
{
public:
    ZR_FriendManager();

    bool is_friend(uint32_t id) const { return get_frined_data(id); }
    const ZR_DataFriend* get_frined_data(uint32_t id) const;
    std::vector<ZR_DataFriend> friends() const; // those who are away first
    int drawsLeft = 0;                          // of energy that friends have sent, today

    struct Found {
        p_role_public lord;
        bool isAsked = false; // to be a friend
    };
    std::vector<Found> found; // by the last search

    uint32_t chatPartner = 0; // with whom he is talking: what comes from him is read at once

    void cs_friend_info();
    void cs_friend_search(std::string_view name);
    void cs_friend_send_apply(uint32_t id);
    enum Answer { Agree = 1, Refuse = 2 };
    void cs_friend_handle_apply(uint32_t id, Answer answer);
    void cs_friend_delete(uint32_t id);
    void cs_friend_send_msg(uint32_t id, const std::string& text, std::function<void()> said = {});
    void cs_friend_send_energy(uint32_t id);
    void cs_friend_draw_energy(uint64_t id);
    void cs_friend_draw_energy_and_return_onekey();

    // Who that is, as far as the server has told; otherwise he has this name.
    static Lord lordOf(uint32_t id, const std::string& name = {});
    static std::string get_str_online(const p_role_public& lord); // "在线", "离线：3天02小时"

private:
    void add_friend(uint32_t id);
    void delete_friend(uint32_t id);
    void settleRequests(uint32_t refused = 0);
    void energySent(uint32_t id);
    void tidyHistory();
    void acknowledge();

    void sc_friend_info(SerBuffer& reply);
    void sc_friend_msg(SerBuffer& reply);

    std::vector<ZR_DataFriend> m_friends;
    bool m_isListWhole = false;
    uint64_t m_received = 0; // the newest message that the server doesn't know to be safe
    uint32_t m_lastSaid = 0;
};
