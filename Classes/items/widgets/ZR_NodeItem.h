#pragma once

#include "engine/nodes/View.h"

class ItemData;

// An item's icon, wherever one is shown: its picture in the frame of its grade, with level, number and refining step.
class ZR_NodeItem : public View
{
public:
    explicit ZR_NodeItem(const ItemData& item, bool otherFrame = false);
    explicit ZR_NodeItem(uint16_t itemID, bool otherFrame = false);
    // A picture that is no item, such as a currency's.
    ZR_NodeItem(std::string_view picture, int grade, bool otherFrame = false);

    void setNum(int64_t number);

private:
    ZR_NodeItem();
    void show(std::string_view picture, int grade, bool otherFrame);

    Ref<Sprite> ItemIcon, IconFrame;
    Ref<Label> ItemLevel, ItemNum, ItemRank;
    Ref<Node> piece;
};
