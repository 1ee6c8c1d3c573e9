#include "player/home/ZR_LayerMainUnit.h"

#include "player/home/ZR_SceneMain.h"

ZR_LayerMainUnit::ZR_LayerMainUnit()
{
    const auto leadsTo = [this](void (ZR_SceneMain::*page)()) {
        return [this, page] {
            hide();
            if (auto* main = ZR_SceneMain::running()) (main->*page)();
        };
    };
    click("onCloseClicked", [this] { hide(); });
    click("onAchieveClicked", leadsTo(&ZR_SceneMain::onAchieveCallBack));
    click("onQiyuClicked", leadsTo(&ZR_SceneMain::onQiyuCallBack));
    open("ccbfiles/obj_index_unit.ccbi");
    playOpening();
}

void ZR_LayerMainUnit::hide()
{
    playUndisturbed("close", [this](bool) { removeFromParent(); });
}
