#pragma once

#include "events/ZR_LayerEventDetail.h"

// The welcome for who has come back, among the events: a reward for each day since.
class ZR_LayerOldUserReturn : public ZR_LayerEventDetail
{
public:
    ZR_LayerOldUserReturn();

    void onResetWnd() override;

private:
    void sc_iback_get_reward(SerBuffer& reply);

    uint8_t m_asked = 0; // the reward that he takes
};
