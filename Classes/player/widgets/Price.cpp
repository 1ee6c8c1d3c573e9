#include "player/widgets/Price.h"

#include "core/text/Text.h"
#include "player/data/ZR_RoleData.h"

#include "engine/nodes/Label.h"

void showPrice(Label& label, int64_t price, int64_t owned)
{
    label.setText(formatBigNumber(price));
    label.setOpacity(owned >= price ? 255 : 110);
}

void showGoldPrice(Label& label, int64_t price)
{
    showPrice(label, price, ZR_RoleData::getInstance()->allGold());
}
