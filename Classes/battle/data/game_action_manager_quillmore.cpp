#include "battle/data/game_action_manager_quillmore.h"

#include "generals/data/ZR_GerManager.h"

#include <cstdlib>
#include <span>

namespace {

// Lines of action.xml that have a part of their own.
enum : int {
    PlainAttack = 1,
    ManFalls = 4,
    StunEnds,
    Stun,
    Drain,
    HarmBack,
    Revive,
    WomanFalls,
    FirstBlessing = 101
};
constexpr int bySkill = 10; // added to what becomes of the struck one

// Seconds.
constexpr float breath = 0.1f;      // between one fighter's turn and the next
constexpr float untold = 0.3f;      // for an action without times
constexpr float felt = 0.28f;       // a blow, until the striker turns away or the struck one falls
constexpr float read = 0.45f;       // the numbers of a plain volley, until the next turn
constexpr float toppling = 0.35f;   // until others move on
constexpr float smoke = 0.9f;       // until nothing of him is left
constexpr float castsBefore = 0.4f; // a blessing, before it reaches the others

const ZR_ActionEffect burst{
    .effectName = "efc_crit.ccbi", .sound = {}, .effectTime = 0.35f}; // behind a critical blow

const ZR_Action& lookOf(int id) { return ZR_ActionData::getInstance()->getActionByID(id); }

bool dies(const p_action& action)
{
    return action.flags & p_action::Dies || action.action == ManFalls || action.action == WomanFalls;
}

struct Line {
    size_t index;
    const p_action* record;
    const ZR_Action* look;
    int slot;
    bool strikesArmy;

    bool isSkill() const { return record->spChange == p_action::skill; }
    bool isBlessing() const { return record->action >= FirstBlessing; }
};

class Choreographer
{
public:
    explicit Choreographer(const sc_fight& fight) : m_fight(fight)
    {
        for (const p_fighter& fighter : fight.fighters)
            if (auto& place = m_fighters[size_t(slotOf(fighter.position))]; !place) place = Fighter{fighter};
    }

    Playback play()
    {
        while (const auto line = peek()) {
            ++m_next;
            if (line->record->action == Revive)
                m_risen.push_back(*line);
            else if (line->look->isMelee())
                strike(*line);
            else if (line->look->isAttack() || line->isBlessing())
                cast(*line);
            else
                receive({&*line, 1}, nullptr);
            if (const auto next = peek(); !next || next->record->action != Revive) revive();
            m_now += breath;
        }
        std::ranges::stable_sort(m_steps, {}, &game_action_data_quillmore::at);
        return {std::move(m_steps), std::max(m_now, m_quietFrom)};
    }

private:
    // The next line of somebody who is there.
    std::optional<Line> peek()
    {
        for (; m_next < m_fight.actions.size(); ++m_next) {
            const p_action& action = m_fight.actions[m_next];
            if (!isThere(action.actor)) continue;
            const int slot = slotOf(action.actor);
            const auto* kind =
                ZR_GerManager::getInstance()->getGerTempleteByID(m_fighters[size_t(slot)]->gerTypeID);
            return Line{m_next, &action, &lookOf(action.action), slot, kind && kind->strikesArmy};
        }
        return std::nullopt;
    }

    bool isThere(int position) const
    {
        return position != 0 && std::abs(position) <= 6 && m_fighters[size_t(slotOf(position))].has_value();
    }

    std::vector<int> targetsOf(const Line& line) const
    {
        std::vector<int> slots;
        for (const int position : line.record->targets)
            if (isThere(position)) slots.push_back(slotOf(position));
        return slots;
    }

    // What becomes of those at whom a deed is aimed: their lines follow it.
    std::vector<Line> takeReactions(const Line& deed)
    {
        std::vector<Line> reactions;
        auto awaited = targetsOf(deed);
        while (!awaited.empty()) {
            const auto line = peek();
            if (!line) break;
            if (line->record->action == Revive) {
                m_risen.push_back(*line);
            } else {
                const auto found = std::ranges::find(awaited, line->slot);
                if (found == awaited.end() || line->look->isAttack() ||
                    line->isBlessing() != deed.isBlessing())
                    break;
                if (std::ranges::count(m_risen, line->slot, &Line::slot)) break; // he must rise first
                awaited.erase(found);
                if (line->record->flags & p_action::BeatsBack)
                    std::ranges::copy(targetsOf(*line), std::back_inserter(awaited));
                reactions.push_back(*line);
            }
            ++m_next;
        }
        return reactions;
    }

