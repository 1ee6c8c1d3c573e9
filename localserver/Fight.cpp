/*
 * Fights a battle out from start to end and writes it down as a binary record. Arena::run() first
 * writes how everybody stands, then lets the fighters act in turn, while bless, strike and suffer
 * change them and append to m_actions; outcome() sums up, and the actions follow in the record.
 * gainRage and gainLife return what really changed, and the record shows that. All chance comes
 * from one seeded generator, so one dice call more or less changes what follows.
 */
#include "localserver/Fight.h"

#include "localserver/script/Wire.h"

#include <algorithm>
#include <cstdlib>
#include <random>
#include <utility>

namespace localserver {
namespace {

constexpr int roundsMax = 12, tiringFrom = 6;

// How it looks when a kind of general strikes, plainly and by his skill: actions of action.xml, his own and that of the
// struck one.
struct Look {
    int act, wound;
};
struct Kind {
    Look plain, special;
    bool isMagic = false;
};
// Found by a fighter's kind, counted from 1, so the order matters: kind 2, the shield, also blocks
// and reflects more often in suffer and aftermath.
constexpr Kind kinds[] = {
    {{1, 2}, {41, 20}},         // blade
    {{1, 2}, {41, 2}},          // shield
    {{1, 20}, {41, 20}},        // horse
    {{42, 21}, {45, 31}},       // bow
    {{44, 25}, {43, 22}, true}, // counsel: fire
    {{44, 21}, {43, 22}, true}, // healing
    {{44, 25}, {43, 25}, true}, // song: wind
    {{44, 24}, {43, 23}, true}, // sorcery: lightning
};

enum Act { Block = 3, Wake = 5, Revive = 9, Command = 101, Heal = 102 };
enum Flag { Reflects = 0x04, Drains = 0x08, Dies = 0x10, Stuns = 0x20, IsCritical = 0x40 };

struct Standing : Fighter {
    // lifeMax is the life before the wounds are taken off. A Morale of 80 would give 105 rage, is
    // cut to 100, and allows the special skill from the first turn.
    explicit Standing(const Fighter& fighter)
        : Fighter(fighter), lifeMax(life), rage(std::min<int64_t>(25 + fighter.gifts[Morale], 100))
    {
        life -= wounds;
    }

    int64_t lifeMax, rage;
    int64_t courage = 100, cover = 100; // in percent: how hard he strikes, how well he is guarded
    bool isStunned = false, hasRevived = false;

    bool isOwn() const { return place > 0; }
    // Three places make a row: place -5 is in row 1 and column 1, both counted from 0.
    int row() const { return (std::abs(place) - 1) / 3; }
    int column() const { return (std::abs(place) - 1) % 3; }

    int64_t gainRage(int64_t more)
    {
        const int64_t before = std::exchange(rage, std::clamp<int64_t>(rage + more, 0, 100));
        return rage - before;
    }
    int64_t useSkill() { return gainRage(gifts[Reserve] - rage); }
    int64_t gainLife(int64_t more)
    {
        const int64_t before = std::exchange(life, std::clamp<int64_t>(life + more, 0, lifeMax));
        return life - before;
    }
    // Replaces what was set before instead of adding to it, and holds until the next change: after
    // 20 and then -10, courage is 90. Zero leaves the old value.
    void change(int64_t attack, int64_t guard)
    {
        if (attack) courage = 100 + attack;
        if (guard) cover = 100 + guard;
    }
};
using Fighters = std::vector<Standing*>;

struct Action {
    int actor, act;
    std::vector<int> targets = {};
    int64_t rage = 0, life = 0;
    int flags = 0;
};

class Message
{
public:
    void put(std::string_view type, int64_t value) { text += bytes(*findType(type), value); }
    std::string text;
};

class Arena
{
public:
    // The sort keys of places 1, -1, 2 and -2 are 1, 2, 3 and 4, so the sides take turns place by
    // place. This order stays for the whole fight.
    Arena(const std::vector<Fighter>& fighters, uint32_t seed)
        : m_fighters(fighters.begin(), fighters.end()), m_random(seed)
    {
        // The front rows strike first, and the lord's side before the other.
        std::ranges::sort(m_fighters, {}, [](auto& each) { return std::abs(each.place) * 2 - each.isOwn(); });
    }

