#pragma once

#include "events/ZR_LayerEventDetail.h"
#include "events/data/ZR_MoneyEevntManager.h"

// An activity that the server has made up: rewards for what the player has paid or spent meanwhile, or an exchange.
class ActivityPage : public ZR_LayerEventDetail
{
public:
    explicit ActivityPage(Ref<ZR_MoneyEevntData> activity);

    void onResetWnd() override;

private:
    Ref<ZR_MoneyEevntData> m_activity;
};
