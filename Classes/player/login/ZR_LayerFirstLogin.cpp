#include "player/login/ZR_LayerFirstLogin.h"

#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "player/data/ZR_SDKManager.h"
#include "player/login/ZR_LayerAccoutManager.h"
#include "player/login/ZR_SceneServerList.h"
#include "ui/message/ZR_Message.h"

ZR_LayerFirstLogin::ZR_LayerFirstLogin()
{
    BIND(LabelAccount, m_pNodeServer, ServerID, ServerName, ServerStatus);
    click("onClickInputAccount", [this] { pushLayer(make<ZR_LayerAccoutManager>()); });
    click("onClickServerList", [this] { onClickServerList(); });
    click("onLoginClicked", [this] { onLoginClicked(); });
    open("ccbfiles/gui_login_first.ccbi");

    auto* platform = ZR_SDKManager::getInstance();
    platform->firstLoginShown = true;
    platform->registDelegate(this, [this](auto& session) { onLoginStart(session); });
    platform->goLogin();
}

void ZR_LayerFirstLogin::onResetWnd()
{
    const auto* list = ZR_ServerList::getInstance();
    const auto account = accounts::lastUsed();
    LabelAccount->setText(account.name.empty() ? "平台账号" : account.name);
    m_pNodeServer->setVisible(list->isLoggedIn);
    showServer(list->getServerListByID(list->nowServerID), ServerID, ServerName, ServerStatus);
}

// The platform has let him in, which payments need, whoever plays.
void ZR_LayerFirstLogin::onLoginStart(const std::string& session)
{
    if (!logInAsBefore()) accounts::logInByPlatform(session, this, [this] { dirty(); });
}

// False when it was by the platform's account.
bool ZR_LayerFirstLogin::logInAsBefore()
{
    const auto account = accounts::lastUsed();
    if (account.name.empty()) return false;
    onAppAccountLogin(account);
    return true;
}

void ZR_LayerFirstLogin::logInAgain()
{
    if (!logInAsBefore()) ZR_SDKManager::getInstance()->goLogin();
}

void ZR_LayerFirstLogin::onPlatformChosen()
{
    accounts::choosePlatform();
    ZR_ServerList::getInstance()->isLoggedIn = false;
    dirty();
    ZR_SDKManager::getInstance()->goLogin();
}

void ZR_LayerFirstLogin::onGusetLoginStart()
{
    accounts::makeGuest(this, [this](auto& name, auto& password) {
        const accounts::Account guest{name, accounts::digest(password)};
        onAppAccountLogin(guest, [guest, password] {
            accounts::remember(guest);
            ZR_Message::box(getText(10000316), fillIn(getText(10000857), guest.name, password));
        });
    });
}

// Until the service has answered he is nobody, so that he can't enter as who was here before.
void ZR_LayerFirstLogin::onAppAccountLogin(const accounts::Account& account, accounts::Then then)
{
    static constexpr Refusal why[] = {{accounts::Silence, 10000048},
                                      {1, 10000034},
                                      {2, 10000035},
                                      {3, 10000030},
                                      {Refusal::Other, 10000048, 10000037}};
    ZR_ServerList::getInstance()->isLoggedIn = false;
    dirty();
    accounts::logIn(
        account, this,
        [this, then] {
            dirty();
            if (then) then();
        },
        why);
}

void ZR_LayerFirstLogin::setServerID(int id)
{
    ZR_ServerList::getInstance()->nowServerID = id;
    dirty();
}

void ZR_LayerFirstLogin::onClickServerList() { pushLayer(make<ZR_SceneServerList>()); }

void ZR_LayerFirstLogin::onLoginClicked()
{
    static constexpr Refusal why[] = {
        {2, 10000043}, {3, 10000044}, {4, 10000045}, {5, 10000046}, {Refusal::Other, 10000047}};
    const auto* list = ZR_ServerList::getInstance();
    if (!list->isLoggedIn || list->servers.empty()) return logInAgain();
    const auto* server = list->getServerListByID(list->nowServerID);
    if (!server) return onClickServerList();

    auto* client = SocketClient::getInstance();
    client->setAddress(server->address);
    every("line", 0.1f, [client](float) { // where no server answers, nobody needs to wait
        if (!client->isConnecting() && !client->isConnected()) client->disconnect();
    });
    enterServer(
        this, why, [this](Welcome welcome) { enter(welcome); }, [this] { stayOutside(); });
    accounts::reportServer();
}

// For good: an answer that is still on its way would let him in while he chooses something else.
void ZR_LayerFirstLogin::stayOutside()
{
    stop("line");
    SocketClient::getInstance()->disconnect();
    dirty();
}

void ZR_LayerFirstLogin::enter(Welcome welcome)
{
    stop("line");
    SocketClient::getInstance()->stage = SocketClient::Stage::LoggedIn;
    if (!welcome.hasLord)
        makeLord();
    else if (!welcome.hasGeneral)
        chooseFirstGeneral();
    else
        startLoading();
}