    Fight run()
    {
        Message message;
        writeFighters(message);
        for (m_round = 1; m_round <= roundsMax && !isOver(); ++m_round)
            for (Standing& each : m_fighters)
                if (each.life > 0 && !isOver()) act(each);
        Fight fight = outcome();
        writeActions(message);
        message.put("u8", fight.isWon);
        fight.record = std::move(message.text);
        return fight;
    }

private:
    int64_t dice(int64_t sides) { return int64_t(m_random()) % sides; }
    bool happens(int64_t thousandths) { return dice(1000) < thousandths; }

    template <class Is>
    Fighters those(Is is)
    {
        Fighters found;
        for (Standing& each : m_fighters)
            if (is(each)) found.push_back(&each);
        return found;
    }
    Fighters standing(bool isOwn)
    {
        return those([isOwn](auto& each) { return each.isOwn() == isOwn && each.life > 0; });
    }
    bool isOver() { return standing(true).empty() || standing(false).empty(); }

    void act(Standing& fighter)
    {
        // A stun costs the whole turn, with the rage that a strike would bring.
        if (std::exchange(fighter.isStunned, false)) {
            m_actions.push_back({fighter.place, Wake});
            return;
        }
        if (fighter.revives) revive(fighter);
        const bool isSpecial = fighter.rage >= 100;
        if (isSpecial && !fighter.special.harm)
            bless(fighter);
        else
            strike(fighter, isSpecial);
    }

    // One of the fallen comes back, once in a fight.
    void revive(Standing& healer)
    {
        const auto fallen =
            those([&](auto& each) { return each.isOwn() == healer.isOwn() && each.life == 0; });
        // The order of the two tests matters: while nobody has fallen, hasRevived isn't touched
        // and the chance remains.
        if (fallen.empty() || std::exchange(healer.hasRevived, true)) return;
        Standing& friendly = *fallen.front();
        m_actions.push_back({friendly.place, Revive, {}, 0, friendly.gainLife(friendly.lifeMax * 2 / 5)});
    }

    void bless(Standing& fighter)
    {
        const Skill& skill = fighter.special;
        const auto friends = reached(fighter, skill);
        const int look = skill.heal ? Heal : Command;
        m_actions.push_back({fighter.place, look, places(friends), fighter.useSkill()});
        for (Standing* each : friends) {
            each->change(skill.attack, skill.guard);
            const int64_t life = each->gainLife(fighter.attack * skill.heal / 100);
            m_actions.push_back({each->place, look, {}, each->gainRage(skill.rage), life});
        }
    }

    void strike(Standing& fighter, bool isSpecial)
    {
        const Kind& kind = kinds[std::clamp<int64_t>(fighter.kind, 1, std::size(kinds)) - 1];
        const Skill& skill = isSpecial ? fighter.special : fighter.plain;
        const Look& look = isSpecial ? kind.special : kind.plain;
        const auto targets = reached(fighter, skill);
        // An index and not a reference, because suffer appends to m_actions and may move its
        // elements. The strike has to come before its wounds, but its life is known only after
        // them.
        const size_t own = m_actions.size();
        m_actions.push_back({fighter.place, look.act, places(targets),
                             isSpecial ? fighter.useSkill() : fighter.gainRage(30)});

        const int64_t before = fighter.life;
        const int wound = skill.wound ? int(skill.wound) : look.wound;
        for (Standing* each : targets) suffer(*each, fighter, skill, kind.isMagic, wound);
        // What strengthens stays with the striker and counts only after this blow; what weakens
        // goes to the struck one in suffer.
        fighter.change(std::max<int64_t>(skill.attack, 0), std::max<int64_t>(skill.guard, 0));
        m_actions[own].life = fighter.life - before; // what he drained, and what came back to him
    }

