/*
 * Runs the game server and its three HTTP services in one loop. `poll` gathers the handles under
 * `m_mutex`, waits without it, then takes it again to let newcomers in, step each connection and
 * drop those that are done. The public calls that touch shared state take the same mutex, so they
 * may come from another thread; `run` and `pass` also ring `m_bell` to end a wait that has begun.
 * Functions that `poll` itself reaches, such as `serve` and `pay`, must not lock again.
 */
#include "localserver/Server.h"

#include <poll.h>
#include <sys/eventfd.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>

namespace localserver {
namespace {

HttpReply isCurrent(const HttpRequest& request)
{
    if (request.path != "/upchk") return {404, ""};
    return {200, R"({"type":"0","version":"103","url":""})"};
}

}

// The members are built in the order of Server.h, and later ones lean on earlier ones: the player
// belongs to `m_game`, and the login service needs the port that `m_gameDoor` got. An empty save
// folder must stay empty here, or the clock's file would become "clock" in the working directory.
Server::Server(Options options)
    : m_options(std::move(options)),
      m_clock(m_options.save.empty() ? "" : m_options.save / "clock", m_options.time),
      m_diary{m_options.isLoud, {}, {}, {}},
      m_game(m_options.players, m_options.save, m_clock, m_diary, m_options.luck),
      m_player(m_game.player(m_options.player, 0)), m_gameDoor(m_options.ports.game),
      m_login(m_game, m_gameDoor.port(), m_options.save, m_diary),
      m_download(m_options.files, m_game.manners),
      m_http{
          {Door(m_options.ports.login),
           [this](auto& request) { return request.path == "/pay" ? pay(request) : m_login.answer(request); },
           m_options.loginRoot},
          {Door(m_options.ports.version), isCurrent},
          {Door(m_options.ports.download), [this](auto& request) { return m_download.answer(request); }}},
      m_bell(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC))
{}

Server::~Server()
{
    // The flag goes up before the bell, so that the woken thread sees it. The join has to end
    // before any member is destroyed.
    m_ends = true;
    wake();
    if (m_thread.joinable()) m_thread.join();
}

void Server::start()
{
    m_thread = std::thread([this] {
        while (!m_ends) poll(1000);
    });
}

Ports Server::ports() const
{
    return {m_gameDoor.port(), m_http[0].door.port(), m_http[1].door.port(), m_http[2].door.port()};
}

void Server::poll(int milliseconds)
{
    std::vector<pollfd> watched = {{m_bell.handle(), POLLIN, 0}};
    {
        const std::lock_guard lock(m_mutex);
        watched.push_back({m_gameDoor.handle(), POLLIN, 0});
        for (auto& port : m_http) watched.push_back({port.door.handle(), POLLIN, 0});
        // Whoever has nothing due yet is watched for input alone and shortens the wait. It is
        // rounded up: 12.3 ms become 13, since 12 would wake the loop too early.
        const auto watch = [&](Connection& connection) {
            const double wait = connection.wakeAt() - m_clock.now();
            watched.push_back({connection.handle(), short(wait > 0 ? POLLIN : POLLIN | POLLOUT), 0});
            if (wait > 0 && wait * 1000 < milliseconds) milliseconds = int(std::ceil(wait * 1000));
        };
        for (auto& client : m_clients) watch(*client);
        for (auto& visitor : m_visitors) watch(*visitor);
    }
    ::poll(watched.data(), watched.size(), milliseconds);

    const std::lock_guard lock(m_mutex);
    // Reading sets the bell back to zero, however often it rang; otherwise the next wait would end
    // at once. It doesn't block when nobody rang.
    uint64_t rings;
    [[maybe_unused]] const ssize_t heard = read(m_bell.handle(), &rings, sizeof rings);
    letIn();
    std::erase_if(m_clients, [](auto& client) { return !client->step(); });
    std::erase_if(m_visitors, [](auto& visitor) { return !visitor->step(); });
    // The difference counts both ways, because `pass` can move the clock by any amount.
    if (std::abs(m_clock.now() - m_secured) > 5) { // seldom, since everybody waits meanwhile
        m_game.secure();
        m_secured = m_clock.now();
    }
}

