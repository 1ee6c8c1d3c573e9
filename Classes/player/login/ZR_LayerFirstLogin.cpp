#include "player/login/ZR_LayerFirstLogin.h"

#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "player/data/ZR_SDKManager.h"
#include "player/data/ZR_ServerList.h"
#include "player/login/ZR_LayerAccoutManager.h"
#include "player/login/ZR_SceneServerList.h"
#include "ui/message/ZR_Message.h"

ZR_LayerFirstLogin::ZR_LayerFirstLogin()
{
    bind("LabelAccount", LabelAccount);
    bind("m_pNodeServer", m_pNodeServer);
    bind("ServerID", ServerID);
    bind("ServerName", ServerName);
    bind("ServerStatus", ServerStatus);
    click("onClickInputAccount", [this] { pushLayer(make<ZR_LayerAccoutManager>(), true); });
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
    m_pNodeServer->setVisible(list->hasLogin());
    showServer(list->getServerListByID(list->nowServerID), ServerID, ServerName, ServerStatus);
    arrange();
}

// The platform has let him in, which payments need, whoever plays.
void ZR_LayerFirstLogin::onLoginStart(const std::string& session)
{
    if (!logInAsBefore()) accounts::logInByPlatform(session, this, [this] { onLoginSuccess(); });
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
    ZR_ServerList::getInstance()->accountID.clear();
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

void ZR_LayerFirstLogin::onAppAccountLogin(const accounts::Account& account, accounts::Then then)
{
    static constexpr Refusal why[] = {{accounts::Silence, 10000048},
                                      {1, 10000034},
                                      {2, 10000035},
                                      {3, 10000030},
                                      {Refusal::Other, 10000048, 10000037}};
    accounts::logIn(
        account, this,
        [this, then] {
            onLoginSuccess();
            if (then) then();
        },
        why);
}

void ZR_LayerFirstLogin::onLoginSuccess()
{
    const auto* server = ZR_ServerList::getInstance()->defaultServer();
    setServerID(server ? server->id : 0);
}

void ZR_LayerFirstLogin::setServerID(int id)
{
    ZR_ServerList::getInstance()->nowServerID = id;
    dirty();
}

void ZR_LayerFirstLogin::onClickServerList() { pushLayer(make<ZR_SceneServerList>(), true); }

void ZR_LayerFirstLogin::onLoginClicked()
{
    const auto* list = ZR_ServerList::getInstance();
    if (!list->hasLogin()) return logInAgain();
    const auto* server = list->getServerListByID(list->nowServerID);
    if (!server) return onClickServerList();

    ZR_Message::wait(25, bound(this, [this] { giveUp(); }));
    once(12302, &ZR_LayerFirstLogin::sc_version);
    SocketClient::getInstance()->setAddress(server->address);
    list->cs_version();
    every("line", 0.1f, [this](float) { checkLine(); });
    accounts::reportServer();
}

// Where no server answers, nobody needs to wait.
void ZR_LayerFirstLogin::checkLine()
{
    const auto* client = SocketClient::getInstance();
    if (!client->isConnecting() && !client->isConnected()) giveUp();
}

// For good: an answer that is still on its way would let him in while he chooses something else.
void ZR_LayerFirstLogin::giveUp()
{
    stop("line");
    SocketClient::getInstance()->disconnect();
    ZR_Message::removeWait();
    ZR_Message::toast(getText(10000051));
}

void ZR_LayerFirstLogin::sc_version(SerBuffer& reply)
{
    const int result = reply.u8();
    if (result == 1) {
        once(10002, &ZR_LayerFirstLogin::sc_account_login);
        once(10017, [](SerBuffer& reply) { ZR_ServerList::getInstance()->hasCodes = reply.u8() == 1; });
        ZR_ServerList::getInstance()->cs_account_login();
    } else if (result == 2) {
        stop("line");
        ZR_Message::box({.title = getText(10000040),
                         .text = getText(10000042),
                         .yes = getText(10000041),
                         .then = goUpdate});
    }
}

void ZR_LayerFirstLogin::sc_account_login(SerBuffer& reply)
{
    constexpr int wrongTicket = 2, oldTicket = 3;
    static constexpr Refusal why[] = {{wrongTicket, 10000043},
                                      {oldTicket, 10000044},
                                      {4, 10000045},
                                      {5, 10000046},
                                      {Refusal::Other, 10000047}};
    stop("line");
    ZR_Message::removeALLMessage();
    auto* list = ZR_ServerList::getInstance();
    const int result = reply.u16();
    if (result == wrongTicket || result == oldTicket) {
        list->accountID.clear(); // only a new login helps
        dirty();
    }
    if (result != 1) return tell(result, why);

    const bool hasRole = reply.u8() == 1, hasGeneral = reply.u8() == 1;
    list->isShowCode = reply.u8() == 2;
    if (!reply.ok()) return tell(Refusal::Other, why);
    SocketClient::getInstance()->isStranger = false;
    SocketClient::getInstance()->stage = SocketClient::Stage::LoggedIn;
    if (!hasRole)
        makeLord();
    else if (!hasGeneral)
        chooseFirstGeneral();
    else
        startLoading();
}
