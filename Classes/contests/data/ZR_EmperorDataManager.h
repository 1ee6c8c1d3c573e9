#pragma once

#include "core/Store.h"

// The contest of eight, week by week, for the emperor's throne.
class ZR_EmperorDataManager : public Store<ZR_EmperorDataManager>
{
public:
    ZR_EmperorDataManager();

    uint64_t firstStartTime = 0; // by the server's clock; 0 while there is no date
    bool hasBegun() const;

    void cs_emperor_get_open_time();
    void goToContest(); // as soon as the server says that it is open
};
