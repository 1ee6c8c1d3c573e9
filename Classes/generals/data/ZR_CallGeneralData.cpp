/*
 * Keeps the recruiting board of six cards in step with the server's replies. The current turn
 * isn't stored but counted from the cards marked as taken, and state and prices follow from it. A
 * draw therefore has to pay first and mark its card afterwards. `canCallGeneral` is only cleared
 * here, after each deal or draw; whoever shuffles the cards has to set it.
 */
#include "generals/data/ZR_CallGeneralData.h"

#include "generals/data/Messages.h"
#include "items/data/ItemManager.h"
#include "player/data/Purchases.h"

#include "core/text/ZR_GameInfo.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

ZR_CallGeneralData::ZR_CallGeneralData() { on(message::cards, &ZR_CallGeneralData::sc_card_get_list); }

ZR_CallGeneralData::State ZR_CallGeneralData::queryCurrentCallGeneralState() const
{
    const int turn = queryCurrentCallGeneralTurn();
    if (turn == 1) return canCallGeneral ? NewShuffled : New;
    // Asked before the flag is looked at: with six cards taken the turn is 7, and shuffled or not
    // there is nothing left to turn.
    if (turn > int(cards.size())) return AllTaken;
    return canCallGeneral ? Shuffled : Open;
}

ZR_CallGeneralData::Cost ZR_CallGeneralData::queryCallGeneralCost(int turn)
{
    const auto* row = ZR_GameInfo::GetConfigCommon("callgeneral_cost.xml", uint16_t(turn));
    return row ? Cost{row->toInt("num"), row->toInt("costItem"), row->toInt("costRatio")} : Cost();
}

int ZR_CallGeneralData::refreshCost() const
{
    // The price of new cards stands in the same table as those of the turns, under row 0.
    const auto* row = ZR_GameInfo::GetConfigCommon("callgeneral_cost.xml", 0);
    return row && queryCurrentCallGeneralTurn() == 1 ? row->toInt("refresh") : 0;
}

int ZR_CallGeneralData::queryCurrentCallGeneralTurn() const
{
    return 1 + int(std::ranges::count(cards, true, &Card::isTaked));
}

int ZR_CallGeneralData::queryAllCallGeneralNumber() const
{
    int number = 0;
    // With two cards taken this adds the prices of turns 3 to 6. With all six taken the turn is 7,
    // the loop doesn't run and the sum is 0.
    for (int turn = queryCurrentCallGeneralTurn(); turn <= 6; ++turn)
        number += queryCallGeneralCost(turn).num;
    return number;
}

int ZR_CallGeneralData::tokens()
{
    // The first turn's row names the token for all turns. pay() uses the same row, so what is
    // counted here is also what gets removed.
    return ItemManager::getInstance()->getItemEntityCount(uint16_t(queryCallGeneralCost(1).costItem));
}

// For a general or an item the value is an id and the amount is 1; for a currency the id is fixed
// and the value is the amount. So kind 3 with 500 means 500 gold. An unknown kind gives a default
// prize.
RewardTempleteValue ZR_CallGeneralData::convertDataToCard(int kind, uint32_t value)
{
    switch (kind) {
    case 1: return {RewardTempleteValue::General, uint16_t(value), 1};
    case 2: return {RewardTempleteValue::Item, uint16_t(value), 1};
    case 3: return {RewardTempleteValue::Item, currency::gold, value};
    case 4: return {RewardTempleteValue::Item, currency::silver, value};
    case 5: return {RewardTempleteValue::Item, currency::reputation, value};
    default: return {};
    }
}

static RewardTempleteValue readPrize(SerBuffer& reply)
{
    // Read in a statement of its own, because C++ doesn't fix the order in which arguments are
    // evaluated: within one call the value might be read before the kind.
    const int kind = reply.u8();
    return ZR_CallGeneralData::convertDataToCard(kind, reply.u32());
}

void ZR_CallGeneralData::cs_card_get_list() { Request(message::cards).send(); }

void ZR_CallGeneralData::sc_card_get_list(SerBuffer& reply)
{
    cards = {};
    reply.each(reply.u16(), [this](SerBuffer& reply) {
        const size_t place = reply.u8();
        // The prize is read before the place is checked, so that a record with a place off the
        // board is still consumed whole and the next one starts where it should.
        const auto prize = readPrize(reply);
        if (place < cards.size()) cards[place] = {prize, true};
    });
    // The reply goes on with the prizes not yet taken, and their places are known only once the
    // taken cards are marked.
    deal(reply);
}

