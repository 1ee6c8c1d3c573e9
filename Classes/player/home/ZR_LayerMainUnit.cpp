/*
 * Shows a small panel whose two ways start its closing before they go to their page; it leaves its
 * parent once the closing animation is over.
 */
#include "player/home/ZR_LayerMainUnit.h"

#include "player/data/Pages.h"

ZR_LayerMainUnit::ZR_LayerMainUnit()
{
    const auto leadsTo = [this](Page page) {
        return [this, page] {
            hide();
            goTo(page);
        };
    };
    click("onCloseClicked", [this] { hide(); });
    click("onAchieveClicked", leadsTo(page::achievements));
    click("onQiyuClicked", leadsTo(page::adventure));
    open("ccbfiles/obj_index_unit.ccbi");
    playOpening();
}

void ZR_LayerMainUnit::hide()
{
    playUndisturbed("close", [this](bool) { removeFromParent(); });
}