    // He runs to each of them in turn, strikes, and runs home.
    void strike(const Line& attack)
    {
        announce(attack);
        const auto targets = targetsOf(attack);
        const auto reactions = takeReactions(attack);
        const auto isFoe = [&](const Line& line) { return line.slot != attack.slot; };
        const auto first = std::ranges::find_if(reactions, isFoe);

        int before = attack.slot; // whom he stands
        const auto strikeAt = [&](int foe) {
            const float way = before == attack.slot ? distance(attack.slot, foe) : 0.6f;
            if (std::exchange(before, foe) != foe) walk(attack, {Spot::Before, foe}, way);
            swing(attack);
        };
        strikeAt(first != reactions.end() ? first->slot : targets.empty() ? attack.slot : targets.front());
        changeDoer(attack, reactions);
        for (const Line& reaction : reactions) {
            if (isFoe(reaction) && &reaction != &*first) strikeAt(reaction.slot);
            receive({&reaction, 1}, &attack);
        }
        payOwed();
        if (before == attack.slot) return;
        walk(attack, {Spot::Home, attack.slot}, distance(attack.slot, before));
        m_now -= breath; // he is as good as back
    }

    // Arrows, spells and blessings reach all of them at once.
    void cast(const Line& deed)
    {
        announce(deed);
        const auto reactions = takeReactions(deed);
        if (deed.isBlessing()) {
            change(deed);
            const float seconds = perform(deed, *deed.look);
            m_now += reactions.empty() ? seconds : std::min(seconds, castsBefore);
        } else {
            swing(deed);
            changeDoer(deed, reactions);
        }
        receive(reactions, &deed);
        payOwed();
    }

    // Until the blow lands or the arrow hits.
    void swing(const Line& attack) { m_now += perform(attack, *attack.look); }

    void receive(std::span<const Line> lines, const Line* from)
    {
        float longest = 0, shake = 0;
        bool isCritical = false;
        const bool isStruckByHand = from && from->look->isMelee();
        m_overArmy = nullptr;
        for (const Line& line : lines) {
            change(line);
            if (line.record->flags & p_action::IsCritical)
                appear(burst, {Spot::Here, line.slot}, {Spot::Here, line.slot});
            if (line.record->action != ManFalls && line.record->action != WomanFalls)
                longest = std::max(longest, perform(line, struckLook(line, from)));
            if (line.record->hpChange >= 0) continue;
            isCritical |= (line.record->flags & p_action::IsCritical) != 0;
            shake = std::max(shake, from && from->isSkill() ? 0.5f : 0.f);
        }
        if (isCritical) holdStill(), shake = 1;
        if (shake > 0) show(step::Shake{shake});
        const bool isDeadly = std::ranges::any_of(lines, [](const Line& line) { return dies(*line.record); });
        const bool isPlain = from && !from->isSkill() && !from->isBlessing();
        m_now += std::min(longest, isStruckByHand || isDeadly ? felt : isPlain ? read : longest);

        float after = 0;
        for (const Line& line : lines) after = std::max(after, follow(line, from));
        m_now += isStruckByHand && isDeadly ? breath : after;
    }

    // What the blow has led to.
    float follow(const Line& line, const Line* from)
    {
        const int flags = line.record->flags;
        if (dies(*line.record)) return fall(line);
        if (comesBack(line)) payOwed();
        if (flags & p_action::BeatsBack) return perform(from ? *from : line, lookOf(HarmBack));
        if (flags & p_action::IsStunned) return perform(line, lookOf(Stun)) / 2;
        if (flags & p_action::Absorbs) return perform(from ? *from : line, lookOf(Drain));
        return 0;
    }

