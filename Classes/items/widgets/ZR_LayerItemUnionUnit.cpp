/*
 * Fills one row in a list of pieces and wires its buttons: combine them, look at what they make,
 * see where they drop. Pieces without a template make the row fail before its layout is opened.
 * Otherwise show compares the pieces held with those needed and picks the hint about universal
 * pieces.
 */
#include "items/widgets/ZR_LayerItemUnionUnit.h"

#include "campaign/widgets/ZR_LayerDropShow.h"
#include "items/data/ItemManager.h"
#include "items/widgets/Reward.h"
#include "items/widgets/ZR_NodeItem.h"

#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "ui/Stars.h"

ZR_LayerItemUnionUnit::ZR_LayerItemUnionUnit(const ItemData& pieces, bool otherFrame)
{
    BIND(node_icon, m_pItemName, m_pNum);
    bind("star", m_stars);
    BIND(m_pNodeEnough, m_pNeedPiece);
    const ItemTemplete* kind = pieces.templete();
    if (!kind) {
        fail();
        return;
    }

    // The handlers copy the ID and the thing made, so they don't need the pieces to outlive the
    // constructor.
    click("onSoldClick", [id = kind->itemID] { ItemManager::getInstance()->cs_item_compound(id); });
    click("onCheckClick", [made = ItemManager::madeOf(*kind)] { showRewardKind(made); });
    click("onDropClick", [id = kind->itemID] { show_drop_items_info({RewardTempleteValue::Item, id, 1}); });
    open("ccbfiles/obj_item_patch.ccbi");
    node_icon->add(make<ZR_NodeItem>(kind->itemID, otherFrame));
    show(pieces, *kind);
}

void ZR_LayerItemUnionUnit::show(const ItemData& pieces, const ItemTemplete& kind)
{
    m_pItemName->setText(kind.name, gradeColor(kind.star));
    m_pNum->setText(fillIn("%d/%d", pieces.itemNumber, kind.composeNum));

    const auto* items = ItemManager::getInstance();
    const int star = items->getStarOfMade(kind);
    showStars(m_stars, star);

    const bool isEnough = items->getCanComposNum(pieces) > 0;
    const ItemTemplete* common = items->getItemTempleteByID(items->getCommonPiece(kind.kind(), star));
    const std::string commonName = common ? common->name : "";
    const int missing = kind.composeNum - pieces.itemNumber;
    m_pNodeEnough->setVisible(isEnough);
    // With 25 of 30 pieces 5 are missing, and the hint shows if the kind accepts universal ones.
    // From 30 on nothing is missing and it stays hidden.
    m_pNeedPiece->setVisible(missing > 0 && common && kind.composeCommonMaxNum > 0);
    m_pNeedPiece->setText(isEnough ? fillIn("额外消耗%d个%s可以合成", missing, commonName)
                                   : fillIn("最多只能使用%d个%s", kind.composeCommonMaxNum, commonName));
}

void showCommonPieces(const std::array<Ref<Label>, 3>& numbers, ItemKind kind)
{
    const auto* items = ItemManager::getInstance();
    // The star rises along with the labels, so the first one counts the pieces for three stars and
    // the last those for five.
    for (int star = 3; const auto& number : numbers)
        number->setText(std::to_string(items->getItemEntityCount(items->getCommonPiece(kind, star++))));
}
