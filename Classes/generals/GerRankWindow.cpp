#include "generals/GerRankWindow.h"

#include "player/data/ZR_RoleData.h"
#include "team/data/ZR_TeamData.h"

#include "core/Text.h"

GerRankWindow::GerRankWindow(uint64_t uid, GerCarousel::Who who) : m_uid(uid), m_who(who)
{
    bind("m_pGerName", m_pGerName);
    bind("m_pExpBar", m_pExpBar);
    bind("m_pTextAttack", m_pTextAttack);
    bind("m_pTextLife", m_pTextLife);
    bind("m_pNodeParticle1", m_pNodeParticle1);
    on(10405, [this](SerBuffer&) { dirty(); });
    on(10425, &GerRankWindow::sc_ger_up_rank);
    showHeader(true);
}

void GerRankWindow::showGeneral(const GerData& general, int nextQuality, int nextLevel)
{
    const GerLook look(general);
    m_pGerName->setText(look.name());
    m_pGerName->setColor(look.color());
    m_pExpBar->setPercent(static_cast<float>(general.gerQuality % 10) * 100 / 9);

    const uint32_t attack = look.kind ? look.kind->gerAttack : 0, hpMax = look.kind ? look.kind->gerHpMax : 0;
    m_pTextAttack->setText(fill("攻击：%d->%d",
                                ZR_GerManager::calGerAttack(attack, general.gerLevel, general.gerQuality),
                                ZR_GerManager::calGerAttack(attack, nextLevel, nextQuality)));
    m_pTextLife->setText(fill("生命：%d->%d",
                              ZR_GerManager::calGerHP(hpMax, general.gerLevel, general.gerQuality),
                              ZR_GerManager::calGerHP(hpMax, nextLevel, nextQuality)));
}

void GerRankWindow::close()
{
    if (m_who == GerCarousel::Lineup) ZR_TeamData::getInstance()->nowGer = m_uid; // his page shows him then
    popLayer(true);
}

// The store has heard it before, and told the player why if it failed.
void GerRankWindow::sc_ger_up_rank(SerBuffer& reply)
{
    if (reply.u8() != 1) return;
    dirty();
    m_pNodeParticle1->restart();
    playUndisturbed("rankup");
}