    float fall(const Line& line)
    {
        show(step::Death{line.slot});
        m_quietFrom = m_now + smoke;
        const bool isOwn = isOwnSlot(line.slot);
        const bool isLast = std::ranges::none_of(m_fighters, [isOwn](const auto& fighter) {
            return fighter && !fighter->isDead && (fighter->position > 0) == isOwn;
        });
        if (isLast) {
            show(step::Pace{0.5f});
            m_steps.push_back({m_now + toppling, step::Pace{1}});
        }
        return toppling;
    }

    void revive()
    {
        if (m_risen.empty()) return;
        float longest = 0;
        for (const Line& line : m_risen) {
            change(line);
            show(step::Revival{line.slot});
            longest = std::max(longest, effects(line, *line.look));
        }
        m_risen.clear();
        m_now += longest;
    }

    // A skill strikes in its own way, and that of some generals a whole army at once.
    static const ZR_Action& struckLook(const Line& line, const Line* from)
    {
        if (!from || !from->isSkill() || line.record->action == PlainAttack) return *line.look;
        const ZR_Action& bySkills = lookOf(line.record->action + bySkill);
        if (bySkills.actionType != ZR_Action::IsStruck) return *line.look;
        const bool isForArmy = std::ranges::any_of(bySkills.effects, &ZR_ActionEffect::isForWholeSide);
        return !isForArmy || from->strikesArmy ? bySkills : *line.look;
    }

    void announce(const Line& line)
    {
        const auto& banner = line.look->banner;
        if (!banner || lrand48() % 100 >= banner->ccbirate) return;
        show(step::Banner{line.slot, &*banner});
        m_now += banner->effectTime;
    }

    void change(const Line& line)
    {
        if (m_owed && m_owed->slot == line.slot) payOwed(); // each fighter's lines keep their order
        m_fighters[size_t(line.slot)]->suffer(*line.record);
        show(step::Change{line.index});
    }

    // What a deed makes of its doer: at once, or when he is seen to drink his foe's life or to be harmed in return.
    void changeDoer(const Line& deed, std::span<const Line> reactions)
    {
        if (std::ranges::any_of(reactions, comesBack))
            m_owed = deed;
        else
            change(deed);
    }
    static bool comesBack(const Line& reaction)
    {
        return !dies(*reaction.record) && reaction.record->flags & (p_action::BeatsBack | p_action::Absorbs);
    }
    void payOwed()
    {
        if (const auto owed = std::exchange(m_owed, {})) change(*owed);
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
                for (const int target : targetsOf(line)) appear(effect, here, {Spot::Here, target});
            else if (!effect.isForWholeSide())
                appear(effect, here, here);
            else if (std::exchange(m_overArmy, &effect) != &effect)
                appear(effect, side, side);
        }
        if (!look.effects.empty()) return longest;
        return look.actionTime > 0 ? look.actionTime : untold;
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

    // A critical hit is felt: for a moment all stands still.
    void holdStill()
    {
        constexpr float speed = 0.05f, seconds = 0.07f;
        show(step::Pace{speed});
        m_steps.push_back({m_now + seconds * speed, step::Pace{1}});
    }

    template <class What>
    void show(What what)
    {
        m_steps.push_back({m_now, std::move(what)});
    }

    const sc_fight& m_fight;
    std::array<std::optional<Fighter>, slotCount> m_fighters;
    size_t m_next = 0;
    std::optional<Line> m_owed;                  // a doer's own line that hasn't come true yet
    std::vector<Line> m_risen;                   // who rises when this turn is over
    const ZR_ActionEffect* m_overArmy = nullptr; // strikes all of it at once
    std::vector<game_action_data_quillmore> m_steps;
    float m_now = 0, m_quietFrom = 0;
};

}

void Fighter::suffer(const p_action& action)
{
    if (action.action == Revive) isDead = false;
    if (isDead) return;
    const auto moved = [](int value, int by, int most) {
        return static_cast<int>(std::clamp<int64_t>(int64_t{value} + by, 0, std::max(most, 0)));
    };
    hp = moved(hp, action.hpChange, hpMax);
    sp = moved(sp, action.spChange, 100);
    isStunned = action.action != StunEnds && (isStunned || action.flags & p_action::IsStunned);
    if (!dies(action)) return;
    hp = sp = 0;
    isStunned = false, isDead = true;
}

Playback change_fight_data_to_quillmore_data(const sc_fight& fight) { return Choreographer(fight).play(); }
