#include "events/data/ZR_DiviningData.h"

#include "player/data/ZR_RoleData.h"
#include "ui/message/ZR_Message.h"

static constexpr Refusal why[] = {{Refusal::Other, 50000051}};

ZR_DiviningData::ZR_DiviningData()
{
    on(newDay, [](SerBuffer&) {
        if (ZR_RoleData::getInstance()->isOpen(Feature::Divining)) Request(13901).u8(1).send();
    });
    on(13902, &ZR_DiviningData::sc_augur_info);
    on(13904, &ZR_DiviningData::sc_augur_start);
    on(13906, &ZR_DiviningData::sc_augur_alter);
    on(13908, &ZR_DiviningData::sc_augur_collect);
}

static void refresh(const Request& question)
{
    question.sendAndWait(15, [] { tell(Refusal::Other, why); });
}
void ZR_DiviningData::cs_augur_info() { refresh(Request(13901).u8(1)); }
void ZR_DiviningData::cs_augur_start() { refresh(Request(13903)); }
void ZR_DiviningData::cs_augur_alter() { refresh(Request(13905)); }
void ZR_DiviningData::cs_augur_collect() { refresh(Request(13907)); }

void ZR_DiviningData::sc_augur_info(SerBuffer& reply)
{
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

void ZR_DiviningData::sc_augur_start(SerBuffer& reply)
{
    if (!accepted(reply, why)) return;
    starSoul = int(reply.u32());
    hasAnswer = true;
}

void ZR_DiviningData::sc_augur_alter(SerBuffer& reply)
{
    enum { Better = 1, Worse };
    ZR_Message::removeWait();
    const int result = reply.u8();
    if (result != Better && result != Worse) return tell(result, why);
    const int promised = int(reply.u32());
    if (result == Better) starSoul = promised; // else the next 13902 tells it, when the shell has spoken
    change = {result == Better, reply.u32() / 100.0};
}

void ZR_DiviningData::sc_augur_collect(SerBuffer& reply)
{
    if (!accepted(reply, why)) return;
    starSoulTotal = int(reply.u32());
    hasAnswer = false;
}
