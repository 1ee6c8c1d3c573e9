/*
 * Shows one mine, picked by its owner's id, and lets the lord attack it. The constructor binds the
 * nodes, opens the layout, follows the store and then asks the server for the mine's latest state.
 * onResetWnd paints whatever the store holds at that time. It looks the mine up anew on each run
 * and keeps only the id, because the store replaces its list of mines when others are asked for.
 */
#include "guild/mining/ZR_LayerMineAttack.h"

#include "guild/mining/data/ZR_MiningDataManager.h"
#include "player/data/ZR_RoleData.h"

#include "core/text/Text.h"
#include "ui/Countdown.h"

#include "engine/Notifications.h"

static ZR_MiningDataManager* store() { return ZR_MiningDataManager::getInstance(); }

ZR_LayerMineAttack::ZR_LayerMineAttack(uint32_t owner) : m_owner(owner)
{
    BIND(m_pMine, m_pStar, m_pAttackBtn, m_pLabelMineName, m_pLabelAttackNum, m_pLabelBenefit,
         m_pLabelDigTime, m_pNodeOwner, m_pLabelOwner, m_pLabelGuard, m_pLabelGuardName, m_pLabelGuardLv,
         m_pLabelGuardFight);
    click("onAttackBtnClick", [owner] { store()->cs_mine_attack(owner); });
    click("onCloseClick", [this] { popLayer(); });
    open("ccbfiles/gui_mining_info.ccbi");
    follow<ZR_MiningDataManager>();
    // He is back from the fight.
    notifications::observe(this, "mine_msg_attack", [this](Object*) { dirty(); });
    store()->cs_mine_detail(owner);
}

void ZR_LayerMineAttack::onResetWnd()
{
    const auto* role = ZR_RoleData::getInstance();
    const auto* mine = store()->GetMineData(m_owner);
    // An attack needs a mine that the store still has, that is neither the lord's own nor guarded
    // by him, and attacks left on both sides: the mine's and his. The guard is compared by name,
    // as the record carries no id for him.
    m_pAttackBtn->setEnabled(mine && m_owner != role->uid && mine->GuardName != role->name &&
                             mine->AttackedTimes > 0 && store()->AttackTimes > 0);
    // Set before the return below, so a mine that has gone from the store clears the countdown and
    // has its button off, while the other labels keep their last text.
    countDown(m_pLabelDigTime, mine ? mine->MineFinishTime : 0);
    if (!mine) return;
    const auto* kind = store()->GetMineTemplete(mine->MineTypeID);
    m_pLabelMineName->setText(kind ? kind->Name : "");
    if (kind) m_pMine->setPicture(kind->Icon);
    // Star nodes count from 0: a kind with 3 stars shows 0, 1 and 2, and an unknown kind shows
    // none.
    for (int star = 0; star < 6; ++star) m_pStar[size_t(star)]->setVisible(kind && star < kind->Star);
    m_pLabelAttackNum->setText(fillIn(getText(80000013), mine->AttackedTimes));
    m_pLabelBenefit->setText(fillIn(getText(80000014), mine->RobGainCoin));
    const bool isGuarded = !mine->GuardName.empty();
    m_pNodeOwner->setVisible(isGuarded);
    m_pLabelOwner->setText(mine->OwnerName);
    m_pLabelGuard->setText(isGuarded ? "守将" : "矿主");
    m_pLabelGuardName->setText(mine->defender());
    m_pLabelGuardLv->setText(std::to_string(mine->GuardLevel));
    m_pLabelGuardFight->setText(formatBigNumber(mine->GuardPower));
}
