#pragma once

#include "core/text/ZR_DescriptionCommonTable.h"

// What the description tables say, asked by file ("quality.xml"), entry and name.
class ZR_GameInfo
{
public:
    static const std::string& GetConfigValue(std::string_view file, uint16_t id, std::string_view name);
    static const std::string& GetDescription(std::string_view file, uint16_t id); // in the player's language

    // The whole entry; null when there is none.
    static const DescriptionCommonUnit* GetConfigCommon(std::string_view file, uint16_t id);

    // Shows a description in a box, or as a toast.
    static void ShowWndTip(std::string_view file, uint16_t id);
    static void ShowWndTipLite(std::string_view file, uint16_t id);
};
