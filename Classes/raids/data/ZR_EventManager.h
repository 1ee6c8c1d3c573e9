#pragma once

#include "core/Store.h"
#include "raids/data/Changban.h"
#include "raids/data/ZR_EventData.h"
#include "raids/data/ZR_EventData2.h"

// The raids, each at its hour: against one foe, along a road, or through an army. Each asks and answers for itself; the
// server's words come in here. What is called an event in Classes/events is something else.
class ZR_EventManager : public Store<ZR_EventManager>
{
public:
    ZR_EventManager();

    ZR_EventData hulao, nanman;
    ZR_EventData2 huarong;
    Changban changban;

private:
    template <class Raid>
    using Messages = std::initializer_list<std::pair<int, void (Raid::*)(SerBuffer&)>>;
    template <class Raid>
    void hearOf(Raid& raid, Messages<Raid> messages, int offset = 0);

    void sc_online(SerBuffer& reply);
    void waitForHuaRong();
};
