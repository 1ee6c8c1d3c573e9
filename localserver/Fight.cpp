#include "localserver/Fight.h"

#include "localserver/script/Wire.h"

#include <algorithm>
#include <cstdlib>
#include <random>
#include <utility>

namespace localserver {
namespace {

constexpr int roundsMax = 12, tiringFrom = 6;

enum class Reach { Nearest, Anybody, Column, Front, Back, All, Friends };

// How each kind of general strikes, and what he does when his rage is full. `act` and `wound` are actions of
// action.xml: his own, and that of the struck one.
struct Blow {
    int act, wound;
    Reach reach;
    int percent; // of his attack
    int stuns = 0;
};
struct Kind {
    Blow blow, skill;
    bool isMagic = false;
};
constexpr Kind kinds[] = {
    {{1, 2, Reach::Nearest, 100}, {41, 20, Reach::Nearest, 220}},         // blade
    {{1, 2, Reach::Nearest, 90}, {41, 2, Reach::Front, 110, 150}},        // shield
    {{1, 20, Reach::Nearest, 100}, {41, 20, Reach::Column, 140}},         // horse
    {{42, 21, Reach::Anybody, 95}, {45, 31, Reach::Back, 130}},           // bow
    {{44, 25, Reach::Anybody, 95}, {43, 22, Reach::Back, 130}, true},     // counsel: fire
    {{44, 21, Reach::Anybody, 80}, {102, 102, Reach::Friends, 90}, true}, // healing
    {{44, 25, Reach::Anybody, 85}, {101, 101, Reach::Friends, 0}, true},  // song: gives courage
    {{44, 24, Reach::Anybody, 95}, {43, 23, Reach::All, 75, 100}, true},  // sorcery: lightning
};
constexpr int otherElements[] = {0, 26, 27, 28, 29}; // instead of fire and lightning

enum Act { Block = 3, Wake = 5, Revive = 9, Command = 101, Heal = 102 };
enum Flag { Reflects = 0x04, Drains = 0x08, Dies = 0x10, Stuns = 0x20, IsCritical = 0x40 };

struct Standing : Fighter {
    explicit Standing(const Fighter& fighter)
        : Fighter(fighter), lifeMax(life), rage(std::min<int64_t>(25 + fighter.gifts[Morale], 100))
    {
        life -= wounds;
    }

    int64_t lifeMax, rage;
    bool isStunned = false, hasRevived = false;

    bool isOwn() const { return place > 0; }
    int row() const { return (std::abs(place) - 1) / 3; }
    int column() const { return (std::abs(place) - 1) % 3; }

    int64_t gainRage(int64_t more)
    {
        const int64_t before = std::exchange(rage, std::clamp<int64_t>(rage + more, 0, 100));
        return rage - before;
    }
    int64_t gainLife(int64_t more)
    {
        const int64_t before = std::exchange(life, std::clamp<int64_t>(life + more, 0, lifeMax));
        return life - before;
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
        if (std::exchange(fighter.isStunned, false)) {
            m_actions.push_back({fighter.place, Wake});
            return;
        }
        const Kind& kind = kinds[std::clamp<int64_t>(fighter.kind, 1, std::size(kinds)) - 1];
        if (kind.skill.act == Heal) revive(fighter);
        const bool isSkill = fighter.rage >= 100;
        if (isSkill && kind.skill.reach == Reach::Friends)
            bless(fighter, kind.skill);
        else
            strike(fighter, kind, isSkill);
    }

    // A healer brings one of the fallen back, once in a fight.
    void revive(Standing& healer)
    {
        const auto fallen =
            those([&](auto& each) { return each.isOwn() == healer.isOwn() && each.life == 0; });
        if (fallen.empty() || std::exchange(healer.hasRevived, true)) return;
        Standing& friendly = *fallen.front();
        m_actions.push_back({friendly.place, Revive, {}, 0, friendly.gainLife(friendly.lifeMax * 2 / 5)});
    }

    void bless(Standing& fighter, const Blow& blessing)
    {
        const auto friends = standing(fighter.isOwn());
        m_actions.push_back({fighter.place, blessing.act, places(friends), spendRage(fighter)});
        for (Standing* each : friends) {
            const int64_t life = each->gainLife(fighter.attack * blessing.percent / 100);
            const int64_t rage = blessing.act == Command && each != &fighter ? each->gainRage(30) : 0;
            m_actions.push_back({each->place, blessing.wound, {}, rage, life});
        }
    }

