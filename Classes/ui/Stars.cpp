#include "ui/Stars.h"

void showStars(std::span<const Ref<Sprite>> stars, int count)
{
    for (const auto& star : stars) star->setVisible(count-- > 0);
}
