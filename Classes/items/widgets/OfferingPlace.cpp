/*
 * Switches an offering's place between empty, with its frame, and filled, with the sign that takes
 * it back; consuming empties it and restarts the particles.
 */
#include "items/widgets/OfferingPlace.h"

OfferingPlace::OfferingPlace(std::function<void()> pressed)
{
    BIND(m_pGer, m_pGerFrame, m_pNodeReduce, par);
    click("onListClick", std::move(pressed));
    open("ccbfiles/obj_offering.ccbi");
}

void OfferingPlace::show(const Ref<Node>& thing)
{
    m_pGer->setContent(thing);
    m_pGerFrame->setVisible(!thing);
    m_pNodeReduce->setVisible(thing);
}

void OfferingPlace::consume()
{
    show(nullptr);
    par->restart();
}
