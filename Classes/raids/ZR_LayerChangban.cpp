/*
 * Lets the lord put his six in order, choose who rests, buy aid and ride into the next fight.
 * Changban holds the way and its rewards, ZR_TeamData the lineup, and m_resting his choice, which
 * lives only in this window. Each redraw first trims that choice to the present team and dungeon,
 * then draws. The lineup's cards call back into the card methods: a tap changes m_resting, while a
 * drag sets m_isHeld, which keeps the lineup from being redrawn until layDown.
 */
#include "raids/ZR_LayerChangban.h"

#include "core/text/Text.h"
#include "generals/data/GerLook.h"
#include "items/widgets/Reward.h"
#include "player/data/Pages.h"
#include "player/data/ZR_RoleData.h"
#include "player/widgets/Price.h"
#include "raids/data/Changban.h"
#include "raids/data/Messages.h"
#include "team/data/Messages.h"
#include "team/data/ZR_TeamData.h"
#include "ui/message/ZR_Message.h"

#include "engine/nodes/Sprite.h"

#include <algorithm>

namespace {

constexpr auto riderCard = "ccbfiles/obj_changban_card.ccbi";
Changban& changban() { return *Changban::getInstance(); }

// Through the whole army and out again: what that brings.
class ZR_LayerChangbanReward : public ZR_LayerWindow
{
public:
    explicit ZR_LayerChangbanReward(const std::vector<RewardTempleteValue>& rewards)
    {
        Ref<Node> m_pRewards;
        BIND(m_pRewards);
        click("onCommitClicked", [this] {
            // The rewards must be cleared before the window closes, as onResetWnd opens it again
            // as long as there are some and nothing lies over the screen.
            changban().passRewards.clear();
            changban().cs_cbpo_info();
            popLayer();
        });
        open("ccbfiles/gui_longboard_passward.ccbi");
        m_pRewards->setContent(rewardRow(rewards, 4));
    }
};

}

ZR_LayerChangban::ZR_LayerChangban()
{
    for (size_t i = 0; i < m_riders.size(); ++i) {
        // The layout counts from 1: rider 0 has "m_pNodeGer1", "m_p1Up" and "m_pNotice1".
        const std::string number = std::to_string(i + 1);
        bind("m_pNodeGer" + number, m_riders[i].place);
        bind("m_p" + number + "Up", m_riders[i].rest);
        bind("m_pNotice" + number, m_riders[i].notice);
    }
    BIND(m_pTitle, m_pFoe, m_pFoeName);
    bind("m_pItem", m_drops);
    BIND(m_pTimes, m_pMoney, m_pPrice, m_pUpNum, m_pBossLevel, m_pToAid, m_pHasAid, m_pEffect, m_pAutoFight);
    click("onAddBuffClick", [this] { help(); });
    click("onBattleClick", [this] { fight(); });
    click("onCloseClick", [] { goTo(page::challenges); });
    on(message::changePlaces, &ZR_LayerChangban::layDown); // after a refusal the redraw puts the card back
    onYes(message::fightAtChangban, [this] { m_resting.clear(); });
    onYes(message::encourageAtChangban, [this] {
        m_pEffect->setVisible(true);
        play("Default Timeline", [this](bool) { m_pEffect->setVisible(false); });
    });
    follow<Changban, ZR_TeamData, ZR_RoleData>();
    open("ccbfiles/gui_main_longboard.ccbi");
    changban().cs_cbpo_info();
}

int ZR_LayerChangban::restingNeeded()
{
    const auto* dungeon = changban().dungeon();
    const auto& slots = ZR_TeamData::getInstance()->slots;
    const auto generals = std::ranges::count_if(slots, [](auto& slot) { return slot.ger != nullptr; });
    // With 6 generals and canUpNum 4, two must rest; with 3 generals the difference is -1 and
    // nobody has to. Without a dungeon it is 0 too.
    return dungeon ? std::max(0, int(generals) - dungeon->canUpNum) : 0;
}

bool ZR_LayerChangban::rests(const GerData& general) const
{
    return std::ranges::count(m_resting, general.gerID) > 0;
}

