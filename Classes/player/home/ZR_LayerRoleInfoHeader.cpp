/*
 * Fills the bar at the top from the role and the lineup's power. Texts change at once in
 * onResetWnd, but the experience bar moves: m_experience and m_level keep the goal it was last
 * sent to, so that moveExperience can tell a new goal from an old one.
 */
#include "player/home/ZR_LayerRoleInfoHeader.h"

#include "core/text/Text.h"
#include "generals/data/ZR_GerManager.h"
#include "items/data/ItemManager.h"
#include "player/data/Lord.h"
#include "player/data/Purchases.h"
#include "player/data/ZR_TitleManager.h"
#include "player/home/ZR_LayerRoleDetail.h"
#include "team/data/ZR_TeamData.h"
#include "ui/LevelBar.h"
#include "ui/Over.h"

ZR_LayerRoleInfoHeader::ZR_LayerRoleInfoHeader()
{
    BIND(roleName, roleLevel, roleVip, roleEnergy, rolepower, roletotalgold, rolecoin, rolereputation,
         spriteExp, m_pRoleFace);
    click("onCommitClicked", [] { showOver(make<ZR_LayerRoleDetail>()); });
    click("onBuyEnergeClick", buyEenergy);
    click("onChargeClick", goCharge);
    open("ccbfiles/gui_role_header.ccbi");

    follow<ZR_RoleData, ZR_TeamData, ZR_GerManager, ItemManager>(); // the last three: the power of his lineup
}

void ZR_LayerRoleInfoHeader::onResetWnd()
{
    const auto* role = ZR_RoleData::getInstance();
    // A name of size 9 still stands whole; from 10 on it is shortened.
    roleName->setText(role->name.size() <= 9 ? role->name : shortName(role->name, 7));
    roleLevel->setText(fillIn("%d级", role->level));
    roleVip->setText(std::to_string(role->vipLevel));
    const auto& energy = role->energy; // who has plenty needn't know from where on no more comes
    // 999 of 120 reads "999/120", while 1000 reads "1000".
    roleEnergy->setText(energy.left < 1000 ? fillIn("%d/%d", energy.left, energy.max)
                                           : std::to_string(energy.left));
    rolepower->setText(std::to_string(ZR_TeamData::getInstance()->getFightPower()));
    roletotalgold->setText(getNumChangeShow(role->allGold()));
    rolecoin->setText(getNumChangeShow(role->coin));
    rolereputation->setText(getNumChangeShow(role->reputation));
    m_pRoleFace->setPicture(lordFace(role->title, role->sex));
    moveExperience();
}

void ZR_LayerRoleInfoHeader::moveExperience()
{
    const auto* role = ZR_RoleData::getInstance();
    const float before = m_experience;
    m_experience = role->progress().percent();
    const int levelBefore = std::exchange(m_level, role->level);
    // onResetWnd also comes when only gold has changed. Without this return it would stop a
    // running fill and start it again without the levels gained. The level is compared too, since
    // a new level may have the same percentage.
    if (before == m_experience && levelBefore == m_level) return; // it is there, or on its way
    // The initial -1 marks the first call, which sets the bar without a movement.
    if (before < 0) return spriteExp->setPercent(m_experience);
    // An earlier fill must end before the new one starts, or both would move the bar. From level 5
    // to level 6 at 20 percent, fillLevels gets 5, 6 and 20.
    spriteExp->stopActions();
    spriteExp->run(::wait(0.4f) + fillLevels(*spriteExp, levelBefore, m_level, m_experience, [](int) {}));
}
