/*
 * Builds a contest's list of fights, with a heading wherever the stage changes, and words those
 * headings.
 */
#include "contests/data/ContestFights.h"

#include "core/text/Text.h"

#include <ranges>

static const std::string* stageOf(const FightLines& lines)
{
    // Searched from the end for the latest heading; lines about a champion are passed by, as they
    // name no stage.
    for (const auto& line : lines | std::views::reverse)
        if (const auto* heading = std::get_if<ZR_KingFightUnitDescrible>(&line);
            heading && !heading->isChampion)
            return &heading->text;
    return nullptr;
}

bool addFight(FightLines& lines, ZR_KingFightUnit fight, std::string stage)
{
    const std::string* last = stageOf(lines);
    // Decided before push_back(), which may move the text that last points to.
    const bool begins = !stage.empty() && (!last || *last != stage);
    if (begins) lines.push_back(ZR_KingFightUnitDescrible{std::move(stage)});
    fight.isNew = true;
    lines.push_back(std::move(fight));
    return begins;
}

std::string stageName(int stage, StageTexts texts)
{
    if (stage == 1) return getText(texts.final);
    if (stage == 2) return getText(texts.semiFinal);
    const bool isSane = stage > 2 && stage < 16;
    return isSane ? fillIn(getText(texts.other), 1 << stage, 1 << (stage - 1)) : "";
}
