#pragma once

#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/EditBox.h"

// Founding a guild: its name, and whether silver or gold pays for it. The list of guilds opens it.
class ZR_LayerCreatGuild : public ZR_LayerWindow
{
public:
    ZR_LayerCreatGuild();
    void onResetWnd() override;

private:
    void create(bool byGold);

    Ref<EditBox> TeamName;
    Ref<Label> Gold, Silver;
};
