#include "player/login/ZR_LayerNoticeSub.h"

ZR_LayerNoticeSub::ZR_LayerNoticeSub(const ZR_NoticeSubData& page)
{
    BIND(icon, title, titleTTF);
    click("onBuyClicked", [this] { popLayer(); });
    open("ccbfiles/gui_notice_sub.ccbi");
    icon->setPicture(page.pictureFile());
    title->setText(page.title);
    titleTTF->setText(page.text);
}
