/*
 * Shows one place of the deal and asks for a draw when it is pressed. The card keeps just its
 * place and reads the rest from ZR_CallGeneralData, so show has to be called again after the deal
 * changes.
 */
#include "generals/ZR_CallGeneralCard.h"

#include "generals/data/ZR_CallGeneralData.h"
#include "items/data/ItemManager.h"
#include "items/widgets/Reward.h"

#include "core/text/Text.h"

ZR_CallGeneralCard::ZR_CallGeneralCard(size_t place) : m_place(place)
{
    onPressed = [this] { press(); };
}

void ZR_CallGeneralCard::show()
{
    const auto* deal = ZR_CallGeneralData::getInstance();
    const auto& card = deal->cards[m_place];
    const int turn = deal->queryCurrentCallGeneralTurn();
    const auto cost = deal->queryCallGeneralCost(turn > 6 ? 1 : turn); // after the last card comes a new deal
    const auto* token = ItemManager::getInstance()->getItemTempleteByID(uint16_t(cost.costItem));
    FlipCard::show(card.prize, fillIn("%s ×%d", token ? token->name : "", cost.num), card.isTaked);
}

void ZR_CallGeneralCard::press()
{
    auto* deal = ZR_CallGeneralData::getInstance();
    const auto& card = deal->cards[m_place];
    if (deal->canCallGeneral && !card.isTaked) return deal->cs_card_draw(m_place);
    // When he can't draw it, a face-up card tells about its prize, and a face-down one does
    // nothing.
    if (isFront()) showRewardKind(card.prize);
}
