/*
 * Shows an item beside what it can be forged into, sends the request, and plays the forging when
 * ItemForged arrives. From that answer on m_uid names the new piece, while m_show marks the
 * performance as running. endShow closes it and hands the new piece to ZR_LayerItemEnhance.
 */
#include "items/ZR_LayerItemForge.h"

#include "items/ZR_LayerItemEnhance.h"
#include "items/data/ItemAttribute.h"
#include "items/widgets/Reward.h"
#include "items/widgets/ZR_ItemCard.h"
#include "player/data/ZR_RoleData.h"

#include "core/ZR_Audio.h"
#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "ui/Lines.h"
#include "ui/Stars.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

ZR_LayerItemForge::ZR_LayerItemForge(uint64_t uid) : m_uid(uid)
{
    BIND(m_pCardPosition, m_pNewCard, m_pTextName, m_pTextLevel);
    bind("star", m_stars);
    BIND(m_pTextAttr, m_pTextHighest, m_pMaterials, m_pNodeForge, m_pNodeForgeNo, m_pNodeParticle1,
         m_pNodeParticle2);
    click("onCloseClicked", [this] { popLayer(); });
    click("onForgeClicked", [this] { onForgeClicked(); });
    on(&ZR_LayerItemForge::playForging);
    follow<ItemManager, ZR_RoleData>();
    open("ccbfiles/gui_enhance_itemforge.ccbi");
}

void ZR_LayerItemForge::onResetWnd()
{
    // During the performance m_uid already names the new piece, so a refresh now would give the
    // result away and change the cards under the animation.
    if (m_show) return;
    const auto* items = ItemManager::getInstance();
    const ItemData* item = items->getItemDataByUID(m_uid);
    const ItemTemplete* kind = item ? item->templete() : nullptr;
    if (!kind) return; // what it becomes is on its way

    m_pTextName->setText(kind->name, gradeColor(item->grade()));
    m_pTextLevel->setText(fillIn("等级：%d", item->itemLevel));
    showStars(m_stars, kind->star);
    m_pCardPosition->setContent(make<ZR_ItemCard>(*item));

    // Null when the item has nothing to become; the other node is then shown and the new card is
    // left empty.
    const ItemTemplete* greater = items->getItemTempleteByID(kind->newItemID);
    m_pNodeForge->setVisible(greater);
    m_pNodeForgeNo->setVisible(!greater);
    m_pNewCard->setContent(greater ? make<ZR_ItemCard>(greater->itemID) : nullptr);
    // The preview doesn't go above the player's own level: an item of level 60 with a player of
    // level 55 is compared at 55.
    const int level = std::min<int>(item->itemLevel, ZR_RoleData::getInstance()->level);
    constexpr Color plain{255, 255, 255}; // some of it is less, before the first refining
    showLines(m_pTextAttr, greater ? attributesRising(*item, *greater, level, 1) : std::vector<std::string>(),
              plain);
    if (greater) showHighest(*greater, level);
    m_pMaterials->setContent(priceRow(items->getItemForgeTempleteByID(kind->breakthroughID)));
}

// Fresh from the fire it may be weaker than what went in: so the player reads what it can become.
void ZR_LayerItemForge::showHighest(const ItemTemplete& greater, int level)
{
    // Works out the attributes at the greater item's highest rank, with the same capped level as
    // the lines above it. Only the first attribute is told, and the test for an empty list keeps
    // front() from being called on nothing.
    const int rank = greater.highestRank();
    const auto best = attributesOf(greater, level, rank);
    m_pTextHighest->setText(best.empty() ? ""
                                         : fillIn("再精炼至 +%d，%s", rank, best.front().attrConvertToDes()));
}

void ZR_LayerItemForge::onForgeClicked()
{
    const auto* items = ItemManager::getInstance();
    const ItemData* item = items->getItemDataByUID(m_uid);
    // Looked up again, because the item may have changed or gone since the window was drawn.
    if (!item || !item->templete()) return;
    if (!items->affords(items->getItemForgeTempleteByID(item->templete()->breakthroughID)))
        return ZR_Message::toast("材料不足");
    // Forging shares its request with refining. Refining passes the uid of a copy to melt in, and
    // here 0 stands in its place, as the recipe's materials are the price.
    ItemManager::getInstance()->cs_item_up_rank(m_uid, 0);
}

// The new piece lies in the old one's place already, and is seen when the smith has done.
void ZR_LayerItemForge::playForging(const ItemForged& made)
{
    if (made.old != m_uid) return;
    // Set before the stage is checked, so that a window out of sight, which skips the performance,
    // is redrawn with the new piece.
    m_uid = made.forged;
    if (!onStage()) return dirty();
    // The end can be reported twice, by the show and by the timeline further down. Either may come
    // first, since endShow acts only once.
    m_show = playShow([this] { endShow(); });
    m_pNodeParticle1->setVisible(true);
    m_pNodeParticle2->setVisible(true);
    // These delays all count from the start of the timeline played below, so a change to its
    // length or its blows needs new times here. The last sound follows the third blow by a tenth
    // of a second.
    for (const float blow : {0.42f, 0.7f, 1.f})
        after(blow, [] { ZR_Audio::getInstance()->playSound(ZR_Audio::Hammer); });
    after(1.1f, [] { ZR_Audio::getInstance()->playSound(ZR_Audio::RankUp); });
    play("forge", [this](bool) { endShow(); });
}

void ZR_LayerItemForge::endShow()
{
    // Emptying m_show in the same step as testing it makes a second call do nothing, so the layer
    // is replaced once.
    if (std::exchange(m_show, nullptr)) replaceLayer(make<ZR_LayerItemEnhance>(m_uid));
}
