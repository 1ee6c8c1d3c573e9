#pragma once

#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/List.h"

// The fights for the lord's mines and others', on the mountain's second tab.
class ZR_LayerMineReport : public ZR_LayerWindow
{
public:
    ZR_LayerMineReport();
    void onResetWnd() override;

private:
    Ref<List> m_pReportContainer;
};
