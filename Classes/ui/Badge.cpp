#include "ui/Badge.h"

void Badge::show(int count) const
{
    dot->setVisible(count > 0);
    number->setText(count > 99 ? "99+" : std::to_string(count));
    number->setScale(count > 99 ? 0.7f : 1); // three characters in the same circle
}
