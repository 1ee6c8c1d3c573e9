/*
 * Asks the login service over HTTP and keeps the last used account on the device. A question is
 * put together by form(), goes to an address from service(), and its answer passes through
 * answered(), which stops the wheel and then either hands the reply on or tells the refusal.
 * Logins fill ZR_ServerList, from which bindGuest() and reportServer() read later, so these two
 * need a login before them. The player's own account lies in info.xml, and a setting beside it
 * says whether he chose the platform's instead.
 */
#include "player/data/Accounts.h"

#include "core/MD5.h"
#include "core/OCandCppHelper.h"
#include "engine/Scheduler.h"
#include "engine/files/Files.h"
#include "engine/files/Http.h"
#include "engine/files/Json.h"
#include "engine/files/Settings.h"
#include "engine/files/Xml.h"
#include "player/data/ZR_SDKManager.h"
#include "player/data/ZR_ServerList.h"
#include "ui/message/ZR_Message.h"

#include <fmt/format.h>

namespace accounts {
namespace {

constexpr Refusal unknownSession[] = {
    {Silence, 10000036}, {1, 10000034}, {2, 10000035}, {3, 10000027}, {Refusal::Other, 10000025}};
constexpr Refusal noGuests[] = {{Silence, 10000036}, {Refusal::Other, 10000049}};
constexpr Refusal notCreated[] = {
    {Silence, 10000025, 10000019}, {1, 10000026}, {2, 10000027}, {3, 10000028}, {4, 10000029},
    {Refusal::Other, 10000030}};
constexpr Refusal wrongPassword[] = {{1, 10000034}, {2, 10000035}, {Refusal::Other, 10000025}};

// Each question has its own result for a yes.
constexpr int loggedIn = 0, created = 0, guestMade = 1, passwordChanged = 3;

using Fields = std::initializer_list<std::pair<const char*, std::string>>;
// Joins the fields as "account=li&devid=7". Only the values are escaped, so the names must be fit
// for an address as they stand; the '?' is left to the callers.
std::string form(Fields fields)
{
    std::string text;
    for (auto& [name, value] : fields)
        text += (text.empty() ? "" : "&") + std::string(name) + '=' + http::escape(value);
    return text;
}

// Adds the slash itself, so `path` comes without one in front.
std::string service(const std::string& path)
{
    return settings::service("GAME_LOGIN_SERVICE", "127.0.0.1:12380") + '/' + path;
}

// The wheel turns until then, for a minute at most, and goes with its window.
http::Then answered(Object* window, int yes, std::span<const Refusal> why,
                    std::function<void(const Json::Value&)> then)
{
    // Counts up with each question, so that two questions of one window have timers of different
    // names and the answer to one doesn't stop the wheel of the other.
    static int asked = 0;
    const auto wheel = "wheel " + std::to_string(++asked);
    // The callback does nothing: it is there to own the wheel, which goes when the timer is done
    // or stopped. An answer that comes after the 60 seconds is still handled.
    scheduler::once(window, wheel, 60, [turning = ZR_Message::turnWheel()](float) {});
    // The copy of `why` is a span and holds no rows, so the table has to outlive the request:
    // static or at namespace level, as all those passed here are.
    return [=](const http::Answer& answer) {
        scheduler::stop(window, wheel);
        const Json::Value reply = json::parse(answer.body);
        // A status other than 200 and a body that is no JSON object both become Silence, so the
        // callers' tables need just one row for them.
        const int result = answer.code == 200 && reply.isObject() ? json::number(reply, "result") : Silence;
        // The yes differs by question: 3 is success for changePassword(), but a refusal for
        // logIn(), where unknownAccount turns it into 10000027.
        if (result == yes)
            then(reply);
        else
            tell(result, why);
    };
}

// Proves that the player knows the account's password, for a moment.
struct Key {
    // Callers send `time` along as curtime, since the hash can't be checked without it.
    explicit Key(const Account& account)
        : time(std::to_string(scheduler::now())),
          key(GetMD5Code(account.name + account.password + time + settings::configured("GAME_LOGIN_SALT")))
    {}
    // `time` has to stand before `key`: members are initialised in the order of their declaration,
    // and the hash reads it.
    std::string time, key;
};

std::string device() { return OCandCppHelper::getUniString(); }
std::string version() { return OCandCppHelper::getVervion(); }

void enter(const Account& account, const Json::Value& reply)
{
    auto* list = ZR_ServerList::getInstance();
    list->initList(reply);
    list->account = account.name;
    list->password = account.password;
}

constexpr auto byPlatform = "PlaysByPlatform";
std::string memory() { return files::writablePath() + "info.xml"; }
Account unwritten; // that the disk has no room for: he is still himself, until the game ends

}

// What comes out is kept in info.xml and sent to the service, so another salt would no longer fit
// the accounts that exist. Key mixes in a different one.
std::string digest(std::string_view password)
{
    return GetMD5Code(std::string(password) + settings::configured("GAME_PASSWORD_SALT"));
}

void logIn(const Account& account, Object* window, Then then, std::span<const Refusal> why)
{
    const Key key(account);
    const auto question = form({{"account", account.name},
                                {"loginkey", key.key},
                                {"curtime", key.time},
                                {"version", version()},
                                {"devid", device()}});
    http::get(service("baseinfo/?" + question), window,
              answered(window, loggedIn, why, [=](const Json::Value& reply) {
                  // The list is filled before `then` runs, so that it can already read the servers
                  // and the account.
                  enter(account, reply);
                  then();
              }));
}

void logInByPlatform(const std::string& session, Object* window, Then then)
{
    const auto question = form({{"sessionID", session}, {"devid", device()}, {"version", version()}});
    http::get(service("login_uc_ard?" + question), window,
              answered(window, loggedIn, unknownSession, [=](const Json::Value& reply) {
                  // Leaving before enter() keeps a late answer from the platform from replacing
                  // the account and the servers of his own login; `then` isn't called either.
                  if (!lastUsed().name.empty()) return; // he has logged in with his own meanwhile
                  enter({session, ""}, reply);
                  then();
              }));
}

void askServers(Object* window, Then then)
{
    // Static, because the answer reads it long after this function has returned.
    static constexpr Refusal why[] = {{Silence, 10000048}, {Refusal::Other, 10000050}};
    const auto question =
        form({{"srctype", std::to_string(ZR_SDKManager::platform)}, {"version", version()}});
    http::get(service("server_list?" + question), window,
              answered(window, loggedIn, why, [=](const Json::Value& reply) {
                  ZR_ServerList::getInstance()->initList(reply);
                  then();
              }));
}

void makeGuest(Object* window, std::function<void(const std::string&, const std::string&)> then)
{
    const auto question = form({{"macaddr", device()}, {"devid", device()}, {"version", version()}});
    http::get(service("guest?" + question), window,
              answered(window, guestMade, noGuests, [=](const Json::Value& reply) {
                  // Nobody is logged in or remembered yet: that is up to `then`, which gets the
                  // name and password as the service made them.
                  then(json::text(reply, "account"), json::text(reply, "password"));
              }));
}

void create(const Account& account, const std::string& phone, Object* window, Then then)
{
    const auto wishes = form({{"account", account.name},
                              {"password", account.password},
                              {"phoneNum", phone},
                              {"devid", device()}});
    // Sent as the body of a post, unlike the other questions. Success neither logs the new account
    // in nor remembers it.
    http::post(service("create/"), wishes, window,
               answered(window, created, notCreated, [=](auto&) { then(); }));
}

// The key is made from the old password in `account`. newPassword is sent as given, so it has to
// be a digest already. Neither ZR_ServerList nor info.xml learns of it here; `then` has to see to
// that.
void changePassword(const Account& account, const std::string& newPassword, Object* window, Then then)
{
    const Key key(account);
    const auto question = form({{"account", account.name},
                                {"loginkey", key.key},
                                {"newpassword", newPassword},
                                {"curtime", key.time}});
    http::get(service("change_password/?" + question), window,
              answered(window, passwordChanged, wrongPassword, [=](auto&) { then(); }));
}

void bindGuest(const Account& account, const std::string& phone, Object* window, Then then)
{
    const auto* guest = ZR_ServerList::getInstance();
    // The key proves the guest, taken from ZR_ServerList as he logged in, while `account` is the
    // new one that he is to own.
    const Key key({guest->account, guest->password});
    const auto question = form({{"account", guest->account},
                                {"loginkey", key.key},
                                {"curtime", key.time},
                                {"newaccount", account.name},
                                {"newpassword", account.password},
                                {"phoneNum", phone},
                                {"devid", device()}});
    http::get(service("bind?" + question), window,
              answered(window, created, notCreated, [=](auto&) { then(); }));
}

void reportServer()
{
    auto* list = ZR_ServerList::getInstance();
    const auto report = form({{"accid", list->accountID}, {"serverID", std::to_string(list->nowServerID)}});
    // No window waits for this, so the list itself stands in for one. The answer is dropped, and a
    // failure isn't told.
    http::get(service("select?" + report), list, [](auto&) {});
}

Account remembered()
{
    Account account = unwritten;
    // Set only while the last write has failed, and therefore newer than what the file holds.
    if (!account.name.empty()) return account;
    // A file that can't be read counts as empty text and leaves the account without a name.
    const auto file = XmlDocument::parse(files::read(memory()).value_or(""));
    for (Xml info : file.root()) {
        if (info["Account"] != "") account.name = info["Account"];
        if (info["Password"] != "") account.password = info["Password"];
    }
    return account;
}

void remember(const Account& account)
{
    // Name and password are escaped, as a quote or an ampersand in them would break the attribute
    // and with it the whole file.
    const auto text = fmt::format("<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n"
                                  "<AccountInfo>\n"
                                  "\t<Info Account=\"{}\" Password=\"{}\"  ServerID=\"-1\"/>\n"
                                  "</AccountInfo>\n",
                                  escaped(account.name), escaped(account.password));
    // A write that succeeds also clears `unwritten`, or remembered() would go on giving the older
    // account from memory.
    unwritten = files::write(memory(), text) ? Account{} : account;
    // Takes back choosePlatform(), so that lastUsed() gives this account again.
    settings::set(byPlatform, false);
}

// The platform's choice only hides his own account: info.xml stays as it is, and remembered()
// still finds it.
Account lastUsed() { return settings::getBool(byPlatform) ? Account{} : remembered(); }
void choosePlatform() { settings::set(byPlatform, true); }

}
