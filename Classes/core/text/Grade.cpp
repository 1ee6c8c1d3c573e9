/*
 * Builds a colour from the r, g and b of a grade's entry in quality.xml, or a default one without
 * an entry.
 */
#include "core/text/Grade.h"

#include "core/text/ZR_GameInfo.h"

Color gradeColor(int grade)
{
    const auto* row = ZR_GameInfo::GetConfigCommon("quality.xml", uint16_t(grade));
    if (!row) return {};
    const auto part = [row](const char* name) { return uint8_t(row->toInt(name)); };
    return {part("r"), part("g"), part("b")};
}
