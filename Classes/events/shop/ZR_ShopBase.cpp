#include "events/shop/ZR_ShopBase.h"

#include "items/widgets/Reward.h"
#include "player/data/ZR_RoleData.h"

#include "core/text/Text.h"
#include "core/text/ZR_GameInfo.h"

#include <algorithm>

namespace {

constexpr uint16_t pointsEntry = 2;

class ZR_ShopSubItem : public View
{
public:
    ZR_ShopSubItem(uint16_t shop, const ZR_ShopGoodsItem& goods)
    {
        Ref<Label> itemname, canbuynum, m_pDiscribe, money;
        Ref<Sprite> moneyicon;
        Ref<Node> PositionSign;
        Ref<Button> buy;
        bind("itemname", itemname);
        bind("canbuynum", canbuynum);
        bind("m_pDiscribe", m_pDiscribe);
        bind("money", money);
        bind("moneyicon", moneyicon);
        bind("PositionSign", PositionSign);
        bind("buy", buy);
        click("clickbuy", [shop, id = goods.id] { ZR_ShopManager::getInstance()->cs_shop_buy(shop, id); });
        click("onDetailClicked", [rewards = goods.rewards] {
            if (!rewards.empty()) showRewardKind(rewards.front().reward);
        });
        open("ccbfiles/obj_item_shopunit.ccbi");

        itemname->setText(goods.name);
        m_pDiscribe->setText(goods.description);
        money->setText(std::to_string(goods.price));
        moneyicon->setPicture(ZR_GameInfo::GetConfigValue("currency.xml", uint16_t(goods.coinType), "Icon"));
        canbuynum->setText(goods.buyNum < 1 ? ZR_GameInfo::GetDescription("gameinfo.xml", 31)
                                            : fill("余 %d", goods.buyNum - goods.realBuyNum));
        if (!goods.rewards.empty()) PositionSign->setContent(rewardIcon(goods.rewards.front().reward));
        buy->setEnabled(ZR_ShopManager::shopGoodsCanBuy(goods));
        if (goods.isLeft()) buy->setTitle(fill("VIP%d", goods.vipLimit), Button::Disabled);
        arrange();
    }
};

}

ZR_ShopBase::ZR_ShopBase(uint16_t entry) : m_shop(shopOf(entry))
{
    bind("panel", panel);
    follow<ZR_ShopManager, ZR_RoleData>();
}

uint16_t ZR_ShopBase::shopOf(uint16_t entry)
{
    const auto* setting = ZR_GameInfo::GetConfigCommon("shop_setting.xml", entry);
    return setting ? uint16_t(setting->toInt("shopid")) : 0;
}

void ZR_ShopBase::onResetWnd()
{
    auto goods = ZR_ShopManager::getInstance()->goodsOf(m_shop);
    std::erase_if(goods, [this](auto& each) { return !isShown(each); });
    panel->show(std::move(goods),
                [shop = m_shop](auto& each, int) { return make<ZR_ShopSubItem>(shop, each); });
}

ZR_ShopPoints::ZR_ShopPoints() : ZR_ShopBase(pointsEntry)
{
    bind("bonus", bonus);
    onYes(10705, &ZR_ShopPoints::askForPoints);
    open("ccbfiles/gui_main_shop_3.ccbi");
    askForPoints();
}

// They have no message of their own.
void ZR_ShopPoints::askForPoints() { ZR_RoleData::getInstance()->cs_role_info(); }

void ZR_ShopPoints::onResetWnd()
{
    bonus->setText(std::to_string(ZR_RoleData::getInstance()->goldUsed));
    ZR_ShopBase::onResetWnd();
}

// He also sees what his next VIP rank would open.
bool ZR_ShopPoints::isShown(const ZR_ShopGoodsItem& goods) const
{
    return goods.realBuyNum < goods.buyNum && ZR_RoleData::getInstance()->vipLevel >= goods.vipLimit - 1;
}

int ZR_ShopPoints::waiting()
{
    const auto goods = ZR_ShopManager::getInstance()->goodsOf(shopOf(pointsEntry));
    return int(std::ranges::count_if(goods, [](auto& each) {
        return each.realBuyNum < each.buyNum && ZR_RoleData::getInstance()->vipLevel >= each.vipLimit;
    }));
}
