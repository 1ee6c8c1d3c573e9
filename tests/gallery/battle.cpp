/*
 * Stages fights written by hand: a Record collects fighters and actions in the order in which they
 * shall be played, and watch turns it into an exhibit's opening function. An act names who strikes
 * and whom, and the suffer calls after it tell what became of the targets. Own fighters stand at
 * places 1 to 6, foes at -1 to -6. The exhibits start from armies() and differ in what happens
 * next and in the moment at which they are shown.
 */
#include "Gallery.h"

#include "battle/data/Battle.h"
#include "engine/Director.h"

namespace {

// A fight as the server would tell it, written by hand. Fighters are named by their places.
class Record
{
public:
    using Targets = std::vector<int>;

    Record& stand(int position, uint16_t general, int life = 4000, int rage = 50, int rank = 0)
    {
        // Own fighters get 1000 on top of their kind, so the same general on both sides has two
        // uids: 4 becomes 1004. Foes of one kind share theirs, and actions go by position instead.
        // The most life is 4000, whatever they start with.
        m_fight.fighters.push_back({.uid = position > 0 ? general + 1000u : general,
                                    .gerTypeID = general,
                                    .position = position,
                                    .hp = life,
                                    .hpMax = 4000,
                                    .sp = rage,
                                    .rank = rank});
        return *this;
    }
    Record& boss()
    {
        m_fight.fighters.back().isBoss = true;
        return *this;
    }
    Record& act(int actor, uint8_t action, Targets targets, int rage = 25)
    {
        // In place of a change of rage, skill may be given, which marks the action as one.
        m_fight.actions.push_back(
            {.actor = actor, .action = action, .targets = std::move(targets), .spChange = rage});
        return *this;
    }
    Record& suffer(int actor, uint8_t action, int life, int flags = 0, int rage = 10)
    {
        // Life is a change: below zero wounds, above zero heals. Flags can be joined with |.
        m_fight.actions.push_back(
            {.actor = actor, .action = action, .spChange = rage, .hpChange = life, .flags = uint8_t(flags)});
        return *this;
    }
    // From a moment on, counted from the opening.
    std::function<Ref<Node>()> watch(int map, float from = 0,
                                     decltype(Battle::outcome) outcome = outcome::Replay{}) const
    {
        // The fight is copied, since the Record may be a temporary that is gone when the exhibit
        // opens.
        return [fight = m_fight, map, from, outcome]() -> Ref<Node> {
            playBattle({.fight = fight,
                        .outcome = outcome,
                        .ownName = "江东小霸王孙伯符之义兄权",
                        .otherName = "黄巾余党",
                        .ownLevel = 112,
                        .map = map});
            // Steps of 0.05 seconds until the moment is reached, about 33 for 1.65. A Showing lets
            // another second pass while it settles, which has to be counted in when a moment is
            // chosen.
            for (float passed = 0; passed < from; passed += 0.05f) director::frame(0.05f, false);
            return nullptr;
        };
    }

private:
    // Won from the start, so a fight told to its end has to fell all foes.
    sc_fight m_fight{.isWon = true};
};

using enum p_action::Flag;
// Names without a number count on from the one before: Blocked is 3, Shot 21, Feared 29, Spell 43
// and Heal 102.
enum : uint8_t {
    Blade = 1,
    Struck,
    Blocked,
    Pierced = 20,
    Shot,
    Burnt,
    Thunder,
    Frozen,
    Blown,
    Buried,
    Drowned,
    Poisoned,
    Feared,
    Smash = 41,
    Bow,
    Spell,
    Command = 101,
    Heal
};
constexpr uint8_t revive = 9, wakes = 5;
constexpr int skill = p_action::skill;

Record armies()
{
    // Where no numbers are given, a fighter starts with 4000 life and 50 rage. The losses in the
    // fights below build on these values.
    Record armies;
    armies.stand(1, 4, 3600, 100, 12)
        .stand(2, 8, 2800)
        .stand(3, 87, 4000, 25)
        .stand(4, 5, 4000, 100, 12)
        .stand(5, 9, 4000, 50, 12)
        .stand(6, 1);
    armies.stand(-1, 104, 3200)
        .stand(-2, 91, 1400, 75)
        .stand(-3, 105, 2600)
        .stand(-4, 110)
        .stand(-5, 110)
        .stand(-6, 110);
    return armies;
}

// Every way to strike and to be struck, to the last of the other army.
Record everything()
{
    Record all = armies();
    all.act(1, Smash, {-2}, skill).suffer(-2, Struck, -900, IsCritical).act(-2, Spell, {1, 2, 3}, skill);
    all.suffer(1, Thunder, -300).suffer(2, Thunder, -350, IsStunned).suffer(3, Thunder, -280);
    all.act(4, Spell, {-1, -2, -3, -4, -5, -6}, skill);
    // Foes are negative, so the loss shrinks from 690 for -1 to 640 for -6. Foe -2 had 1400, lost
    // 900 to the smash and falls to these 680.
    for (int foe = -1; foe >= -6; --foe) all.suffer(foe, Burnt, -700 - 10 * foe, foe == -2 ? Dies : 0);
    all.act(-1, Blade, {1}).suffer(1, Blocked, -90, BeatsBack).suffer(-1, Struck, -60);
    // Ends the stun that the thunder gave to 2, without a change of life.
    all.suffer(2, wakes, 0).act(5, Bow, {-4, -5}).suffer(-4, Shot, -500).suffer(-5, Shot, -650, IsCritical);
    all.act(6, Heal, {1, 2, 3}).suffer(1, Heal, 400).suffer(2, Heal, 700).suffer(3, Heal, 300);
    // Foe -2 has to rise again before the blows on the first three, which fell him once more.
    all.suffer(-2, revive, 1800)
        .act(-6, Command, {-4, -5, -6})
        .suffer(-4, Command, 0)
        .suffer(-5, Command, 0)
        .suffer(-6, Command, 0);
    // Seven elements take 840 from -4 and 910 from -6. That leaves them 2000 and 2450, no more
    // than the last blows of 2500 take.
    for (const uint8_t element : {Pierced, Frozen, Blown, Buried, Drowned, Poisoned, Feared})
        all.act(4, Spell, {-4, -6}).suffer(-4, element, -120).suffer(-6, element, -130, Absorbs);
    all.act(3, Blade, {-1, -2, -3});
    for (int foe = -1; foe >= -3; --foe) all.suffer(foe, Pierced, -2000, Dies);
    all.act(2, Smash, {-5}, skill)
        .suffer(-5, Pierced, -2900, Dies)
        .act(1, Blade, {-4})
        .suffer(-4, Struck, -2500, Dies);
    return all.act(5, Bow, {-6}).suffer(-6, Shot, -2500, IsCritical | Dies);
}

// The last number of watch picks the moment, so an action put in front of a scene shifts what is
// seen.
const Exhibits battles{
    {"battle", everything().watch(1)},
    {"battle first", everything().watch(1, 3, outcome::Pve{.reward = {}, .dungeonLevel = 3}), "newcomer"},
    {"battle melee", armies()
                         .act(1, Blade, {-2})
                         .suffer(-2, Struck, -820)
                         .act(-2, Blade, {1})
                         .suffer(1, Blocked, -120)
                         .watch(1, 1.65f)},
    {"battle shot", armies().act(5, Bow, {-5}).suffer(-5, Shot, -640, IsCritical).watch(2, 1.6f)},
    {"battle blessing", armies()
                            .act(6, Heal, {1, 2, 3})
                            .suffer(1, Heal, 400)
                            .suffer(2, Heal, 700)
                            .suffer(3, Heal, 0)
                            .watch(3, 1.75f)},
    {"battle death", armies()
                         .act(1, Smash, {-2}, skill)
                         .suffer(-2, Struck, -1630, IsCritical | Dies)
                         .act(2, Blade, {-1})
                         .suffer(-1, Struck, -820)
                         .watch(4, 3.2f)},
    {"battle volley", armies()
                          .act(1, Spell, {-1, -2, -3}, skill)
                          .suffer(-1, Burnt, -123456789, IsCritical)
                          .suffer(-2, Burnt, -234567890, IsCritical)
                          .suffer(-3, Burnt, -345678901, IsCritical)
                          .watch(3, 3.1f)},
    {"battle revival", armies()
                           .act(2, Blade, {-2})
                           .suffer(-2, Struck, -1630, Dies)
                           .suffer(-2, revive, 2000)
                           .act(-2, Blade, {2})
                           .suffer(2, Struck, -300)
                           .watch(5, 2.4f)},
};

}
