/*
 * Plays back a fight that is already decided. The constructor turns its record into timed steps
 * and puts a hidden figure into the slots that have a fighter. go_to_play then moves a clock on
 * and hands the steps that are due to the perform overload for their type. stop_all_action leaps
 * to the end and applies just the changes still to come. Both share the cursor m_next, so no
 * change is applied twice.
 */
#include "battle/game_action_manager.h"

#include "core/ZR_Audio.h"

#include "engine/nodes/Particles.h"

#include <set>

namespace {

// Banners is a height on the stage; the others order what stands on the ground.
enum Height : int { Standing = 2, Great = 4, Striking = 20, Effects = 50, Numbers = 90, Banners = 308 };
constexpr float afterglow = 0.3f; // sparks outlive what has thrown them

std::string fileOf(const std::string& layout) { return "ccbfiles/" + layout; }

int heightOf(const ZR_NodeShow& fighter) { return fighter.fighter().isBoss ? Great : Standing; }

// Its sparks end where it hits, the rest is gone.
void burnOut(Node& node)
{
    // Particles are stopped where they are found and not searched further; other nodes are just a
    // way down to them.
    for (const auto& child : node.children()) {
        if (auto* sparks = dynamic_cast<Particles*>(child.get()))
            sparks->stopEmitting();
        else
            burnOut(*child);
    }
}

// He gathers speed, and stops before he is there.
Action runTo(float seconds, Point from, Point to)
{
    // On a way of 100, a quarter of the time brings him to 15.6, half to 50 and three quarters to
    // 84.4. Both ends are fixed when the action is made.
    return tween(seconds, 0, 1, [from, to](Node& node, float at) {
        node.setPosition(from + (to - from) * (at * at * (3 - 2 * at)));
    });
}

}

game_action_manager::game_action_manager(const sc_fight& fight, Field field)
    : m_fight(fight), m_field(std::move(field)), m_playback(change_fight_data_to_quillmore_data(fight))
{
    // The first fighter to claim a slot keeps it; a later one for the same slot is dropped.
    for (const p_fighter& each : fight.fighters) {
        const auto fighter = make<ZR_NodeShow>(each);
        auto& place = m_fighters[size_t(slotOf(each.position))];
        if (!fighter || place) continue;
        place = fighter;
        fighter->setPosition(pointOf({Spot::Home, fighter->slot()}));
        fighter->setVisible(false);
        m_field.ground->add(fighter, heightOf(*fighter));
    }
    // Needs the figures in their slots, for it looks up who announces a skill.
    planRehearsal();
}

bool game_action_manager::go_to_play(float seconds)
{
    m_now += seconds;
    // One long frame may show several steps. The cursor has moved past a step before it is
    // performed, which the change of pace relies on, and m_now is read anew each time because that
    // change may set it back.
    while (m_next < m_playback.steps.size() && m_playback.steps[m_next].at <= m_now)
        std::visit([this](const auto& what) { perform(what); }, m_playback.steps[m_next++].what);
    // After the last step the clock must still run out.
    return m_next < m_playback.steps.size() || m_now < m_playback.seconds;
}

void game_action_manager::stop_all_action()
{
    // Life as it is now, so that the changes below can be shown as one sum.
    std::array<int, slotCount> life{};
    each([&life](ZR_NodeShow& fighter) { life[size_t(fighter.slot())] = fighter.fighter().hp; });
    // Poses, walks, effects and the like are skipped; the changes alone decide how the fight ends.
    for (; m_next < m_playback.steps.size(); ++m_next)
        if (const auto* change = std::get_if<step::Change>(&m_playback.steps[m_next].what)) {
            const p_action& action = m_fight.actions[change->action];
            if (ZR_NodeShow* fighter = getActorByindex(slotOf(action.actor))) fighter->suffer(action);
        }
    // With the cursor at the end too, go_to_play now reports that nothing is left.
    m_now = m_playback.seconds;
    m_pace = 1;
    each([this, &life](ZR_NodeShow& fighter) {
        // Who falls from 500 to 120 in the rest of the fight shows one -380. Who ends with what he
        // had shows nothing.
        showNumber(fighter, fighter.fighter().hp - life[size_t(fighter.slot())], false);
        fighter.stopActions();
        fighter.settle();
        // The dead stay where they fell.
        if (!fighter.fighter().isDead)
            fighter.run(runTo(0.2f, fighter.position(), pointOf({Spot::Home, fighter.slot()})));
    });
}

