/*
 * Shows one item in a window, either any of its kind by ID or an owned one by uid. The window
 * keeps these two numbers and no pointer to the item, and onResetWnd looks the item up afresh
 * whenever it runs. showOwn then adds what only an owned item has. The functions at the end open
 * the window only where a template exists.
 */
#include "items/widgets/ZR_LayerItemDetail.h"

#include "campaign/widgets/ZR_LayerDropShow.h"
#include "items/data/ItemAttribute.h"
#include "items/data/ItemManager.h"
#include "items/widgets/ZR_ItemCard.h"

#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "ui/Countdown.h"
#include "ui/Lines.h"
#include "ui/Over.h"
#include "ui/Stars.h"

ZR_LayerItemDetail::ZR_LayerItemDetail(uint16_t itemID, uint64_t uid) : m_itemID(itemID), m_uid(uid)
{
    BIND(m_pGerName, m_pTextLevel, Exp, m_pdiscribe, gerCard, m_pRank, m_pQulity);
    bind("star", m_stars);
    bind("attribute", m_attributes);
    click("onCloseClick", [this] { popQuietly(); });
    const RewardTempleteValue kind{RewardTempleteValue::Item, itemID, 1};
    Ref<Node> ways;
    bind("m_pDropBut", ways);
    click("onDropClick", [kind] { show_drop_items_info(kind); });
    follow<ItemManager>(); // its rank may fade while he looks
    open("ccbfiles/gui_item_information.ccbi");
    // The local was bound while still empty and open fills it in, so this can't move up.
    ways->setVisible(hasWays(kind));
}

void ZR_LayerItemDetail::onResetWnd()
{
    const auto* items = ItemManager::getInstance();
    const ItemData* item = m_uid ? items->getItemDataByUID(m_uid) : nullptr;
    const ItemTemplete* kind = item ? item->templete() : items->getItemTempleteByID(m_itemID);
    // With a uid, the window closes once that item is gone, though its kind is still known.
    // Without one, only an unknown kind closes it.
    if (!kind || (m_uid && !item)) return popQuietly();

    const int grade = item ? item->grade() : kind->star;
    m_pGerName->setText(item ? item->realName() : kind->name, gradeColor(grade));
    gerCard->setContent(item ? make<ZR_ItemCard>(*item) : make<ZR_ItemCard>(m_itemID));
    showStars(m_stars, grade, item ? item->redStars() : 0);
    std::vector<std::string> values;
    for (const auto& attribute : item ? attributesOf(*item) : attributesOf(*kind))
        values.push_back(attribute.attrConvertToDes());
    showLines(m_attributes, values);
    m_pdiscribe->setText(kind->desc);
    if (item) showOwn(*item);
}

void ZR_LayerItemDetail::showOwn(const ItemData& item)
{
    constexpr int steady = 10; // higher ranks of a treasure fade with time
    const ItemKind kind = item.templete()->kind();
    const bool isTreasure = kind == ItemKind::Treasure, fades = isTreasure && item.itemRank > steady;
    m_pRank->setVisible(isTreasure || kind == ItemKind::Equipment);
    m_pQulity->setPercent(item.gradePercent());
    Exp->setVisible(isTreasure);
    Exp->setText("经验：" + item.progress().text());
    // One label serves two ends: the level of equipment, or the time left to a fading treasure. A
    // treasure of rank 10 hides it; at rank 11 it shows the countdown.
    m_pTextLevel->setVisible(kind == ItemKind::Equipment || fades);
    if (fades)
        countDown(m_pTextLevel, item.itemRankOverTime, {}, "品阶衰减剩余时间\n%s");
    else
        m_pTextLevel->setText(fillIn("等级 : %d", item.itemLevel));
}

void showItemKind(uint16_t itemID)
{
    if (ItemManager::getInstance()->getItemTempleteByID(itemID))
        showDetails(make<ZR_LayerItemDetail>(itemID));
}

void showItem(const ItemData& item)
{
    if (item.templete()) showDetails(make<ZR_LayerItemDetail>(item.itemID, item.itemUID));
}
