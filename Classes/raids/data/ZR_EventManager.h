#pragma once

#include "core/Store.h"
#include "raids/data/ZR_EventData.h"

// The two raids on one great foe. What is called an event in Classes/events is something else.
class ZR_EventManager : public Store<ZR_EventManager>
{
public:
    ZR_EventManager();

    ZR_EventData hulao, nanman;

private:
    void sc_online(SerBuffer& reply);
};
