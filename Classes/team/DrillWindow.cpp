/*
 * Draws the three bonuses of one aide's place with their locks and the cost of the next drill, and
 * sends the lock and drill requests. A Drilled event only sets m_isRolled; the next onResetWnd
 * uses it up, compares the new boxes with m_shown to see what must light up or count, and then
 * makes them the new m_shown. showCost leaves the price in m_gold and m_pCostInfo, which pays and
 * atThisCost read later, so both speak of the last redraw.
 */
#include "team/DrillWindow.h"

#include "core/ZR_Audio.h"
#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "items/data/ItemManager.h"
#include "player/data/Pages.h"
#include "player/data/Purchases.h"

namespace {

constexpr int setsOfABatch = 5;
constexpr Color costColor{244, 195, 77};

// How each window says what a drill costs.
struct Wording {
    Words tokens, gold, both;
};
// The arguments in showCost must fit these: number and name of the tokens, then the gold alone,
// then number, name and gold.
constexpr Wording single{"本次刷新需要消耗%d%s", "本次刷新需要消耗%d元宝", "本次刷新需要消耗%d%s,%d元宝"};
constexpr Wording batch{10000369, 10000370, 10000371};

}

// A place out of range becomes the nearest one, so -1 opens the first aide.
DrillWindow::DrillWindow(int place, ZR_TeamData::Drill drill)
    : m_place(std::clamp(place, 0, int(ZR_TeamData::getInstance()->aides.size()) - 1)), m_drill(drill)
{
    auto& [special, attack, hp] = m_bonuses;
    bind("m_pLabelSpecialName", special.name);
    bind("m_pSpecialName", special.number);
    bind("m_pAtkName", attack.name);
    bind("m_pHpName", hp.name);
    bind("m_pSpLock", special.lock);
    bind("m_pAtkLock", attack.lock);
    bind("m_pHpLock", hp.lock);
    for (size_t i = 0; i < m_bonuses.size(); ++i) {
        const auto n = std::to_string(i);
        bind("m_pNodeLock" + n, m_bonuses[i].nodeLock);
        bind("m_pPar" + n, m_bonuses[i].sparks);
        bind("m_pGlow" + n, m_bonuses[i].glow);
        bind("m_pRise" + n, m_bonuses[i].rise);
    }
    BIND(m_pGold, m_pItemNum, m_pCostInfo);
    click("onLockAtkClick", [this] { toggle(LiBox::Attack); });
    click("onLockHpClick", [this] { toggle(LiBox::HP); });
    // The layouts of the two windows use different names for a click on the special lock.
    click(drill == ZR_TeamData::Drill::Single ? "onLockSpecialClick" : "onLockSpecialRoleClick",
          [this] { toggle(LiBox::Special); });
    // Or-ed, so that a drill of the other kind can't wipe out a roll that still waits for its
    // redraw.
    on<Drilled>([this](const Drilled& drilled) { m_isRolled |= drilled.drill == m_drill; });
    follow<ZR_TeamData, ItemManager, ZR_RoleData>();
    showHeader(true); // the page that has led here does without it
    // Starting from the present boxes keeps the first redraw from lighting up everything as new.
    m_shown = aide().boxes;
    ZR_TeamData::getInstance()->cs_ger_lieu_refresh_freetimes(); // a new day may have begun
}

void DrillWindow::onResetWnd()
{
    // Taken and cleared at once, so that one roll lights up in one redraw and not again in the
    // next.
    const bool isRolled = std::exchange(m_isRolled, false);
    for (const auto kind : {LiBox::Special, LiBox::Attack, LiBox::HP}) showBonus(kind, isRolled);
    // Only after the loop, as showBonus and showNumber compare the new boxes with the old m_shown.
    m_shown = aide().boxes;
    showLocks();
    showCost();
    if (isRolled) ZR_Audio::getInstance()->playSound(ZR_Audio::Flip);
}

void DrillWindow::showBonus(LiBox::Kind kind, bool isRolled)
{
    const LiBox& box = aide().boxes[kind];
    const Bonus& bonus = m_bonuses[kind];
    // A roll may bring the same id again, and an unlocked box still lights up then; a locked one
    // was spared and stays dark unless its id has changed.
    const bool isNew = box.id != m_shown[kind].id || (isRolled && !box.locked);
    if (isRolled || isNew) bonus.rise->setText("");
    if (!box.templete()) return;

    bonus.name->setText(kind == LiBox::Special ? box.ofWhom() : box.templete()->name, gradeColor(box.star()));
    showNumber(kind);
    if (!isNew) return;
    bonus.sparks->restart();
    // An earlier fade may still be running and would go on changing the opacity.
    bonus.glow->stopActions();
    bonus.glow->setOpacity(140);
    bonus.glow->run(fadeOut(0.6f));
    if (!bonus.icon) return;
    bonus.icon->setScale(1.3f);
    bonus.icon->run(scaleTo(0.2f, 1));
}

