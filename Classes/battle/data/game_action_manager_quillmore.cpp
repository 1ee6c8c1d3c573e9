#include "battle/data/game_action_manager_quillmore.h"

#include "battle/data/Turns.h"
#include "core/Dice.h"
#include "generals/data/ZR_GerManager.h"

#include <span>

namespace {

constexpr int bySkill = 10; // added to what becomes of the struck one

// Seconds.
constexpr float betweenTurns = 0.1f;
constexpr float byDefault = 0.3f;     // where the table has no time for an action
constexpr float afterBlow = 0.28f;    // until the striker turns away or the struck one falls
constexpr float afterVolley = 0.45f;  // until the next turn, so that the numbers of a plain one can be read
constexpr float whileFalling = 0.35f; // until others move on
constexpr float untilGone = 0.9f;     // until nothing is left of who has fallen
constexpr float blessingLead = 0.4f;  // from the blessing to those whom it reaches

// Behind a critical blow.
const ZR_ActionEffect burst{.effectName = "efc_crit.ccbi", .sound = {}, .effectTime = 0.35f};

const ZR_Action& lookOf(int id) { return ZR_ActionData::getInstance()->getActionByID(id); }

class Choreographer
{
public:
    explicit Choreographer(const sc_fight& fight) : m_turns(fight, m_fighters)
    {
        for (const p_fighter& fighter : fight.fighters)
            if (auto& place = m_fighters[size_t(slotOf(fighter.position))]; !place) place = Fighter{fighter};
    }

    Playback play()
    {
        raise(m_turns.takeRisen());
        while (const auto deed = m_turns.takeDeed()) {
            if (deed->look->isMelee())
                strike(*deed);
            else if (deed->look->isAttack() || deed->isBlessing())
                cast(*deed);
            else
                receive({&*deed, 1}, nullptr);
            raise(m_turns.takeRisen());
            m_now += betweenTurns;
        }
        std::ranges::stable_sort(m_steps, {}, &game_action_data_quillmore::at);
        return {std::move(m_steps), std::max(m_now, m_quietFrom)};
    }

private:
    // He runs to each of them in turn, strikes, and runs home.
    void strike(const Line& attack)
    {
        announce(attack);
        const auto reactions = m_turns.takeReactions(attack);
        const auto isFoe = [&](const Line& line) { return line.slot != attack.slot; };
        const auto first = std::ranges::find_if(reactions, isFoe);

        int facing = attack.slot; // himself while he is at home
        const auto strikeAt = [&](int foe) {
            const float way = facing == attack.slot ? distance(attack.slot, foe) : 0.6f;
            if (std::exchange(facing, foe) != foe) walk(attack, {Spot::Before, foe}, way);
            swing(attack);
        };
        const int untouched = attack.targets.empty() ? attack.slot : attack.targets.front();
        strikeAt(first != reactions.end() ? first->slot : untouched);
        changeDoer(attack, reactions);
        for (const Line& reaction : reactions) {
            if (isFoe(reaction) && &reaction != &*first) strikeAt(reaction.slot);
            receive({&reaction, 1}, &attack);
        }
        payOwed();
        if (facing == attack.slot || m_fighters[size_t(attack.slot)]->isDead) return;
        walk(attack, {Spot::Home, attack.slot}, distance(attack.slot, facing));
        m_now -= betweenTurns; // he is as good as back
    }

    // Arrows, spells and blessings reach all of them at once.
    void cast(const Line& deed)
    {
        announce(deed);
        const auto reactions = m_turns.takeReactions(deed);
        if (deed.isBlessing()) {
            changeDoer(deed, reactions);
            const float seconds = perform(deed, *deed.look);
            m_now += reactions.empty() ? seconds : std::min(seconds, blessingLead);
        } else {
            swing(deed);
            changeDoer(deed, reactions);
        }
        receive(reactions, &deed);
        payOwed();
    }

    // Until the blow lands or the arrow hits.
    void swing(const Line& attack) { m_now += perform(attack, *attack.look); }

