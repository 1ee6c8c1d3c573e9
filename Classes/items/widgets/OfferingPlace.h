#pragma once

#include "engine/nodes/Particles.h"
#include "engine/nodes/View.h"

// Room for something that the player gives away: empty, or with its picture and a sign that takes it back.
class OfferingPlace : public View
{
public:
    explicit OfferingPlace(std::function<void()> pressed);

    void show(const Ref<Node>& thing); // null: the place is free
    void consume();                    // with sparks

private:
    Ref<Node> m_pGer, m_pGerFrame, m_pNodeReduce;
    Ref<Particles> par;
};

// One for each room that a layout has for them.
template <size_t count>
std::array<Ref<OfferingPlace>, count> offeringPlaces(const std::array<Ref<Node>, count>& rooms,
                                                     const std::function<void(size_t place)>& pressed)
{
    std::array<Ref<OfferingPlace>, count> places;
    for (size_t i = 0; i < count; ++i) {
        places[i] = make<OfferingPlace>([pressed, i] { pressed(i); });
        rooms[i]->add(places[i]);
    }
    return places;
}
