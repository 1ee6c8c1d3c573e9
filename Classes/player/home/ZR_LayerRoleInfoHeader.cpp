#include "player/home/ZR_LayerRoleInfoHeader.h"

#include "core/text/Text.h"
#include "generals/data/ZR_GerManager.h"
#include "items/data/ItemManager.h"
#include "player/data/Lord.h"
#include "player/data/Purchases.h"
#include "player/data/ZR_TitleManager.h"
#include "player/home/ZR_LayerRoleDetail.h"
#include "team/data/ZR_TeamData.h"
#include "ui/Over.h"

ZR_LayerRoleInfoHeader::ZR_LayerRoleInfoHeader()
{
    bind("roleName", roleName);
    bind("roleLevel", roleLevel);
    bind("roleVip", roleVip);
    bind("roleEnergy", roleEnergy);
    bind("rolepower", rolepower);
    bind("roletotalgold", roletotalgold);
    bind("rolecoin", rolecoin);
    bind("rolereputation", rolereputation);
    bind("spriteExp", spriteExp);
    bind("m_pRoleFace", m_pRoleFace);
    click("onCommitClicked", [] { showOver(make<ZR_LayerRoleDetail>()); });
    click("onBuyEnergeClick", buyEenergy);
    click("onChargeClick", goCharge);
    open("ccbfiles/gui_role_header.ccbi");

    follow<ZR_RoleData, ZR_TeamData, ZR_GerManager, ItemManager>(); // the last three: the power of his lineup
}

void ZR_LayerRoleInfoHeader::onResetWnd()
{
    const auto* role = ZR_RoleData::getInstance();
    roleName->setText(role->name.size() <= 9 ? role->name : shortName(role->name, 7));
    roleLevel->setText(fillIn("%d级", role->level));
    roleVip->setText(std::to_string(role->vipLevel));
    roleEnergy->setText(fillIn("%d/%d", role->energy.left, role->energy.max));
    rolepower->setText(std::to_string(ZR_TeamData::getInstance()->getFightPower()));
    roletotalgold->setText(getNumChangeShow(role->allGold()));
    rolecoin->setText(getNumChangeShow(role->coin));
    rolereputation->setText(getNumChangeShow(role->reputation));
    m_pRoleFace->setPicture(lordFace(role->title, role->sex));
    moveExperience();
    arrange();
}

// Less than before means a new level: the bar fills up, and begins anew.
void ZR_LayerRoleInfoHeader::moveExperience()
{
    const float before = spriteExp->percent(), now = ZR_RoleData::getInstance()->progress().percent();
    const float goal = std::exchange(m_experience, now);
    if (goal == now) return; // it is there, or on its way
    if (goal < 0) return spriteExp->setPercent(now);
    spriteExp->stopActions();
    spriteExp->run(now < before ? ::wait(0.4f) + fillBar(0.1f, before, 100) + fillBar(0.1f, 0, now)
                                : ::wait(0.4f) + fillBar(0.2f, before, now));
}
