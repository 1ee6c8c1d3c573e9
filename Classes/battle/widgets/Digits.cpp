/*
 * Builds a number from one sprite per sign, set side by side from left to right, and puts the
 * anchor in the middle of the finished row.
 */
#include "battle/widgets/Digits.h"

#include "engine/nodes/Sprite.h"

Ref<Node> digits(std::string_view number, Color color)
{
    const auto row = make<Node>();
    float width = 0;
    for (const char sign : number) {
        // "-12" takes sub.png, 1.png and 2.png.
        const std::string picture = sign == '+' ? "add" : sign == '-' ? "sub" : std::string(1, sign);
        const auto digit = make<Sprite>(picture + ".png");
        digit->setColor(color);
        // Half its width further, as the sprite is placed by its middle.
        digit->setPosition(width + digit->size().width / 2, 0);
        width += digit->size().width;
        row->add(digit);
    }
    row->setSize({width, 0});
    row->setAnchor({0.5f, 0});
    return row;
}
