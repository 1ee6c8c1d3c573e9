#pragma once

#include "adventure/data/ZR_ExplorerManager.h"
#include "ui/ZR_LayerWindow.h"

// A levy or a treasure hunt that takes its time, over the adventure: how long still, and three ways to end it now.
class ZR_NodeFastCollect : public ZR_LayerWindow
{
public:
    explicit ZR_NodeFastCollect(uint16_t id);
    void onResetWnd() override; // goes when the encounter does

private:
    void finish(int way);
    void giveUp();
    std::array<int64_t, 3> owned() const; // of tokens, reputation and gold

    ZR_ExplorerData m_found;
    std::array<Ref<Label>, 3> m_pOwnType;
    Color m_enough; // of what he owns
    Ref<Node> m_pBtGiveup;
};
