#pragma once

#include "ui/ZR_LayerWindow.h"

// The row of the settings that keeps the screen on, and reminders silent at night.
class ZR_NodeUnitLock : public ZR_LayerWindow
{
public:
    ZR_NodeUnitLock();

    void onResetWnd() override;

private:
    void setLockScreen(bool on);
    void setNightMute(bool on);

    Ref<Button> m_pLockScreenOpen, m_pLockScreenClose, TimeTipOpen,
        TimeTipClose; // each is named for what it does
};
