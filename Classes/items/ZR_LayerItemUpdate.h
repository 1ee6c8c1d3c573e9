#pragma once

#include "items/ItemWindow.h"
#include "ui/Show.h"

// Raises the level of a piece of equipment for silver: by one blow of the hammer, or by as many as the lord can pay. The
// server says what each has brought, and the window shows blow after blow; a touch ends the show.
class ZR_LayerItemUpdate : public ItemWindow
{
public:
    explicit ZR_LayerItemUpdate(uint64_t uid);
    void onResetWnd() override;

private:
    void onClickEnhance(void (ItemManager::*ask)(uint64_t uid));
    void playLevels(const ItemRisen& risen);
    void playBlow();
    void showLevel(int level);
    void endShow();

    std::vector<int> m_levels; // that the next blows reach
    int m_shownLevel = 0;
    Show m_show;

    Ref<Label> m_level, m_cost;
    std::array<Ref<Label>, 3> m_values;
    std::array<Ref<Sprite>, 3> m_icons;
    Ref<Button> m_once, m_often;
    std::array<Ref<Node>, 5> m_flags; // "two levels at once!"
    Ref<Node> m_pNodeParticle;
};
