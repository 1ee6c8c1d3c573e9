/*
 * Lets the player mark the treasures that another one shall take in. The choice lives in the
 * TreasureMeal shared with the caller, so a mark counts at once and closing the window confirms
 * nothing. changeSelect decides on each click, and the row merely shows its answer.
 */
#include "items/ZR_LayerListTreasureEnhance.h"

#include "items/ZR_NodeItemUnit.h"
#include "items/data/ItemManager.h"

#include "ui/message/ZR_Message.h"

#include "engine/nodes/List.h"

#include <algorithm>

ZR_LayerListTreasureEnhance::ZR_LayerListTreasureEnhance(uint64_t eater, Ref<TreasureMeal> meal)
    : m_eater(eater), m_meal(std::move(meal))
{
    BIND(m_pListSize);
    click("onListCloseClick", [this] { popLayer(); });
    follow<ItemManager>();
    open("ccbfiles/gui_enhance_itemlist.ccbi");
    chooseByRow(*m_pListSize);
}

void ZR_LayerListTreasureEnhance::onResetWnd()
{
    const auto* items = ItemManager::getInstance();
    const ItemData* eater = items->getItemDataByUID(m_eater);
    // Without the eater there is nothing to measure the foods against, so the window closes.
    if (!eater) return popLayer();
    auto foods = items->itemsOf(ItemKind::Treasure);
    std::erase_if(foods, [eater](auto& food) { return !TreasureMeal::suits(*food, *eater); });
    std::ranges::reverse(foods);
    m_pListSize->show(std::move(foods), [this](auto& food, int) {
        const auto row = make<ZR_NodeItemUnit>(
            *food, ZR_NodeItemUnit::Mark, [this, food](auto& row) { row.setMarked(changeSelect(*food)); });
        row->setMarked(m_meal->contains(food->itemUID));
        return row;
    });
}

bool ZR_LayerListTreasureEnhance::changeSelect(const ItemData& treasure)
{
    // Taking a treasure back comes before all the checks, so it works with a full meal too.
    if (m_meal->contains(treasure.itemUID)) {
        m_meal->remove(treasure.itemUID);
        return false;
    }
    const auto refuse = [](std::string_view why) {
        ZR_Message::toast(why);
        return false;
    };
    const ItemData* eater = ItemManager::getInstance()->getItemDataByUID(m_eater);
    if (m_meal->isFull()) return refuse("只能选择4个宝物");
    if (!eater || eater->isAtHighestRank()) return refuse("已经是最大阶，无法进阶。");
    // A negative result means that the meal already exceeds what the eater lacks; at exactly 0
    // this check still lets another one through.
    if (m_meal->missing(*eater) < 0) return refuse("已经有足够的经验升级宝物啦。");
    return m_meal->add(treasure.itemUID);
}
