/*
 * Turns touches on a lineup card into taps and drags, and reports them to the LineupTable above
 * it. touchBegan holds the card, a drag in touchMoved makes lift() hang it into the scene, and
 * touchEnded or touchCancelled passes it to layOn(), which glides it into a place. m_place tells
 * the states apart: null while the card lies somewhere, the place it came from while it is
 * dragged.
 */
#include "team/widgets/ZR_NodeLineupCard.h"

#include "engine/Director.h"
#include "generals/widgets/ZR_NodeGerCard.h"

ZR_NodeLineupCard::ZR_NodeLineupCard(const Ref<Node>& picture, int slot) : m_slot(slot)
{
    add(picture);
    setSize(picture->size());
    setAnchor({0.5f, 0.5f});
    touch = {.enabled = true, .swallows = true};
    touchRole = TouchRole::Press;
}

ZR_NodeLineupCard::ZR_NodeLineupCard(const GerData& general, int slot, std::string_view layout)
    : ZR_NodeLineupCard(make<ZR_NodeGerCard>(general, layout), slot)
{
    const auto level = make<Label>(std::to_string(general.gerLevel), 13, "bold");
    level->setOutline({26, 18, 12}, 1.5f);
    level->setAnchor({1, 1});
    level->setPosition(size().width - 7, size().height - 5);
    add(level);
}

bool ZR_NodeLineupCard::touchBegan(const Touch&)
{
    m_held = true;
    return true;
}

void ZR_NodeLineupCard::touchMoved(const Touch& touch)
{
    if (!m_held) return;
    if (!m_place && touch.isDrag()) lift();
    if (m_place) setPosition(position() + touch.position - touch.previous);
}

void ZR_NodeLineupCard::touchEnded(const Touch& touch)
{
    // The table's answer may take the card off the stage, so this reference keeps it alive until
    // the method ends.
    const Ref<ZR_NodeLineupCard> alive(this);
    if (!std::exchange(m_held, false)) return;
    // A lifted card has the scene as its parent, so the table is searched from the place it came
    // from.
    auto* table = above<LineupTable>(m_place ? m_place.get() : parent());
    const bool isTapped = !m_place || m_place->hit(touch.position);
    if (table && isTapped) table->cardTapped(m_slot);
    if (!m_place) return;
    Node* place = table && !isTapped ? table->cardDropped(m_slot, touch.position) : nullptr;
    layOn(place ? place : m_place.get());
}

void ZR_NodeLineupCard::touchCancelled(const Touch&)
{
    m_held = false;
    if (m_place) layOn(m_place);
}

// Over everything else on the stage, where it stood and as large.
void ZR_NodeLineupCard::lift()
{
    const Ref<ZR_NodeLineupCard> alive(this);
    stopActions(); // it may still be on its way to where it lies
    m_place = parent();
    // Position and scale are measured before the parent changes: a card 100 wide that appears 80
    // wide gets scale 0.8.
    const Point where = m_place->worldPoint(position());
    const float scale = worldBox().width / size().width;
    if (auto* table = above<LineupTable>(m_place.get())) table->cardLifted();
    scene()->add(this, 20);
    setPosition(where);
    setScale(scale);
}

// The place may have left the stage with its window, and then the card holds it alone.
void ZR_NodeLineupCard::layOn(Ref<Node> place)
{
    const Ref<ZR_NodeLineupCard> alive(this);
    // Cleared before the glide, so that a new drag can lift the card again while it still moves.
    const Ref<Node> before = std::exchange(m_place, nullptr);
    const bool returns = place == before;
    const Point from = parent()->worldPoint(position());
    place->add(this, 0);
    setPosition(place->ownPoint(from));
    setScale(1);
    run(moveTo(0.1f, {place->size().width / 2, place->size().height / 2}) +
        callWithNode([returns](Node& card) {
            auto* table = above<LineupTable>(&card);
            if (table && returns) table->cardReturned();
        }));
}
