#pragma once

#include "core/Store.h"

#include <functional>
#include <string>

// The two microblogs where a lord can tell of his luck. Binding the first one brings him a reward, and so does sharing.
// Their own windows live in the application's Java part, which answers through the functions that begin with "on".
class WeiboManager : public Store<WeiboManager>
{
public:
    enum Kind { None, Sina, Tencent };

    WeiboManager();

    static Kind getWeiboType(); // which one is bound
    static bool isSinaLogin();
    static bool isTCLogin();
    void sinaLogin();
    void tcLogin();
    void sinaLogout();
    void tcLogout();
    std::function<void()> onChanged = [] {}; // another one is bound, or none

    // Shares a text on the one that is bound.
    void postWithStringAndImage(const std::string& text);
    static void postSMS(const std::string& text); // or as a text message of the phone
    // The window that waits to hear how it went. Without one the player is told.
    void setDelegate(Object* window, std::function<void(bool shared)> answer);
    // Tells the server what has been shared, which gives a reward; `told` is called when it has answered.
    void cs_shared(uint16_t type, std::function<void()> told);
    // What a lord may say.
    static std::string getRandmessage(int number, Kind kind);

    void onLoginSuccess();
    void onLoginFail();
    void onLogOutSuccess();
    void onLogOutFail();
    void onShareSuccess();
    void onShareFail(const std::string& why = "分享失败");

private:
    void lastUserCheck(const std::string& account);
    void setWeiboType(Kind kind);

    Kind m_binding = None;
    Weak<Object> m_delegate;
    std::function<void(bool)> m_answer;
};
