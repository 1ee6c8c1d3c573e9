#include "localserver/Login.h"

#include "localserver/Files.h"

#include <algorithm>
#include <fstream>
#include <iomanip>
#include <json/json.h>
#include <sstream>

namespace localserver {
namespace {

const std::string platformAccount = "platform";
constexpr int done = 0, isTaken = 1; // results

std::string text(const Json::Value& json)
{
    Json::StreamWriterBuilder builder;
    builder["indentation"] = "";
    builder["emitUTF8"] = true;
    return Json::writeString(builder, json);
}

// "2,1" becomes "3,2,1" after server 3, and "1,2" after server 1.
std::string lastUsedFirst(const std::string& server, const std::string& before)
{
    std::string servers = server;
    std::istringstream earlier(before);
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

}

Login::Login(Game& game, int gamePort, std::filesystem::path save, Diary& diary)
    : m_game(game), m_gamePort(gamePort), m_file(save.empty() ? save : save / "accounts"), m_diary(diary)
{
    read();
}

HttpReply Login::answer(const HttpRequest& request)
{
    const std::string& path = request.path;
    if (path == "/server_list" || path == "/login_uc_ard") return {200, logIn(platformAccount)};
    if (path == "/baseinfo/") return {200, logIn(request.field("account"))};
    if (path == "/guest") return {200, guest(request.field("devid"))};
    if (path == "/select") return {200, select(request)};
    if (path == "/create/") return {200, create(request.field("account"))};
    if (path == "/bind") return {200, bind(request)};
    if (path == "/change_password/") return {200, result(3)};
    return {404, ""};
}

std::string Login::logIn(const std::string& name)
{
    const Account& account = this->account(name);
    Json::Value reply;
    reply["result"] = 0;
    reply["accid"] = account.id;
    reply["valid_time"] = "86400";
    reply["is_guest"] = int(account.isGuest);
    reply["login_history"] = account.servers;
    reply["server_list"] = serverList();
    reply["login_ticket"] = "ticket" + std::to_string(account.id);
    return text(reply);
}

std::string Login::guest(const std::string& device)
{
    const auto known = std::ranges::find_if(
        m_accounts, [&](auto& each) { return each.second.isGuest && each.second.device == device; });
    std::string name = known == m_accounts.end() ? "" : known->first;
    if (name.empty()) {
        size_t number = m_accounts.size();
        do name = "guest" + std::to_string(++number);
        while (m_accounts.contains(name));
        Account& account = this->account(name);
        account.isGuest = true;
        account.device = device;
        write();
    }
    Json::Value reply;
    reply["result"] = 1;
    reply["account"] = name;
    reply["password"] = "guest";
    return text(reply);
}

std::string Login::create(const std::string& name)
{
    if (m_accounts.contains(name)) return result(isTaken);
    account(name);
    return result(done);
}

// The guest's lords go over to the new account; the next guest on his device is another.
std::string Login::bind(const HttpRequest& request)
{
    const std::string name = request.field("newaccount");
    if (m_accounts.contains(name)) return result(isTaken);
    Account& guest = account(request.field("account"));
    guest.isGuest = false;
    m_accounts[name] = guest;
    write();
    return result(done);
}

std::string Login::select(const HttpRequest& request)
{
    for (auto& [name, account] : m_accounts)
        if (std::to_string(account.id) == request.field("accid"))
            account.servers = lastUsedFirst(request.field("serverID"), account.servers);
    write();
    return result(done);
}

std::string Login::serverList()
{
    std::string list;
    for (auto& [id, status, name] : m_game.entries())
        list += (list.empty() ? "" : "\n") + std::to_string(status) + ',' + name + ',' + std::to_string(id) +
                ",127.0.0.1," + std::to_string(m_gamePort);
    return list;
}

Login::Account& Login::account(const std::string& name)
{
    const auto [found, isNew] =
        m_accounts.try_emplace(name, Account{1001 + int(m_accounts.size()), false, ""});
    if (isNew) write();
    return found->second;
}

void Login::read()
{
    std::ifstream in(m_file);
    Account account;
    std::string name;
    while (in >> account.id >> account.isGuest >> std::quoted(account.servers) >> std::quoted(name)) {
        account.device.clear();
        if (in.peek() == ' ') in >> std::quoted(account.device); // older lines end before it
        m_accounts[name] = account;
    }
}

void Login::write() const
{
    if (m_file.empty()) return;
    std::ostringstream out;
    for (auto& [name, account] : m_accounts)
        out << account.id << ' ' << account.isGuest << ' ' << std::quoted(account.servers) << ' '
            << std::quoted(name) << ' ' << std::quoted(account.device) << '\n';
    if (!replaceFile(m_file, out.str()))
        m_diary.complain(m_file.string() + " can't be written; it keeps the accounts of before");
}

}
