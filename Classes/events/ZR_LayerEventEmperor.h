#pragma once

#include "events/data/ZR_MoneyEevntManager.h"
#include "ui/ZR_LayerWindow.h"

// The emperor's court: every day lords pay him a visit, and he holds it. After five days they open a chest.
class ZR_LayerEventEmperor : public ZR_LayerWindow
{
public:
    ZR_LayerEventEmperor();

    void onResetWnd() override;

private:
    void tellGifts(const CourtVisited& visit);

    int m_stamped; // days whose seal has been seen to fall
    std::array<Ref<Node>, 5> m_pNode;
    Ref<Node> m_pNodeBox, m_pNodeNormal, m_pNodeEmperor;
    std::array<Ref<Button>, 2> m_pBt; // of a visitor, of the emperor
    Ref<Label> m_pRoleName;
};