// What isn't taken lies on the free places, in their order.
void ZR_CallGeneralData::deal(SerBuffer& reply)
{
    auto free = cards.begin();
    for (const auto& prize : reply.list(reply.u16(), readPrize)) {
        // The search goes on behind the place filled last and steps over taken cards. With places
        // 0 and 3 taken, four prizes land on 1, 2, 4 and 5.
        free = std::ranges::find(free, cards.end(), false, &Card::isTaked);
        if (free == cards.end()) break;
        (free++)->prize = prize;
    }
    canCallGeneral = false;
}

// Else it tells why a card can't be turned; where gold is missing, the way to more of it is one tap.
static bool isPaid(SerBuffer& reply)
{
    constexpr const char* texts = "callgeneral_take_result.xml";
    constexpr int paid = 1, tooLittleGold = 2;
    const int result = readResult(reply, {paid});
    if (result == tooLittleGold)
        ZR_Message::box({.title = ZR_GameInfo::GetDescription("gameinfo.xml", 23),
                         .text = ZR_GameInfo::GetDescription(texts, tooLittleGold),
                         .yes = ZR_GameInfo::GetDescription("gameinfo.xml", 30),
                         .no = ZR_GameInfo::GetDescription("gameinfo.xml", 15),
                         .then = goCharge});
    else if (result != paid)
        ZR_GameInfo::ShowWndTip(texts, uint16_t(result));
    return result == paid;
}

static void pay(int number)
{
    const auto token = uint16_t(ZR_CallGeneralData::queryCallGeneralCost(1).costItem);
    ItemManager::getInstance()->removeItemByTypeID(token, number);
}

void ZR_CallGeneralData::cs_card_draw(size_t place)
{
    ask(Request(message::drawCard).u8(uint8_t(place)), 60, [this, place](SerBuffer& reply) {
        if (!isPaid(reply)) return;
        // Has to come before take(): the price depends on the turn, and marking the card would
        // already move that on by one.
        pay(queryCallGeneralCost(queryCurrentCallGeneralTurn()).num);
        // Not needed, as the handler remembers the place it asked for, but it must be read to get
        // to the list behind it.
        reply.u8(); // the place
        const auto prizes = reply.list(reply.u16(), readPrize);
        for (const auto& prize : prizes) take(place, prize);
        canCallGeneral = false;
        say(CardDrawn{place, prizes});
    });
}

// The prize comes to the card that was turned, and what seemed to lie there to where the prize was: all that is left
// is still on the board once.
void ZR_CallGeneralData::take(size_t place, const RewardTempleteValue& prize)
{
    const auto found =
        std::ranges::find_if(cards, [&](auto& card) { return !card.isTaked && card.prize == prize; });
    if (place >= cards.size() || cards[place].isTaked || found == cards.end()) return;
    // If place 2 seemed to hold A and the server gives B, which lay on 5, then 2 now shows B and 5
    // shows A.
    std::swap(*found, cards[place]);
    cards[place].isTaked = true;
}

void ZR_CallGeneralData::cs_card_refresh()
{
    ask(Request(message::dealCards), 60, [this](SerBuffer& reply) {
        if (!accepted(reply, "callgeneral_refresh_result.xml")) return;
        // Frees all six places, so deal() starts at the first one and the turn is 1 again.
        cards = {};
        deal(reply);
    });
}

void ZR_CallGeneralData::cs_card_onekey()
{
    ask(Request(message::drawAllCards), 60, [this](SerBuffer& reply) {
        if (!isPaid(reply)) return;
        // Summed while the remaining cards are still unmarked; after the loop below there would be
        // fewer turns left to count.
        pay(queryAllCallGeneralNumber());
        AllCardsDrawn drawn;
        reply.each(reply.u16(), [this, &drawn](SerBuffer& reply) {
            const size_t place = reply.u8();
            const auto prize = readPrize(reply);
            if (place >= cards.size() || !reply.ok()) return;
            cards[place] = {prize, true};
            drawn.prizes.push_back(prize);
        });
        canCallGeneral = false;
        say(std::move(drawn));
    });
}
