/*
 * Shows a general in the lineup as a card that can be tapped or dragged. A finger that strays far
 * enough lifts the card onto the scene; on release the LineupTable says where it goes, and layOn
 * glides it there. m_place is the place it was lifted from and is set only while it is carried, so
 * it also tells a drag from a tap.
 */
#include "player/ZR_NodeLineupCard.h"

#include "generals/data/GerLook.h"

#include "engine/Director.h"

namespace {
constexpr float slop = 6; // points that a finger may stray in a tap

std::string stars(int count)
{
    std::string text;
    for (int i = 0; i < count; ++i) text += "★";
    return text;
}
}

ZR_NodeLineupCard::ZR_NodeLineupCard(const GerData& general, int slot) : m_slot(slot)
{
    bind("face", m_face);
    bind("frame", m_frame);
    bind("country", m_country);
    bind("name", m_name);
    bind("level", m_level);
    bind("stars", m_stars);
    open("ccbfiles/obj_index_card.ccbi");
    setAnchor({0.5f, 0.5f});
    const GerLook look(general);
    // Such a card leaves before touch is set up below.
    if (failed() || !look) return;

    m_face->setPicture(look.kind->gerCard);
    m_country->setPicture(look.country());
    if (const auto* frames = look.frames()) m_frame->setPicture(frames->starFrame);
    m_name->setText(look.kind->gerName + look.rank());
    m_name->setColor(look.color());
    m_level->setText(std::to_string(general.gerLevel));
    m_stars->setText(stars(look.kind->gerStar));

    touch = {.enabled = true, .swallows = true};
    touchRole = TouchRole::Press;
}

bool ZR_NodeLineupCard::touchBegan(const Touch&)
{
    m_held = true;
    return true;
}

void ZR_NodeLineupCard::touchMoved(const Touch& touch)
{
    if (!m_held) return;
    // lift sets m_place, so it happens once in a drag. From then on the card moves by the finger's
    // steps rather than to the finger, and doesn't jump.
    if (!m_place && (touch.position - touch.start).length() > slop) lift();
    if (m_place) setPosition(position() + touch.position - touch.previous);
}

void ZR_NodeLineupCard::touchEnded(const Touch& touch)
{
    // Holds the card until the end, as the table may take it off the stage in its answer.
    const Ref<ZR_NodeLineupCard> alive(this);
    if (!std::exchange(m_held, false)) return;
    // A carried card hangs from the scene, so the table is looked for above its old place.
    auto* table = above<LineupTable>(m_place ? m_place.get() : parent());
    if (!m_place) {
        if (table) table->cardTapped(m_slot);
        return;
    }
    Node* place = table ? table->cardDropped(m_slot, touch.position) : nullptr;
    // Without a table or a new place it goes back to where it was.
    layOn(place ? place : m_place.get());
}

void ZR_NodeLineupCard::touchCancelled(const Touch&)
{
    m_held = false;
    if (m_place) layOn(m_place);
}

// Over everything else on the stage, where it stood.
void ZR_NodeLineupCard::lift()
{
    const Ref<ZR_NodeLineupCard> alive(this);
    m_place = parent();
    // Taken while the card still has its old parent, as its position means something else under
    // the scene.
    const Point where = m_place->worldPoint(position());
    if (auto* table = above<LineupTable>(m_place.get())) table->cardLifted();
    scene()->add(this, 20);
    setPosition(where);
}

void ZR_NodeLineupCard::layOn(Node* place)
{
    const Ref<ZR_NodeLineupCard> alive(this);
    // Compared with the old place while that is being cleared. Only a card that comes back reports
    // cardReturned, once its glide is over.
    const bool returns = place == std::exchange(m_place, nullptr).get();
    const Point from = parent()->worldPoint(position());
    place->add(this, 0);
    // The same point on the stage in the new parent's terms, so the glide starts where the card
    // was let go. In a place of 100 by 120 it ends at 50, 60, the middle, as the card is anchored
    // at its own.
    setPosition(place->ownPoint(from));
    run(moveTo(0.1f, {place->size().width / 2, place->size().height / 2}) +
        callWithNode([returns](Node& card) {
            auto* table = above<LineupTable>(&card);
            if (table && returns) table->cardReturned();
        }));
}
