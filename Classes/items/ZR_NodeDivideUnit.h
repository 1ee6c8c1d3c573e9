#pragma once

#include "items/ZR_LayerDecompase.h"

#include "engine/nodes/List.h"

// The head of a list of generals or equipment, which leads to the furnace.
class ZR_NodeDivideUnit : public View
{
public:
    explicit ZR_NodeDivideUnit(ZR_LayerGerSell::Page page)
    {
        click("onDivideClick", [this, page] {
            if (auto* list = above<ZR_LayerWindow>(this)) list->pushLayer(make<ZR_LayerDecompase>(page));
        });
        open("ccbfiles/obj_sale_unit.ccbi");
    }
};

// Shows things in a list with that as its first row.
template <class Items, class MakeRow>
void showBelowFurnace(List& list, ZR_LayerGerSell::Page page, Items items, MakeRow makeRow)
{
    const int count = int(items.size()) + 1;
    list.showRows(count, [page, items = std::move(items), makeRow](int index) -> Ref<Node> {
        if (index == 0) return make<ZR_NodeDivideUnit>(page);
        return makeRow(items[size_t(index - 1)]);
    });
}
