#include "player/login/ZR_LayerNoticeSub.h"

ZR_LayerNoticeSub::ZR_LayerNoticeSub(const ZR_NoticeSubData& page)
{
    bind("icon", icon);
    bind("title", title);
    bind("titleTTF", titleTTF);
    click("onBuyClicked", [this] { popLayer(); });
    open("ccbfiles/gui_notice_sub.ccbi");
    icon->setPicture(page.pictureFile());
    title->setText(page.title);
    titleTTF->setText(page.text);
}
