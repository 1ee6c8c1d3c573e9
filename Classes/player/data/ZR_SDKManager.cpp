/*
 * Passes login, logout, payment and the lord's identity to the platform's Java part and handles
 * its answers. A window registers first; login() then hands it the session, while onBuyFail() only
 * matters as long as a window is there. Leaving the game drops the session and the data of lord
 * and servers before the game starts over.
 */
#include "player/data/ZR_SDKManager.h"

#include "core/GameApplication.h"
#include "core/JavaCppHelper.h"
#include "core/text/Text.h"
#include "player/data/Accounts.h"
#include "player/data/Charge.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_ServerList.h"

namespace {

void tellPlatform(const std::string& method, const std::string& signature, const java::Values& values = {})
{
    // The signature is in JNI notation, and the values must match it in number, order and type.
    java::call(inJava("UCSDKManager", method, signature, "instance"), values);
}

}

void ZR_SDKManager::goLogin() { tellPlatform("gologin", "()V"); }

void ZR_SDKManager::goLogout()
{
    tellPlatform("logout", "()V");
    leaveGame();
}

void ZR_SDKManager::setPay(int price)
{
    const std::string player = std::to_string(ZR_RoleData::getInstance()->uid);
    tellPlatform("pay", "(IILjava/lang/String;Ljava/lang/String;)V",
                 {price, ZR_ServerList::getInstance()->nowServerID, player, player});
}

std::string ZR_SDKManager::getRMBName() { return getText(10000720); }
std::string ZR_SDKManager::setShowStr(int price) { return fillIn("%.2f", price * 10.0); }

void ZR_SDKManager::creatRole()
{
    const auto* role = ZR_RoleData::getInstance();
    const auto* servers = ZR_ServerList::getInstance();
    tellPlatform("createRole", "(Ljava/lang/String;Ljava/lang/String;IILjava/lang/String;)V",
                 {std::to_string(role->uid), role->name, role->level, servers->nowServerID,
                  servers->getNowServerName()});
}

void ZR_SDKManager::registDelegate(Object* window, std::function<void(const std::string&)> onLoginStart)
{
    // Replaces both window and callback. Registering without a callback, as for a payment, means
    // that a later login() counts as not awaited.
    m_delegate = window;
    m_onLoginStart = std::move(onLoginStart);
}

// Outside the login, it means that another player has logged in, unless this one plays with an account of his own.
void ZR_SDKManager::login(const std::string& session)
{
    const bool isAwaited = m_delegate && m_onLoginStart;
    if (!isAwaited && accounts::lastUsed().name.empty()) leaveGame();
    // Must follow leaveGame(), which would clear the new session again.
    m_session = session;
    if (isAwaited) m_onLoginStart(session);
}

void ZR_SDKManager::logout()
{
    // After goLogout() the session is already empty, so the platform's answer to it does not leave
    // the game a second time.
    if (hasLogin()) leaveGame();
}

void ZR_SDKManager::onBuyFail()
{
    if (m_delegate) Charge::getInstance()->payFailed();
}

void ZR_SDKManager::leaveGame()
{
    m_session.clear();
    ZR_RoleData::destroyInstance();
    ZR_ServerList::destroyInstance();
    settings::set("isGameInitOver", false);
    GameApplication::goGame();
}
