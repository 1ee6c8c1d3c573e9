/*
 * Gives names to the message numbers that the guild, its war and its mines use with the server.
 * The guild's stores use one constant both to send a Request and to bind a handler with on(), so
 * asking and hearing can't drift apart. Its plain int numbers are only listened for there, as the
 * server sends them by itself.
 */
#pragma once

#include "core/net/Question.h"

// The guild, its war and its mines.
namespace message {

constexpr Question guilds{looking, 13205}, searchGuild{looking, 13239};
constexpr Question askToJoin{13209}, takeBackAsking{13211}, foundGuild{13207}, guildPrice{looking, 13221};

// The guild's questions marked looking fetch something, while its others change something at the
// server.
constexpr Question guild{looking, 13217}, guildRequests{looking, 13227}, guildLog{looking, 13230},
    guildRights{looking, 13250};
// The first brings the whole guild without a result code before it, the second only points and
// level, the third the id of the lord who no longer asks.
constexpr int guildChanged = 13243, guildExperience = 13238, requestTakenBack = 13229;

// Their answers come to others, too: who has come, had to go or has left.
constexpr Question admitMember{13213}, dismissMember{13219}, leaveGuild{13223};
constexpr Question refuseMembers{13215}, promoteMember{13241}, writeGuildNotice{13225};

constexpr Question guildContributions{looking, 13232}, contribute{13236};
// Brings the contribution log alone; the ways to contribute and the last day come with
// guildContributions.
constexpr int guildContributed = 13255;
constexpr Question fedMembers{looking, 13248}, feedMember{13244}, energyGivers{looking, 13252},
    drawMemberEnergy{13246};

constexpr Question war{looking, 13501}, signUpForWar{13503}, warFighters{looking, 13508}, attackInWar{13510},
    warResult{looking, 13512};
constexpr Question warFights{looking, 13515}, warReplay{looking, 13519}, fighterHistory{looking, 13521};
constexpr int warStars = 13523, warSignedUp = 13524;

constexpr Question mines{looking, 13701}, findMines{13703}, mine{looking, 13738}, robMine{13706};
constexpr Question ownMine{looking, 13708}, newOwnMine{13710}, buyOwnMine{13712}, dig{13729};
constexpr Question treat{looking, 13725}, buyTreat{13727}; // for the miners
constexpr int treatOver = 13743;
constexpr Question possibleGuards{looking, 13714}, inviteGuard{13717}, takeBackInvitation{13723};
constexpr Question guardInvitations{looking, 13720}, answerInvitation{13722, 13742};
constexpr int guardInvited = 13719;
constexpr Question mineReports{looking, 13732}, unreadMineReports{looking, 13740}, mineReplay{looking, 13735};
constexpr int mineAttacked = 13737;

}
