/*
 * Lists up to six lords who can be robbed of a piece for currentRobMaterial, with the robberies
 * left above them. Refreshing asks for lords again for the same treasure, and a click on a row
 * sends cs_plunder_fight(). What follows an answer is given to expect() after the request: back to
 * the start of the list, or closing the window. The treasure must be chosen in
 * ZR_TreasureScrambleManager before the window is filled.
 */
#include "contests/ZR_TreasureRobEnemyPanel.h"

#include "contests/data/Messages.h"
#include "contests/data/ZR_TreasureScrambleManager.h"
#include "core/text/Text.h"
#include "core/text/ZR_GameInfo.h"
#include "items/widgets/Reward.h"
#include "player/data/ZR_RoleData.h"
#include "player/widgets/LordRow.h"

#include "engine/nodes/List.h"

namespace {

// A reward of a single item is built only for the name that RewardLook finds.
std::string nameOf(uint16_t item) { return RewardLook({RewardTempleteValue::Item, item, 1}).name; }

class ZR_TreasureRobEnemySubItem : public LordRow
{
public:
    ZR_TreasureRobEnemySubItem(const sRoleInformation121& target, std::function<void()> rob)
    {
        click("onClickItem", std::move(rob));
        open("ccbfiles/obj_role_unit2.ccbi");
        show(friendOrNot(target.lord), nameOf(target.piece));
    }
};

}

ZR_TreasureRobEnemyPanel::ZR_TreasureRobEnemyPanel()
{
    auto* treasures = ZR_TreasureScrambleManager::getInstance();
    BIND(treasureRobTimes, robSuccessDes, SubItemPositionSign, NoBody);
    click("onclickback", [this] { popLayer(); });
    click("onclickrefresh", [this, treasures] {
        treasures->cs_plunder_tarlist(treasures->currentRobMaterial);
        expect(message::victims, [this] { SubItemPositionSign->scrollToStart(); });
    });
    follow<ZR_TreasureScrambleManager, ZR_RoleData>();
    open("ccbfiles/gui_main_pvp_list.ccbi");
}

void ZR_TreasureRobEnemyPanel::onResetWnd()
{
    const auto* treasures = ZR_TreasureScrambleManager::getInstance();
    const auto* treasure = treasures->queryComposeInformationbyId(treasures->currentRobMaterial);
    const auto& plunder = ZR_RoleData::getInstance()->plunder;
    treasureRobTimes->setText(fillIn("%d/%d", plunder.left, plunder.max));
    if (treasure)
        robSuccessDes->setText(
            fillIn(ZR_GameInfo::GetDescription("gameinfo.xml", 11), nameOf(treasure->material)));

    constexpr size_t most = 6;
    // A copy is cut, so the manager keeps its whole list. Of 9 lords the last 3 are dropped, while
    // 4 stay 4, since min() keeps resize() from adding empty ones.
    auto targets = treasures->fightRoleList121;
    targets.resize(std::min(targets.size(), most));
    // Asked before the list is moved away below.
    NoBody->setVisible(targets.empty());
    SubItemPositionSign->show(std::move(targets), [this](auto& target, int) {
        return make<ZR_TreasureRobEnemySubItem>(target, [this, target] { rob(target); });
    });
}

// After a refusal he looks for another one.
void ZR_TreasureRobEnemyPanel::rob(const sRoleInformation121& target)
{
    ZR_TreasureScrambleManager::getInstance()->cs_plunder_fight(target);
    expect(message::rob, [this] { popLayer(); });
}
