/*
 * Sends a text or a rendered invitation picture through the Java part. Both public ways first
 * check with isReady() that the messenger can be used, then send() remembers the scene and hands
 * over one string. When Java reports a success, onSendSuccess() uses the remembered scene to
 * decide whether the server hears of it.
 */
#include "sharing/ZR_WeChatManager.h"

#include "core/JavaCppHelper.h"
#include "core/net/Request.h"
#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "engine/Director.h"
#include "engine/Notifications.h"
#include "engine/files/Files.h"
#include "player/data/ZR_ServerList.h"
#include "sharing/ZR_LayerWebChatInvite.h"
#include "sharing/data/Messages.h"
#include "social/data/Invitation.h"
#include "ui/message/ZR_Message.h"

static java::Method messenger(const std::string& method, const std::string& signature)
{
    return inJava("WeChatSDkManager", method, signature, "getInstance");
}

static bool isReady()
{
    const bool isInstalled = java::callBool(messenger("isInstall", "()Z"));
    // Support is asked for only when the messenger is installed, so the message below can tell the
    // two failures apart.
    if (isInstalled && java::callBool(messenger("isSuppotApi", "()Z"))) return true;
    ZR_Message::toast(isInstalled ? "微信版本过低" : "还未安装微信或还未登录微信");
    return false;
}

void ZR_WeChatManager::send(const std::string& method, const std::string& what, Scene scene)
{
    // Kept here because onSendSuccess() isn't told the scene.
    m_scene = scene;
    java::call(messenger(method, "(ILjava/lang/String;)V"), {int(scene), what});
}

void ZR_WeChatManager::sendText(const std::string& text, Scene scene)
{
    if (isReady()) send("sendText", text, scene);
}

void ZR_WeChatManager::sendTextAndImage(const std::string& inviteCode, Scene scene)
{
    if (!isReady()) return;
    const auto* servers = ZR_ServerList::getInstance();
    const auto detail = fillIn("我在[%d区%s ]等你！", servers->nowServerID, servers->getNowServerName());
    const std::string file = files::writablePath() + "webchat.png";
    const auto card = make<ZR_LayerWebChatInvite>(inviteCode, detail);
    // Java gets the path of the picture, so nothing is sent if saving fails.
    if (director::savePicture(file, card)) send("sendImage", file, scene);
}

void ZR_WeChatManager::onSendSuccess()
{
    // A message to a single Friend skips this request but still gets all that follows.
    if (m_scene == Friends) Request(message::sharedOnWeChat).send();
    m_scene = None;
    ZR_Message::toast("分享成功");
    Invitation::getInstance()->lastWeiXinShareSec = SocketClient::getInstance()->getServerTime();
    notifications::post("shared");
}
