/*
 * Draws a fighter's card on the field from its own copy of his state. suffer changes that copy by
 * a line of the record, and showState brings bars, rage and marks into line with it. Death is
 * separate: suffer doesn't lay him down, so fall and rise must be called for that, or settle,
 * which compares the copy with m_hasFallen. The numbers that leap off him and the banner of a
 * skill are views of their own.
 */
#include "battle/ZR_NodeShow.h"

#include "battle/widgets/Digits.h"
#include "core/ZR_Audio.h"
#include "generals/data/GerLook.h"
#include "generals/data/ZR_SkillManager.h"

namespace {

constexpr float greatness = 1.2f; // of a boss
constexpr float landSeconds = 0.25f, fallSeconds = 0.55f;

const ZR_Action& deathOf(const GerLook& look)
{
    // A general without a look falls as a man, so there is a death to play for him too.
    const bool isMan = !look || look.kind->isMan;
    return ZR_ActionData::getInstance()->getActionByID(isMan ? ZR_Action::ManFalls : ZR_Action::WomanFalls);
}

}

ZR_NodeShow::ZR_NodeShow(const p_fighter& fighter) : m_fighter{fighter}
{
    BIND(m_pSpriteFace, m_pCamp, m_pCard, m_pElite);
    bind("blood", m_blood);
    bind("lost", m_lost);
    bind("gername", m_gername);
    bind("damage", m_damage);
    bind("moreinfo", m_moreinfo);
    bind("sp", m_sp);
    open("ccbfiles/anm_general.ccbi");
    if (fighter.isBoss) setScale(greatness);

    m_pCard->setVisible(false);
    if (isOwnSlot(slot())) m_blood->setPicture("bar_green.png");
    // Set before showState, so that the trailing bar starts at his present life and not at
    // whatever the layout holds.
    m_lost->setPercent(m_fighter.life());
    if (const GerLook look(fighter.gerTypeID, fighter.rank); look) {
        m_pSpriteFace->setPicture(look.kind->gerCard);
        m_pCamp->setPicture(look.country());
        m_pElite->setPicture(look.frames().starFrame);
        // Monsters get no tier before their name, nor does a rank for which no tier is found.
        const auto* tier =
            fighter.isMonster() ? nullptr : ZR_GerManager::getInstance()->getGerLvName(fighter.rank);
        m_gername->setText((tier ? tier->name : "") + look.kind->gerName, look.color());
    }
    showState();
}

void ZR_NodeShow::enter()
{
    setVisible(true);
    play("enter");
    // m_isThere turns true when he has landed; until then showState holds back the mark of rage.
    after(landSeconds, [this] {
        m_isThere = true;
        showState();
    });
}

void ZR_NodeShow::suffer(const p_action& action)
{
    m_fighter.suffer(action);
    showState();
}

void ZR_NodeShow::fall()
{
    m_hasFallen = true;
    const ZR_Action& death = deathOf({m_fighter.gerTypeID});
    play(death.nameFor(slot()));
    if (death.effects.empty()) return;
    const ZR_ActionEffect& remains = death.effects.front();
    ZR_Audio::getInstance()->playEffect(remains.sound);
    // m_hasFallen is read when the time is up, not now: if he has risen in the meantime, no
    // remains appear.
    after(fallSeconds, [this, &remains] { mark(m_remains, m_hasFallen, remains.effectName, -2); });
}

void ZR_NodeShow::rise()
{
    m_hasFallen = false;
    mark(m_remains, false, {}, 0);
    play("revive");
}

void ZR_NodeShow::settle()
{
    if (m_fighter.isDead && !m_hasFallen) fall();
    if (!m_fighter.isDead && m_hasFallen) rise();
}

void ZR_NodeShow::cheer()
{
    // The cheer runs through the row as a wave: slots 0, 3, 6 and 9 start at once, their
    // neighbours after 0.08 and 0.16 seconds.
    const auto column = float(slot() % 3);
    if (!m_fighter.isDead) after(0.08f * column, [this] { play("cheer"); });
}

