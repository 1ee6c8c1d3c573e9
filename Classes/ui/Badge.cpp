#include "ui/Badge.h"

#include "engine/Label.h"

void showBadge(Node* badge, Label* number, int count)
{
    if (badge) badge->setVisible(count > 0);
    if (!number) return;
    number->setText(count > 99 ? "99+" : std::to_string(count));
    number->setScale(count > 99 ? 0.75f : 1); // three characters in the same circle
}
