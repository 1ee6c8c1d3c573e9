/*
 * Writes a formatted price and dims it when the lord can't pay.
 */
#include "player/widgets/Price.h"

#include "core/text/Text.h"
#include "player/data/ZR_RoleData.h"

#include "engine/nodes/Label.h"

void showPrice(Label& label, int64_t price, bool canPay)
{
    label.setText(formatBigNumber(price));
    dimUnless(label, canPay);
}

void showGoldPrice(Label& label, int64_t price)
{
    // Having exactly the price is enough.
    showPrice(label, price, ZR_RoleData::getInstance()->allGold() >= price);
    label.isPrice = true;
}

// Full opacity is set again too, so a dimmed node recovers on the next call.
void dimUnless(Node& deal, bool isOpen) { deal.setOpacity(isOpen ? 255 : 170); }
