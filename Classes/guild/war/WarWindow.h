#pragma once

#include "guild/GuildWindow.h"
#include "guild/war/data/ZR_UnionWarDataManager.h"

// What the union war's windows have in common: they follow it, and lead to the reports of its fights.
class WarWindow : public GuildWindow
{
protected:
    WarWindow();

    static ZR_UnionWarDataManager* war() { return ZR_UnionWarDataManager::getInstance(); }
    void goOn(); // back to the guild's hall, which leads to what comes next
    // A guild and its server, in the words of this text: "桃园", and below it "3区 赤壁之战".
    static std::string unionName(int text, const std::string& guild, uint32_t server);
};
