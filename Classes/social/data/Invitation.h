#pragma once

#include "core/Store.h"
#include "player/data/Lord.h"

// Somebody whom the lord has invited into the game.
struct inviteData {
    Lord lord;
    bool hasPaid = false;
};

// Who has invited the lord, and whom he has.
class Invitation : public Store<Invitation>
{
public:
    Invitation();

    struct State {
        bool isBindWeibo = false, isInputInviteCode = false;
        int invited = 0, firstPayRewards = 0;
        std::string inviter = " ";
    } state;
    std::vector<inviteData> guests;  // once asked for
    uint32_t lastWeiXinShareSec = 0; // when he has shown his invitation to others, by the server's clock

    void cs_invite_info();
    void cs_invite_list();
    // The code of the lord who has invited him; `told` hears the server's result.
    void cs_invite_input_invite_code(const std::string& code, std::function<void(int result)> told);
};
