/*
 * Offers the lord two accounts to log in to, and goes away after either choice as well as on the
 * close button.
 */
#include "sharing/ZR_LayerWeiboBand.h"

#include "sharing/data/WeiboManager.h"

ZR_LayerWeiboBand::ZR_LayerWeiboBand(std::string_view title, std::string_view text)
{
    BIND(m_title, text_message);
    click("onCloseClick", [this] { removeFromParent(); });
    click("onSinaClick", [this] {
        WeiboManager::getInstance()->sinaLogin();
        removeFromParent();
    });
    click("onTcClick", [this] {
        WeiboManager::getInstance()->tcLogin();
        removeFromParent();
    });
    open("ccbfiles/gui_warning_share_2.ccbi");
    // Set after open(), which fills the two labels.
    m_title->setText(title);
    text_message->setText(text);
}
