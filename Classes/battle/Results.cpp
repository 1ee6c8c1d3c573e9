/*
 * Chooses the window that tells how a battle ended and lays it over the running scene. showResult
 * visits the battle's outcome, and Windows makes the window that belongs to its type. The windows
 * defined here follow one order: the constructor sets texts, figures and clicks, and calls present
 * with the layout last. Three of them also override onTold, for what should follow once the result
 * has been told.
 */
#include "battle/Results.h"

#include "battle/ZR_LayerResultPve.h"
#include "battle/ZR_LayerResultRepLay.h"
#include "core/OCandCppHelper.h"
#include "core/text/Text.h"
#include "core/text/ZR_GameInfo.h"
#include "items/data/ItemManager.h"
#include "player/data/Purchases.h"
#include "player/data/ZR_TutorialManager.h"

#include "engine/Director.h"
#include "engine/Notifications.h"
#include "engine/nodes/Action.h"

namespace {

// For a fight with another lord. No reply tells it.
int reputationFor(bool isWon) { return isWon ? 20 : 16; }

// The ladder's result. After a defeat the rank reads as unchanged, the arrow to a new one is
// hidden, and the lord is offered comfort and another fight.
class ZR_LayerResultPVPRanking : public ZR_LayerResult
{
public:
    ZR_LayerResultPVPRanking(const Battle& battle, const outcome::Ladder& ladder) : ZR_LayerResult(battle)
    {
        text("rank_old", std::to_string(ladder.rankBefore));
        text("rank_new", m_isWon ? std::to_string(ladder.rankNow) : "不变");
        show("rank_to", m_isWon);
        figure("reputation", reputationFor(m_isWon));
        comfort(!m_isWon);
        show("button_fight", !m_isWon);
        click("onFightClicked", [this] { again(); });
        compare("onCompareClicked", ladder.foe);
        click("onBackClicked", [this] { leave(); });
        present("ccbfiles/gui_result_pvp1.ccbi");
    }

private:
    void onTold() override
    {
        constexpr float toTakeItIn = 1;
        // The call captures nothing of the window, so it works even if the window closes during
        // the wait.
        if (!m_isWon)
            run(::wait(toTakeItIn) + call([] { ZR_TutorialManager::getInstance()->comfortNewcomer(); }));
    }
};

// The result of robbing a piece of treasure. Winning and getting the piece are separate: a won
// fight may still bring nothing, so the texts for the two are chosen independently.
class ZR_TreasureRobResult : public ZR_LayerResult
{
public:
    ZR_TreasureRobResult(const Battle& battle, const outcome::Robbery& robbery)
        : ZR_LayerResult(battle), m_robbery(robbery)
    {
        const auto say = [](uint16_t entry) { return ZR_GameInfo::GetDescription("gameinfo.xml", entry); };
        // May be null for an id that isn't in the item table; then the name stays blank and the
        // picture is hidden.
        const auto* piece = ItemManager::getInstance()->getItemTempleteByID(robbery.piece);
        text("resultdes", fillIn(say(m_isWon ? 7 : 8), robbery.foe));
        text("des", say(robbery.isTaken ? 9 : 10));
        text("goods", piece ? piece->name : "");
        show("sought", piece);
        figure("repute", reputationFor(m_isWon));
        // Depends on the piece, not on the victory: whoever won without getting it may try again.
        show("fight", !robbery.isTaken);
        click("clickfight", [this] {
            // Checked at the click, not when the window is made, so attempts bought in between
            // count. With none left he is offered more instead of a fight.
            if (ZR_RoleData::getInstance()->plunder.left > 0)
                again();
            else
                offerTimes(kBuyTimesPlunder);
        });
        compare("compare", robbery.lord);
        click("gameBack", [this] { leave(); });
        present("ccbfiles/gui_result_pvp2.ccbi");
    }

private:
    void onTold() override
    {
        if (m_robbery.isTaken) showRewards({{RewardTempleteValue::Item, m_robbery.piece, 1}});
    }

