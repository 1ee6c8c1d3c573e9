/*
 * Compares the opening levels of a fixed list of pages with the level up to which the lord has
 * been told, and picks the lowest one in between. getIsGoNewTip moves that mark on before it
 * queues the window, so the same opening isn't found twice. The window then leads to the page or
 * calls `closed`.
 */
#include "player/widgets/ZR_LayerNewFuncTip.h"

#include "core/text/Text.h"
#include "player/data/Rise.h"
#include "player/data/ZR_RoleData.h"
#include "ui/Hail.h"

namespace {

constexpr Page functions[] = {page::adventure, page::ladder,  page::huLao,  page::robbery,
                              page::huaRong,   page::king,    page::nanMan, page::challengeGod,
                              page::changBan,  page::emperor, page::guild,  page::mining};

// The first page that has opened since the lord was told of one.
const Page* newFunction()
{
    const auto* role = ZR_RoleData::getInstance();
    const int told = Rise::getInstance()->openingsToldUpTo;
    const Page* first = nullptr;
    for (const Page& function : functions) {
        const int level = role->openLevel(function.gate);
        // Told up to 10 and now at 15, he hears of a page for level 12, but not of one for 10 or
        // 18. While the mark is 0, nothing counts as new.
        const bool isNew = told > 0 && level > told && level <= role->level;
        // Of two pages with the same level the earlier in the list wins, and telling of it covers
        // both.
        if (isNew && (!first || level < role->openLevel(first->gate))) first = &function;
    }
    return first;
}

}

bool ZR_LayerNewFuncTip::isDue() { return !Rise::getInstance()->isVisiting && newFunction(); }

bool ZR_LayerNewFuncTip::getIsGoNewTip(std::function<void()> closed)
{
    if (!isDue()) return false;
    const Page* function = newFunction();
    Rise::getInstance()->openingsToldUpTo = ZR_RoleData::getInstance()->openLevel(function->gate);
    // The pointer is still good when the window is made later, since the list it points into is
    // static.
    hail([=] { return make<ZR_LayerNewFuncTip>(*function, closed); });
    return true;
}

ZR_LayerNewFuncTip::ZR_LayerNewFuncTip(Page function, std::function<void()> closed)
{
    click("onGoIndexClick", [this, function] {
        removeFromParent();
        Rise::getInstance()->isVisiting = true;
        goTo(function);
    });
    click("onCloseClick", [this, closed = std::move(closed)] {
        removeFromParent();
        if (closed) closed();
    });
    open(fillIn("ccbfiles/gui_tutorial_lv%02d.ccbi", ZR_RoleData::getInstance()->openLevel(function.gate)));
}
