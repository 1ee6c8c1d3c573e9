/*
 * Asks the server whether the gift for a review is open and how far the lord is with it, and
 * fetches it. The state is kept in memory and in the device's settings, both written in one place
 * so that they agree.
 */
#include "player/data/ReviewGift.h"

#include "core/RewardTempleteValue.h"
#include "core/net/Refusal.h"
#include "core/net/SocketClient.h"
#include "engine/files/Settings.h"
#include "player/data/Messages.h"

ReviewGift::ReviewGift() { on(message::reviewGift, &ReviewGift::sc_gift_comment_info); }

void ReviewGift::cs_gift_comment_info() { Request(message::reviewGift).send(); }

void ReviewGift::cs_gift_comment_draw()
{
    ask(Request(message::takeReviewGift), 10, [this](SerBuffer& reply) {
        const bool given = readResult(reply) == 1;
        setDrawn(2); // also when it was refused: it is gone
        if (given) showRewards(readRewards(reply), "获得评论礼包");
    });
}

void ReviewGift::setDrawn(int state)
{
    drawn = state;
    settings::set("m_is_draw_sb", state);
}

void ReviewGift::sc_gift_comment_info(SerBuffer& reply)
{
    const bool open = reply.u8() == 1;
    const int state = reply.u8();
    // Nothing is changed by a reply cut short, neither here nor on the device.
    if (!reply.ok()) return;
    isOpen = open;
    setDrawn(state);
    // The time and the counter move on only while an open gift waits for him.
    if (!isOpen || drawn != 1) return;
    settings::set("m_is_draw_sb_time", int(SocketClient::getInstance()->getServerTime()));
    settings::set("m_is_draw_login_timer", settings::getInt("m_is_draw_login_timer") + 1);
}
