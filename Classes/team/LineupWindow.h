#pragma once

#include "team/widgets/ZR_NodeLineupCard.h"
#include "ui/ZR_LayerWindow.h"

// What the home screen and the formation share, the six places of the lineup: cards that can be dragged from one to
// another, free places that take one more, and locked ones that say when they open.
class LineupWindow : public ZR_LayerWindow, public LineupTable
{
protected:
    LineupWindow();

    using Places = std::array<Ref<Node>, 6>;
    // Where a card came from and where it was laid, until the redraw that follows the server's answer.
    struct Exchange {
        int from = -1, to = -1;
    };
    static void glide(const Places& places, Exchange& exchange);

    void showLineup();
    bool isRearranging() const { return m_isRearranging; }
    void rearranged();
    void openGeneral(const GerData* general); // his page

    void cardTapped(int slot) override;
    void cardLifted() override;
    void cardReturned() override { rearranged(); }
    Node* cardDropped(int slot, Point world) override;

private:
    struct Slot {
        Ref<Node> lock;
        Ref<Button> add;
        Ref<Label> hint;
    };
    std::array<Slot, 6> m_slots;
    Places m_cards;
    bool m_isRearranging = false; // since a card was lifted, until it is back or the server has answered
    Exchange m_exchange;
};
