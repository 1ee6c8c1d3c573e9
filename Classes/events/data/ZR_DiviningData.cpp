/*
 * Keeps the lord's oracle of the day and carries his questions about it to the server. A full look
 * at the oracle overwrites the whole state, while asking, changing and keeping patch the fields
 * they touch once accepted. Changing and keeping also announce their result with say().
 */
#include "events/data/ZR_DiviningData.h"

#include "events/data/Messages.h"
#include "player/data/ZR_RoleData.h"

static constexpr Refusal why[] = {{Refusal::Other, 50000051}};

ZR_DiviningData::ZR_DiviningData()
{
    on(newDay, [] {
        if (ZR_RoleData::getInstance()->isOpen(Feature::Divining)) Request(message::oracle).u8(1).send();
    });
    on(message::oracle, &ZR_DiviningData::sc_augur_info);
}

void ZR_DiviningData::askStars(const Request& question, Heard answered)
{
    ask(question, 15, std::move(answered), [] { tell(Refusal::Other, why); });
}

void ZR_DiviningData::cs_augur_info() { askStars(Request(message::oracle).u8(1)); }

void ZR_DiviningData::sc_augur_info(SerBuffer& reply)
{
    // Zeroed first, so that after a refusal isKnown() is false although the other fields keep
    // their old values.
    augurTimesLimit = 0;
    if (!accepted(reply, why)) return;
    augurTimesLimit = reply.u8();
    augurTimes = reply.u8();
    hasAnswer = reply.u8() != 0;
    alterTimesLimit = reply.u8();
    alterTimes = reply.u8();
    alterCost = int(reply.u32());
    starSoul = int(reply.u32());
    starSoulTotal = int(reply.u32());
}

void ZR_DiviningData::cs_augur_start()
{
    askStars(Request(message::askOracle), [this](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        starSoul = int(reply.u32());
        hasAnswer = true;
    });
}

void ZR_DiviningData::cs_augur_alter()
{
    askStars(Request(message::changeOracle), [this](SerBuffer& reply) {
        enum { Better = 1, Worse };
        // Better and Worse are both successes; the number and the factor follow either, so both
        // are read, in this order.
        const int result = readResult(reply, {Better, Worse});
        if (reply.isRefusal) return tell(result, why);
        const int promised = int(reply.u32());
        if (result == Better) starSoul = promised; // else he is told what is left when the shell has spoken
        // The factor comes in hundredths: 150 is told as 1.5 times.
        say(OracleChanged{result == Better, reply.u32() / 100.0});
    });
}

void ZR_DiviningData::cs_augur_collect()
{
    askStars(Request(message::takeOracle), [this](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        starSoulTotal = int(reply.u32());
        hasAnswer = false;
        // exchange() empties starSoul and passes on what it held: with 120 waiting, listeners hear
        // 120 and find 0 in the store.
        say(StarSoulKept{std::exchange(starSoul, 0)});
    });
}
