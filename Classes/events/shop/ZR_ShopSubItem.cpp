/*
 * Builds one entry of a shop from a ZR_ShopGoodsItem and passes its purchase on to ZR_ShopManager.
 * The goods are read once, in the constructor, so a changed count needs a new entry to be seen.
 */
#include "events/shop/ZR_ShopSubItem.h"

#include "adventure/data/ZR_ExplorerManager.h"
#include "items/widgets/Reward.h"
#include "player/widgets/Price.h"

#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "core/text/ZR_GameInfo.h"

ZR_ShopSubItem::ZR_ShopSubItem(uint16_t shop, const ZR_ShopGoodsItem& goods, Look look)
{
    Ref<Label> itemname, canbuynum, m_pDiscribe, money;
    Ref<Sprite> moneyicon;
    Ref<Node> PositionSign;
    Ref<Button> buy;
    BIND(itemname, canbuynum, m_pDiscribe, money, moneyicon, PositionSign, buy);
    // Just the numbers go along; the manager looks the goods up again when the button is pressed.
    click("clickbuy", [shop, id = goods.id] { ZR_ShopManager::getInstance()->cs_shop_buy(shop, id); });
    click("onDetailClicked", [rewards = goods.rewards] {
        if (!rewards.empty()) showRewardKind(rewards.front());
    });
    open(look == Card ? "ccbfiles/obj_item_shopunit_2.ccbi" : "ccbfiles/obj_item_shopunit.ccbi");

    itemname->setText(goods.name, gradeColor(goods.star));
    m_pDiscribe->setText(goods.description);
    showPrice(*money, goods.price, ZR_ExplorerManager::isEngouCost(goods.coinType, goods.price));
    moneyicon->setPicture(ZR_GameInfo::GetConfigValue("currency.xml", uint16_t(goods.coinType), "Icon"));
    // Of 5 with 2 bought, 3 are left. A buyNum below 1 gives no rest to count, so a fixed text
    // stands there.
    canbuynum->setText(goods.buyNum < 1 ? ZR_GameInfo::GetDescription("gameinfo.xml", 31)
                                        : fillIn("余 %d", goods.buyNum - goods.realBuyNum));
    if (!goods.rewards.empty()) PositionSign->setContent(rewardIcon(goods.rewards.front()));
    buy->setEnabled(ZR_ShopManager::shopGoodsCanBuy(goods));
    // If some are left and the button is still disabled, the VIP level is too low, so it names the
    // level needed. Sold-out goods don't get this title.
    if (goods.isLeft()) buy->setTitle(fillIn("VIP%d", goods.vipLimit), Button::Disabled);
}
