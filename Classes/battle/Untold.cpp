#include "battle/Results.h"

#include "engine/Director.h"
#include "engine/nodes/Node.h"

// Until fights can be watched, they are over at once.
[[gnu::weak]] void playBattle(Battle battle)
{
    director::pushScene(make<Scene>().get());
    FightSummary summary;
    for (const auto& fighter : battle.fight.fighters)
        if ((fighter.position > 0) == battle.fight.isWon)
            summary.isAlive.set(
                static_cast<size_t>(fighter.position > 0 ? fighter.position - 1 : 5 - fighter.position));
    showResult(battle, summary);
}