    void strike(Standing& fighter, const Kind& kind, bool isSkill)
    {
        const Blow& blow = isSkill ? kind.skill : kind.blow;
        const auto targets = reached(fighter, blow.reach);
        const size_t own = m_actions.size();
        m_actions.push_back(
            {fighter.place, blow.act, places(targets), isSkill ? spendRage(fighter) : fighter.gainRage(30)});

        const int64_t before = fighter.life;
        const int element =
            kind.isMagic && isSkill ? otherElements[fighter.type % std::size(otherElements)] : 0;
        for (Standing* each : targets) suffer(*each, fighter, kind, blow, element ? element : blow.wound);
        m_actions[own].life = fighter.life - before; // what he drained, and what came back to him
    }

    void suffer(Standing& target, Standing& fighter, const Kind& kind, const Blow& blow, int wound)
    {
        Action action{target.place, wound, {fighter.place}};
        int64_t harm = fighter.attack * blow.percent / 100 * (90 + dice(21)) / 100;
        harm = harm * (1000 + fighter.gifts[kind.isMagic ? Fighter::Magic : Fighter::Harm]) /
               (1000 + target.gifts[kind.isMagic ? Fighter::Ward : Fighter::Armour]);
        if (happens(100 + fighter.gifts[Fighter::Critical])) {
            harm = harm * 3 / 2;
            action.flags = IsCritical;
        } else if (!kind.isMagic && happens(target.kind == 2 ? 250 : 80)) {
            harm /= 2;
            action.act = Block;
        }
        for (int round = tiringFrom; round <= m_round; ++round) harm = harm * 5 / 4;
        if (m_round == 1) harm = std::min(harm, target.life / 2); // nobody falls at once
        action.life = target.gainLife(-harm);

        if (target.life == 0) {
            action.flags |= Dies;
            target.isStunned = false;
            action.rage = spendRage(target);
        } else {
            action.rage = target.gainRage(10);
            action.flags |= aftermath(target, fighter, blow, harm);
        }
        m_actions.push_back(action);
    }

    // At most one of what a blow can bring beside its harm.
    int aftermath(Standing& target, Standing& fighter, const Blow& blow, int64_t harm)
    {
        if (happens(target.gifts[Fighter::Reflect] / 2 + (target.kind == 2 ? 150 : 0))) {
            fighter.gainLife(-std::min(harm / 5, fighter.life - 1));
            return Reflects;
        }
        if (!target.isStunned && happens(blow.stuns + fighter.gifts[Fighter::Stun])) {
            target.isStunned = true;
            return Stuns;
        }
        if (happens(fighter.gifts[Fighter::Drain] / 2)) {
            fighter.gainLife(harm / 4);
            return Drains;
        }
        return 0;
    }

    Fighters reached(const Standing& fighter, Reach reach)
    {
        Fighters foes = standing(!fighter.isOwn());
        std::ranges::stable_sort(foes, {}, [&](Standing* each) {
            return each->row() * 3 + std::abs(each->column() - fighter.column());
        });
        const Standing nearest = *foes.front(), furthest = *foes.back();
        const auto keep = [&foes](auto is) { std::erase_if(foes, [&](auto* each) { return !is(*each); }); };
        switch (reach) {
        case Reach::Nearest: return {foes.front()};
        case Reach::Anybody: return {foes[size_t(dice(int64_t(foes.size())))]};
        case Reach::Column: keep([&](auto& each) { return each.column() == nearest.column(); }); break;
        case Reach::Front: keep([&](auto& each) { return each.row() == nearest.row(); }); break;
        case Reach::Back: keep([&](auto& each) { return each.row() == furthest.row(); }); break;
        default: break;
        }
        return foes;
    }

    static int64_t spendRage(Standing& fighter) { return -std::exchange(fighter.rage, 0); }

    static std::vector<int> places(const Fighters& fighters)
    {
        std::vector<int> places;
        for (const Standing* each : fighters) places.push_back(each->place);
        return places;
    }

    Fight outcome()
    {
        Fight fight;
        fight.isWon = standing(false).empty();
        fight.rounds = m_round - 1;
        int64_t left = 0, most = 0;
        for (const Standing& each : m_fighters) {
            if (!each.isOwn()) {
                fight.damage += each.lifeMax - each.wounds - each.life;
                continue;
            }
            left += each.life;
            most += each.lifeMax;
            fight.fallen += each.life == 0;
        }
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

    std::vector<Standing> m_fighters;
    std::vector<Action> m_actions;
    std::mt19937 m_random;
    int m_round = 0;
};

}

Fight fight(std::vector<Fighter> fighters, uint32_t seed) { return Arena(fighters, seed).run(); }

}
