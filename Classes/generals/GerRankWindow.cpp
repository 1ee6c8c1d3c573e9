/*
 * Shows how far a general has come in rank and celebrates his rise. A GeneralPromoted for him
 * brings the sound and an animation, while a new tier is noticed by comparing his quality with
 * what showRise displayed last.
 */
#include "generals/GerRankWindow.h"

#include "generals/data/RankUp.h"
#include "items/data/ItemManager.h"
#include "player/data/ZR_RoleData.h"

#include "core/ZR_Audio.h"
#include "core/text/Text.h"

GerRankWindow::GerRankWindow(uint64_t uid, GerCarousel::Who who) : GerWindow(uid, who)
{
    BIND(m_pNodeRank, m_pNodeTier, m_pNodeRankMaxTip, m_pNoRank, m_pNewTier);
    on<GeneralPromoted>([this](const GeneralPromoted& promoted) {
        if (promoted.uid != m_uid) return;
        ZR_Audio::getInstance()->playSound(ZR_Audio::RankUp);
        playRise("rankup");
    });
    follow<ZR_GerManager, ItemManager, ZR_RoleData>();
}

void GerRankWindow::showRise(const GerData& general, int nextQuality, int nextLevel)
{
    showName(general);
    showStrength(general, nextLevel, nextQuality);
    // The quality's last digit is his place among the ten ranks: 3 fills a third of the bar, 9 all
    // of it.
    m_pExpBar->setPercent(float(general.gerQuality % 10) * 100 / 9);

    const RankStep step = nextRankStep(general);
    m_pNodeRank->setVisible(step == RankStep::ByCard);
    m_pNodeTier->setVisible(step == RankStep::ByMaterials);
    const bool hasRanks = general.templete() && general.templete()->gerStar > 2;
    m_pNodeRankMaxTip->setVisible(step == RankStep::None && hasRanks);
    m_pNoRank->setVisible(!hasRanks);

    // A tier is hailed if the same general's quality has grown since the last showing. The first
    // showing and turning to another card just store the new pair.
    const auto [uid, quality] = std::exchange(m_shown, {general.gerID, general.gerQuality});
    if (uid == general.gerID && quality < general.gerQuality) hailNewTier(general.gerQuality);
}

void GerRankWindow::hailNewTier(int quality)
{
    const auto& tiers = ZR_GerManager::getInstance()->getGerLvNames();
    const auto tier = std::ranges::find(tiers, quality, &ZR_GerLvNameValue::lv);
    if (tier == tiers.end()) return;
    // Pictures are numbered from 1 in the list's order, so its third entry shows tier_3.png.
    m_pNewTier->setPicture(fillIn("tier_%d.png", tier - tiers.begin() + 1));
    playRise("newtier");
}