FightSummary game_action_manager::summary() const
{
    // Damage is what the record gives the fighters at negative positions, less what the figures in
    // the other army's slots have left: 1000 and 800 at first, 0 and 300 now, makes -300 + 1800 =
    // 1500. It can be asked at any moment of the fight.
    FightSummary summary;
    each([&summary](const ZR_NodeShow& fighter) {
        summary.isAlive[size_t(fighter.slot())] = fighter.fighter().hp > 0;
        if (!isOwnSlot(fighter.slot())) summary.damage -= fighter.fighter().hp;
    });
    for (const p_fighter& fighter : m_fight.fighters)
        if (fighter.position < 0) summary.damage += fighter.hp;
    return summary;
}

void game_action_manager::perform(const step::Change& change)
{
    const p_action& action = m_fight.actions[change.action];
    ZR_NodeShow* fighter = getActorByindex(slotOf(action.actor));
    if (!fighter) return;
    showNumber(*fighter, action.hpChange, (action.flags & p_action::IsCritical) != 0);
    fighter->suffer(action);
}

void game_action_manager::showNumber(ZR_NodeShow& fighter, int change, bool isCritical)
{
    // A line of the record may change something other than life.
    if (change == 0) return;
    const auto number = make<ZR_NodeDamage>(change, isCritical, fighter.fighter().isBoss);
    constexpr int sixDigits = 999999;
    // 999999 still takes the usual place, 1000000 and -1000000 the one for long numbers.
    number->setPosition(fighter.damagePoint(std::abs(change) > sixDigits));
    m_field.ground->add(number, Numbers);
}

void game_action_manager::perform(const step::Pose& pose)
{
    if (ZR_NodeShow* fighter = getActorByindex(pose.slot)) fighter->play(pose.timeline);
}

void game_action_manager::perform(const step::Walk& walk)
{
    // A new walk replaces the one under way and starts from where he is now. He is raised above
    // the others at once, and the run home alone lowers him again, at its end, so he stays on top
    // while he strikes.
    ZR_NodeShow* fighter = getActorByindex(walk.slot);
    if (!fighter) return;
    constexpr int running = 1;
    fighter->stopActions(running);
    fighter->setZ(Striking);
    Action run = runTo(walk.seconds, fighter->position(), pointOf(walk.to));
    if (walk.to.where == Spot::Home)
        run = run + callWithNode([z = heightOf(*fighter)](Node& home) { home.setZ(z); });
    fighter->run(std::move(run), running);
}

void game_action_manager::perform(const step::Effect& effect)
{
    const ZR_ActionEffect& look = *effect.look;
    // The sound is heard even if the layout can't be read.
    if (!look.sound.empty()) ZR_Audio::getInstance()->playEffect(look.sound);
    const auto node = layout::read(fileOf(look.effectName)).root;
    if (!node) return;

    const ZR_NodeShow* fighter = getActorByindex(effect.to.slot);
    const Point from = pointOf(effect.from), way = pointOf(effect.to) - from;
    node->setPosition(from);
    if (fighter && fighter->fighter().isBoss) node->setScale(1.5f);
    // Matters for effects that stay in place; one that flies gets its rotation from its way below.
    if (look.flipType && !isOwnSlot(effect.to.slot)) node->setRotation(180);
    m_field.ground->add(node, Effects);
    // Spots are compared by kind and slot, not by where they lie on the screen.
    if (effect.from == effect.to) return node->run(wait(look.effectTime + afterglow) + removeSelf());

    // Radians become degrees with the sign turned: a way of (100, 100) gives -45, one straight up
    // gives -90.
    node->setRotation(-std::atan2(way.y, way.x) * 57.29578f);
    // The sparks must stop before the wait, or they would vanish all at once with the node.
    node->run(moveTo(look.effectTime, from + way) + callWithNode(burnOut) + wait(afterglow) + removeSelf());
}

