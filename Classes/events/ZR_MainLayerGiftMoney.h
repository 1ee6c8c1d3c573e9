#pragma once

#include "events/ZR_LayerEventDetail.h"

// Gold back, among the events.
class ZR_MainLayerGiftMoney : public ZR_LayerEventDetail
{
public:
    ZR_MainLayerGiftMoney();

    void onResetWnd() override;
};
