/*
 * Keeps the bound microblog in the settings and passes logins, logouts and posts to the Java part.
 * A login only notes the wanted kind in m_binding; it becomes the bound one when onLoginSuccess()
 * arrives, which may also ask the server for the reward. The outcome of a post goes to the window
 * given to setDelegate(), or to a toast without one. Such a window can then call cs_shared() to
 * report the share.
 */
#include "sharing/data/WeiboManager.h"

#include "core/JavaCppHelper.h"
#include "core/RewardTempleteValue.h"
#include "core/text/Tables.h"
#include "player/data/ZR_ServerList.h"
#include "sharing/data/Messages.h"
#include "social/data/Invitation.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

static java::Method blog(const std::string& method, const std::string& signature = "()V")
{
    return inJava("WeiboManager", method, signature, "instance");
}

WeiboManager::WeiboManager() { lastUserCheck(ZR_ServerList::getInstance()->accountID); }

// Another player's binding is none of his. The account's id tells them apart: its name may be a session, with which
// anybody could log in.
void WeiboManager::lastUserCheck(const std::string& account)
{
    // The same account keeps its binding. For another one the id is set before setWeiboType(),
    // whose flush then covers both values.
    if (settings::getText("LastLogin") == account) return;
    settings::set("LastLogin", account);
    setWeiboType(None);
}

WeiboManager::Kind WeiboManager::getWeiboType() { return Kind(settings::getInt("LastWeiboType")); }

// Works in the constructor too, since onChanged starts as a function that does nothing.
void WeiboManager::setWeiboType(Kind kind)
{
    settings::set("LastWeiboType", int(kind));
    settings::flush();
    onChanged();
}

bool WeiboManager::isSinaLogin() { return !java::callBool(blog("isSinaAuthorExpired", "()Z")); }
bool WeiboManager::isTCLogin() { return !java::callBool(blog("isAuthorizeExpired", "()Z")); }

void WeiboManager::sinaLogin()
{
    // Java's success call doesn't say which microblog it means, so this is remembered until then.
    m_binding = Sina;
    java::call(blog("loginSina"));
}

void WeiboManager::tcLogin()
{
    m_binding = Tencent;
    java::call(blog("login"));
}

// The binding stays until Java calls onLogOutSuccess().
void WeiboManager::sinaLogout() { java::call(blog("logSinaOut")); }

// This one doesn't answer.
void WeiboManager::tcLogout()
{
    java::call(blog("logout"));
    onLogOutSuccess();
}

void WeiboManager::onLoginSuccess()
{
    ZR_Message::toast("登录成功");
    setWeiboType(m_binding);
    // isBindWeibo is set only when the server answers 1, so after another answer the next login
    // asks again.
    if (Invitation::getInstance()->state.isBindWeibo) return;
    ask(Request(message::bindWeibo), 0, [](SerBuffer& reply) {
        if (reply.u8() != 1) return;
        Invitation::getInstance()->state.isBindWeibo = true;
        ZR_Message::toast("微博绑定成功，奖品已经发放到邮箱！");
    });
}

void WeiboManager::onLoginFail() { ZR_Message::toast("微博登录失败"); }

void WeiboManager::onLogOutSuccess()
{
    ZR_Message::toast("解除绑定成功");
    setWeiboType(None);
}

void WeiboManager::onLogOutFail() { ZR_Message::toast("解除绑定失败"); }

void WeiboManager::postWithStringAndImage(const std::string& text)
{
    // Whatever isn't Tencent goes to Sina, also when nothing is bound.
    const auto method = getWeiboType() == Tencent ? "sendMessage" : "sendSinaMessage";
    java::call(blog(method, "(Ljava/lang/String;)V"), {text});
}

void WeiboManager::postSMS(const std::string& text)
{
    java::call(blog("postSMS", "(Ljava/lang/String;)V"), {text});
}

void WeiboManager::setDelegate(Object* window, std::function<void(bool)> answer)
{
    m_delegate = window;
    m_answer = std::move(answer);
}

void WeiboManager::onShareSuccess()
{
    // The reference is weak: once the window is gone, its function isn't called and the player
    // gets the toast.
    if (m_delegate)
        m_answer(true);
    else
        ZR_Message::toast("分享成功");
}

void WeiboManager::onShareFail(const std::string& why)
{
    if (m_delegate)
        m_answer(false);
    else
        ZR_Message::toast(why);
}

void WeiboManager::cs_shared(uint16_t type, std::function<void()> told)
{
    static constexpr Refusal why[] = {
        {2, "不能重复分享"}, {3, "没有可以分享的事件"}, {Refusal::Other, "分享失败"}};
    ask(Request(message::sharedOnWeibo).u16(type), 15, [told](SerBuffer& reply) {
        // Rewards come as a counted row of lists and are joined for one window: lists of two and
        // one show three together.
        if (accepted(reply, why)) {
            std::vector<RewardTempleteValue> rewards;
            reply.each(reply.u16(), [&](SerBuffer& reply) {
                std::ranges::copy(readRewards(reply), std::back_inserter(rewards));
            });
            if (!rewards.empty()) showRewards(std::move(rewards));
            ZR_Message::toast("分享成功");
        }
        // Runs after a refusal too, so a caller that closes its window here isn't left waiting.
        told();
    });
}

std::string WeiboManager::getRandmessage(int number, Kind kind)
{
    std::vector<std::string> texts;
    eachRow("xml/role_weibo.xml", [&](Row row) {
        if (row.number("index") == 0)
            for (const Row message : row) texts.emplace_back(message[kind == Tencent ? "tc" : "sina"]);
    });
    // A negative number turns into a huge size_t and so gives the empty string, like one past the
    // end.
    return size_t(number) < texts.size() ? texts[number] : "";
}
