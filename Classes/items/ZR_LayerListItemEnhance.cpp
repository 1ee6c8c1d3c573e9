/*
 * Lists the other items that share the itemID of the given one, passes the uid of the chosen copy
 * to the callback and closes.
 */
#include "items/ZR_LayerListItemEnhance.h"

#include "items/ZR_NodeItemUnit.h"
#include "items/data/ItemManager.h"

#include "engine/nodes/List.h"

#include <algorithm>

ZR_LayerListItemEnhance::ZR_LayerListItemEnhance(uint64_t uid, std::function<void(uint64_t uid)> chosen)
    : m_uid(uid), m_chosen(std::move(chosen))
{
    BIND(SubItemPositionSign);
    click("onBackClicked", [this] { popLayer(); });
    follow<ItemManager>();
    open("ccbfiles/gui_main_itemlist.ccbi");
    chooseByRow(*SubItemPositionSign);
}

void ZR_LayerListItemEnhance::onResetWnd()
{
    const auto* items = ItemManager::getInstance();
    const ItemData* item = items->getItemDataByUID(m_uid);
    auto copies = items->getItemArray();
    // If the item itself is gone, the test holds for every entry and the list stays empty.
    std::erase_if(copies,
                  [item](auto& each) { return !item || each == item || each->itemID != item->itemID; });
    SubItemPositionSign->show(std::move(copies), [this](auto& copy, int) {
        // The uid is copied into the handler, which then needs nothing from the item later. The
        // callback runs before popLayer because it lives in this window.
        return make<ZR_NodeItemUnit>(*copy, ZR_NodeItemUnit::Choose, [this, uid = copy->itemUID](auto&) {
            m_chosen(uid);
            popLayer();
        });
    });
}
