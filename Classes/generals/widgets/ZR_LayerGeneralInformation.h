#pragma once

#include "generals/data/GerLook.h"

#include "ui/ZR_LayerWindow.h"

// The table of attributes in a general's information. The server alone knows those of a general in the lineup, and is
// asked for them once.
class ZR_LayerGeneralInformation : public ZR_LayerWindow
{
public:
    ZR_LayerGeneralInformation(const GerLook& look, const GerData* general);

private:
    void onResetWnd() override;
    void showValues(const std::vector<ZR_DestinyAttribute>& attributes);

    uint64_t m_uid = 0;                      // who is waited for
    std::array<Ref<Label>, 16> m_attributes; // by type: attack, HP and so on
};
