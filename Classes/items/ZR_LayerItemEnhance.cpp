/*
 * Shows what one refining would do to an item and sends the request for it. The preview in
 * showCost and the check in onCommitClicked both take the copy from material and the price from
 * Refining, so the player is held to the sum that he has read. The list of copies only sets
 * m_costUID, and ItemRefined starts the celebration once the refining is done.
 */
#include "items/ZR_LayerItemEnhance.h"

#include "generals/data/GerLook.h"
#include "items/ZR_LayerItemForge.h"
#include "items/ZR_LayerListItemEnhance.h"
#include "items/data/ItemAttribute.h"
#include "items/data/Refining.h"
#include "items/widgets/ZR_NodeItem.h"
#include "player/data/ZR_RoleData.h"

#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "ui/Lines.h"
#include "ui/Stars.h"
#include "ui/message/ZR_Message.h"

ZR_LayerItemEnhance::ZR_LayerItemEnhance(uint64_t uid) : ItemWindow(uid)
{
    BIND(m_pExpBar);
    bind("star", m_stars);
    BIND(m_pTextLevel, m_pTextDetail, m_pCostIcon, nodeCover, m_pTextCostName, m_pTextCostCoin,
         m_pNodeEnhance, m_pNodeForge, m_pNodeRankMaxTip);
    click("onCommitClicked", [this] { onCommitClicked(); });
    click("onChangeCostClicked", [this] {
        const auto choose = [this](uint64_t uid) { m_costUID = uid; };
        pushLayer(make<ZR_LayerListItemEnhance>(m_uid, choose));
    });
    // The forge takes this window's place instead of lying on top of it, and opens a new one of
    // these when it has finished.
    click("onForgeClick", [this] { replaceLayer(make<ZR_LayerItemForge>(m_uid)); });
    on<ItemRefined>([this](const ItemRefined& refined) {
        // The player may have turned to another card while the answer was on its way; then nothing
        // is played.
        if (refined.uid == m_uid) hailRank("rankup");
    });
    follow<ItemManager, ZR_RoleData>();
    openWith("ccbfiles/gui_enhance_itemrank.ccbi", "m_pCard", "m_pItemName");
}

void ZR_LayerItemEnhance::onResetWnd()
{
    // On null the window is already closing. Otherwise showCards has checked the template, which
    // is why it is dereferenced below without a test.
    const ItemData* item = showCards();
    if (!item) return;
    const ItemTemplete& kind = *item->templete();
    showStars(m_stars, item->grade(), item->redStars());
    m_pExpBar->setPercent(item->gradePercent());

    // The three conditions exclude each other. Below the highest rank only the refining part
    // shows; at the highest, a newItemID other than 0 shows the forge, and 0 shows the tip that
    // this is the end.
    const bool isHighest = item->isAtHighestRank();
    m_pNodeEnhance->setVisible(!isHighest);
    m_pNodeForge->setVisible(isHighest && kind.newItemID != 0);
    m_pNodeRankMaxTip->setVisible(isHighest && kind.newItemID == 0);
    showCost(*item);
}

// A uid of 0, or one whose copy has since been used up, finds nothing and falls back to a spare
// copy. That may be null as well, so both callers test the result.
ItemData* ZR_LayerItemEnhance::material(const ItemData& item) const
{
    ItemData* chosen = ItemManager::getInstance()->getItemDataByUID(m_costUID);
    return chosen ? chosen : spareCopyOf(item);
}

void ZR_LayerItemEnhance::showCost(const ItemData& item)
{
    const ItemData* material = this->material(item);
    const Refining next(item, material);
    // The arrow appears only when the level changes: from 10 to 12 it reads 10→12, while an
    // unchanged 10 stands alone.
    showLine(*m_pTextLevel, next.level == item.itemLevel ? fillIn("等级：%d", item.itemLevel)
                                                         : fillIn("等级：%d→%d", item.itemLevel, next.level));
    showLines(m_pTextDetail, attributesRising(item, *item.templete(), next.level, next.rank));

    // Without a copy, the icon and name still tell which item is needed, drawn from the item's own
    // id, with the cover on and the name in the lacking colour.
    nodeCover->setVisible(!material);
    m_pCostIcon->setContent(material ? make<ZR_NodeItem>(*material, true)
                                     : make<ZR_NodeItem>(item.itemID, true));
    m_pTextCostName->setText(material ? material->realName() : item.templete()->name,
                             material ? Color{} : lackingColor);
    // Having exactly the price is enough: 500 silver against 500 coins is not marked as lacking,
    // and onCommitClicked lets it pass by the same comparison.
    m_pTextCostCoin->setText(std::to_string(next.silver),
                             next.silver > ZR_RoleData::getInstance()->coin ? lackingColor : Color{});
}

void ZR_LayerItemEnhance::onCommitClicked()
{
    const ItemData* item = this->item();
    if (!item) return;
    if (item->isAtHighestRank()) return ZR_Message::toast("已经达到最大品阶。");
    const ItemData* material = this->material(*item);
    if (!material) return ZR_Message::toast("精炼需要吞噬一张相同的装备卡。");
    if (Refining(*item, material).silver > ZR_RoleData::getInstance()->coin)
        return ZR_Message::toast("精炼需要消耗的银两不足。");

    // The answer is about these two, whatever has changed meanwhile.
    const auto refine = [uid = m_uid, cost = material->itemUID] {
        // Uses only the two uids and the manager, so it doesn't need this window to be there when
        // the box is answered.
        ItemManager::getInstance()->cs_item_up_rank(uid, cost);
    };
    const std::string warning = warningFor(*material);
    if (warning.empty()) return refine();
    ZR_Message::box({.title = "消耗提示",
                     .text = "主公，消耗的材料" + warning + "，您是否需要继续？",
                     .yes = "继续",
                     .no = "取消",
                     .then = refine});
}

// Only the first reason found is told: a copy of level 5 and rank 2 is reported for its level. An
// empty text means nothing to warn about, and the request then goes out without a question. A worn
// copy is recognised by its itemGerID leading to a general.
std::string ZR_LayerItemEnhance::warningFor(const ItemData& material) const
{
    if (material.itemLevel > 1) return "等级大于1级";
    if (material.itemRank != 0) return "品阶大于0级";
    const auto* wearer = ZR_GerManager::getInstance()->getGerDataByUID(material.itemGerID);
    return wearer ? fillIn("已经被%s装备", GerLook(*wearer).name()) : "";
}
