/*
 * Turns the server's answer to a challenge into a fight that is played, or into a notice or an
 * offer when it is refused, and returns the result to the caller.
 */
#include "battle/data/Challenge.h"

#include "core/net/Refusal.h"
#include "player/data/Purchases.h"

std::optional<Fought> sc_battle_challenge(SerBuffer& reply, const Challenge& challenge)
{
    constexpr int yes = 1, tired = 3;
    static constexpr Refusal why[] = {
        {2, "此关卡已经达到今日的挑战上限"},
        {4, "主公，您还不能挑战这个章节！", ""},
    };
    const int result = readResult(reply, {yes});
    if (result != yes) {
        result == tired ? offerTimes(kBuyTimesEnergy) : tell(result, why);
        return std::nullopt;
    }

    reply.u16();
    auto fight = sc_fight::read(reply, challenge.bosses);
    if (!fight) return std::nullopt;
    p_reward reward = p_reward::read(reply);
    // p_reward::read leaves the stars out, so this byte must be taken right after it.
    reward.stars = reply.u8();

    // Copied before both are moved into the battle.
    const Fought fought{fight->isWon, reward.stars};
    Battle battle;
    battle.fight = std::move(*fight);
    battle.outcome = outcome::Pve{std::move(reward), challenge.stars, challenge.level};
    battle.map = challenge.map;
    playBattle(std::move(battle));
    return fought;
}
