#pragma once

#include "core/Store.h"

// The contest for the king's crown, which all lords of a server fight.
class ZR_KingDataManager : public Store<ZR_KingDataManager>
{
public:
    ZR_KingDataManager();

    uint32_t firstSignTime = 0; // when lords can first sign up; 0 once they could

    void cs_king_enter(); // answered by 12102, or by 12103 before the first sign-up
    void cs_king_quit();
};
