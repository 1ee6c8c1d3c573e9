#pragma once

#include "ui/ZR_LayerWindow.h"

// A stage on the road of Huarong: three ways lie open, somebody stands on each, and the army's spirit can be spent on
// strength.
class ZR_NodeHuaRong : public ZR_LayerWindow
{
public:
    ZR_NodeHuaRong();
    void onResetWnd() override;

private:
    void leave();
    void showWay(size_t i);
    void toggleJumpFight();

    struct Way {
        Ref<Label> morale, drop;
        Ref<Node> foe;
    };
    std::array<Way, 3> m_ways;
    Ref<Label> m_pCurDungeonNum, m_pMoroll, m_pBuffAttack, m_pBuffLife;
    Ref<Node> m_pJumpFight;
    Ref<Button> m_pCheckBox;
};

// The lord's run has ended, or that of all: tells him how far he has come, once.
void tellEndOfRun(std::function<void()> then);
