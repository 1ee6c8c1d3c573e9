/*
 * Puts the values that Rise::tell() gives for the time before beside the present ones from
 * ZR_RoleData. The rows for energy, discovery, the limit and the next title are visible only when
 * there is something to tell. Confirming removes the window and passes `closed` on to
 * offerRegistration.
 */
#include "player/widgets/ZR_LayerRoleLevelUp.h"

#include "core/ZR_Audio.h"
#include "core/text/Text.h"
#include "player/data/Rise.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_ServerList.h"
#include "player/data/ZR_TitleManager.h"
#include "team/data/ZR_TeamData.h"

ZR_LayerRoleLevelUp::ZR_LayerRoleLevelUp(std::function<void()> closed)
{
    BIND(m_pPreLevel, m_pNowLevel, m_pPreEngery, m_pNextEngery);
    bind("energy", m_energy);
    BIND(m_ptext_tx_time, m_pPreDistime, m_pNowDistime, m_pNodeLimit, m_pPreLimitGer, m_pLimitGer,
         m_pNodeTitle, m_pTitleDetail, m_pTitleNeed);
    click("onConfirmClicked", [this, closed = std::move(closed)] {
        removeFromParent();
        offerRegistration(closed);
    });
    open("ccbfiles/gui_result_rolelvup.ccbi");

    const auto* role = ZR_RoleData::getInstance();
    // Asked once and kept: the helpers below get the level from this answer, so all rows compare
    // with the same moment.
    const auto before = Rise::getInstance()->tell();
    m_pPreLevel->setText(std::to_string(before.level));
    m_pNowLevel->setText(std::to_string(role->level));
    m_pPreEngery->setText(std::to_string(before.energy));
    m_pNextEngery->setText(std::to_string(role->energy.left));
    m_pPreDistime->setText(std::to_string(before.discovery));
    m_pNowDistime->setText(std::to_string(role->discovery.left));
    // Only what has grown: a sweep may have cost more than the level brings.
    m_energy->setVisible(role->energy.left > before.energy);
    // Discovery needs its feature to be open as well, so a lord without adventures isn't told
    // about it.
    m_ptext_tx_time->setVisible(role->isOpen(Feature::Adventure) && role->discovery.left > before.discovery);
    showLimit(before.level);
    showNextTitle(before.level);
    ZR_Audio::getInstance()->playSound(ZR_Audio::LevelUp);
}

void ZR_LayerRoleLevelUp::showLimit(int levelBefore)
{
    const int before = ZR_TeamData::getLimitGerByLevel(levelBefore);
    const int now = ZR_TeamData::getLimitGerByLevel(ZR_RoleData::getInstance()->level);
    // Most of the work is deciding visibility: if both levels give the same limit, the numbers are
    // still written, but into a hidden node.
    m_pNodeLimit->setVisible(before != now);
    m_pPreLimitGer->setText(std::to_string(before));
    m_pLimitGer->setText(std::to_string(now));
}

// The level that the next title asks for has been reached; what is still missing is a place on the ladder.
void ZR_LayerRoleLevelUp::showNextTitle(int levelBefore)
{
    const auto* role = ZR_RoleData::getInstance();
    // Null means that there is no title above his own, and the row stays hidden.
    const auto* next = ZR_TitleManager::getInstance()->getTitleByID(role->title + 1);
    // True only for the rise that crosses the mark: if the title needs level 30, going from 29 to
    // 30 or from 28 to 31 shows it, while 30 to 31 doesn't.
    const bool isReached = next && levelBefore < next->levelNeed && next->levelNeed <= role->level;
    m_pNodeTitle->setVisible(isReached);
    // Must come before the texts, because `next` may be null here.
    if (!isReached) return;
    m_pTitleDetail->setText(fillIn("已经达到升级到[%s(lv.%d)]的等级需求", next->name, next->levelNeed));
    m_pTitleNeed->setText(fillIn("需要争霸排名达到：%d以上", next->rankNeed));
}