    void suffer(Standing& target, Standing& fighter, const Skill& skill, bool isMagic, int wound)
    {
        Action action{target.place, wound, {fighter.place}};
        // An attack of 1000 with harm 120 and a throw of 10 gives 1200; courage 120 against cover
        // 100 makes 1440; 200 in Harm against 500 in Armour leaves 1152. A critical blow then does
        // 1728, a blocked one 576.
        int64_t harm = fighter.attack * skill.harm / 100 * (90 + dice(21)) / 100;
        harm = harm * fighter.courage / target.cover;
        harm = harm * (1000 + fighter.gifts[isMagic ? Fighter::Magic : Fighter::Harm]) /
               (1000 + target.gifts[isMagic ? Fighter::Ward : Fighter::Armour]);
        // One in ten blows is critical before gifts count. A block is thrown for only when that
        // fails, and not against magic; its chance starts at 8 percent, or 25 for the shield.
        if (happens(100 + fighter.gifts[Fighter::Critical] - target.gifts[Fighter::Toughness])) {
            harm = harm * 3 / 2;
            action.flags = IsCritical;
        } else if (!isMagic && happens((target.kind == 2 ? 250 : 80) + target.gifts[Fighter::Dodge] -
                                       fighter.gifts[Fighter::Aim])) {
            harm /= 2;
            action.act = Block;
        }
        // From round 6 on each round adds a quarter more: in round 8, 100 becomes 125, 156 and
        // then 195.
        for (int round = tiringFrom; round <= m_round; ++round) harm = harm * 5 / 4;
        if (m_round == 1) harm = std::min(harm, target.life / 2); // nobody falls at once
        // Below zero, and no more than was left: 576 against 50 life gives -50, of which a skill
        // that drains 40 percent returns 20.
        action.life = target.gainLife(-harm);
        fighter.gainLife(-action.life * skill.drains / 100);

        if (target.life == 0) {
            action.flags |= Dies;
            // Cleared for one who is revived later: he would lose a turn to a stun from before his
            // fall.
            target.isStunned = false;
            action.rage = target.gainRage(-target.rage);
        } else {
            target.change(std::min<int64_t>(skill.attack, 0), std::min<int64_t>(skill.guard, 0));
            action.rage = target.gainRage(10 + std::min<int64_t>(skill.rage, 0));
            action.flags |= aftermath(target, fighter, skill, harm);
        }
        m_actions.push_back(action);
    }

    // At most one of what a blow can bring beside its harm.
    int aftermath(Standing& target, Standing& fighter, const Skill& skill, int64_t harm)
    {
        if (skill.drains) return Drains;
        if (happens(target.gifts[Fighter::Reflect] / 2 + (target.kind == 2 ? 150 : 0))) {
            // Leaves the striker at least 1 life, so nobody dies by his own blow.
            fighter.gainLife(-std::min(harm / 5, fighter.life - 1));
            return Reflects;
        }
        if (!target.isStunned &&
            happens(skill.stuns * 10 + fighter.gifts[Fighter::Stun] - target.gifts[Fighter::Steadiness])) {
            target.isStunned = true;
            return Stuns;
        }
        if (happens(fighter.gifts[Fighter::Drain] / 2)) {
            fighter.gainLife(harm / 4);
            return Drains;
        }
        return 0;
    }

