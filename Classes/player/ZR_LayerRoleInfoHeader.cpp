/*
 * Keeps the lord's name, level, money, power and experience on show. The constructor binds the
 * labels and subscribes to the replies that can change them; the values themselves are read from
 * the stores in onResetWnd. That ends with the experience bar, which moves from what it shows to
 * the new value.
 */
#include "player/ZR_LayerRoleInfoHeader.h"

#include "core/Text.h"
#include "engine/Director.h"
#include "player/ZR_LayerRoleDetail.h"
#include "player/data/Purchases.h"
#include "player/data/ZR_TitleManager.h"
#include "team/data/ZR_TeamData.h"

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
    click("onCommitClicked", [] { director::runningScene()->add(make<ZR_LayerRoleDetail>(), 3); });
    click("onBuyEnergeClick", buyEenergy);
    click("onChargeClick", goCharge);
    open("ccbfiles/gui_role_header.ccbi");

    on({10106, 10107, 10108, 10109, 10110, 10111, 10112, 10113, 10114, 10121, 10186},
       &ZR_LayerRoleInfoHeader::dirty);
    // Generals and what they wear: the power of the lineup.
    on({10405, 10408, 10423, 10425, 10440, 10612, 10621, 10623, 10624, 10634},
       &ZR_LayerRoleInfoHeader::dirty);
}

static std::string shortName(const std::string& name)
{
    // The limit counts bytes but the cut counts characters, so that none is split: nine Latin
    // letters stay whole, ten are cut to seven.
    return name.size() <= 9 ? name : encoded(characters(name).substr(0, 7));
}

void ZR_LayerRoleInfoHeader::onResetWnd()
{
    const auto* role = ZR_RoleData::getInstance();
    roleName->setText(shortName(role->name));
    roleLevel->setText(fill("%d级", role->level));
    roleVip->setText(std::to_string(role->vipLevel));
    roleEnergy->setText(fill("%d/%d", role->energy.left, role->energy.max));
    rolepower->setText(std::to_string(ZR_TeamData::getInstance()->getFightPower()));
    roletotalgold->setText(getNumChangeShow(role->allGold()));
    rolecoin->setText(getNumChangeShow(role->coin));
    rolereputation->setText(getNumChangeShow(role->reputation));
    // A title that isn't known leaves the face as it is.
    if (const auto* title = ZR_TitleManager::getInstance()->getTitleByID(role->title))
        m_pRoleFace->setPicture(title->card(role->sex));
    moveExperience();
    arrange();
}

static Action fillBar(float seconds, float from, float to)
{
    // The cast is unchecked, so this action may run on a ProgressBar only.
    return change(seconds, from, to,
                  [](Node& bar, float percent) { static_cast<ProgressBar&>(bar).setPercent(percent); });
}

// A new level fills the bar, which then begins anew.
void ZR_LayerRoleInfoHeader::moveExperience()
{
    const auto* role = ZR_RoleData::getInstance();
    const float before = spriteExp->percent(), now = role->progress().percent();
    // The new level is noted before any return below, so a rise in level is played once.
    const int levelBefore = std::exchange(m_shownLevel, role->level);
    // Nothing was shown before, so the bar takes its value at once instead of creeping up to it.
    if (levelBefore == 0) return spriteExp->setPercent(now);
    if (before == now && levelBefore == role->level) return;

    // Otherwise an earlier run would go on setting the bar against the new one.
    spriteExp->stopActions();
    // From level 5 at 80 to level 6 at 15, the bar runs from 80 to 100 and then from 0 to 15.
    // Several levels gained at once still fill it just once.
    spriteExp->run(role->level > levelBefore ? wait(0.4f) + fillBar(0.1f, before, 100) + fillBar(0.1f, 0, now)
                                             : wait(0.4f) + fillBar(0.2f, before, now));
}
