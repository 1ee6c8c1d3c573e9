#pragma once

#include "core/text/Grade.h"

#include "engine/nodes/Label.h"

#include <span>

// Writes what a value is and what it becomes, "攻击 : 612→703": what follows the arrow has a colour of its own.
void showLine(Label& label, std::string_view text, Color becomes = grownColor);

// Does so line by line, as many as there are labels for, and hides the labels that nobody needs.
void showLines(std::span<const Ref<Label>> labels, const std::vector<std::string>& lines,
               Color becomes = grownColor);
