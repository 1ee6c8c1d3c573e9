#include "ui/Badge.h"

void Badge::show(int count) const
{
    dot->setVisible(count > 0);
    number->setText(count > 99 ? "99+" : std::to_string(count));
    dot->setScale(count > 99 ? 1.3f : 1); // three characters as large as one, in a wider circle
    number->setScale(1 / dot->scaleX());
}
