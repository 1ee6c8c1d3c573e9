/*
 * Turns the login service's answer into a list of servers, chooses one, and leads the player into
 * it. initList() and parseServerList() both fill the lists through read(), and the ticket and
 * account kept here are what logIn() later sends. enterServer() asks two questions in turn: first
 * whether the client's version is accepted, then whether the login is. Each ends in a callback to
 * the window or in a message to the player.
 */
#include "player/data/ZR_ServerList.h"

#include "core/OCandCppHelper.h"
#include "core/net/Listener.h"
#include "core/net/Messages.h"
#include "core/net/Request.h"
#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "engine/Numbers.h"
#include "engine/files/Json.h"
#include "player/data/Messages.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>
#include <sstream>

namespace {

// Keeps empty parts in the middle but gives none after a final separator: "a,,b" makes three
// parts, "a," one, and an empty text none.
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
        // Lines with fewer than five parts, blank ones among them, are skipped.
        // "1,East,7,host,9000" becomes status 1, id 7 and address "host:9000".
        if (parts.size() < 5) continue;
        servers.push_back({number(parts[0]), parts[1], number(parts[2]),
                           parts[3] + ':' + std::to_string(number(parts[4]))});
    }
    // The highest id counts as the newest, and defaultServer() relies on finding it in front.
    std::ranges::stable_sort(servers, std::greater(), &ZR_ServerList::Server::id);
    return servers;
}

}

void ZR_ServerList::initList(const Json::Value& reply)
{
    // The lists come first, because the choice below looks servers up in them.
    read(json::text(reply, "server_list"), json::text(reply, "login_history"));

    const auto who = json::text(reply, "accid");
    // exchange() stores the new account and returns the former one for the comparison.
    const bool isSomebodyElse = who != std::exchange(accountID, who);
    // The same account keeps its choice as long as that server is still listed. Otherwise the
    // default is taken, or 0 when there are no servers.
    if (isSomebodyElse || !getServerListByID(nowServerID))
        nowServerID = defaultServer() ? defaultServer()->id : 0;
    isLoggedIn = !accountID.empty();
    loginTicket = json::text(reply, "login_ticket");
    validTime = uint32_t(json::number(reply, "valid_time"));
    isGuest = json::number(reply, "is_guest") != 0;
}

void ZR_ServerList::parseServerList(std::string_view text)
{
    // Cuts off the text up to the separator and drops both from the rest. Without a separator it
    // takes all that is left, and min() keeps the removal within the text.
    const auto next = [&text](char end) {
        const std::string_view part = text.substr(0, text.find(end));
        text.remove_prefix(std::min(text.size(), part.size() + 1));
        return std::string(part);
    };
    // "1,7" gives "7"; a part without a comma has no entries and gives an empty text.
    const auto afterCount = [](const std::string& part) {
        const size_t comma = part.find(',');
        return comma == part.npos ? "" : part.substr(comma + 1);
    };
    // Taken in a statement of its own because history stands first in the text. As two arguments
    // of one call, the order of the cuts would not be fixed.
    const std::string history = afterCount(next('&'));
    read(afterCount(next('&')), history);
    loginTicket = text;
}

void ZR_ServerList::read(const std::string& all, const std::string& history)
{
    servers = readServers(all);
    recentServers.clear();
    // Ids that are not in the list are left out, so servers must be filled before. This is why
    // defaultServer() can rely on finding its first recent id.
    for (const auto& id : split(history, ','))
        if (getServerListByID(number(id))) recentServers.push_back(number(id));
}

const ZR_ServerList::Server* ZR_ServerList::getServerListByID(int id) const
{
    const auto found = std::ranges::find(servers, id, &Server::id);
    // Points into servers, so it must not be kept beyond the next read().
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

namespace {

constexpr float patience = 25;

void tellToUpdate()
{
    ZR_Message::box(
        {.title = getText(10000040), .text = getText(10000042), .yes = getText(10000041), .then = goUpdate});
}

void logIn(Object* window, std::span<const Refusal> why, const std::function<void(Welcome)>& letIn,
           const std::function<void()>& refused, const std::function<void()>& givenUp)
{
    auto* list = ZR_ServerList::getInstance();
    // Listens before the question is sent, so that news arriving along with the answer is not
    // missed.
    registerResponseObject(
        message::hasCodes, list, [list](SerBuffer& news) { list->hasCodes = news.u8() == 1; }, Hears::Once);
    const auto who = Request(message::logIn)
                         .u32(uint32_t(toInteger(list->accountID)))
                         .u32(list->validTime)
                         .text(list->account)
                         .text(list->loginTicket)
                         .text(OCandCppHelper::getMacAddress())
                         .u16(uint16_t(list->nowServerID))
                         .text(OCandCppHelper::getUniString());
    // Copies what it captures, because the answer comes after logIn() has returned. Of `why` only
    // the view is copied: the refusals themselves must live until then.
    const auto answered = [=](SerBuffer& reply) {
        enum { LetIn = 1, WrongTicket, OldTicket };
        const int result = reply.u16();
        if (result == LetIn) {
            // Braces fix the order of the reads: the byte for the lord first, then the one for the
            // general.
            const Welcome welcome{.hasLord = reply.u8() == 1, .hasGeneral = reply.u8() == 1};
            list->isShowCode = reply.u8() == 2;
            // An admission that breaks off does not count. It falls through to the refusal below
            // and is told as Refusal::Other.
            if (reply.ok()) {
                SocketClient::getInstance()->isStranger = false;
                return letIn(welcome);
            }
        }
        if (result == WrongTicket || result == OldTicket) list->isLoggedIn = false; // only a new login helps
        refused();
        tell(result == LetIn ? Refusal::Other : result, why);
    };
    ask(window, who, patience, answered, givenUp);
}

}

void enterServer(Object* window, std::span<const Refusal> why, std::function<void(Welcome)> letIn,
                 std::function<void()> refused)
{
    const auto failed = [refused] {
        refused();
        ZR_Message::toast(getText(10000051));
    };
    // Who was in the game already is offered the way back once more.
    const auto givenUp = [failed,
                          wasInside = SocketClient::getInstance()->stage == SocketClient::Stage::Playing] {
        // The stage was noted when enterServer() was called. Who was playing then is disconnected,
        // without `refused` or the toast; for others it ends like any failure.
        wasInside ? SocketClient::getInstance()->disconnect() : failed();
    };
    const auto answered = [=](SerBuffer& reply) {
        enum { NewEnough = 1, TooOld };
        const int result = readResult(reply, {NewEnough});
        if (result == NewEnough) return logIn(window, why, letIn, refused, givenUp);
        // Only TooOld leads to the offer of an update; any other result ends as a failure.
        if (result != TooOld) return failed();
        refused();
        tellToUpdate();
    };
    ask(window, Request(message::version).text(OCandCppHelper::getVervion()), patience, answered, givenUp);
}
