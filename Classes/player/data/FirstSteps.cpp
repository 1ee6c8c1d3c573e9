/*
 * Takes a new player through creating his lord, choosing the first general and watching the story
 * fight. Each step asks the server and calls `then` to lead on. For the first two, readResult()
 * gets the codes that let him pass, and it has to run before reply.isRefusal is looked at.
 */
#include "player/data/FirstSteps.h"

#include "battle/data/Battle.h"
#include "core/net/Listener.h"
#include "core/net/Refusal.h"
#include "core/net/Request.h"
#include "player/data/Messages.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_SDKManager.h"
#include "player/data/ZR_ServerList.h"

static constexpr float patience = 15;

void cs_account_create(Object* window, const std::string& name, bool isMan, const std::string& inviteCode,
                       std::function<void()> then)
{
    const auto lord =
        Request(message::createLord).text(name).u8(isMan ? 1 : 2).u16(uint16_t(ZR_SDKManager::platform));
    ask(window, lord, patience, [=](SerBuffer& reply) {
        enum { Created = 1, ExistsAlready = 6 };
        static constexpr Refusal why[] = {{0, 10000671},
                                          {2, 10000030},
                                          {3, 10000672},
                                          {4, 10000673},
                                          {5, 10000674},
                                          {ExistsAlready, 10000675},
                                          {Refusal::Other, 10000676}};
        // Result 6 lets him pass like 1, yet it is told: `then` runs and 10000675 is shown, while
        // the name and the invite code stay unset.
        const int result = readResult(reply, {Created, ExistsAlready});
        if (result == Created) {
            // Set before `then` runs, so that the next step already finds the name.
            ZR_RoleData::getInstance()->name = name;
            ZR_RoleData::getInstance()->checkIsNewUser();
            ZR_ServerList::getInstance()->inviteCode = inviteCode;
        }
        if (!reply.isRefusal) then();
        if (result != Created) tell(result, why);
    });
}

void cs_role_select_ger(Object* window, int typeID, std::function<void()> then)
{
    ask(window, Request(message::chooseFirstGeneral).u16(uint16_t(typeID)), patience, [=](SerBuffer& reply) {
        enum { Chosen = 1, ChosenBefore };
        static constexpr Refusal why[] = {{ChosenBefore, 10000649}, {3, 10000650}, {4, 10000030}};
        // A general chosen before, result 2, leads on as well, with 10000649 to tell him so.
        const int result = readResult(reply, {Chosen, ChosenBefore});
        if (!reply.isRefusal) then();
        if (result != Chosen) tell(result, why);
    });
}

void cs_role_demo_fight(Object* window, std::function<void()> then)
{
    // The fight is read only after a leading 1, and `then` follows whether or not there was one to
    // play.
    const auto watch = [then](SerBuffer& reply) {
        if (reply.u8() == 1)
            if (auto fight = sc_fight::read(reply))
                playBattle({.fight = std::move(*fight), .outcome = outcome::Replay{}});
        then();
    };
    // `then` is passed beside `watch`, which calls it itself, so that he also gets on when no
    // answer comes.
    ask(window, Request(message::storyFight).u8(1), patience, watch, then);
}
