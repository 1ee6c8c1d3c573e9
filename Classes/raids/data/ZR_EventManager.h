#pragma once

#include "core/Store.h"

// A raid on a boss that all lords fight together.
struct ZR_EventData {
    uint32_t beginTime = 0; // by the server's clock
    bool isOnline = false;  // it is being fought now
};

// The daily run through the road of Huarong.
struct ZR_EventData2 {
    uint32_t beginTime = 0; // 0: it is open
    int challengeTimes = 0; // left today
    int bestScore = 0;      // stages passed
    int star = 0;           // the class that he is ranked in, 1 to 4
};

// The timed events against bosses.
class ZR_EventManager : public Store<ZR_EventManager>
{
public:
    ZR_EventManager();

    ZR_EventData hulao, nanman;
    ZR_EventData2 huarong;

    void cs_hula_open_time();
    void cs_nanm_open_time();
    void cs_hron_open_time();
    void cs_hron_info();

    bool huarongWaits() const; // he could ride through Huarong today
    // Asks the server for the day's run when only an old one is known. The answer may be an old one again, so it is
    // asked once a minute at most.
    void askForToday();

private:
    void sc_online(SerBuffer& reply);
    void sc_hron_info_wait(SerBuffer& reply);
    void sc_hron_open_time(SerBuffer& reply);

    uint32_t m_askAgain = 0;
};
