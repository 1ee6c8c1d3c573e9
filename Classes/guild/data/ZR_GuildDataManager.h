#pragma once

#include "core/Store.h"
#include "player/data/ZR_RoleData.h"

#include <deque>
#include <map>
#include <optional>
#include <set>
#include <string>

// A guild, as lists show it.
struct ZR_GuildTemplete {
    uint32_t GuildID = 0;
    std::string GuildName, GuildOwerRoleName, GuildNotice; // its name, its leader's, and what he tells all
    uint32_t GuildOwerRoleID = 0;
    int GuildLevel = 1, GuildMemberNumber = 0;
    uint32_t GuildRank = 0, GuildWorldRank = 0; // 0: none
    bool GuildIsRequest = false;                // the lord has asked to join
};

struct ZR_GuildMemberTemplete {
    uint32_t MemberRoleID = 0;
    std::string MemberRoleName;
    int MemberGender = 1, MemberTitle = 0, MemberLevel = 0;
    uint64_t MemberPower = 0;
    int MemberOfficalPosition = 0; // 0 none, 2 deputy, 3 leader
    uint32_t GuildJoinTime = 0;
    uint32_t MemberContribution = 0, GuildContributionWeekly = 0; // given in all, and this week
};

// The lord's own guild.
struct ZR_OwnGuild : ZR_GuildTemplete {
    uint32_t GuildContribution = 0; // points gathered on this level
    uint32_t GuildWarScore = 0;
    std::vector<ZR_GuildMemberTemplete> GuildMemberArray; // the highest office first
};

// Somebody who asks to join it.
struct ZR_GuildRequestTemplete {
    uint32_t GuildRoleID = 0;
    std::string GuildRoleName;
    int GuildRoleLevel = 0;
    uint64_t GuildRolePower = 0;
    uint32_t GuildRequestTime = 0;
};

struct ZR_GuildLogTemplete {
    uint32_t GuildLogTime = 0;
    std::string GuildLogText;
};

// One of the ways to build up the guild: what it costs, and what it brings the giver and the guild.
struct ZR_GuildContributionTemplete {
    int TypeID = 0;
    bool needsSilver = true; // otherwise gold
    uint32_t NeedValue = 0, ReputationGet = 0, ContributionGet = 0;
};
struct ZR_GuildContributionLogTemplete {
    std::string ContributionRoleName;
    int TypeID = 0; // 0: the guild has risen, and the name is its new level
};

// The lord's guild, what waits for him there, and the others that he could join.
class ZR_GuildDataManager : public Store<ZR_GuildDataManager>
{
public:
    ZR_GuildDataManager();

    ZR_OwnGuild guild;
    int GuildOfficalPosition = 0; // his office, as his record in the guild says
    // What his office allows. The numbers are the server's.
    enum Right {
        GuildCanAgreeJoin = 1,
        GuildCanKickout,
        GuildCanTurnOwner,
        GuildCanChangePower,
        GuildCanWarReport,
        GuildCanBreakOut,
        GuildCanChangeNotice
    };
    bool may(Right right) const { return m_rights.contains(right); }

    std::vector<ZR_GuildTemplete> GuildListArray; // a page of the ranking, or what a search has found
    std::vector<ZR_GuildRequestTemplete> GuildRequestArray; // the oldest first
    std::vector<ZR_GuildLogTemplete> GuildLogArray;
    std::vector<ZR_GuildContributionTemplete> ContributionArray;
    std::vector<ZR_GuildContributionLogTemplete> ContributionLogArray;
    std::vector<std::string> GetActivityArray;         // members whose energy waits for him
    uint32_t GuildCreateCoin = 0, GuildCreateGold = 0; // what founding one costs, in silver or in gold

    const std::string* getOfficalPositionNameByID(int office) const; // null for a plain member
    int getGuildMembersByLevel(int level) const;
    bool isHighest(int level) const { return getGuildExperienceByLevel(level + 1) == 0; }
    ZR_RoleData::Progress progress() const; // of the guild's level; full at the highest

    const ZR_GuildMemberTemplete* getMember(uint32_t lord) const; // null: he is none, or none any more
    const ZR_GuildMemberTemplete* getMemberInfoByRoleName(std::string_view name) const;
    const ZR_GuildContributionTemplete* getContribution(int type) const;
    bool isMemberSendedEnergy(uint32_t lord) const { return m_fed.contains(lord); }
    bool getGuildCanContribution() const; // he hasn't given anything today
    bool isProtected() const;             // too early for another guild, which the player is told

    // What the lord of a guild wants to know before he enters it: ways to build it up, requests, rights and gifts.
    void cs_family_get_errands();
    void cs_family_get_info();
    void cs_family_get_list(uint32_t start); // ten guilds of the ranking
    void cs_family_search_by_family_name(const std::string& name);
    void cs_family_request_join(uint32_t guild);
    void cs_family_cancel_join(uint32_t guild);
    void cs_family_create_consume();
    void cs_family_create(const std::string& name, bool byGold);

    void cs_family_agree_join(uint32_t lord);
    void cs_family_refuse_join(); // all who have asked
    void cs_family_kick(uint32_t lord);
    enum Promotion { TurnOver = 1, TurnUp, TurnDown };
    void cs_family_change_member_power(uint32_t lord, Promotion promotion);
    void cs_family_change_notice(const std::string& notice);
    void cs_family_leave();

    void cs_family_do_contribute(int type);
    void cs_family_send_role_energy(uint32_t lord);
    void cs_family_get_role_energy(const std::string& name);

private:
    int getGuildExperienceByLevel(int level) const; // points that reach it; 0 beyond the highest
    void setContribution(uint32_t points);
    bool readGuild(SerBuffer& reply);
    void readGuildOrLeave(SerBuffer& reply);
    void checkArray();
    void clean_all_msg();
    void protect(uint32_t until);
    void setRequested(uint32_t guild, bool isRequested);

    void sc_family_get_list(SerBuffer& reply);
    void sc_family_search_by_family_name(SerBuffer& reply);
    void sc_family_create(SerBuffer& reply);
    void sc_family_request_join(SerBuffer& reply);
    void sc_family_cancel_join(SerBuffer& reply);
    void sc_family_agree_join(SerBuffer& reply);
    void sc_family_refuse_join(SerBuffer& reply);
    void sc_family_request_list(SerBuffer& reply);
    void sc_family_get_member_power(SerBuffer& reply);
    void sc_family_change_member_power(SerBuffer& reply);
    void sc_family_kick(SerBuffer& reply);
    void sc_family_leave(SerBuffer& reply);
    void sc_family_change_notice(SerBuffer& reply);
    void sc_family_get_log_list(SerBuffer& reply);
    void sc_family_get_contribute_info(SerBuffer& reply);
    void sc_family_do_contribute(SerBuffer& reply);
    void sc_family_update_exp(SerBuffer& reply);
    void sc_family_send_role_energy(SerBuffer& reply);
    void sc_family_get_role_energy(SerBuffer& reply);
    void sc_family_get_send_role_energy_list(SerBuffer& reply);

    std::map<int, std::string> m_offices;
    struct Level {
        int members = 0, experience = 0;
    };
    std::map<int, Level> m_levels;

    std::set<int> m_rights;
    std::set<uint32_t> m_fed;                   // members to whom he has given energy today
    std::optional<uint32_t> m_lastContribution; // the day, counted from 1970
    uint32_t m_protectedUntil = 0;

    // What is on its way to the server.
    uint32_t m_feeds = 0;
    std::deque<std::string> m_drawn; // givers, in the order of the answers
    std::string m_notice;
    uint32_t m_listStart = 0; // of the page of the ranking
};
