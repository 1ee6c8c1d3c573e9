/*
 * Collects items to sell in m_chosen, by uid and apart from the rows, so that the marks survive
 * each rebuilding of the list. Clicks on rows and the automatic choice both change this set, and
 * refreshCount derives the number and the silver from it. The window stays open after a sale and
 * shows the rewards when ThingsSold arrives.
 */
#include "items/ZR_LayerListItemSale.h"

#include "items/ZR_NodeItemUnit.h"
#include "items/data/ItemManager.h"

#include "core/RewardTempleteValue.h"

#include "engine/nodes/List.h"

#include <algorithm>

ZR_LayerListItemSale::ZR_LayerListItemSale(ItemKind kind) : m_kind(kind)
{
    Ref<Label> m_pTitle;
    BIND(m_pTitle, scrollsize, SelectCount, m_pProceeds);
    click("onAutoClicked", [this] { onAutoClicked(); });
    click("onCommitClicked", [this] { onCommitClicked(); });
    click("onCloseClicked", [this] { popLayer(); });
    on<ThingsSold>([](const ThingsSold& sold) { showRewards(sold.rewards); });
    open("ccbfiles/gui_main_itemsale.ccbi");
    chooseByRow(*scrollsize);
    if (kind == ItemKind::Treasure) m_pTitle->setText("出售宝物");
    follow<ItemManager>();
}

void ZR_LayerListItemSale::onResetWnd()
{
    const auto items = offered();
    // An item that is no longer offered leaves the choice here; otherwise the number and the
    // silver would go on counting it.
    std::erase_if(m_chosen,
                  [&](uint64_t uid) { return !std::ranges::count(items, uid, &ItemData::itemUID); });
    scrollsize->show(items, [this](auto& item, int) {
        const auto row =
            make<ZR_NodeItemUnit>(*item, ZR_NodeItemUnit::Mark, [this, uid = item->itemUID](auto& row) {
                // The row still has its old mark here: a marked one leaves the set, an unmarked
                // one joins it, and then the mark is turned. The casts are needed because erase
                // and insert return different types.
                row.isMarked() ? void(m_chosen.erase(uid)) : void(m_chosen.insert(uid));
                row.setMarked(!row.isMarked());
                refreshCount();
            });
        row->setMarked(m_chosen.contains(item->itemUID));
        return row;
    });
    refreshCount();
}

void ZR_LayerListItemSale::refreshCount()
{
    int64_t silver = 0;
    for (const uint64_t uid : m_chosen) silver += ItemManager::getInstance()->getItemCostByUID(uid);
    SelectCount->setText(std::to_string(m_chosen.size()));
    m_pProceeds->setText(std::to_string(silver));
}

// What isn't worth keeping. It lies at the list's end, which he is shown.
void ZR_LayerListItemSale::onAutoClicked()
{
    const auto items = offered();
    const auto isPlain = [](auto& item) { return item->templete()->star <= 2; };
    for (const auto& item : items)
        if (isPlain(item)) m_chosen.insert(item->itemUID);
    // Adds to what was marked by hand. The list is rebuilt before it scrolls, so that an index in
    // items fits the row of the same number.
    onResetWnd();
    const auto first = std::ranges::find_if(items, isPlain);
    if (first != items.end()) scrollsize->scrollTo(int(first - items.begin()), 0.3f);
}

void ZR_LayerListItemSale::onCommitClicked()
{
    // Starts from what is offered now, so a uid left in the set by an item no longer idle isn't
    // sent.
    auto items = offered();
    std::erase_if(items, [this](auto& item) { return !m_chosen.contains(item->itemUID); });
    ItemManager::getInstance()->cs_item_sell(items);
}
