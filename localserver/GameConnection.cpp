/*
 * Cuts a client's bytes into frames, queues each as a question with the time of its answer, and
 * answers it from an override or from the player's scripts. The tick drives it all: first actions
 * put off until later, then what is due in the player's own time, then the questions. Each of
 * these runs as a step with this connection as its caller; errors go to the diary, and the player
 * is saved afterwards. Whatever is sent passes through the chosen misbehaviour, which can delay,
 * cut, repeat or spoil it.
 */
#include "localserver/GameConnection.h"

#include <algorithm>
#include <random>
#include <stdexcept>

namespace localserver {
namespace {

constexpr size_t headerSize = 5; // u16 length of the whole frame, u8 0, u16 message
constexpr double pause = 3;      // of what comes late
constexpr int64_t patience = 40; // longer than a player's
constexpr int beat = 10013;      // only keeps the line alive

// High byte first: 1 and 44 give 300. Without the inner casts a char above 127 could count as
// negative. The caller sees to it that two bytes are there.
uint16_t readU16(std::string_view bytes) { return uint16_t(uint8_t(bytes[0]) << 8 | uint8_t(bytes[1])); }

std::string frame(uint16_t message, std::string_view payload)
{
    const size_t size = headerSize + payload.size();
    // The length has two bytes and counts the header, so a payload may have 65530 bytes at most.
    if (size > UINT16_MAX)
        throw std::runtime_error("message " + std::to_string(message) + " is too long for one frame");
    std::string frame = {char(size >> 8), char(size), 0, char(message >> 8), char(message)};
    return frame.append(payload);
}

}

GameConnection::GameConnection(Socket socket, const Clock& clock, Game& game, Diary& diary, Player& player)
    : Connection(std::move(socket), clock), m_game(game), m_diary(diary), m_player(&player)
{}

void GameConnection::received(std::string& bytes)
{
    std::string_view rest = bytes;
    while (rest.size() >= 2) {
        const size_t size = readU16(rest);
        // A length of 0 would take nothing off the rest, and one below 5 would make the payload's
        // size wrap around to a huge number.
        if (size < headerSize) {
            m_diary.complain("a frame of " + std::to_string(size) + " bytes; the connection ends");
            return close();
        }
        if (rest.size() < size) break;
        // No question is answered before the one ahead of it: if that waits until 10.9 and this
        // one drew 10.2, it gets 10.9 too. So the front of the queue is always the earliest.
        const double after = m_questions.empty() ? 0 : m_questions.back().at;
        m_questions.push_back({std::max(m_clock.now() + distance(), after), readU16(rest.substr(3)),
                               std::string(rest.substr(headerSize, size - headerSize))});
        rest.remove_prefix(size);
    }
    // Only now, because the rest is a view into these bytes. Of 20 bytes with 6 left over, 14 go,
    // and the 6 wait for the remainder of their frame.
    bytes.erase(0, bytes.size() - rest.size());
    // What needn't wait is answered at once, not at the next round.
    tick();
}

double GameConnection::distance()
{
    return m_game.manners.is(Misbehaviour::Far) ? std::uniform_real_distribution(0.1, 1.5)(m_random) : 0;
}

bool GameConnection::isPutOff(uint16_t message, std::string_view payload)
{
    Manners& manners = m_game.manners;
    const bool isTardy = manners.is(Misbehaviour::Tardy);
    if ((!isTardy && !manners.is(Misbehaviour::Silent)) || message == beat) return false;
    // The set holds what has been put off once, and a message number of 0 means any message. Asked
    // again, the same message is answered, and so is the tardy one when its time comes: it passes
    // here a second time and is found in the set.
    if ((manners.message && manners.message != message) || !manners.putOff.insert(message).second)
        return false;
    // The payload is copied, for the question it belongs to is gone by then.
    if (isTardy)
        later(patience, [this, message, payload = std::string(payload)] { answer(message, payload); });
    return true;
}

void GameConnection::answer(uint16_t message, std::string_view payload)
{
    constexpr int greeting[] = {beat, 12301, 10001}; // and the version and the login
    const std::string name = std::to_string(message);
    if (m_game.refusesStrangers && !m_isKnown && !std::ranges::count(greeting, message)) {
        m_diary.complain(name + " is asked by a stranger; the connection ends");
        return close();
    }
    if (isPutOff(message, payload)) return;
    const auto override = m_game.overrides.find(message);
    const Step* step =
        override != m_game.overrides.end() ? &override->second : m_player->scripts.request(message);
    if (step) return run(*step, payload, name);
    m_diary.request(name);
    m_diary.complain(name + ": no file answers this request");
}

// A step without a name, such as a delayed action or a due event, leaves no request in the diary.
// What a step changed before it failed stays and is saved.
void GameConnection::run(const Step& step, std::string_view request, const std::string& name)
{
    Turn turn{*this, m_player, request, {}, {}};
    try {
        step(turn);
        // A step takes what it reads off the request, so anything left means that the script and
        // the client disagree about its form.
        if (!turn.request.empty())
            m_diary.complain(name + ": the request has " + std::to_string(turn.request.size()) +
                             " bytes more than it should");
    } catch (const std::runtime_error& error) {
        m_diary.complain(error.what());
    }
    const bool isBeat = name == std::to_string(beat);
    const std::string line = turn.asked.empty() ? name : name + ' ' + turn.asked;
    const bool isAsked = !name.empty() && !isBeat;
    if (isAsked) m_diary.request(line);
    if (isAsked && m_player->changed) m_diary.changes.insert(line);
    // If the step was a login, enter() has exchanged the player meanwhile, and it is the new one
    // who is saved.
    m_game.save(*m_player);
}

void GameConnection::send(uint16_t message, const std::string& payload)
{
    const std::string whole = frame(message, payload);
    const Manners& manners = m_game.manners;
    const bool misbehaves = !manners.message || manners.message == message;
    switch (misbehaves ? manners.how : Misbehaviour::None) {
    case Misbehaviour::Bytes:
        for (const char byte : whole) Connection::send({byte});
        return;
    case Misbehaviour::Stall:
        // Of 11 bytes 5 go now and 6 after the pause, so the client holds a frame that has begun
        // and not ended.
        Connection::send(whole.substr(0, whole.size() / 2));
        return Connection::send(whole.substr(whole.size() / 2), pause);
    case Misbehaviour::Slow: return Connection::send(whole, 1.4);
    case Misbehaviour::Late: return Connection::send(whole, pause);
    case Misbehaviour::Nonsense: return Connection::send(frame(message, nonsense(m_random)));
    // The frame's length fits the half, so the frame is whole and only its content ends early.
    case Misbehaviour::Short: return Connection::send(frame(message, payload.substr(0, payload.size() / 2)));
    case Misbehaviour::Twice: return Connection::send(whole + whole);
    case Misbehaviour::Flood:
        for (int i = 0; i < 1000; ++i) Connection::send(whole);
        return;
    case Misbehaviour::Close: return close();
    default: Connection::send(whole);
    }
}

void GameConnection::pass(int64_t seconds)
{
    m_game.pass(seconds);
    // Time that a script skips must not make this connection's own waits run out.
    clockChanged(double(seconds));
}

// What is still to come waits as long as it would have.
void GameConnection::clockChanged(double seconds)
{
    for (auto& question : m_questions) question.at += seconds;
    decltype(m_later) later;
    // The keys of a map can't be changed in place, so it is built anew. What was due at 105 is due
    // at 165 after 60 seconds were skipped.
    for (auto& [at, action] : m_later) later.emplace(at + seconds, std::move(action));
    m_later = std::move(later);
}

void GameConnection::later(int64_t seconds, std::function<void()> action)
{
    m_later.emplace(m_clock.now() + double(seconds), std::move(action));
}

void GameConnection::tick()
{
    const double before = std::exchange(m_time, m_clock.now());
    // From 100 back to 70 makes -30, and what was due at 105 is due at 75, still 5 seconds away.
    // Otherwise it would wait for 35.
    if (m_time < before) clockChanged(m_time - before); // the machine's has been set back
    while (!m_later.empty() && m_later.begin()->first <= m_clock.now()) {
        // Taken out before it runs, since the action may itself add to the map or, by enter(),
        // empty it.
        const auto action = m_later.extract(m_later.begin());
        run([&action](Turn&) { action.mapped()(); });
    }
    while (isAnythingDue(*m_player, *this)) run(doNext);
    // An answer may end the connection; the questions behind it then stay unanswered.
    while (!closes() && !m_questions.empty() && m_questions.front().at <= m_clock.now()) {
        const Question question = std::move(m_questions.front());
        m_questions.pop_front();
        answer(question.message, question.payload);
    }
}

bool GameConnection::isBehind() const
{
    return Connection::isBehind() || (!m_questions.empty() && m_questions.front().at > m_clock.now());
}

double GameConnection::wakeAt() const
{
    // The earliest of all that can be waiting. The first of each is enough, as the maps are sorted
    // by time and the questions never go back in it.
    double at = Connection::wakeAt();
    if (!m_later.empty()) at = std::min(at, m_later.begin()->first);
    if (!m_questions.empty()) at = std::min(at, m_questions.front().at);
    if (!m_player->coming.empty()) at = std::min(at, double(m_player->coming.begin()->first));
    return at;
}

bool GameConnection::knows(int64_t account, const std::string& ticket) const
{
    const auto given = m_game.tickets.find(account);
    return !m_game.refusesStrangers || (given != m_game.tickets.end() && given->second == ticket);
}

Player& GameConnection::enter(int64_t server, int64_t account)
{
    // Throws if there is no such server, and then the player of before stays.
    m_player = &m_game.player(server, account);
    m_later.clear(); // of whoever had the line before
    m_game.catchUp(*m_player);
    m_isKnown = true;
    return *m_player;
}

}
