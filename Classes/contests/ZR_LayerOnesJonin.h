#pragma once

#include "contests/data/ZR_OnesData.h"
#include "ui/Visit.h"
#include "ui/ZR_LayerWindow.h"

class List;

// The contest between the servers until its lists are found: signing up, its first fights as they are fought, and who
// has come through.
class ZR_LayerOnesJonin : public ZR_LayerWindow
{
public:
    ZR_LayerOnesJonin();
    void onResetWnd() override;

private:
    static std::string caption(); // of the countdown
    void showSignUp();
    void showLists();

    Visit<&ZR_OnesData::cs_cross_leave> m_visit;
    Ref<Label> m_pOnesTitle, m_pTimeTick, m_pLabelDes, m_pLabelSignLimit;
    Ref<Button> m_pButton;
    Ref<Node> m_pNodeSign, m_pSigned, m_pNodeNow, m_pNodeLive;
    Ref<List> m_pNodeGoing, m_pNodeOver;
};