    // A copy, since onTold needs it after the constructor's reference may have ended.
    const outcome::Robbery m_robbery;
};

// HuLao and NanMan.
class ZR_LayerResultHuLao : public ZR_LayerResult
{
public:
    // The damage isn't part of the raid's outcome; Windows takes it from the fight's summary.
    ZR_LayerResultHuLao(const Battle& battle, const outcome::Raid& raid, int64_t damage)
        : ZR_LayerResult(battle), m_goesOn(raid.goesOn)
    {
        const auto exact = [](long long harm) { return std::to_string(harm); }; // lords compare it
        figure("m_pAttack", damage, "", exact);
        figure("text_coin", raid.coin);
        figure("text_rep", raid.reputation);
        click("onCallGerClick", [this] { leave(); });
        present("ccbfiles/gui_result_hulao.ccbi");
    }

private:
    void onTold() override
    {
        // After a defeat in a raid that still goes on, the window leaves by itself without waiting
        // for a click. After a victory, or once the raid is over, it stays until he closes it.
        if (!m_isWon && m_goesOn) leave();
    }

    const bool m_goesOn;
};

class ZR_LayerResultHuaRong : public ZR_LayerResult
{
public:
    ZR_LayerResultHuaRong(const Battle& battle, const outcome::HuaRong& huaRong) : ZR_LayerResult(battle)
    {
        // A defeat shows a plain 0, without the plus sign.
        figure("m_pMorale", m_isWon ? huaRong.morale : 0, m_isWon ? "+" : "");
        spoils(huaRong.reward.drops);
        click("onCallGerClick", [this] { leave(); });
        present("ccbfiles/gui_result_huarong.ccbi");
    }
};

class ZR_LayerResultUnionWar : public ZR_LayerResult
{
public:
    ZR_LayerResultUnionWar(const Battle& battle, const outcome::UnionWar& war) : ZR_LayerResult(battle)
    {
        figure("m_pScore", war.stars, "");
        comfort(!m_isWon);
        // The foe may belong to another server, so that is passed along for the comparison.
        compare("onCompareClicked", war.foe, war.server);
        click("onBackClicked", [this] { leave(); });
        present("ccbfiles/gui_result_pvp3.ccbi");
    }
};

class ZR_LayerResultMining : public ZR_LayerResult
{
public:
    ZR_LayerResultMining(const Battle& battle, const outcome::Mining& mining) : ZR_LayerResult(battle)
    {
        figure("text_coin", mining.coin);
        // Leaves first and posts afterwards, so listeners hear of the attack when this window is
        // already on its way out. The post uses nothing of the window.
        click("onCloseClick", [this] {
            leave();
            notifications::post("mine_msg_attack");
        });
        present("ccbfiles/gui_result_mining.ccbi");
    }
};

// The window of each outcome.
struct Windows {
    // References only, so this must not outlive the call to std::visit that it is made for.
    const Battle& battle;
    const FightSummary& summary;
    using Window = Ref<ZR_LayerWindow>;

    // One overload for each kind of outcome, all with the same return type, as std::visit demands.
    // A new kind needs its own here, or the visit won't compile.
    Window operator()(const outcome::Pve& pve) { return make<ZR_LayerResultPve>(battle, pve); }
    Window operator()(const outcome::HuaRong& road) { return make<ZR_LayerResultHuaRong>(battle, road); }
    Window operator()(const outcome::Ladder& ladder)
    {
        return make<ZR_LayerResultPVPRanking>(battle, ladder);
    }
    Window operator()(const outcome::Robbery& robbery) { return make<ZR_TreasureRobResult>(battle, robbery); }
    Window operator()(const outcome::Raid& raid)
    {
        return make<ZR_LayerResultHuLao>(battle, raid, summary.damage);
    }
    Window operator()(const outcome::UnionWar& war) { return make<ZR_LayerResultUnionWar>(battle, war); }
    Window operator()(const outcome::Mining& mining) { return make<ZR_LayerResultMining>(battle, mining); }
    // A replay's outcome holds nothing that is used here; its window is filled from the summary.
    Window operator()(const outcome::Replay&) { return make<ZR_LayerResultRepLay>(battle, summary); }
};

}

void showResult(const Battle& battle, const FightSummary& summary)
{
    const Ref<ZR_LayerWindow> window = std::visit(Windows{battle, summary}, battle.outcome);
    // Without a window there would be nothing to click to get out of the finished battle, so its
    // scene is popped right away.
    if (window)
        director::runningScene()->add(window, 1);
    else
        OCandCppHelper::wnb_popscene();
}
