#pragma once

#include "core/RewardTempleteValue.h"
#include "core/Store.h"

#include <array>

struct CardDrawn {
    size_t place;
    std::vector<RewardTempleteValue> prizes;
    auto& gains() const { return prizes; }
};
struct AllCardsDrawn {
    std::vector<RewardTempleteValue> prizes;
    auto& gains() const { return prizes; }
};

// Recruiting: six cards, each with a prize. The player sees them all, has them shuffled face down, and pays tokens to
// turn one; then the others show what they were, and are shuffled again. The server decides what lies under a card.
class ZR_CallGeneralData : public Store<ZR_CallGeneralData>
{
public:
    ZR_CallGeneralData();

    struct Card {
        RewardTempleteValue prize;
        bool isTaked = false;
    };
    std::array<Card, 6> cards;   // by their place on the board
    bool canCallGeneral = false; // shuffled: a card may be turned

    enum State { New, NewShuffled, Open, Shuffled, AllTaken };
    State queryCurrentCallGeneralState() const;

    // Tokens for the first to the sixth card; gold stands in for those that are missing.
    struct Cost {
        int num = 0, costItem = 0, costRatio = 0;
    };
    static Cost queryCallGeneralCost(int turn);
    int refreshCost() const; // gold for new cards; nothing once one of the old ones was paid for
    int queryCurrentCallGeneralTurn() const; // 1 for the first card, 7 when all are taken
    int queryAllCallGeneralNumber() const;   // for all that are left
    static int tokens();                     // that the player has

    static RewardTempleteValue convertDataToCard(int kind, uint32_t value); // as the server writes a prize

    void cs_card_get_list();
    void cs_card_draw(size_t place);
    void cs_card_refresh();
    void cs_card_onekey();

private:
    void sc_card_get_list(SerBuffer& reply);
    void take(size_t place, const RewardTempleteValue& prize);
    void deal(SerBuffer& reply);
};