void DrillWindow::showNumber(LiBox::Kind kind)
{
    const Bonus& bonus = m_bonuses[kind];
    const LiBox& box = aide().boxes[kind];
    if (kind == LiBox::Special)
        return aide().isActive() ? bonus.number->setText("已激活", grownColor)
                                 : bonus.number->setText("未激活", faintText);

    bonus.number->setColor(gradeColor(box.star()));
    const int before = m_shown[kind].value(), now = box.value();
    if (before == now) {
        // m_shown already holds the new value while the number is still counting towards it. A
        // redraw in that time must not cut the count short.
        if (!bonus.number->isRunningActions()) bonus.number->setText(percentText(now));
        return;
    }
    bonus.number->stopActions();
    bonus.number->run(tween(0.3f, float(before), float(now), [](Node& label, float value) {
        static_cast<Label&>(label).setText(percentText(int(value)));
    }));
    // Values are hundredths of a percent: from 1250 to 1400 is a rise of 150, shown as ↑1.5%. A
    // fall counts down without an arrow.
    if (now > before) bonus.rise->setText(fillIn("↑%.1f%%", (now - before) / 100.0));
}

// With two locked, the third can't be.
void DrillWindow::showLocks()
{
    const bool isFull = aide().locks() >= 2;
    for (size_t i = 0; i < m_bonuses.size(); ++i) {
        const bool isLocked = aide().boxes[i].locked;
        m_bonuses[i].lock->setSelected(isLocked);
        m_bonuses[i].nodeLock->setVisible(isLocked || !isFull);
    }
}

void DrillWindow::toggle(LiBox::Kind kind)
{
    // The second of two quick clicks is dropped, so that a double click doesn't send two requests
    // for one lock.
    if (m_bonuses[kind].clicks.isDoubleClick()) return;
    auto* team = ZR_TeamData::getInstance();
    if (aide().boxes[kind].locked)
        team->cs_ger_lieu_unlock_clo(m_place + 1, kind);
    else if (aide().locks() < 2)
        team->cs_ger_lieu_lock_clo(m_place + 1, kind);
}

// Tokens pay first, and gold for those that are missing.
void DrillWindow::showCost()
{
    const auto* items = ItemManager::getInstance();
    const bool isBatch = m_drill == ZR_TeamData::Drill::Batch;
    const LiLockCost cost = ZR_TeamData::getInstance()->getCostByLockNum(aide().locks());
    const int tokens = cost.number * (isBatch ? setsOfABatch : 1), own = items->getItemEntityCount(cost.item);
    const bool isFree = !isBatch && ZR_TeamData::getInstance()->freeTimes > 0;
    // At 3 tokens a set and 20 gold a token, a batch takes 15 tokens; who owns 6 lacks 9 and pays
    // 180 gold. Free times count for the single drill only.
    m_gold = isFree ? 0 : std::max(0, tokens - own) * cost.gold;

    const auto* token = items->getItemTempleteByID(cost.item);
    const std::string name = token ? token->name : "";
    const Wording& wording = isBatch ? batch : single;
    // The order matters: a free drill also has m_gold at 0, and without tokens the sentence names
    // only the gold.
    m_pCostInfo->setText(isFree        ? "本次刷新免费"
                         : m_gold == 0 ? fillIn(wording.tokens.text(), tokens, name)
                         : own == 0    ? fillIn(wording.gold.text(), m_gold)
                                       : fillIn(wording.both.text(), own, name, m_gold));
    m_pCostInfo->setColor(m_gold <= ZR_RoleData::getInstance()->allGold() ? costColor : lackingColor);
    m_pGold->setText(std::to_string(ZR_RoleData::getInstance()->allGold()));
    m_pItemNum->setText(std::to_string(own));
}

bool DrillWindow::pays() const
{
    if (ZR_RoleData::getInstance()->allGold() >= m_gold) return true;
    offerCharge("元宝不足", "元宝不足，无法刷新");
    return false;
}

std::function<std::string()> DrillWindow::atThisCost(std::string_view question) const
{
    // The text of the cost serves as the mark of what the player has seen. Once a redraw has
    // changed it, the question comes back empty.
    return [label = m_pCostInfo, cost = m_pCostInfo->text(), question = std::string(question)] {
        return label->text() == cost ? question : "";
    };
}

void DrillWindow::drill() const { ZR_TeamData::getInstance()->cs_ger_lieu_refresh_clo(m_place + 1, m_drill); }