void ZR_LayerChangban::onResetWnd()
{
    const auto& way = changban();
    if (const auto* dungeon = way.dungeon()) {
        m_pTitle->setText(dungeon->name);
        const GerLook foe(dungeon->icon);
        if (foe) {
            m_pFoe->setPicture(foe.kind->gerCard);
            m_pFoeName->setText(foe.kind->brushName);
        }
        for (size_t i = 0; i < m_drops.size(); ++i) {
            const RewardLook look({RewardTempleteValue::Item, dungeon->drops[i], 1});
            m_drops[i]->setVisible(!look.name.empty());
            m_drops[i]->setText(look.text(), look.color());
        }
    }
    const int rest = restingNeeded();
    // Those who have left the team go first, so that they don't take up a place when the list is
    // cut to the number needed. The cut keeps those tapped earliest: if 2 become 1, the first
    // stays. The list never grows here.
    std::erase_if(m_resting,
                  [](uint64_t uid) { return ZR_TeamData::getInstance()->getGerPosByGerID(uid) < 0; });
    m_resting.resize(std::min(m_resting.size(), size_t(rest)));
    m_pUpNum->setText(rest > 0 ? fillIn(getText(10000845), rest) : getText(10000844));
    m_pTimes->setText(std::to_string(way.times));
    m_pMoney->setText(fillIn(getText(10000843), way.buffGold));
    dimUnless(*m_pPrice, ZR_RoleData::getInstance()->allGold() >= way.buffGold);
    m_pBossLevel->setText(std::to_string(way.rank));
    // Without a dungeon the button stays usable even at 0 times, since fight() then asks for the
    // state again.
    m_pAutoFight->setEnabled(way.times > 0 || !way.dungeon());
    m_pToAid->setVisible(!way.isBuffed && way.buffGold > 0); // else nobody knows yet what it costs
    m_pHasAid->setVisible(way.isBuffed);
    // Drawing the lineup makes new cards, which would take away the one under his finger.
    if (!m_isHeld) showLineup();

    if (way.isPassed)
        after(
            0, [] { changban().cs_get_pass_reward(); }, "reward"); // once he has seen the fight
    // A redraw can come while the window is already open; the check for a sub-layer prevents a
    // second one.
    if (!way.passRewards.empty() && !getSubLayer()) openOver(make<ZR_LayerChangbanReward>(way.passRewards));
    // The toast comes once, when the times reach 0: from 1 to 0 it shows, from 0 to 0 it doesn't.
    // As m_times starts at -1, it also shows if none are left at the first look. Without a dungeon
    // the exchange isn't reached, so the old number is kept.
    if (way.dungeon() && std::exchange(m_times, way.times) != 0 && way.times == 0)
        ZR_Message::toast(getText(10000846));
}

void ZR_LayerChangban::showLineup()
{
    for (size_t i = 0; i < m_riders.size(); ++i) {
        const auto& [place, rest, notice] = m_riders[i];
        const GerData* general = ZR_TeamData::getInstance()->slots[i].ger;
        notice->setVisible(!general);
        rest->setVisible(general && rests(*general));
        // Rider and slot share the same index, so the team needs at least as many slots as there
        // are riders.
        place->setContent(general ? make<ZR_NodeLineupCard>(*general, int(i), riderCard).get() : nullptr);
    }
}

void ZR_LayerChangban::help()
{
    const auto& way = changban();
    if (way.isBuffed) return ZR_Message::toast(getText(10000847));
    if (ZR_RoleData::getInstance()->allGold() < way.buffGold) return ZR_Message::toast(getText(10000112));
    if (way.times == 0) return ZR_Message::toast(getText(10000846));
    changban().cs_cbpo_buybuff();
}

void ZR_LayerChangban::fight()
{
    auto& way = changban();
    if (!way.dungeon()) return way.cs_cbpo_info(); // he is through, and the reward still waits
    if (way.times == 0) return ZR_Message::toast(getText(10000846));
    if (ZR_TeamData::getInstance()->isTeamNone()) return;
    const int rest = restingNeeded();
    // Too many can't be resting, as the redraw and cardTapped keep the list within the limit; only
    // too few has to be checked.
    if (int(m_resting.size()) < rest) return ZR_Message::toast(fillIn(getText(10000845), rest));
    std::set<int> resting;
    const auto& slots = ZR_TeamData::getInstance()->slots;
    // The request counts places from 1, so a resting general in slot 0 is sent as 1.
    for (size_t i = 0; i < slots.size(); ++i)
        if (slots[i].ger && rests(*slots[i].ger)) resting.insert(int(i) + 1);
    changban().cs_cbpo_fight(resting);
}

// ---- The lineup: a tap lets somebody rest, or another one in his place; a drag changes two places.

void ZR_LayerChangban::cardTapped(int slot)
{
    const size_t rest = size_t(restingNeeded());
    const GerData* general = ZR_TeamData::getInstance()->slots[size_t(slot)].ger;
    // For someone who rests already, the erase is the whole effect of the tap. Anyone else is
    // added, and if the list is full, the one tapped last gives way: with two places and A, B
    // resting, a tap on C leaves A, C. If nobody needs to rest, nobody is added.
    if (general && std::erase(m_resting, general->gerID) == 0 && rest > 0) {
        if (m_resting.size() >= rest) m_resting.pop_back();
        m_resting.push_back(general->gerID);
    }
    dirty();
}

void ZR_LayerChangban::cardLifted()
{
    m_isHeld = true;
    for (const auto& rider : m_riders) rider.notice->setVisible(false);
}

void ZR_LayerChangban::layDown()
{
    m_isHeld = false;
    dirty();
}

Node* ZR_LayerChangban::cardDropped(int slot, Point world)
{
    for (int target = 0; target < 6; ++target) {
        Node* place = m_riders[size_t(target)].place;
        if (!place->hit(world)) continue;
        // Slots count from 0 here and from 1 in the request. m_isHeld stays set, so that redraws
        // in the meantime leave the cards alone until layDown ends the drag.
        ZR_TeamData::getInstance()->cs_ger_move_pos(slot + 1, target + 1, bound(this, [this] { layDown(); }));
        return place;
    }
    // Dropped beside all six places: no request is sent.
    return nullptr;
}
