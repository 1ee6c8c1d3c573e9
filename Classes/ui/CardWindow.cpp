/*
 * Keeps m_uid in step with the card in view. Arrows and swipes both end in turnedTo(), which
 * stores the uid before turned() and the redraw can read it. addCards() has to come before
 * showCards().
 */
#include "ui/CardWindow.h"

#include "engine/Scheduler.h"
#include "engine/Sight.h"

CardWindow::CardWindow(uint64_t uid) : m_uid(uid)
{
    BIND(m_pArrows);
    click("onLeftClicked", [this] {
        m_cards->moveToNextRigth();
        turnedTo(m_cards->uid());
    });
    click("onRightClicked", [this] {
        m_cards->moveToNextLeft();
        turnedTo(m_cards->uid());
    });
}

void CardWindow::addCards(Node& room, const Ref<CardCarousel>& cards)
{
    m_cards = cards;
    m_cards->arrows = m_pArrows;
    m_cards->onTurned = [this] { turnedTo(m_cards->uid()); };
    room.add(m_cards);
}

void CardWindow::showCards(std::vector<uint64_t> uids)
{
    m_cards->show(std::move(uids), m_uid);
    // Read back, as the carousel may have fallen back to its first card, or to 0 for an empty
    // list.
    m_uid = m_cards->uid();
}

void CardWindow::playRise(std::string_view timeline)
{
    play(timeline);
    scheduler::after(sight::reaction, [pause = touches::pause()] {});
}

void CardWindow::turnedTo(uint64_t uid)
{
    m_uid = uid;
    turned();
    dirty();
}
