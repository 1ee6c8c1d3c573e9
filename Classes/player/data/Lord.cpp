/*
 * Shortens a name by characters, not bytes, since a common Chinese one takes three bytes in UTF-8;
 * a name that fits comes back whole.
 */
#include "player/data/Lord.h"

#include "engine/Utf8.h"
#include "social/friends/data/ZR_LocalChatData.h"

std::string shortName(std::string_view name, size_t letters)
{
    if (characters(name).size() <= letters) return std::string(name);
    return quillmore::ZR_LocalChatData::get_msg_short_show(name, letters);
}