    // All of them at the same moment; then what it has led to is seen.
    void receive(std::span<const Line> lines, const Line* from)
    {
        m_overArmy = nullptr;
        float longest = 0;
        for (const Line& line : lines) {
            change(line);
            longest = std::max(longest, flinch(line, from));
        }
        showWeight(lines, from);
        const bool isByHand = from && from->look->isMelee();
        const bool isDeadly = std::ranges::any_of(lines, [](const Line& line) { return dies(*line.record); });
        const bool isPlain = from && !from->isSkill() && !from->isBlessing();
        m_now += std::min(longest, isByHand || isDeadly ? afterBlow : isPlain ? afterVolley : longest);

        float after = 0;
        for (const Line& line : lines) after = std::max(after, follow(line, from));
        m_now += isByHand && isDeadly ? betweenTurns : after;
    }

    float flinch(const Line& line, const Line* from)
    {
        if (line.record->flags & p_action::IsCritical)
            appear(burst, {Spot::Here, line.slot}, {Spot::Here, line.slot});
        const int action = line.record->action;
        const bool onlyFalls = action == ZR_Action::ManFalls || action == ZR_Action::WomanFalls;
        return onlyFalls ? 0 : perform(line, struckLook(line, from));
    }

    // The ground trembles under skills, and more under critical hits. At these and at deadly ones all stands still for a
    // moment.
    void showWeight(std::span<const Line> lines, const Line* from)
    {
        bool isHarmful = false, isCritical = false, isDeadly = false;
        for (const Line& line : lines) {
            const bool isHarmed = line.record->hpChange < 0;
            isHarmful |= isHarmed;
            isCritical |= isHarmed && line.record->flags & p_action::IsCritical;
            isDeadly |= dies(*line.record);
        }
        if (isCritical || isDeadly) {
            constexpr float speed = 0.05f, seconds = 0.07f;
            show(step::Pace{speed});
            m_steps.push_back({m_now + seconds * speed, step::Pace{1}});
        }
        const bool isHeavy = isDeadly || (isHarmful && from && from->isSkill());
        if (isCritical || isHeavy) show(step::Shake{isCritical ? 1 : 0.5f});
    }

    // What the blow has led to.
    float follow(const Line& line, const Line* from)
    {
        const int flags = line.record->flags;
        if (dies(*line.record)) return fall(line);
        if (comesBack(line) && m_owed && !dies(*m_owed->record)) payOwed();
        if (flags & p_action::BeatsBack) return perform(from ? *from : line, lookOf(ZR_Action::HarmBack));
        if (flags & p_action::IsStunned) return perform(line, lookOf(ZR_Action::Stun)) / 2;
        if (flags & p_action::Absorbs) return perform(from ? *from : line, lookOf(ZR_Action::Drain));
        return 0;
    }

    float fall(const Line& line)
    {
        show(step::Death{line.slot});
        m_quietFrom = m_now + untilGone;
        const bool isOwn = isOwnSlot(line.slot);
        const bool isLast = std::ranges::none_of(m_fighters, [isOwn](const auto& fighter) {
            return fighter && !fighter->isDead && (fighter->position > 0) == isOwn;
        });
        if (isLast) {
            show(step::Pace{0.5f});
            m_steps.push_back({m_now + whileFalling, step::Pace{1}});
        }
        return whileFalling;
    }

    void raise(const std::vector<Line>& risen)
    {
        float longest = 0;
        for (const Line& line : risen) {
            show(step::Revival{line.slot});
            change(line);
            longest = std::max(longest, effects(line, *line.look));
        }
        m_now += longest;
    }

    // A skill strikes in its own way, and that of some generals a whole army at once.
    const ZR_Action& struckLook(const Line& line, const Line* from) const
    {
        if (!from || !from->isSkill() || line.record->action == ZR_Action::PlainAttack) return *line.look;
        const ZR_Action& look = lookOf(line.record->action + bySkill);
        if (look.actionType != ZR_Action::IsStruck) return *line.look;
        const bool isForArmy = std::ranges::any_of(look.effects, &ZR_ActionEffect::isForWholeSide);
        return !isForArmy || strikesArmy(from->slot) ? look : *line.look;
    }

