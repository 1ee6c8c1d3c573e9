/*
 * Shows a prize on a card that can be turned over. Front and back are switched by their horizontal
 * scale, and m_isFront changes when a turn ends, not when it starts.
 */
#include "items/widgets/FlipCard.h"

#include "generals/data/ZR_GerManager.h"
#include "items/widgets/Reward.h"

#include "core/text/Text.h"

FlipCard::FlipCard()
{
    BIND(CardIcon, QualityFrame, TypeOrCountry, Reward, Taked, Consume, front, back);
    click("onClickCard", [this] {
        // The copy keeps the handler alive during the call, even if it replaces onPressed.
        if (const auto pressed = onPressed) pressed();
    });
    open("ccbfiles/obj_general_card2.ccbi");
}

void FlipCard::show(const RewardTempleteValue& prize, std::string_view words, bool isTaken)
{
    const RewardLook look(prize);
    CardIcon->setPicture(look.card);
    TypeOrCountry->setPicture(look.sign);
    QualityFrame->setPicture(ZR_GerManager::getInstance()->getChangeVale(look.star).starFrame);
    // A short number stands beside the name, and covers less of the picture.
    const bool isShort = look.number < 10000;
    // 9999 stays on the line of the name, 10000 goes below it; 0 and 1 aren't written.
    const std::string amount = look.number > 1 ? (isShort ? " ×" : "\n×") + amountText(look.number) : "";
    Reward->setText(look.name + amount, look.color());
    Consume->setText(words);
    Taked->setVisible(isTaken);
}

void FlipCard::setFront(bool isFront)
{
    m_isFront = isFront;
    front->setScaleX(isFront ? 1 : 0);
    back->setScaleX(isFront ? 0 : 1);
}

void FlipCard::turn(bool toFront, std::function<void(bool)> then)
{
    play(toFront ? "showcard" : "hidecard", [this, toFront, then = std::move(then)](bool finished) {
        // Set also when the animation was cut short, so the card doesn't stay half turned.
        setFront(toFront);
        if (then) then(finished);
    });
}
