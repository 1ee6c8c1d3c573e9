#pragma once

#include "core/Singleton.h"

#include <functional>
#include <string>

// The platform where players have their accounts and pay. Its own windows live in the application's Java part, which
// answers through login(), logout() and onBuyFail().
class ZR_SDKManager : public Singleton<ZR_SDKManager>
{
public:
    static constexpr int platform = 4; // as the login service and the game server number it

    // Opens the platform's login.
    void goLogin();
    // Logs out there too, and leads back to the login.
    void goLogout();
    bool hasLogin() const { return !m_session.empty(); }

    // Pays an offer: see Charge::pay().
    void setPay(int price);
    static std::string getRMBName();
    static std::string setShowStr(int price); // as the shop writes it

    // Tells the platform who plays.
    void creatRole();

    // The window that waits for the platform: the login for a session, the shop for a payment.
    void registDelegate(Object* window, std::function<void(const std::string& session)> onLoginStart = {});

    // The platform's answers.
    void login(const std::string& session);
    void logout();
    void onBuyFail();

    bool firstLoginShown = false; // in this run of the game: from then on it keeps its resources

private:
    void leaveGame();

    std::string m_session;
    Weak<Object> m_delegate;
    std::function<void(const std::string&)> m_onLoginStart;
};
