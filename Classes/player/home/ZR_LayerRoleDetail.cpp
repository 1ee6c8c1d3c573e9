/*
 * Shows the lord's values in a window and offers to buy energy or gold. The constructor follows
 * ZR_RoleData and asks the server for the role anew, so the window first shows what is known
 * already and onResetWnd writes everything again after the answer.
 */
#include "player/home/ZR_LayerRoleDetail.h"

#include "core/text/Text.h"
#include "player/data/Purchases.h"
#include "player/data/ZR_TitleManager.h"
#include "player/widgets/Supplies.h"

ZR_LayerRoleDetail::ZR_LayerRoleDetail()
{
    BIND(m_pRoleCard, roleName, roleTitle, roleLevel, roleExp, m_experience, roleVip, roleGold, roleGoldUse,
         roleCoin, roleReputation, m_pttf_zg, roleEnergy, roleEnergyNextRecoryTime, roleDiscoveryTime,
         roleDisNextRecoryTime, rolePVPTimes, m_pNextPvp, rolePlunderTimes, m_pNextPlunder,
         roleSinglePVPTImes, m_crusades);
    click("onCommitClicked", [this] { removeFromParent(); });
    click("onBuyEnergeClick", [this] {
        // The window goes first, so that the purchase doesn't open beneath or above it. After this
        // line the handler uses no member, as the window may be gone.
        removeFromParent();
        buyEenergy();
    });
    click("onChargeClick", [this] {
        removeFromParent();
        goCharge();
    });
    open("ccbfiles/gui_role_infomation.ccbi");
    follow<ZR_RoleData>();
    ZR_RoleData::getInstance()->cs_role_info(); // nothing else tells the points that spent gold has brought
}

void ZR_LayerRoleDetail::onResetWnd()
{
    const auto* role = ZR_RoleData::getInstance();
    // Null for a lord without a title, who gets the word for none further down.
    const auto* title = ZR_TitleManager::getInstance()->getTitleByID(role->title);
    m_pRoleCard->setPicture(lordFace(role->title, role->sex));

    const auto progress = role->progress();
    roleName->setText(role->name);
    roleTitle->setText(fillIn("官爵：%s", title ? title->name : "无"));
    roleLevel->setText(fillIn("等级：%d", role->level));
    roleExp->setText(fillIn("经验：%d/%d", progress.done, progress.whole));
    m_experience->setPercent(progress.percent());
    roleVip->setText(fillIn("VIP等级：%d", role->vipLevel));
    roleGold->setText(fillIn("元宝：%d", role->allGold()));
    roleGoldUse->setText(fillIn("消费积分：%d", role->goldUsed));
    roleCoin->setText(fillIn("银两：%d", role->coin));
    roleReputation->setText(fillIn("声望：%d", role->reputation));
    m_pttf_zg->setText(fillIn("战功：%d", role->getCurrency(kmCurrency_WarMerit)));
    roleSinglePVPTImes->setText(fillIn("讨伐次数:%d", role->randomPvpTimes));
    // The whole row disappears at 0, though its text has been set.
    m_crusades->setVisible(role->randomPvpTimes > 0);

    constexpr auto next = "下一点恢复：%s";
    // Each supply fills two labels: the first format takes a pair of numbers, the second the time
    // until the next point.
    showSupply(kBuyTimesEnergy, *roleEnergy, "体力：%d/%d", *roleEnergyNextRecoryTime, next);
    showSupply(kBuyTimesDiscovery, *roleDiscoveryTime, "探索次数:%d/%d", *roleDisNextRecoryTime, next);
    showSupply(kBuyTimesPvp, *rolePVPTimes, "争霸次数:%d/%d", *m_pNextPvp, next);
    showSupply(kBuyTimesPlunder, *rolePlunderTimes, "夺宝次数:%d/%d", *m_pNextPlunder, next);
}
