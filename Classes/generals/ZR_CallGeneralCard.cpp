#include "generals/ZR_CallGeneralCard.h"

#include "generals/data/GerLook.h"
#include "generals/data/ZR_CallGeneralData.h"
#include "generals/widgets/ZR_LayerGeneralinfo.h"
#include "items/data/ItemManager.h"
#include "items/widgets/Reward.h"
#include "items/widgets/ZR_LayerItemDetail.h"

#include "core/Text.h"
#include "core/ZR_GameInfo.h"

#include <algorithm>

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
    const RewardTempleteValue token{RewardTempleteValue::Item, static_cast<uint16_t>(cost.costItem), 0};
    Consume->setText(fill("%s:%d", rewardName(token), cost.num));
    Taked->setVisible(card.isTaked);

    std::string picture, sign;
    int star = 0;
    const auto* item = ItemManager::getInstance()->getItemTempleteByID(card.prize.valueID);
    if (const GerLook general(card.prize.valueID);
        card.prize.type == RewardTempleteValue::General && general) {
        picture = general.kind->gerCard;
        sign = general.country();
        star = general.kind->gerStar;
    } else if (card.prize.type == RewardTempleteValue::Item && item) {
        picture = item->card;
        sign = ZR_GameInfo::GetConfigValue("itemtype.xml", item->type, "Icon");
        star = item->star;
    } else {
        return;
    }
    CardIcon->setPicture(picture);
    TypeOrCountry->setPicture(sign);
    const auto* frames = ZR_GerManager::getInstance()->getChangeVale(star);
    QualityFrame->setVisible(frames && QualityFrame->setPicture(frames->starFrame));
    Reward->setText(fill("%s:%s", rewardName(card.prize), formatBigNumber(card.prize.number)));
    Reward->setColor(rewardColor(card.prize));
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
    if (!m_isFront) return;
    if (card.prize.type == RewardTempleteValue::General)
        showGeneralKind(card.prize.valueID);
    else
        showItemKind(card.prize.valueID);
}
