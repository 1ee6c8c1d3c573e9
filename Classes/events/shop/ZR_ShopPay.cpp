/*
 * Fills the market's payment page, with the way to the next VIP rank above a list of offers that
 * are paid through Charge. The page follows ZR_RoleData and Charge, and onResetWnd writes the VIP
 * part and builds the rows anew from both. What an offer promises depends on Charge's paidOffers
 * at the moment its row is made.
 */
#include "events/shop/ZR_ShopPay.h"

#include "events/shop/ZR_LayerVipInfo.h"
#include "player/data/Charge.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_SDKManager.h"

#include "core/text/Text.h"
#include "engine/nodes/Action.h"

#include <algorithm>

namespace {

// What the first purchase of an offer adds, it adds once.
class Offer : public View
{
public:
    explicit Offer(const ZR_PayTemplete& offer)
    {
        Ref<Label> gold, bonus, price, rmb;
        Ref<Node> firstPay;
        BIND(gold, bonus, price, rmb, firstPay);
        const auto number = uint32_t(std::atoi(offer.id.c_str()));
        // The handler keeps a copy of the offer, so it doesn't depend on the reference that the
        // constructor was given.
        click("onBuyClicked", [offer] { Charge::getInstance()->pay(offer); });
        open("ccbfiles/obj_pay_unit.ccbi");

        const bool isFirst = offer.extreward > 0 && !Charge::getInstance()->paidOffers.contains(number);
        firstPay->setVisible(isFirst);
        gold->setText(fillIn(getText(10000726), offer.gold));
        bonus->setVisible(isFirst || offer.bonus > 0);
        // The extra for a first purchase takes the place of the regular bonus: with extreward 60
        // and bonus 10, a new buyer reads of 60, and later of 10.
        if (isFirst)
            bonus->setText(fillIn(getText(10000728), offer.extreward));
        else if (offer.bonus > 0)
            bonus->setText(fillIn(getText(10000727), offer.bonus));
        rmb->setText(ZR_SDKManager::getRMBName());
        price->setText(ZR_SDKManager::setShowStr(offer.price));
    }
};

class FirstPayment : public View
{
public:
    FirstPayment() { open("ccbfiles/obj_pay_bonus.ccbi"); }
};

}

ZR_ShopPay::ZR_ShopPay()
{
    BIND(m_pVipLevel, m_pVipShowInfo, m_pLabelProgress, m_pSpriteVip, m_pContainer);
    for (const char* button : {"onVipClicked", "onVipInfoClicked"})
        click(button, [this] {
            // The search starts at the parent, because this page is a ZR_LayerWindow itself.
            if (auto* market = above<ZR_LayerWindow>(parent())) market->pushLayer(make<ZR_LayerVipInfo>());
        });
    follow<ZR_RoleData, Charge>();
    open("ccbfiles/gui_main_shop_pay.ccbi");
    ZR_SDKManager::getInstance()->registDelegate(this);
}

void ZR_ShopPay::onResetWnd()
{
    showVip();
    const auto* role = ZR_RoleData::getInstance();
    std::vector<const ZR_PayTemplete*> rows;
    if (role->goldPay == 0) rows.push_back(nullptr); // what the first payment brings
    for (const auto& offer : Charge::getInstance()->payOffers) rows.push_back(&offer);
    // A null row stands for the first payment's banner, which has no entry in payOffers.
    m_pContainer->show(std::move(rows), [](auto* offer, int) -> Ref<Node> {
        if (!offer) return make<FirstPayment>();
        return make<Offer>(*offer);
    });
}

void ZR_ShopPay::showVip()
{
    const auto* role = ZR_RoleData::getInstance();
    const bool isHighest = role->vipLevel >= ZR_RoleData::highestVip;
    // At the highest rank this stays on the present one, so that the label can show it as full,
    // such as 500/500. Where the table has no such rank, 0 is needed.
    const size_t next = role->vipLevel + !isHighest;
    const int64_t needed = next < role->vips.size() ? role->vips[next].lvuppay : 0;
    m_pVipLevel->setText(fillIn("VIP%d", role->vipLevel));
    m_pLabelProgress->setText(fillIn("%d/%d", isHighest ? needed : role->goldPay, needed));
    m_pVipShowInfo->setText(
        isHighest ? getText(10000717)
                  : fillIn("再充值%d元宝提升为VIP%d", std::max<int64_t>(role->getVipLevelUpPay(), 0), next));

    // The test for 0 keeps the division from failing. 300 paid of 1000 gives 30.
    const float percent = isHighest || needed == 0 ? 100 : 100.f * float(role->goldPay) / float(needed);
    // The first filling sets the bar at once; later ones run it from where it stands.
    if (!std::exchange(m_isFilled, true)) return m_pSpriteVip->setPercent(percent);
    m_pSpriteVip->run(fillBar(0.5f, m_pSpriteVip->percent(), percent));
}
