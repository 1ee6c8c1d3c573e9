#pragma once

#include "core/Store.h"
#include "player/data/ZR_RoleData.h"

#include <map>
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

enum GuildOffice { NoOffice = 0, Deputy = 2, Leader = 3 };

struct ZR_GuildMemberTemplete {
    uint32_t MemberRoleID = 0;
    std::string MemberRoleName;
    int MemberGender = 1, MemberTitle = 0, MemberLevel = 0;
    uint64_t MemberPower = 0;
    int MemberOfficalPosition = NoOffice; // a GuildOffice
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

// Asks again, without a wait, what may have changed: refresh({message::guildLog}).
void refresh(std::initializer_list<Question> questions);

// The lord's guild: its members and their offices, its level, and those who want to join it.
class ZR_GuildDataManager : public Store<ZR_GuildDataManager>
{
public:
    ZR_GuildDataManager();

    ZR_OwnGuild guild;
    int GuildOfficalPosition = NoOffice; // the lord's, as his record in the guild says
    bool isOfficer() const { return GuildOfficalPosition != NoOffice; }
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

    std::vector<ZR_GuildRequestTemplete> GuildRequestArray; // the oldest first
    std::vector<ZR_GuildLogTemplete> GuildLogArray;         // the newest first
    // Requests that wait for the lord; others than officers don't answer any.
    int openRequests() const { return isOfficer() ? int(GuildRequestArray.size()) : 0; }

    const std::string* getOfficalPositionNameByID(int office) const; // null for a plain member
    int getGuildMembersByLevel(int level) const;
    bool isHighest(int level) const { return getGuildExperienceByLevel(level + 1) == 0; }
    ZR_RoleData::Progress progress() const; // of the guild's level; full at the highest

    const ZR_GuildMemberTemplete* getMember(uint32_t lord) const; // null: he is none, or none any more
    const ZR_GuildMemberTemplete* getMemberInfoByRoleName(std::string_view name) const;

    // What the lord of a guild wants to know before he enters it: ways to build it up, requests, rights and gifts.
    void cs_family_get_errands();
    void cs_family_get_info();
    bool updateGuildInfo(SerBuffer& reply); // many replies bring the whole guild

    void cs_family_agree_join(uint32_t lord);
    void cs_family_refuse_join(); // all who have asked
    void cs_family_kick(uint32_t lord);
    enum Promotion { TurnOver = 1, TurnUp, TurnDown };
    void cs_family_change_member_power(uint32_t lord, Promotion promotion);
    void cs_family_change_notice(const std::string& notice);
    void cs_family_leave();

private:
    int getGuildExperienceByLevel(int level) const; // points that reach it; 0 beyond the highest
    void setContribution(uint32_t points);
    void readGuildOrLeave(SerBuffer& reply);
    void clean_all_msg();

    void forgetRequest(uint32_t lord);
    void sc_family_agree_join(SerBuffer& reply);
    void sc_family_request_list(SerBuffer& reply);
    void sc_family_kick(SerBuffer& reply);
    void sc_family_leave(SerBuffer& reply);
    void sc_family_get_log_list(SerBuffer& reply);
    void sc_family_update_exp(SerBuffer& reply);

    std::map<int, std::string> m_offices;
    struct Level {
        int members = 0, experience = 0;
    };
    std::map<int, Level> m_levels;

    std::set<int> m_rights;
};
