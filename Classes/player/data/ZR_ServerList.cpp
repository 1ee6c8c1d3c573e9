#include "player/data/ZR_ServerList.h"

#include "core/OCandCppHelper.h"
#include "core/net/Request.h"
#include "engine/Numbers.h"
#include "engine/files/Json.h"

#include <algorithm>
#include <sstream>

namespace {

std::vector<std::string> split(const std::string& text, char at)
{
    std::vector<std::string> parts;
    std::istringstream stream(text);
    for (std::string part; std::getline(stream, part, at);) parts.push_back(part);
    return parts;
}

int number(const std::string& text) { return int(toInteger(text)); }

// A server a line: status, name, id, address, port.
std::vector<ZR_ServerList::Server> readServers(const std::string& text)
{
    std::vector<ZR_ServerList::Server> servers;
    for (const auto& line : split(text, '\n')) {
        const auto parts = split(line, ',');
        if (parts.size() < 5) continue;
        servers.push_back({number(parts[0]), parts[1], number(parts[2]),
                           parts[3] + ':' + std::to_string(number(parts[4]))});
    }
    std::ranges::stable_sort(servers, std::greater(), &ZR_ServerList::Server::id);
    return servers;
}

}

void ZR_ServerList::initList(const Json::Value& reply)
{
    read(json::text(reply, "server_list"), json::text(reply, "login_history"));

    accountID = json::text(reply, "accid");
    loginTicket = json::text(reply, "login_ticket");
    validTime = uint32_t(json::number(reply, "valid_time"));
    isGuest = json::number(reply, "is_guest") != 0;
}

void ZR_ServerList::parseServerList(std::string_view text)
{
    const auto next = [&text](char end) {
        const std::string_view part = text.substr(0, text.find(end));
        text.remove_prefix(std::min(text.size(), part.size() + 1));
        return std::string(part);
    };
    const auto afterCount = [](const std::string& part) {
        const size_t comma = part.find(',');
        return comma == part.npos ? "" : part.substr(comma + 1);
    };
    const std::string history = afterCount(next('&'));
    read(afterCount(next('&')), history);
    loginTicket = text;
}

void ZR_ServerList::read(const std::string& all, const std::string& history)
{
    servers = readServers(all);
    recentServers.clear();
    for (const auto& id : split(history, ','))
        if (getServerListByID(number(id))) recentServers.push_back(number(id));
}

const ZR_ServerList::Server* ZR_ServerList::getServerListByID(int id) const
{
    const auto found = std::ranges::find(servers, id, &Server::id);
    return found == servers.end() ? nullptr : &*found;
}

const ZR_ServerList::Server* ZR_ServerList::defaultServer() const
{
    if (!recentServers.empty()) return getServerListByID(recentServers.front());
    return servers.empty() ? nullptr : &servers.front();
}

std::string ZR_ServerList::getNowServerName() const
{
    const Server* server = getServerListByID(nowServerID);
    return server ? server->name : " ";
}

void ZR_ServerList::cs_version() const { Request(12301).text(OCandCppHelper::getVervion()).send(); }

void ZR_ServerList::cs_account_login() const
{
    Request(10001)
        .u32(uint32_t(toInteger(accountID)))
        .u32(validTime)
        .text(account)
        .text(loginTicket)
        .text(OCandCppHelper::getMacAddress())
        .u16(uint16_t(nowServerID))
        .text(OCandCppHelper::getUniString())
        .send();
}
