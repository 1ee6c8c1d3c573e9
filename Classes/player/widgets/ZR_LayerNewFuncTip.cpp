#include "player/widgets/ZR_LayerNewFuncTip.h"

#include "core/text/Text.h"
#include "player/data/Rise.h"
#include "player/data/ZR_RoleData.h"
#include "ui/Hail.h"

namespace {

constexpr Page functions[] = {page::adventure, page::ladder,  page::huLao,  page::robbery,
                              page::huaRong,   page::king,    page::nanMan, page::challengeGod,
                              page::changBan,  page::emperor, page::guild,  page::mining};

// What the lord isn't told yet: the first page that has opened to him since then.
const Page* newFunction()
{
    const auto levelOf = [](const Page& function) {
        return ZR_RoleData::getInstance()->openLevel(function.gate);
    };
    const auto isNew = [&](const Page& function) {
        return levelOf(function) > Rise::getInstance()->openingsToldUpTo &&
               levelOf(function) <= ZR_RoleData::getInstance()->level;
    };
    const Page* first = nullptr;
    for (const Page& function : functions)
        if (isNew(function) && (!first || levelOf(function) < levelOf(*first))) first = &function;
    return first;
}

}

bool ZR_LayerNewFuncTip::getIsGoNewTip(std::function<void()> closed)
{
    const Page* function = newFunction();
    if (!function) return false;
    Rise::getInstance()->openingsToldUpTo = ZR_RoleData::getInstance()->openLevel(function->gate);
    hail([=] { return make<ZR_LayerNewFuncTip>(*function, closed); });
    return true;
}

ZR_LayerNewFuncTip::ZR_LayerNewFuncTip(Page function, std::function<void()> closed)
{
    click("onGoIndexClick", [this, function] {
        removeFromParent();
        goTo(function);
    });
    click("onCloseClick", [this, closed = std::move(closed)] {
        removeFromParent();
        if (closed) closed();
    });
    open(fillIn("ccbfiles/gui_tutorial_lv%02d.ccbi", ZR_RoleData::getInstance()->openLevel(function.gate)));
}
