#include "ui/Badge.h"

#include "engine/Label.h"

void showBadge(Node* badge, Label* number, int count)
{
    if (badge) badge->setVisible(count > 0);
    if (number) number->setText(count > 99 ? "99+" : std::to_string(count));
}
