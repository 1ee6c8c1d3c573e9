#pragma once

#include "ui/ZR_LayerWindow.h"

class List;
struct sRoleInformation121;

// Lords who have a piece of the treasure that the player wants. It takes the treasures' place until he fights
// one of them.
class ZR_TreasureRobEnemyPanel : public ZR_LayerWindow
{
public:
    ZR_TreasureRobEnemyPanel();
    void onResetWnd() override;

private:
    void rob(const sRoleInformation121& target);

    Ref<Label> treasureRobTimes, robSuccessDes;
    Ref<List> SubItemPositionSign;
    Ref<Node> NoBody;
};
