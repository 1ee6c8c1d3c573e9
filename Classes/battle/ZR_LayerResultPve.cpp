/*
 * Fills the window after a fight against the game's armies, and after a victory leads through
 * stars, the lord's level, the generals' levels and the booty. Each step starts the next, by a
 * timed action or by the callback handed to the window it opens; the two level steps pass straight
 * on when there is no news. After a defeat the filled layout is all there is. hailLord must come
 * before hailGenerals, which needs the m_levelBefore it sets.
 */
#include "battle/ZR_LayerResultPve.h"

#include "core/ZR_Audio.h"
#include "generals/data/GerLook.h"
#include "player/data/Rise.h"
#include "player/data/ZR_ServerList.h"
#include "player/widgets/ZR_LayerRoleLevelUp.h"
#include "team/data/ZR_TeamData.h"

#include "engine/nodes/Action.h"

#include <algorithm>

namespace {

constexpr float firstStar = 0.67f, nextStar = 0.25f; // when they land

class Stars : public View
{
public:
    explicit Stars(int count)
    {
        open("ccbfiles/obj_result_star.ccbi");
        play("star" + std::to_string(count));
        // One sound for each landing: with three stars at 0.67, 0.92 and 1.17 seconds.
        for (int i = 0; i < count; ++i)
            run(wait(firstStar + nextStar * float(i)) +
                call([] { ZR_Audio::getInstance()->playEffect("coin.ogg"); }));
    }
};

// The generals whom the fight has raised to a new level.
class GeneralsLevelUp : public ZR_LayerWindow
{
public:
    struct Risen {
        Ref<GerData> general;
        int levelBefore;
    };
    GeneralsLevelUp(const std::vector<Risen>& all, std::function<void()> closed)
    {
        std::array<Ref<Node>, 6> rows;
        std::array<Ref<Label>, 6> names, before, now;
        // These names count from 0, unlike those in spoils, which count from 1.
        for (size_t i = 0; i < rows.size(); ++i) {
            const std::string number = std::to_string(i);
            bind("m_pNode" + number, rows[i]);
            bind("m_pGerName" + number, names[i]);
            bind("text_expPre" + number, before[i]);
            bind("text_expNow" + number, now[i]);
        }
        click("onConfirmClicked2", [this, closed = std::move(closed)] {
            removeFromParent();
            closed();
        });
        open("ccbfiles/gui_result_gerlvup.ccbi");

        for (size_t i = 0; i < rows.size(); ++i) {
            rows[i]->setVisible(i < all.size());
            if (i >= all.size()) continue;
            // Dereferenced without a check, since hailGenerals leaves out places that have no
            // general.
            const GerLook look(*all[i].general);
            names[i]->setText(look.name(), look.color());
            before[i]->setText(std::to_string(all[i].levelBefore));
            now[i]->setText(std::to_string(look.level));
        }
        ZR_Audio::getInstance()->playSound(ZR_Audio::LevelUp);
    }
};

}

ZR_LayerResultPve::ZR_LayerResultPve(const Battle& battle, const outcome::Pve& outcome)
    : ZR_LayerResult(battle), m_reward(outcome.reward)
{
    const bool isGuest = ZR_ServerList::getInstance()->isGuest && ZR_RoleData::getInstance()->level >= 10;
    BIND(star, m_pNodeFinalResult);
    const int64_t exp = m_reward.roleExp;
    // The first general's share stands for the list; an empty list has no front to read, so it
    // gives 0.
    const int64_t gerExp = m_reward.generals.empty() ? 0 : m_reward.generals.front().exp;
    // After a defeat no coins are shown, even if the reward names some.
    const int64_t coin = m_isWon ? m_reward.coin : 0;
    figure("text_exp", exp);
    figure("text_ger_exp", gerExp);
    figure("text_coin", coin);
    show("m_pGains", exp > 0 || gerExp > 0 || coin > 0);
    spoils(m_reward.drops);
    show("m_pNodeTip", !m_isWon && m_reward.drops.empty() && outcome.bestStars >= 0);
    show("m_pAdvenTureTip", ZR_RoleData::getInstance()->isOpen(Feature::Adventure));
    show("m_pShare", isGuest);

    constexpr std::pair<const char*, kSceneTipLayerType> ways[] = {
        {"onCallGerClick", RecruitGeneralTip},
        {"onCallItemClick", RecruitItemTip},
        {"onGerEntranceClick", GeneralsTip},
        {"onGerLevelUpClick", LevelUpTip},
        {"onAdventureClick", AdventureTip},
        {"onEquiEntranceClick", EquipmentTip},
        {"onBackClick", NoTip},
    };
    for (const auto& [button, next] : ways) click(button, [this, next] { leave(next); });
    click("onShareClick", [] { offerRegistration(); });
    present("ccbfiles/gui_result_pve.ccbi");

    if (!m_isWon) return;
    // Hidden until showBooty, so that the celebration comes first.
    m_pNodeFinalResult->setVisible(false);
    showStars();
}

void ZR_LayerResultPve::showStars()
{
    // Keeps the animation's name between star1 and star3; at 0 no stars are added, but the step
    // still waits 0.67 seconds.
    const int stars = std::clamp(m_reward.stars, 0, 3);
    if (stars > 0) star->add(make<Stars>(stars));
    // Goes on one interval after the last star has landed: with three stars at 1.42 seconds.
    run(wait(firstStar + nextStar * float(stars)) + call([this] { hailLord(); }));
}

void ZR_LayerResultPve::hailLord()
{
    const auto* rise = Rise::getInstance();
    // Set before the early return below, because hailGenerals caps levels with it even when the
    // lord hasn't risen.
    m_levelBefore = rise->isNews() ? rise->before.level : ZR_RoleData::getInstance()->level;
    if (!rise->isNews()) return hailGenerals();
    openOver(make<ZR_LayerRoleLevelUp>(bound(this, [this] { hailGenerals(); })));
}

void ZR_LayerResultPve::hailGenerals()
{
    std::vector<GeneralsLevelUp::Risen> risen;
    for (const auto& [position, exp, isLevelUp] : m_reward.generals) {
        // Positions 1 to 6 become slots 0 to 5; others would reach outside the team.
        if (!isLevelUp || position < 1 || position > 6) continue;
        const Ref<GerData> general = ZR_TeamData::getInstance()->slots[size_t(position - 1)].ger;
        if (!general) continue;
        // What he had learnt beyond his lord's level had to wait.
        const uint64_t learnt = general->gerExp - std::min<uint64_t>(exp, general->gerExp);
        // The subtraction above stops at 0: 500 in all with 800 gained would otherwise wrap round
        // to a huge number. If what he had learnt was enough for level 32 while the lord stood at
        // 30, he counts as 30; he is listed if he is now at 31, but not if he is still at 30.
        const int before = std::min(ZR_GerManager::getInstance()->calLevelByExp(learnt), m_levelBefore);
        if (before < general->gerLevel) risen.push_back({general, before});
    }
    if (risen.empty()) return showBooty();
    openOver(make<GeneralsLevelUp>(risen, bound(this, [this] { showBooty(); })));
}

void ZR_LayerResultPve::showBooty()
{
    m_pNodeFinalResult->setVisible(true);
    play("spoils");
    // present has already run the count once, so the figures start again from zero here.
    countUp(0.2f);
}
