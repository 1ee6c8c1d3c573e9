#include "player/widgets/ZR_LayerNewFuncTip.h"

#include "core/text/Text.h"
#include "engine/Director.h"
#include "engine/files/Files.h"
#include "player/data/ZR_RoleData.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

namespace {

struct NewFunction {
    Feature feature;
    int main, sub;        // its page
    uint16_t request = 0; // asks whether the contest is open, and the answer leads on
};
constexpr NewFunction functions[] = {
    {Feature::Adventure, 2, 10},      {Feature::Pvp, 3, 20},          {Feature::RaidHub, 2, 12},
    {Feature::Plunder, 3, 21},        {Feature::HuaRong, 2, 13},      {Feature::King, 3, 22, 12101},
    {Feature::NanMan, 2, 14},         {Feature::ChallengeGod, 2, 17}, {Feature::ChangBan, 2, 18},
    {Feature::Emperor, 3, 23, 12803}, {Feature::Guild, 1, 8},         {Feature::Mining, 3, 25},
};

const NewFunction* newFunction()
{
    const auto* role = ZR_RoleData::getInstance();
    const auto opened = std::ranges::find_if(
        functions, [role](auto& function) { return role->openLevel(function.feature) == role->level; });
    return opened == std::end(functions) ? nullptr : opened;
}

}

bool ZR_LayerNewFuncTip::getIsGoNewTip(std::function<void()> closed)
{
    if (!newFunction()) return false;
    const auto tip = make<ZR_LayerNewFuncTip>(std::move(closed));
    if (tip) director::runningScene()->add(tip, 4);
    return tip;
}

ZR_LayerNewFuncTip::ZR_LayerNewFuncTip(std::function<void()> closed)
{
    click("onGoIndexClick", [this] { onGoIndexClick(); });
    click("onCloseClick", [this, closed = std::move(closed)] {
        removeFromParent();
        if (closed) closed();
        refreshAdventure();
    });
    open(fill("ccbfiles/gui_tutorial_lv%02d.ccbi", ZR_RoleData::getInstance()->level));

    on(12102, [this](SerBuffer&) { leaveFor(3, 22); });
    on(12103, [this](SerBuffer&) {
        leaveFor(3, 20);
        ZR_Message::toast("此活动未开启");
    });
    on(12804, [this](SerBuffer& reply) {
        static constexpr Refusal why[] = {{2, "活动尚未开启"}, {3, "未知错误"}};
        const bool isOpen = accepted(reply, why);
        removeFromParent();
        if (isOpen) goTo(3, 23);
    });
}

void ZR_LayerNewFuncTip::onGoIndexClick()
{
    const NewFunction* function = newFunction();
    if (!function) return removeFromParent(); // another level has come meanwhile
    if (function->request) {
        Request(function->request).sendAndWait(30);
        return;
    }
    leaveFor(function->main, function->sub);
}

void ZR_LayerNewFuncTip::leaveFor(int main, int sub)
{
    ZR_Message::removeWait();
    removeFromParent();
    goTo(main, sub);
}

void refreshAdventure()
{
    constexpr int mainScene = 101, campaignHub = 102, adventure = 108;
    Node* node = director::runningScene();
    for (int tag : {mainScene, campaignHub, adventure}) node = node ? node->child(tag) : nullptr;
    if (auto* window = dynamic_cast<ZR_LayerWindow*>(node)) window->dirty();
}