// On his own card, away from the foe who stands before him: below for the lower army, above for the upper one. Each is a
// little lower than the one before, so that both can be read; a long one doesn't meet his neighbours', either.
Point ZR_NodeShow::damagePoint(bool isLong)
{
    constexpr float inTheWay = 0.6f, line = 26;
    // Numbers take three lines in turn: the first at 0, the next 26 lower, then 52, then 0 again.
    // A long one in the middle column is moved on by two lines, so the first there starts at 52.
    // Each gives up its count after 0.6 seconds.
    const int isBetweenTwo = isLong && slot() % 3 == 1;
    const float first = isOwnSlot(slot()) ? 0 : m_damage->size().height;
    const float y = first - line * float((m_numbers + 2 * isBetweenTwo) % 3);
    ++m_numbers;
    after(inTheWay, [this] { --m_numbers; });
    const Point world = m_damage->worldPoint({m_damage->size().width / 2, y});
    return parent() ? parent()->ownPoint(world) : world;
}

void ZR_NodeShow::showState()
{
    // A new blow stops the trailing bar where it is, and it waits and shrinks anew from there.
    // With life unchanged, a shrinking bar is left to finish.
    if (const float life = m_fighter.life(); life != m_blood->percent()) {
        m_blood->setPercent(life);
        m_lost->stopActions();
        m_lost->run(wait(0.3f) + fillBar(0.3f, m_lost->percent(), life));
    }
    // Each 25 points light one mark: 60 lights two, 100 or more all four.
    for (int i = 0; i < 4; ++i) m_sp[size_t(i)]->setVisible(i < m_fighter.sp / 25);
    mark(m_reel, m_fighter.isStunned, "efc_reel.ccbi", 1);
    mark(m_angry, m_fighter.isEnraged() && m_isThere, "efc_angry.ccbi", -1);
}

void ZR_NodeShow::mark(Ref<Node>& mark, bool isOn, std::string_view file, int z)
{
    // Whether the node is set is itself the state, so repeated calls neither add a second mark nor
    // remove one twice. If the layout can't be read it stays null, and the next call tries again.
    if (isOn == (mark != nullptr)) return;
    if (!isOn) return std::exchange(mark, nullptr)->removeFromParent();
    mark = layout::read("ccbfiles/" + std::string(file)).root;
    if (mark) add(mark, z);
}

ZR_NodeDamage::ZR_NodeDamage(int value, bool isCritical, bool isBoss)
{
    bind("number", m_number);
    open("ccbfiles/efc_damage.ccbi");
    if (isCritical) play("crit");

    // A critical hit is yellow whichever way it goes; a plain 0 counts as a loss, red and without
    // a sign.
    const Color color = isCritical ? Color{254, 251, 0} : value > 0 ? Color{0, 255, 0} : Color{255, 0, 0};
    const auto number = digits((value > 0 ? "+" : "") + std::to_string(value), color);
    constexpr float room = 150; // until it meets his neighbour's
    // A number 200 wide shrinks to 0.75; one 90 wide stays at 1, or grows to 1.5 on a boss.
    number->setScale(std::min(isBoss ? 1.5f : 1, room / number->size().width));
    m_number->add(number);
    run(wait(1) + removeSelf());
}

ZR_LayerEfcSkill::ZR_LayerEfcSkill(uint16_t general, std::string_view file)
{
    BIND(m_pSpriteRole, m_pSkillName);
    open("ccbfiles/" + std::string(file));
    const GerLook look(general);
    if (!look) return;
    for (const auto& role : m_pSpriteRole) role->setPicture(look.kind->gerCard);
    if (const auto* skill = ZR_SkillManager::getInstance()->getSkillDataByID(look.kind->skillIDs[1]))
        m_pSkillName->setText(skill->brushName);
}
