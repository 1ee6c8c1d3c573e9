#pragma once

#include "battle/Results.h"
#include "battle/ZR_NodeShow.h"

// Shows a fight's steps on its field, each when its time comes.
class game_action_manager
{
public:
    struct Field {
        Weak<Node> stage;  // all of it, which trembles under heavy blows
        Weak<Node> ground; // what fighters stand on
        std::array<Point, slotCount> home = {}, before = {};
        std::array<Point, 2> side = {}; // the middle of the own army and of the other
    };
    game_action_manager(const sc_fight& fight, Field field);

    ZR_NodeShow* getActorByindex(int slot) const { return m_fighters[size_t(slot)].get(); }
    template <class Deed>
    void each(Deed deed) const
    {
        for (const auto& fighter : m_fighters)
            if (fighter) deed(*fighter);
    }

    // Says whether there is more to come.
    bool go_to_play(float seconds);
    float pace() const { return m_pace; } // of time itself: it holds its breath at a heavy blow
    // Nothing more is shown: all stand as they will at the end, each with the sum of what he has lost until then.
    void stop_all_action();
    FightSummary summary() const;

    // Draws the next thing that the fight will show where nobody sees it: the first time takes longest.
    void rehearse(Node& unseen);

private:
    void perform(const step::Change& change);
    void perform(const step::Pose& pose);
    void perform(const step::Walk& walk);
    void perform(const step::Effect& effect);
    void perform(const step::Banner& banner);
    void perform(const step::Death& death);
    void perform(const step::Revival& revival);
    void perform(const step::Shake& shake);
    void perform(const step::Pace& pace);

    void showNumber(ZR_NodeShow& fighter, int change, bool isCritical);
    void planRehearsal();
    Point pointOf(const Spot& spot) const;

    const sc_fight& m_fight;
    Field m_field;
    std::array<Ref<ZR_NodeShow>, slotCount> m_fighters;
    Playback m_playback;
    std::vector<std::function<Ref<Node>()>> m_rehearsal;
    size_t m_next = 0;
    float m_now = 0, m_pace = 1;
};
