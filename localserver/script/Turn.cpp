/*
 * Looks a name up among the locals, newest first, so that an inner one hides an outer of the same
 * name, and then among the player's lasting names. A name in neither throws.
 */
#include "localserver/script/Turn.h"

#include <algorithm>
#include <stdexcept>

namespace localserver {

Value& Turn::find(std::string_view name)
{
    const auto local = std::ranges::find(locals.rbegin(), locals.rend(), name, &Local::first);
    if (local != locals.rend()) return local->second;
    const auto lasting = player->lasting.find(name);
    if (lasting == player->lasting.end())
        throw std::runtime_error("there is no \"" + std::string(name) + '"');
    return lasting->second;
}

}