void Server::letIn()
{
    while (Socket socket = m_gameDoor.visitor())
        m_clients.push_back(
            std::make_unique<GameConnection>(std::move(socket), m_clock, m_game, m_diary, m_player));
    // The service keeps a reference to its port, which holds because `m_http` is a fixed array
    // that outlives the visitors.
    for (auto& port : m_http)
        while (Socket socket = port.door.visitor())
            m_visitors.push_back(std::make_unique<HttpConnection>(
                std::move(socket), m_clock, [this, &port](auto& request) { return serve(request, port); }));
}

HttpReply Server::serve(HttpRequest request, const HttpPort& port)
{
    // With the root "/word", "/word/select" goes on as "/select". The diary, the overrides and the
    // services know only this shorter path.
    if (!request.path.starts_with(port.root)) return {404, ""};
    request.path.erase(0, port.root.size());
    m_diary.request(request.inWords());
    const auto other = m_httpOverrides.find(request.path);
    return other == m_httpOverrides.end() ? port.service(request) : other->second;
}

// The platform says what a lord has paid. Whoever plays him hears of it at once.
HttpReply Server::pay(const HttpRequest& request)
{
    // At most six digits get through, as the price becomes part of a script: "648" gives
    // "charge(price 648)". The empty price needs its own test, since `all_of` is true of nothing.
    const std::string price = request.field("price");
    if (price.empty() || price.size() > 6 ||
        !std::ranges::all_of(price, [](char c) { return c >= '0' && c <= '9'; }))
        return {400, ""};
    Words words;
    const Step step = compile("payment", "charge(price " + price + ')', words);
    for (auto& client : m_clients) {
        auto& lord = client->player().lasting;
        if (std::to_string(number(lord["lord"])) != request.field("player") ||
            std::to_string(number(lord["server_id"])) != request.field("server"))
            continue;
        client->run(step);
        return {200, ""};
    }
    return {404, ""};
}

void Server::run(const std::string& script)
{
    // Compiled before the lock is taken, so that the loop needn't wait for it.
    Words words;
    const Step step = compile("script", script, words);
    const std::lock_guard lock(m_mutex);
    if (m_clients.empty()) m_game.run(m_player, step);
    for (auto& client : m_clients) client->run(step);
    wake();
}

void Server::answer(uint16_t request, const std::string& script)
{
    Words words;
    const Step step = compile("answer to " + std::to_string(request), script, words);
    const std::lock_guard lock(m_mutex);
    m_game.overrides[request] = [step](Turn& turn) {
        step(turn);
        turn.request = {}; // it needn't read all
    };
}

void Server::answer(const std::string& httpPath, HttpReply reply)
{
    const std::lock_guard lock(m_mutex);
    m_httpOverrides[httpPath] = std::move(reply);
}

void Server::misbehave(Misbehaviour how, uint16_t message)
{
    const std::lock_guard lock(m_mutex);
    // Replacing the whole also empties `putOff`, so each question can be treated badly once more.
    m_game.manners = {how, message, {}};
    if (how == Misbehaviour::Refuse)
        m_gameDoor.close();
    else
        m_gameDoor.open();
}

bool Server::isPrompt() const
{
    constexpr Misbehaviour slow[] = {Misbehaviour::Stall, Misbehaviour::Slow, Misbehaviour::Late,
                                     Misbehaviour::Far};
    const std::lock_guard lock(m_mutex);
    return !std::ranges::count(slow, m_game.manners.how) &&
           std::ranges::none_of(m_clients, [](auto& client) { return client->isBehind(); });
}

void Server::refuseStrangers()
{
    const std::lock_guard lock(m_mutex);
    m_game.refusesStrangers = true;
}

void Server::pass(double seconds)
{
    const std::lock_guard lock(m_mutex);
    m_clock.pass(seconds);
    // A waiting `poll` reckoned its timeout by the old time; what has just fallen due would
    // otherwise wait for its end.
    wake();
}

std::deque<std::string> Server::requests() const
{
    // The caller gets a copy, since the loop goes on writing to the diary once the lock is gone.
    const std::lock_guard lock(m_mutex);
    return m_diary.requests;
}

std::multiset<std::string> Server::changes() const
{
    const std::lock_guard lock(m_mutex);
    return m_diary.changes;
}

std::deque<std::string> Server::complaints() const
{
    const std::lock_guard lock(m_mutex);
    return m_diary.complaints;
}

void Server::wake()
{
    // An eventfd takes exactly eight bytes and adds them to its count. The write fails only when
    // the count is full, and then the bell is ringing anyway.
    const uint64_t ring = 1;
    [[maybe_unused]] const ssize_t rung = write(m_bell.handle(), &ring, sizeof ring);
}

}
