#pragma once

#include "core/Store.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

// A layout that is shown for a while, and its sound.
struct ZR_ActionEffect {
    std::string effectName, sound;
    float effectStartTime = 0, effectTime = 0;
    int effectType = 0;
    bool flipType = false; // turned for the upper army

    bool fliesToTargets() const { return effectType == 1 || effectType == 2; }
    bool isForWholeSide() const { return effectType == 3 || effectType == 4; }
};

// The banner before a skill.
struct ZR_ActionSpEffect {
    std::string effectName, sound;
    float effectTime = 0;
    int ccbirate = 0; // how often it comes, in percent
};

// How a line of a fight's record is shown: a movement of the fighter's card, and what goes with it.
struct ZR_Action {
    enum Type { Strikes = 1, Shoots, IsStruck, Falls, Own, Blesses };
    // The numbers of those that have a part of their own.
    enum Id {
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

    std::string actionName, actionFlipName; // timelines; the second for the upper army, where it differs
    int actionType = 0;
    float actionTime = 0, moveTime = 0;
    int moveType = 0;
    std::vector<ZR_ActionEffect> effects = {};
    std::optional<ZR_ActionSpEffect> banner = {};

    bool isAttack() const { return actionType == Strikes || actionType == Shoots; }
    bool isMelee() const { return moveTime > 0 && moveType > 0; }
    const std::string& nameFor(int slot) const
    {
        return slot < 6 || actionFlipName.empty() ? actionName : actionFlipName;
    }
};

class ZR_ActionData : public Store<ZR_ActionData>
{
public:
    ZR_ActionData();

    bool has(int id) const { return m_actions.contains(id); }
    // For an id that the table lacks, one that shows nothing: what it changes counts all the same.
    const ZR_Action& getActionByID(int id) const;

private:
    std::map<int, ZR_Action> m_actions;
};
