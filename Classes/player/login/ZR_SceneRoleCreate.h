#pragma once

#include "engine/nodes/EditBox.h"
#include "ui/Tabs.h"
#include "ui/ZR_LayerCycleScrollView.h"
#include "ui/ZR_LayerWindow.h"

#include <array>

// A new player makes his lord: a man or a woman, and a name, which the game proposes.
class ZR_SceneRoleCreate : public ZR_LayerWindow
{
public:
    ZR_SceneRoleCreate();
    static Ref<Scene> makeScene();

private:
    enum Figure { Woman, Man };
    Figure figure() const { return Figure(m_figures->index()); }
    void onFigureChanged();
    void randomName();
    void onCommitClicked();

    std::string m_proposed; // the name, unless he has typed another one
    std::vector<std::string> m_surnames;
    std::array<std::vector<std::string>, 2> m_names; // by figure
    Ref<ZR_LayerCycleScrollView> m_figures;
    Tabs m_tabs;
    Ref<Node> chooseGer, m_pNodeKey;
    Ref<Button> m_pMenuItemWoman, m_pMenuItemMan;
    Ref<EditBox> Account, key;
};
