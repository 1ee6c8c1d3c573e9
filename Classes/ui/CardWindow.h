#pragma once

#include "ui/CardCarousel.h"
#include "ui/ZR_LayerWindow.h"

// A window about one thing that the player owns, such as a general: its large card, and those of others to turn to, by a
// swipe or by the layout's arrows beside it. Whichever comes into view is the one.
class CardWindow : public ZR_LayerWindow
{
protected:
    explicit CardWindow(uint64_t uid);

    void addCards(Node& room, const Ref<CardCarousel>& cards);
    void showCards(std::vector<uint64_t> uids);
    virtual void turned() {} // to another
    // Celebrates a step that it has risen by: a double tap does one, and then the next one can be taken while it still plays.
    void playRise(std::string_view timeline);

    uint64_t m_uid;

private:
    void turnedTo(uint64_t uid);

    Ref<CardCarousel> m_cards;
    Ref<Node> m_pArrows;
};
