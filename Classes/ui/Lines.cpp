#include "ui/Lines.h"

void showLines(std::span<const Ref<Label>> labels, const std::vector<std::string>& lines)
{
    for (size_t i = 0; i < labels.size(); ++i) {
        labels[i]->setVisible(i < lines.size());
        labels[i]->setText(i < lines.size() ? lines[i] : "");
    }
}
