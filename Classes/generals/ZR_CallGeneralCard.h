#pragma once

#include "items/widgets/FlipCard.h"

// One card of the recruiting board: its prize on the front, the price of turning it on the back.
class ZR_CallGeneralCard : public FlipCard
{
public:
    explicit ZR_CallGeneralCard(size_t place);
    void show(); // as the store has it

private:
    void press();

    size_t m_place;
};
