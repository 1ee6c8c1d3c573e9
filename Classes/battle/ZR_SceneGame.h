#pragma once

#include "battle/game_action_manager.h"

// The battlefield: two armies walk in, and the fight that the server has decided is shown, until it ends or the player
// skips the rest. Its outcome leads on.
class ZR_SceneGame : public View
{
public:
    explicit ZR_SceneGame(Battle battle);
    static ZR_SceneGame* running(); // null when no fight is shown
    bool isOver() const { return m_isOver; }

    bool touchBegan(const Touch&) override; // on the field: names come and go
    void onEnter() override;
    void onExit() override;

private:
    void openMap();
    void showNames();
    void loadArmy();
    void walkIn();
    void startFight();
    bool maySkip() const;
    void goMainMenu(); // the rest is skipped
    void onButX2();
    void setDouble(bool on); // as the player wishes from now on
    void showSpeed(bool isDouble);
    void keepPace();
    void showDetails(bool shown);
    void player_ani_over(float cheers = 1); // seconds
    void delayOver();

    Battle m_battle;
    Untold m_gains; // until he sees its end
    std::unique_ptr<game_action_manager> m_manager;
    std::array<int, 2> m_walked{}; // places of each army that are filled
    bool m_isOver = false, m_showsDetails = true;

    Ref<Node> m_unseen; // behind the ground
    std::array<Ref<Node>, 6> m_a, m_b, m_boss;
    std::array<Ref<Node>, 12> m_cao;
    Ref<Node> m_pNodePosOwn, m_pNodePosArmy;
    Ref<Node> m_morehide, m_moreshow, m_pNodeJump, m_pNodeSpeedX1, m_pNodeSpeedX2;
    struct Way { // a button, or what it takes until he can
        Ref<Node> open, closed;
        void show(bool isOpen) const
        {
            open->setVisible(isOpen);
            closed->setVisible(!isOpen);
        }
    } m_skip, m_double;
    Ref<Label> m_skipFrom, m_doubleFrom;
    Ref<Node> m_pNodeOtherRole, m_pNodeRole, m_pNodeDungeon;
    Ref<Label> m_pOtherRoleName, m_pOtherRoleLevel, m_pRoleName, m_pRoleLevel, m_pLabelDungeonLevel;
};
