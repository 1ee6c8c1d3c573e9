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

void ZR_DiviningData::cs_augur_info() { Request(13901).u8(1).sendAndWait(15); }
void ZR_DiviningData::cs_augur_start() { Request(13903).sendAndWait(15); }
void ZR_DiviningData::cs_augur_alter() { Request(13905).sendAndWait(15); }
void ZR_DiviningData::cs_augur_collect() { Request(13907).sendAndWait(15); }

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
    ZR_Message::removeWait();
    const int result = reply.u8();
    if (result == Better) starSoul = int(reply.u32());
    if (result != Better && result != Worse) tell(result, why);
}

void ZR_DiviningData::sc_augur_collect(SerBuffer& reply)
{
    if (!accepted(reply, why)) return;
    starSoulTotal = int(reply.u32());
    hasAnswer = false;
}
