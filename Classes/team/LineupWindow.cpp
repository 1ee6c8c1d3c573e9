/*
 * Draws the six places of the lineup and carries a dragged card from lifting to the server's
 * answer. Lifting sets m_isRearranging, which holds back redraws; a drop on a place notes the
 * exchange and sends it; rearranged then lets showLineup rebuild the cards, and glide moves one of
 * them in from the other place.
 */
#include "team/LineupWindow.h"

#include "generals/ZR_NodeGerList.h"
#include "player/data/Pages.h"
#include "team/data/ZR_TeamData.h"

#include "core/text/Text.h"

LineupWindow::LineupWindow()
{
    for (int i = 0; i < 6; ++i) {
        const std::string number = std::to_string(i + 1);
        bind("m_pGer" + number, m_cards[i]);
        bind("m_pOnUp" + number, m_slots[i].add);
        bind("m_pOnLock" + number, m_slots[i].lock);
        bind("m_pTTFLV" + number, m_slots[i].hint);
        click("OnUp" + number, [this, i] { pushLayer(make<ZR_NodeGerList>(ZR_NodeGerList::Fights, i)); });
    }
}

void LineupWindow::showLineup()
{
    // A redraw would replace the contents of all the places, and with them the card being dragged.
    if (m_isRearranging) return; // a card that he holds stays in his hand
    const auto* team = ZR_TeamData::getInstance();
    // With a limit of 3 the first locked place shows the first level of the list, with 4 the
    // second; each further locked place takes the next one.
    auto opensNext = ZR_TeamData::morePlacesFrom.begin() + team->getLimitGer() - 3;
    for (int i = 0; i < 6; ++i) {
        const Slot& slot = m_slots[i];
        const GerData* general = team->slots[i].ger;
        const bool isFree = team->isPlaceFree(i), isLocked = !general && !isFree;
        m_cards[i]->setContent(general ? make<ZR_NodeLineupCard>(*general, i) : nullptr);
        slot.add->setVisible(isFree);
        slot.lock->setVisible(isLocked);
        if (isLocked) slot.hint->setText(fillIn("%d级开启", *opensNext++));
    }
    // After the cards are rebuilt, since glide moves the one that now stands in the place.
    glide(m_cards, m_exchange);
}

void LineupWindow::openGeneral(const GerData* general)
{
    if (!general) return;
    ZR_TeamData::getInstance()->nowGer = general->gerID;
    goTo(page::general);
}

void LineupWindow::cardTapped(int slot) { openGeneral(ZR_TeamData::getInstance()->slots[slot].ger); }

// It can be laid on each of the six places, whoever may fight besides.
void LineupWindow::cardLifted()
{
    m_isRearranging = true;
    for (const Slot& slot : m_slots) {
        slot.add->setVisible(false);
        slot.lock->setVisible(false);
    }
}

void LineupWindow::rearranged()
{
    // Cleared before dirty(), as showLineup does nothing while it is set.
    m_isRearranging = false;
    dirty();
}

Node* LineupWindow::cardDropped(int slot, Point world)
{
    for (int target = 0; target < 6; ++target) {
        if (!m_cards[target]->hit(world)) continue;
        // Noted before the request, for the redraw that its answer brings. A drop beside all the
        // places sends nothing and returns null.
        m_exchange = {slot, target};
        ZR_TeamData::getInstance()->cs_ger_move_pos(slot + 1, target + 1,
                                                    bound(this, [this] { rearranged(); }));
        return m_cards[target];
    }
    return nullptr;
}

// Whoever stands now where the card was comes from where it has been laid: the one who has given way, or after a refusal
// the one who was on it.
void LineupWindow::glide(const Places& places, Exchange& exchange)
{
    // Emptied as it is read, so one exchange glides once; the -1 left behind fails isPlace in
    // later redraws.
    const auto [from, to] = std::exchange(exchange, {});
    const auto isPlace = [&](int place) { return place >= 0 && place < int(places.size()); };
    if (!isPlace(from) || !isPlace(to)) return;
    const Node& place = *places[from];
    if (place.children().empty()) return;
    Node& card = *place.children().front();
    const Point middle = card.position();
    // The same spot within the other place, turned into this place's coordinates: the card starts
    // there and ends at its own middle.
    card.setPosition(place.ownPoint(places[to]->worldPoint(middle)));
    card.run(moveTo(0.1f, middle));
}
