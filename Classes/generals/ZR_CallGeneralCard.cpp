#include "generals/ZR_CallGeneralCard.h"

#include "generals/data/ZR_CallGeneralData.h"
#include "generals/data/ZR_GerManager.h"
#include "items/data/ItemManager.h"
#include "items/widgets/Reward.h"

#include "core/text/Text.h"

ZR_CallGeneralCard::ZR_CallGeneralCard(size_t place) : m_place(place)
{
    bind("CardIcon", CardIcon);
    bind("QualityFrame", QualityFrame);
    bind("TypeOrCountry", TypeOrCountry);
    bind("Reward", Reward);
    bind("Taked", Taked);
    bind("Consume", Consume);
    bind("front", front);
    bind("back", back);
    click("onClickCard", [this] { onClickCard(); });
    open("ccbfiles/obj_general_card2.ccbi");
}

void ZR_CallGeneralCard::show()
{
    const auto* deal = ZR_CallGeneralData::getInstance();
    const auto& card = deal->cards[m_place];
    const auto cost = deal->queryCallGeneralCost(deal->queryCurrentCallGeneralTurn());
    const auto* token = ItemManager::getInstance()->getItemTempleteByID(static_cast<uint16_t>(cost.costItem));
    Consume->setText(fill("%s:%d", token ? token->name : "", cost.num));
    Taked->setVisible(card.isTaked);

    const RewardLook look(card.prize);
    CardIcon->setPicture(look.card);
    TypeOrCountry->setPicture(look.sign);
    QualityFrame->setPicture(ZR_GerManager::getInstance()->getChangeVale(look.star).starFrame);
    Reward->setText(fill("%s:%d", look.name, look.number), look.color());
}

void ZR_CallGeneralCard::setFront(bool isFront)
{
    m_isFront = isFront;
    front->setScaleX(isFront ? 1 : 0);
    back->setScaleX(isFront ? 0 : 1);
}

void ZR_CallGeneralCard::turn(bool toFront, std::function<void(bool)> then)
{
    play(toFront ? "showcard" : "hidecard", [this, toFront, then = std::move(then)](bool finished) {
        setFront(toFront);
        then(finished);
    });
}

void ZR_CallGeneralCard::onClickCard()
{
    auto* deal = ZR_CallGeneralData::getInstance();
    const auto& card = deal->cards[m_place];
    if (deal->canCallGeneral && !card.isTaked) return deal->cs_card_draw(m_place);
    if (m_isFront) showRewardKind(card.prize);
}
