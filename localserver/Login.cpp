/*
 * Answers the login's requests with JSON texts, choosing the method by path. Accounts are kept in
 * a map by name; what alters them writes the whole map to one file before the reply goes out, and
 * the constructor reads it back. Whoever logs in gets a ticket, which is left with the game under
 * the account's id, where the game connection compares it. Requests that need the password go
 * through check() first, and only then fetch the account, because fetching an unknown one creates
 * it.
 */
#include "localserver/Login.h"

#include "core/MD5.h"
#include "engine/files/Disk.h"
#include "localserver/Files.h"

#include <algorithm>
#include <fmt/format.h>
#include <fstream>
#include <iomanip>
#include <json/json.h>
#include <random>
#include <sstream>

namespace localserver {
namespace {

const std::string platformAccount = "platform";
// Results, as the game tells them.
constexpr int done = 0, isTaken = 1, isBusy = 5;
// The numbers overlap with those above, and what 1 means depends on the path. A changed password
// is reported as 3, not as 0.
constexpr int isUnknown = 1, isWrong = 2, isChanged = 3;

std::string text(const Json::Value& json)
{
    Json::StreamWriterBuilder builder;
    // Keeps the reply on one line, and the next setting leaves letters beyond ASCII as they are.
    builder["indentation"] = "";
    builder["emitUTF8"] = true;
    return Json::writeString(builder, json);
}

// "2,1" becomes "3,2,1" after server 3, and "1,2" after server 1.
std::string lastUsedFirst(const std::string& server, const std::string& before)
{
    std::string servers = server;
    std::istringstream earlier(before);
    // With no servers before, there are no rounds and the new one stands alone.
    for (std::string each; std::getline(earlier, each, ',');)
        if (each != server) servers += ',' + each;
    return servers;
}

std::string result(int code)
{
    Json::Value reply;
    reply["result"] = code;
    return text(reply);
}

// What signs the login, found where the game finds it.
std::string salt(const std::string& name)
{
    // The environment goes before the settings file, whose path is relative to the folder the
    // server was started in.
    if (const char* value = getenv(name.c_str())) return value;
    std::istringstream lines(readFile("Resources/settings.ini"));
    // The name must be followed directly by "=". A "\r" at the line's end is cut off; if there is
    // none, the count is larger than the line and substr stops at its end.
    for (std::string line; std::getline(lines, line);)
        if (line.starts_with(name + '='))
            return line.substr(name.size() + 1, line.find('\r') - name.size() - 1);
    return "";
}

}

std::string secret()
{
    std::random_device random;
    // Four numbers of 32 bits, each filled up with zeros to 8 hex digits, so it always has 32
    // letters.
    return fmt::format("{:08x}{:08x}{:08x}{:08x}", random(), random(), random(), random());
}

// With no save folder the file's path stays empty: nothing is read, and write() returns at once.
Login::Login(Game& game, int gamePort, std::filesystem::path save, Diary& diary)
    : m_game(game), m_gamePort(gamePort), m_file(save.empty() ? save : save / "accounts"), m_diary(diary)
{
    read();
}

HttpReply Login::answer(const HttpRequest& request)
{
    const std::string& path = request.path;
    if (path == "/server_list") return {200, serverList()};
    if (path == "/login_uc_ard") return {200, logInByPlatform()};
    if (path == "/baseinfo/") return {200, logIn(request)};
    if (path == "/guest") return {200, guest(request.field("devid"))};
    if (path == "/select") return {200, select(request)};
    if (path == "/create/") return {200, create(request)};
    if (path == "/bind") return {200, bind(request)};
    if (path == "/change_password/") return {200, changePassword(request)};
    return {404, ""};
}

// Whether who asks knows the account's password.
int Login::check(const HttpRequest& request) const
{
    const auto found = m_accounts.find(request.field("account"));
    if (found == m_accounts.end()) return isUnknown;
    const auto& [name, account] = *found;
    // The client sends no password, only this hash. The four parts are joined in this order with
    // nothing between them, and the password is taken in the form in which it is stored.
    const auto key = GetMD5Code(name + account.password + request.field("curtime") + salt("GAME_LOGIN_SALT"));
    return account.password.empty() || request.field("loginkey") == key ? done : isWrong;
}

std::string Login::logIn(const HttpRequest& request)
{
    const int code = check(request);
    return code == done ? welcome(account(request.field("account"))) : result(code);
}

std::string Login::logInByPlatform()
{
    const Account& account = this->account(platformAccount);
    // The first such login has just made the account.
    write();
    return welcome(account);
}

std::string Login::welcome(const Account& account)
{
    std::string& ticket = m_game.tickets[account.id];
    // Made once for an account and kept as long as the game is, so a second login doesn't spoil
    // the ticket of the first.
    if (ticket.empty()) ticket = secret();
    Json::Value reply;
    reply["result"] = done;
    reply["accid"] = account.id;
    reply["valid_time"] = "86400";
    reply["is_guest"] = int(account.isGuest);
    reply["login_history"] = account.servers;
    reply["server_list"] = servers();
    reply["login_ticket"] = ticket;
    return text(reply);
}

std::string Login::guest(const std::string& device)
{
    const auto known = std::ranges::find_if(
        m_accounts, [&](auto& each) { return each.second.isGuest && each.second.device == device; });
    std::string name = known == m_accounts.end() ? "" : known->first;
    if (name.empty()) {
        // With 3 accounts the search begins at "guest4" and goes on while the name is taken.
        size_t number = m_accounts.size();
        do name = "guest" + std::to_string(++number);
        while (m_accounts.contains(name));
    }
    // Derived from the device, so a guest who comes back is told the same password again.
    const std::string password = GetMD5Code(device).substr(0, 8);
    Account& account = this->account(name);
    account.isGuest = true;
    account.device = device;
    // The reply has the plain password, but this hash is what is stored, so the client has to hash
    // it likewise before it makes its loginkey.
    account.password = GetMD5Code(password + salt("GAME_PASSWORD_SALT"));
    write();

    Json::Value reply;
    reply["result"] = 1;
    reply["account"] = name;
    reply["password"] = password;
    return text(reply);
}

std::string Login::create(const HttpRequest& request)
{
    const std::string name = request.field("account");
    // Asked first, since account() would hand out the existing one and its password would be
    // replaced.
    if (m_accounts.contains(name)) return result(isTaken);
    account(name).password = request.field("password");
    write();
    return result(done);
}

std::string Login::changePassword(const HttpRequest& request)
{
    if (const int code = check(request); code != done) return result(code);
    account(request.field("account")).password = request.field("newpassword");
    write();
    return result(isChanged);
}

// The guest's lords go over to the new account; the next guest on his device is another.
std::string Login::bind(const HttpRequest& request)
{
    const std::string name = request.field("newaccount");
    if (m_accounts.contains(name)) return result(isTaken);
    if (check(request) != done) return result(isBusy);
    Account& guest = account(request.field("account"));
    // Set before the copy, so neither name is found as this device's guest any more.
    guest.isGuest = false;
    guest.password = request.field("newpassword");
    // The copy has the same id, and players are kept by id, so the lords come along. The old name
    // stays, with the new password. Adding to a map leaves the reference to the guest valid.
    m_accounts[name] = guest;
    write();
    return result(done);
}

std::string Login::select(const HttpRequest& request)
{
    // Goes through all of them, as two names share an id after bind(). An id that nobody has
    // changes nothing.
    for (auto& [name, account] : m_accounts)
        if (std::to_string(account.id) == request.field("accid"))
            account.servers = lastUsedFirst(request.field("serverID"), account.servers);
    write();
    return result(done);
}

// For who isn't logged in yet.
std::string Login::serverList()
{
    Json::Value reply;
    reply["result"] = done;
    reply["server_list"] = servers();
    return text(reply);
}

std::string Login::servers()
{
    // One line for each server, with no line break after the last. Status 1, name "Oak" and id 3
    // begin it as "1,Oak,3,".
    std::string list;
    for (auto& [id, status, name] : m_game.entries())
        list += (list.empty() ? "" : "\n") + std::to_string(status) + ',' + name + ',' + std::to_string(id) +
                ",127.0.0.1," + std::to_string(m_gamePort);
    return list;
}

Login::Account& Login::account(const std::string& name)
{
    // The new id comes from the number of accounts before: with 2 of them it is 1003. Nothing here
    // takes an account away, so no new one gets an id that was given before. For a known name the
    // prepared account is dropped.
    return m_accounts.try_emplace(name, Account{1001 + int(m_accounts.size()), false, ""}).first->second;
}

void Login::read()
{
    std::ifstream in(m_file);
    Account account;
    std::string name;
    while (in >> account.id >> account.isGuest >> std::quoted(account.servers) >> std::quoted(name)) {
        for (std::string* later : {&account.device, &account.password}) {
            // The same variable serves every line, and an older line would otherwise inherit these
            // two from the one before.
            later->clear();
            // Reading on without this look would skip the line break and take the next account's
            // id for the device.
            if (in.peek() == ' ') in >> std::quoted(*later); // older lines end before it
        }
        m_accounts[name] = account;
    }
}

void Login::write() const
{
    if (m_file.empty()) return;
    // The order and the single spaces are what read() relies on; the quotes let names with spaces
    // and empty values come back whole.
    std::ostringstream out;
    for (auto& [name, account] : m_accounts)
        out << account.id << ' ' << account.isGuest << ' ' << std::quoted(account.servers) << ' '
            << std::quoted(name) << ' ' << std::quoted(account.device) << ' ' << std::quoted(account.password)
            << '\n';
    // If this fails, the change still holds in memory, and the next write includes it.
    if (!files::replace(m_file, out.str(), true))
        m_diary.complain(m_file.string() + " can't be written; it keeps the accounts of before");
}

}
