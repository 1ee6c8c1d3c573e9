/*
 * A fixed layout with two ways out: one just closes it, the other closes it and goes to the
 * divining page.
 */
#include "player/widgets/ZR_LayerNewFuncTipDivine.h"

#include "player/data/Pages.h"

ZR_LayerNewFuncTipDivine::ZR_LayerNewFuncTipDivine()
{
    click("onGoIndexClick", [this] { onGoIndexClick(); });
    click("onCloseClick", [this] { removeFromParent(); });
    open("ccbfiles/gui_tutorial_rank10.ccbi");
}

void ZR_LayerNewFuncTipDivine::onGoIndexClick()
{
    removeFromParent();
    // Uses nothing of the window, which has already been removed.
    goTo(page::divining);
}
