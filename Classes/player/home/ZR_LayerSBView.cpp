/*
 * Asks for a review and closes on each of three answers: never and now are noted in the settings,
 * now also asks for the gift, and next leaves no note.
 */
#include "player/home/ZR_LayerSBView.h"

#include "core/net/SocketClient.h"
#include "engine/files/Settings.h"
#include "player/data/ReviewGift.h"

ZR_LayerSBView::ZR_LayerSBView()
{
    click("onButNever", [this] {
        settings::set("m_is_sb_jump_draw", 1);
        popLayer();
    });
    click("onButNow", [this] {
        settings::set("m_is_draw_send", 1);
        settings::set("m_is_draw_sb_time", int(SocketClient::getInstance()->getServerTime()));
        popLayer();
        ReviewGift::getInstance()->cs_gift_comment_draw();
    });
    click("onButNext", [this] { popLayer(); });
    open("ccbfiles/gui_pl_gift_view.ccbi");
}
