/*
 * Keeps what the server tells about the lord's invitations. The constructor registers readState
 * for the general answer, and cs_invite_list fetches the guests separately. The guest list and an
 * accepted code then correct single fields of state, so these agree without asking for the general
 * answer again.
 */
#include "social/data/Invitation.h"

#include "social/data/Messages.h"

static Invitation::State readState(SerBuffer& reply)
{
    Invitation::State told;
    told.isBindWeibo = reply.u8() == 1;
    told.isInputInviteCode = reply.u8() == 1;
    told.invited = reply.u16();
    // Without this tail the defaults of State stand: the inviter is a single space and the rewards
    // are 0.
    if (reply.hasMore()) { // somebody has invited him
        told.inviter = reply.text();
        told.firstPayRewards = reply.u16();
    }
    return told;
}

Invitation::Invitation() { on(message::invitation, keep(state, readState)); }

void Invitation::cs_invite_info() { Request(message::invitation).send(); }

void Invitation::cs_invite_list()
{
    ask(Request(message::invitedGuests), 15, [this](SerBuffer& reply) {
        guests = reply.list(reply.u16(), [](SerBuffer& reply) {
            inviteData each;
            each.lord.uid = reply.u32();
            each.lord.sex = reply.u8();
            each.lord.level = reply.u8();
            each.lord.title = reply.u8();
            each.lord.name = reply.text();
            each.hasPaid = reply.u8() == 1;
            return each;
        });
        // The list has just come, so its size replaces the count that the general answer left.
        state.invited = int(guests.size());
    });
}

void Invitation::cs_invite_input_invite_code(const std::string& code, std::function<void(int)> told)
{
    ask(Request(message::enterInvitationCode).text(code), 60, [this, told](SerBuffer& reply) {
        const int result = readResult(reply);
        if (result == 1) {
            state.isInputInviteCode = true;
            state.inviter = reply.text();
        }
        told(result);
    });
}
