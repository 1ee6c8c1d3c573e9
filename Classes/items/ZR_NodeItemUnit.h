#pragma once
// TEMPORARY, until main has the real one.
#include "engine/nodes/View.h"
#include "items/data/ItemData.h"
#include "items/widgets/ZR_NodeItem.h"
class ZR_NodeItemUnit : public View
{
public:
    enum Use { Equipment, Treasure, Other, Choose, Mark };
    ZR_NodeItemUnit(const ItemData& item, Use use, std::function<void(ZR_NodeItemUnit&)> pressed = {})
    {
        Ref<Node> icon, choose;
        Ref<Label> name;
        bind("PositionSign", icon);
        bind("name", name);
        bind("choose", choose);
        bind("isChecked", isChecked);
        click("onSaleClicked", [this, pressed] {
            if (pressed) pressed(*this);
        });
        click("onChooseClicked", [this, pressed] {
            if (pressed) pressed(*this);
        });
        open("ccbfiles/obj_item_unit.ccbi");
        icon->setContent(make<ZR_NodeItem>(item));
        choose->setVisible(use == Choose);
        if (item.templete()) name->setText(item.templete()->name);
        setMarked(false);
    }
    bool isMarked() const { return isChecked->visible(); }
    void setMarked(bool marked) { isChecked->setVisible(marked); }
    Ref<Node> isChecked;
};
