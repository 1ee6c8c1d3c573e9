#include "player/data/ReviewGift.h"

#include "core/RewardTempleteValue.h"
#include "core/net/SocketClient.h"
#include "engine/files/Settings.h"

ReviewGift::ReviewGift()
{
    on(12204, &ReviewGift::sc_gift_comment_info);
    on(12206, &ReviewGift::sc_gift_comment_draw);
}

void ReviewGift::cs_gift_comment_info() { Request(12203).send(); }
void ReviewGift::cs_gift_comment_draw() { Request(12205).sendAndWait(10); }

void ReviewGift::setDrawn(int state)
{
    drawn = state;
    settings::set("m_is_draw_sb", state);
}

void ReviewGift::sc_gift_comment_info(SerBuffer& reply)
{
    const bool open = reply.u8() == 1;
    const int state = reply.u8();
    if (!reply.ok()) return;
    isOpen = open;
    setDrawn(state);
    if (!isOpen || drawn != 1) return;
    settings::set("m_is_draw_sb_time", int(SocketClient::getInstance()->getServerTime()));
    settings::set("m_is_draw_login_timer", settings::getInt("m_is_draw_login_timer") + 1);
}

void ReviewGift::sc_gift_comment_draw(SerBuffer& reply)
{
    const bool given = accepted(reply);
    setDrawn(2); // also when it was refused: it is gone
    if (given) showRewards(readRewards(reply), "获得评论礼包");
}
