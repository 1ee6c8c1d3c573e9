#include "player/widgets/ZR_LayerNewFuncTipDivine.h"

#include "generals/data/ZR_GerManager.h"
#include "player/data/ZR_RoleData.h"
#include "player/widgets/ZR_LayerNewFuncTip.h"

#include <algorithm>

ZR_LayerNewFuncTipDivine::ZR_LayerNewFuncTipDivine()
{
    click("onGoIndexClick", [this] { onGoIndexClick(); });
    click("onCloseClick", [this] {
        removeFromParent();
        refreshAdventure();
    });
    open("ccbfiles/gui_tutorial_rank10.ccbi");
}

void ZR_LayerNewFuncTipDivine::onGoIndexClick()
{
    const int needed = ZR_RoleData::getInstance()->openLevel(Feature::Divining);
    const auto& generals = ZR_GerManager::getInstance()->getGerDataArray();
    removeFromParent();
    if (std::ranges::none_of(generals, [needed](auto& general) { return general->gerQuality >= needed; }))
        return;
    goTo(2, 19);
    Request(13901).u8(1).send();
}