void game_action_manager::perform(const step::Banner& banner)
{
    const ZR_NodeShow* fighter = getActorByindex(banner.slot);
    if (!fighter) return;
    ZR_Audio::getInstance()->playEffect(banner.look->sound);
    const auto shown = make<ZR_LayerEfcSkill>(fighter->fighter().gerTypeID, banner.look->effectName);
    if (!shown) return;
    m_field.stage->add(shown, Banners);
    shown->run(wait(banner.look->effectTime) + removeSelf());
}

void game_action_manager::perform(const step::Death& death)
{
    ZR_NodeShow* fighter = getActorByindex(death.slot);
    if (!fighter) return;
    fighter->setZ(heightOf(*fighter)); // others stand on what is left of him
    fighter->fall();
}

void game_action_manager::perform(const step::Revival& revival)
{
    ZR_NodeShow* fighter = getActorByindex(revival.slot);
    if (!fighter) return;
    fighter->setPosition(pointOf({Spot::Home, revival.slot})); // he may have fallen before a foe
    fighter->rise();
}

void game_action_manager::perform(const step::Shake& shake)
{
    constexpr int trembling = 2;
    // A blow during a shake adds nothing to it.
    if (m_field.stage->isRunningActions(trembling)) return;
    Action swings;
    // Six swings of 0.04 seconds, 0.24 in all. They are places, not distances, and the last is 0,
    // so the stage ends at its origin whatever the strength. At 0.5 the first goes to (2.5, -2.5).
    for (const float way : {5.f, -4.f, 3.f, -2.f, 1.f, 0.f})
        swings = std::move(swings) + moveTo(0.04f, Point{way, -way} * shake.strength);
    m_field.stage->run(std::move(swings), trembling);
}

void game_action_manager::perform(const step::Pace& pace)
{
    // If this step was due at 2.00 and the frame had brought the clock to 2.03, it goes back to
    // 2.00, and steps after that wait for the next frames. The step before m_next is this one.
    m_pace = pace.speed;
    // What is left of this frame ran at the old pace.
    if (m_next > 0) m_now = std::min(m_now, m_playback.steps[m_next - 1].at);
}

Point game_action_manager::pointOf(const Spot& spot) const
{
    // Slots index the arrays unchecked, so they must be valid. An empty slot has no place of its
    // own and gives the origin for Here; Side needs the slot just to tell the army.
    switch (spot.where) {
    case Spot::Home: return m_field.home[size_t(spot.slot)];
    case Spot::Here:
        return m_fighters[size_t(spot.slot)] ? m_fighters[size_t(spot.slot)]->position() : Point();
    case Spot::Before: return m_field.before[size_t(spot.slot)];
    case Spot::Side: return m_field.side[isOwnSlot(spot.slot) ? 0 : 1];
    }
    return {};
}

void game_action_manager::planRehearsal()
{
    // Sets, so that a layout used by many steps is drawn once, and a banner once for each
    // gerTypeID.
    std::set<std::string> layouts{"efc_angry.ccbi", "efc_reel.ccbi"};
    std::set<uint16_t> heralds;
    for (const auto& step : m_playback.steps) {
        if (const auto* effect = std::get_if<step::Effect>(&step.what))
            layouts.insert(effect->look->effectName);
        const auto* banner = std::get_if<step::Banner>(&step.what);
        const ZR_NodeShow* herald = banner ? getActorByindex(banner->slot) : nullptr;
        if (!herald || !heralds.insert(herald->fighter().gerTypeID).second) continue;
        m_rehearsal.push_back([general = herald->fighter().gerTypeID, look = banner->look] {
            return make<ZR_LayerEfcSkill>(general, look->effectName);
        });
    }
    // These are added last and rehearse takes from the back, so layouts come before banners.
    for (const auto& layout : layouts)
        m_rehearsal.push_back([layout] { return layout::read(fileOf(layout)).root; });
}

void game_action_manager::rehearse(Node& unseen)
{
    // One thing for each call, to spread the cost. What can't be made is dropped too and not tried
    // again.
    if (m_rehearsal.empty()) return;
    const auto next = m_rehearsal.back()();
    m_rehearsal.pop_back();
    if (!next) return;
    unseen.add(next);
    next->run(wait(0.7f) + removeSelf()); // some change their pictures on the way
}
