#include "core/text/Grade.h"

#include "core/text/ZR_GameInfo.h"

Color gradeColor(int grade)
{
    const auto* row = ZR_GameInfo::GetConfigCommon("quality.xml", static_cast<uint16_t>(grade));
    if (!row) return {};
    const auto part = [row](const char* name) { return static_cast<uint8_t>(row->toInt(name)); };
    return {part("r"), part("g"), part("b")};
}
