#include "player/widgets/ZR_LayerNewFuncTip.h"

#include "core/text/Text.h"
#include "player/data/ZR_RoleData.h"
#include "ui/Hail.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

namespace {

constexpr Page functions[] = {page::adventure, page::ladder,  page::huLao,  page::robbery,
                              page::huaRong,   page::king,    page::nanMan, page::challengeGod,
                              page::changBan,  page::emperor, page::guild,  page::mining};

// The page that his level has just opened.
const Page* newFunction()
{
    const auto* role = ZR_RoleData::getInstance();
    const auto opened = std::ranges::find_if(
        functions, [role](auto& function) { return role->openLevel(function.gate) == role->level; });
    return opened == std::end(functions) ? nullptr : opened;
}

}

bool ZR_LayerNewFuncTip::getIsGoNewTip(std::function<void()> closed)
{
    if (!newFunction()) return false;
    const auto tip = make<ZR_LayerNewFuncTip>(std::move(closed));
    if (tip) hail([tip] { return tip; });
    return tip;
}

ZR_LayerNewFuncTip::ZR_LayerNewFuncTip(std::function<void()> closed)
{
    click("onGoIndexClick", [this] { onGoIndexClick(); });
    click("onCloseClick", [this, closed = std::move(closed)] {
        removeFromParent();
        if (closed) closed();
    });
    open(fillIn("ccbfiles/gui_tutorial_lv%02d.ccbi", ZR_RoleData::getInstance()->level));

    on(12102, [this](SerBuffer&) { leaveFor(page::king); });
    on(12103, [this](SerBuffer&) {
        leaveFor(page::ladder);
        ZR_Message::toast("此活动未开启");
    });
}

void ZR_LayerNewFuncTip::onGoIndexClick()
{
    const Page* function = newFunction();
    if (!function) return removeFromParent(); // another level has come meanwhile
    if (function->gate == Feature::King) return Request(12101).sendAndWait(30); // which may not have begun
    leaveFor(*function);
}

void ZR_LayerNewFuncTip::leaveFor(Page page)
{
    ZR_Message::removeWait();
    removeFromParent();
    goTo(page);
}
