/*
 * Shows the first `count` stars and hides the rest.
 */
#include "ui/Stars.h"

void showStars(std::span<const Ref<Sprite>> stars, int count, int red)
{
    for (const auto& star : stars) {
        star->setVisible(count > 0);
        // With count 5 and red 2, three are white, then two red.
        star->setColor(count-- > red ? Color{255, 255, 255} : Color{255, 70, 50});
    }
}