    bool strikesArmy(int slot) const
    {
        const auto* kind =
            ZR_GerManager::getInstance()->getGerTempleteByID(m_fighters[size_t(slot)]->gerTypeID);
        return kind && kind->strikesArmy;
    }

    void announce(const Line& line)
    {
        const auto& banner = line.look->banner;
        if (!banner || dice(100) > banner->ccbirate) return;
        show(step::Banner{line.slot, &*banner});
        m_now += banner->effectTime;
    }

    void change(const Line& line)
    {
        if (m_owed && m_owed->slot == line.slot) payOwed(); // each fighter's lines keep their order
        m_fighters[size_t(line.slot)]->suffer(*line.record);
        show(step::Change{line.index});
    }

    // What a deed makes of its doer: at once, or when he is seen to drink his foe's life or to be harmed in return. Who
    // dies of it has done it first.
    void changeDoer(const Line& deed, std::span<const Line> reactions)
    {
        m_owed = deed;
        if (!dies(*deed.record) && std::ranges::none_of(reactions, comesBack)) payOwed();
    }
    static bool comesBack(const Line& reaction)
    {
        return !dies(*reaction.record) && reaction.record->flags & (p_action::BeatsBack | p_action::Absorbs);
    }
    void payOwed()
    {
        const auto owed = std::exchange(m_owed, {});
        if (!owed) return;
        change(*owed);
        m_now += follow(*owed, nullptr);
    }

    // His movement and what goes with it; returns the time that it takes.
    float perform(const Line& line, const ZR_Action& look)
    {
        if (!look.actionName.empty()) show(step::Pose{line.slot, look.nameFor(line.slot)});
        return effects(line, look);
    }

    float effects(const Line& line, const ZR_Action& look)
    {
        float longest = 0;
        for (const ZR_ActionEffect& effect : look.effects) {
            longest = std::max(longest, effect.effectStartTime + effect.effectTime);
            const Spot here{Spot::Here, line.slot}, side{Spot::Side, line.slot};
            if (effect.fliesToTargets())
                for (const int target : line.targets) appear(effect, here, {Spot::Here, target});
            else if (!effect.isForWholeSide())
                appear(effect, here, here);
            else if (std::exchange(m_overArmy, &effect) != &effect)
                appear(effect, side, side);
        }
        if (!look.effects.empty()) return longest;
        return look.actionTime > 0 ? look.actionTime : byDefault;
    }

    void appear(const ZR_ActionEffect& effect, Spot from, Spot to)
    {
        m_steps.push_back({m_now + effect.effectStartTime, step::Effect{&effect, from, to}});
    }

    void walk(const Line& line, Spot to, float share)
    {
        const float seconds = line.look->moveTime * share;
        show(step::Walk{line.slot, to, seconds});
        m_now += seconds;
    }

    // From 1 for the one before him to almost 2 for the farthest.
    static float distance(int from, int to)
    {
        const int columns = from % 3 - to % 3, rows = from % 6 / 3 + to % 6 / 3;
        return 0.75f + 0.25f * std::hypot(float(columns), float(rows + 1));
    }

    template <class What>
    void show(What what)
    {
        m_steps.push_back({m_now, std::move(what)});
    }

    Fighters m_fighters;
    Turns m_turns;
    std::optional<Line> m_owed;                  // a doer's own line that hasn't come true yet
    const ZR_ActionEffect* m_overArmy = nullptr; // strikes all of it at once
    std::vector<game_action_data_quillmore> m_steps;
    float m_now = 0, m_quietFrom = 0;
};

}

Playback change_fight_data_to_quillmore_data(const sc_fight& fight) { return Choreographer(fight).play(); }
