#pragma once

#include "engine/nodes/Label.h"

#include <span>

// Writes texts line by line, as many as there are labels for, and hides the labels that nobody needs.
void showLines(std::span<const Ref<Label>> labels, const std::vector<std::string>& lines);
