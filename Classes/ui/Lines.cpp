/*
 * Writes lines into labels and colours what follows the last arrow; a line without an arrow gets
 * no tint. Labels beyond the lines are emptied as well as hidden.
 */
#include "ui/Lines.h"

void showLine(Label& label, std::string_view text, Color becomes)
{
    constexpr std::string_view arrow = "→";
    label.setText(text);
    if (const size_t at = text.rfind(arrow); at != text.npos)
        label.tintEnd(text.substr(at + arrow.size()), becomes);
}

void showLines(std::span<const Ref<Label>> labels, const std::vector<std::string>& lines, Color becomes)
{
    for (size_t i = 0; i < labels.size(); ++i) {
        labels[i]->setVisible(i < lines.size());
        showLine(*labels[i], i < lines.size() ? lines[i] : "", becomes);
    }
}
