#include "battle/Results.h"

#include "core/OCandCppHelper.h"

void showResult(const Battle&, const FightSummary&) { OCandCppHelper::wnb_popscene(); }
