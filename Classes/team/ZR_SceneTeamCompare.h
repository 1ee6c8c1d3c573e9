#pragma once

#include "team/data/OtherLineup.h"
#include "ui/ZR_LayerWindow.h"

class List;

// Another lord's lineup beside the player's own, opened by a touch on his face wherever lords are listed. A general
// leads to all about the lineup in which he stands.
class ZR_SceneTeamCompare : public ZR_LayerWindow
{
public:
    explicit ZR_SceneTeamCompare(ZR_DataTeamCompare other);

    void onResetWnd() override;

private:
    void look(uint32_t lord, uint16_t general);
    std::string nameWithServer(std::string name, bool isOwn) const;

    ZR_DataTeamCompare m_other;
    Ref<List> my_pos, enemy_pos;
    Ref<Label> my_role_name, my_role_level, my_role_power, enemy_role_name, enemy_level, enemy_role_power;
};
