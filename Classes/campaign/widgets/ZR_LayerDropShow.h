#pragma once

#include "core/RewardTempleteValue.h"
#include "ui/ZR_LayerWindow.h"

class Button;
class List;

// Where an item or a general can be got. A page of the game opens from here; a battle of the campaign is fought or swept
// without leaving.
class ZR_LayerDropShow : public ZR_LayerWindow
{
public:
    explicit ZR_LayerDropShow(const RewardTempleteValue& thing);

    void onResetWnd() override;

private:
    void askFor(uint16_t dungeon);
    void showPaths();
    void showBattle();

    RewardTempleteValue m_thing;
    uint16_t m_dungeon = 0; // 0: all ways are listed

    Ref<Node> m_pNodeIcon, m_pNodeMain, m_pNodeBattleMain, m_pTTFNoDrop;
    Ref<Label> m_pName, m_pBattleName, m_pTiLi, m_pLastTimes;
    Ref<Button> m_pNodeSweep, m_pNodeBattle;
    std::array<Ref<Node>, 3> m_stars;
    std::array<Ref<Node>, 2> m_pItemIcon;
    std::array<Ref<Label>, 2> m_pIconName;
    Ref<List> m_pContent;
};

// Whether somebody who looks at a thing is led there. Who has just won it isn't.
bool hasWays(const RewardTempleteValue& thing);

// Opens it over everything.
void show_drop_items_info(const RewardTempleteValue& thing);