    // Needs somebody standing on the side it looks at, as front() has no answer for an empty list;
    // run sees to that by calling act only while both sides stand.
    Fighters reached(const Standing& fighter, const Skill& skill)
    {
        Fighters those = standing(fighter.isOwn() == !skill.harm);
        // Rows first, then the distance of the columns, which is 2 at most: from column 0, place
        // -3 counts 2 and place -4 counts 3.
        std::ranges::stable_sort(those, {}, [&](Standing* each) {
            return each->row() * 3 + std::abs(each->column() - fighter.column());
        });
        const Standing nearest = *those.front(), furthest = *those.back();
        const auto keep = [&those](auto is) { std::erase_if(those, [&](auto* each) { return !is(*each); }); };
        const auto first = [&those](size_t count) { those.resize(std::min(count, those.size())); };
        // Shuffles the whole list, with a throw for each one in it, even if only one is wanted.
        const auto any = [&](size_t count) {
            for (size_t i = 0; i < those.size(); ++i)
                std::swap(those[i], those[i + size_t(dice(int64_t(those.size() - i)))]);
            first(count);
        };
        const auto weakest = [&](size_t count) {
            std::ranges::stable_sort(those, {}, &Standing::life);
            first(count);
        };
        switch (skill.reach) {
        case Skill::One: first(1); break;
        case Skill::Any: any(1); break;
        case Skill::Two: any(2); break;
        case Skill::Three: any(3); break;
        case Skill::Weakest: weakest(1); break;
        case Skill::TwoWeakest: weakest(2); break;
        case Skill::Column: keep([&](auto& each) { return each.column() == nearest.column(); }); break;
        case Skill::Front: keep([&](auto& each) { return each.row() == nearest.row(); }); break;
        case Skill::Back: keep([&](auto& each) { return each.row() == furthest.row(); }); break;
        case Skill::All: break;
        }
        return those;
    }

    static std::vector<int> places(const Fighters& fighters)
    {
        std::vector<int> places;
        for (const Standing* each : fighters) places.push_back(each->place);
        return places;
    }

    Fight outcome()
    {
        Fight fight;
        // When the rounds run out with opponents still standing, the fight counts as lost.
        fight.isWon = standing(false).empty();
        // The loop has counted one further than the last round fought.
        fight.rounds = m_round - 1;
        int64_t left = 0, most = 0;
        for (const Standing& each : m_fighters) {
            if (!each.isOwn()) {
                // Without the wounds they came with: of 1000 with 200 wounds, 300 left mean 500.
                fight.damage += each.lifeMax - each.wounds - each.life;
                continue;
            }
            left += each.life;
            most += each.lifeMax;
            fight.fallen += each.life == 0;
        }
        // Rounded up, so that a survivor shows: 1 of 3000 gives 1 and not 0.
        fight.life = most ? (left * 100 + most - 1) / most : 0;
        return fight;
    }

    void writeFighters(Message& message) const
    {
        message.put("u16", int64_t(m_fighters.size()));
        for (const Standing& each : m_fighters) {
            message.put("u64", each.uid);
            message.put("u16", each.type);
            message.put("i8", each.place);
            message.put("u32", each.life);
            message.put("u32", each.lifeMax);
            message.put("u32", each.rage);
            message.put("u8", each.rank);
        }
    }

    void writeActions(Message& message) const
    {
        message.put("u16", int64_t(m_actions.size()));
        for (auto each = m_actions.rbegin(); each != m_actions.rend(); ++each) { // the last one comes first
            message.put("i8", each->actor);
            message.put("u8", each->act);
            message.put("u16", int64_t(each->targets.size()));
            for (const int target : each->targets) message.put("i8", target);
            message.put("i8", each->rage);
            message.put("i32", each->life);
            message.put("u8", each->flags);
        }
    }

    // Fighters point into this vector, so it must not grow or be sorted again once the fight runs.
    std::vector<Standing> m_fighters;
    std::vector<Action> m_actions;
    std::mt19937 m_random;
    int m_round = 0;
};

}

Fight fight(std::vector<Fighter> fighters, uint32_t seed) { return Arena(fighters, seed).run(); }

}
