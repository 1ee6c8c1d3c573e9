#pragma once

#include "events/ZR_LayerEventDetail.h"

// The welcome for who has come back, among the events: a reward for each day since.
class ZR_LayerOldUserReturn : public ZR_LayerEventDetail
{
public:
    ZR_LayerOldUserReturn();

    void onResetWnd() override;
};
