/*
 * Posts a text to the bound microblog once the player confirms, and hears the outcome through the
 * function it gives to WeiboManager. A success is reported to the server, and the window closes
 * when that has answered. A failure closes it at once with a message.
 */
#include "sharing/ZR_LayerWeiboShare.h"

#include "player/data/ZR_RoleData.h"
#include "sharing/data/WeiboManager.h"
#include "ui/message/ZR_Message.h"

ZR_LayerWeiboShare::ZR_LayerWeiboShare(const std::string& text, uint16_t type) : m_type(type)
{
    BIND(text_message, m_onOk);
    click("onConfirmClicked", [this] { onConfirmClicked(); });
    click("onBackClicked", [this] { popQuietly(); });
    open("ccbfiles/gui_warning_share.ccbi");
    text_message->setText(text);

    WeiboManager::getInstance()->setDelegate(this, [this](bool shared) { shared ? onSuccess() : onFail(); });
}

void ZR_LayerWeiboShare::onConfirmClicked()
{
    // A second tap can't post again for three seconds; then the player may retry.
    m_onOk->setEnabled(false);
    after(3, [this] { m_onOk->setEnabled(true); });
    WeiboManager::getInstance()->postWithStringAndImage(text_message->text());
}

void ZR_LayerWeiboShare::onSuccess()
{
    // Type 0 at level 30 is reported as 30, while type 5 stays 5.
    const int type = m_type ? m_type : ZR_RoleData::getInstance()->level;
    WeiboManager::getInstance()->cs_shared(uint16_t(type), bound(this, [this] { popLayer(); }));
}

void ZR_LayerWeiboShare::onFail()
{
    ZR_Message::toast("分享失败");
    popQuietly();
}
