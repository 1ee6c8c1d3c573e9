#pragma once

#include "core/DoubleClickCheck.h"
#include "team/data/ZR_TeamData.h"
#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/Particles.h"

// What both drill windows share: what the place of an aide brings, the locks that spare it, and what a drill costs. What a
// drill has rolled lights up, and says in green how much it has grown.
class DrillWindow : public ZR_LayerWindow
{
public:
    void onResetWnd() override;

protected:
    DrillWindow(int place, ZR_TeamData::Drill drill);

    const LieutenantData& aide() const { return ZR_TeamData::getInstance()->aides[size_t(m_place)]; }
    void drill() const;
    bool pays() const; // if not, the player is asked whether he wants to charge
    // A question before a drill, which stands as long as that costs what he has seen.
    std::function<std::string()> atThisCost(std::string_view question) const;

    struct Bonus {
        Ref<Label> name, number, rise; // of the special one: whose it is, and whether he is there
        Ref<Button> lock;
        Ref<Node> nodeLock, glow, icon; // a batch shows no icons
        Ref<Particles> sparks;
        DoubleClickCheck clicks; // on the lock
    };
    std::array<Bonus, LiBox::Kinds> m_bonuses;
    int m_place;

private:
    void showBonus(LiBox::Kind kind, bool isRolled);
    void showNumber(LiBox::Kind kind);
    void showLocks();
    void showCost();
    void toggle(LiBox::Kind kind);

    ZR_TeamData::Drill m_drill;
    LiBoxes m_shown;
    bool m_isRolled = false;
    int m_gold = 0; // what the next drill takes
    Ref<Label> m_pGold, m_pItemNum, m_pCostInfo;
};
