/*
 * One list shows either the treasures owned or those of which pieces are there, depending on the
 * tab. A row of pieces has a single button, which asks for the treasure to be made if the pieces
 * suffice and otherwise leads to the robbery page. When the page has no rows, nodePiece takes the
 * place of the list. The ways to rob depend on a feature of the role, which is why the window
 * follows ZR_RoleData as well.
 */
#include "items/ZR_LayerListTreasure.h"

#include "contests/data/ZR_TreasureScrambleManager.h"
#include "generals/data/ZR_GerManager.h"
#include "items/ZR_NodeItemUnit.h"
#include "items/data/ItemManager.h"
#include "player/data/ZR_RoleData.h"

#include "core/RewardTempleteValue.h"
#include "core/text/Grade.h"
#include "core/text/Text.h"

#include "engine/nodes/List.h"

#include <algorithm>
#include <tuple>

namespace {

// Pieces of a treasure: with all of them it can be made, without them the way leads to those who have the others.
class ZR_LayerTreasurePatch : public View
{
public:
    explicit ZR_LayerTreasurePatch(const sComposeInformation& treasure)
    {
        // The material is the id of the piece. Picture, name and colour of the row come from this
        // piece and not from the treasure it makes.
        const auto* piece = ItemManager::getInstance()->getItemTempleteByID(treasure.material);
        if (!piece) {
            fail();
            return;
        }
        BIND(node_icon, sprite_quality, sheen, m_pItemName, m_pNum, m_pNeedPiece, m_pClick, m_pTTFCompose,
             m_pTTFDB);
        // The id and the state are copied when the row is built, so the handler doesn't depend on
        // the reference it came from. A change in the number of pieces reaches the button through
        // a new row.
        click("onMenuClick", [id = treasure.id, isReady = treasure.isReady()] {
            isReady ? ZR_TreasureScrambleManager::getInstance()->cs_plunder_collect(id) : goTo(page::robbery);
        });
        open("ccbfiles/obj_item_patch_treasure.ccbi");
        show(treasure, *piece);
    }

private:
    void show(const sComposeInformation& treasure, const ItemTemplete& piece)
    {
        node_icon->setPicture(piece.icon);
        sprite_quality->setPicture(ZR_GerManager::getInstance()->getChangeVale(piece.star).cardFrame1);
        sheen->setColor(gradeColor(piece.star));
        m_pItemName->setText(piece.name, gradeColor(piece.star));
        m_pNum->setText(fillIn("%d/%d", treasure.owns, treasure.needs));

        // Three cases: with 5 of 5 pieces the button is on and m_pTTFCompose shows; with 3 of 5
        // and a treasure that can be robbed it is on and m_pTTFDB shows; with 3 of 5 and no way to
        // rob, m_pTTFCompose shows and the button is off.
        const bool isReady = treasure.isReady(), canRob = !isReady && treasure.canBeRobbed();
        m_pNeedPiece->setText(isReady
                                  ? "可以合成宝物"
                                  : fillIn("还需要%d个碎片才能合成宝物。", treasure.needs - treasure.owns));
        m_pTTFCompose->setVisible(!canRob);
        m_pTTFDB->setVisible(canRob);
        m_pClick->setEnabled(isReady || canRob);
    }

    Ref<Sprite> node_icon, sprite_quality, sheen;
    Ref<Label> m_pItemName, m_pNum, m_pNeedPiece;
    Ref<Button> m_pClick;
    Ref<Node> m_pTTFCompose, m_pTTFDB;
};

// Those of which he has pieces, up to eight of a grade: what can be made first, then what has most of them.
std::vector<sComposeInformation> begunTreasures()
{
    std::vector<sComposeInformation> treasures;
    std::map<int, int> listed;
    // Treasures without pieces don't use up a place, because the && stops before the increment.
    // The limit applies per star and in the order of treasures(), before the sorting.
    for (const auto& each : ZR_TreasureScrambleManager::getInstance()->treasures())
        if (each.owns > 0 && ++listed[each.star] <= 8) treasures.push_back(each);
    // false comes before true, so those that are ready lead, and the minus puts larger numbers
    // first: a ready one with 3 pieces stands before unfinished ones with 5 and 2. Equal ones keep
    // their order.
    std::ranges::stable_sort(treasures, {},
                             [](auto& each) { return std::tuple(!each.isReady(), -each.owns); });
    return treasures;
}

}

ZR_LayerListTreasure::ZR_LayerListTreasure()
{
    BIND(SubItemPositionSign, btTreasure, btPiece, nodePiece, m_pRob, m_pOpensLater);
    click("onPVPTreasureClicked", [] { goTo(page::robbery); });
    click("onCloseClicked", [this] { popLayer(); });
    open("ccbfiles/gui_main_itemlist2.ccbi");
    follow<ItemManager, ZR_TreasureScrambleManager, ZR_RoleData>();
    m_tabs.set({btTreasure, btPiece}, [this](int) {
        onResetWnd();
        SubItemPositionSign->scrollToStart();
    });
    m_tabs.show(Treasures);
}

void ZR_LayerListTreasure::onResetWnd()
{
    if (m_tabs.chosen() == Pieces)
        SubItemPositionSign->show(begunTreasures(),
                                  [](auto& each, int) { return make<ZR_LayerTreasurePatch>(each); });
    else
        SubItemPositionSign->show(
            ItemManager::getInstance()->itemsOf(ItemKind::Treasure),
            [](auto& item, int) { return make<ZR_NodeItemUnit>(*item, ZR_NodeItemUnit::Treasure); });
    // Read after the list has been filled, so it describes the page now chosen; either page can be
    // empty.
    const bool isEmpty = SubItemPositionSign->count() == 0;
    SubItemPositionSign->setVisible(!isEmpty);
    nodePiece->setVisible(isEmpty);
    const auto* role = ZR_RoleData::getInstance();
    // The ways and the hint exclude each other: until the feature is open, the hint stands alone.
    for (const auto& way : m_pRob) way->setVisible(role->isOpen(Feature::Plunder));
    m_pOpensLater->setVisible(!role->isOpen(Feature::Plunder));
    m_pOpensLater->setText("夺宝" + role->openHint(Feature::Plunder));
}
