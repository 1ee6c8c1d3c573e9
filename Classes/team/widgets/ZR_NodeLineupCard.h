#pragma once

#include "engine/nodes/View.h"

class GerData;

// What a lineup card asks of the screen that it lies on.
struct LineupTable {
    virtual void cardTapped(int slot) = 0; // or dropped where it was lifted from
    virtual void cardLifted() = 0;
    virtual void cardReturned() = 0; // to where it was lifted from
    // The other place where it lies from now on; null: it goes back.
    virtual Node* cardDropped(int slot, Point world) = 0;
};

// A general in his place, as a full card or as any other picture, that can be tapped, or dragged to another place.
class ZR_NodeLineupCard : public View
{
public:
    ZR_NodeLineupCard(const GerData& general, int slot,
                      std::string_view layout = "ccbfiles/obj_general_card.ccbi");
    ZR_NodeLineupCard(const Ref<Node>& picture, int slot);

    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch&) override;

private:
    void lift();
    void layOn(Ref<Node> place);

    int m_slot;
    bool m_held = false;
    Ref<Node> m_place; // while it is dragged: where it came from
};
