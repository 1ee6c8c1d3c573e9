#pragma once

#include "localserver/script/Payload.h"

#include <functional>
#include <optional>
#include <random>
#include <string_view>

namespace localserver {

class Scripts;

// A lord on this server: what his files say, and what lasts from one request to the next.
struct Player {
    std::string name; // his folder's, and his account's
    const Scripts& scripts;
    Names lasting;
    std::mt19937 dice{}, fights{}; // his luck
    Plans coming{};
    bool changed = false;
};

// The connection that a script answers.
class Caller
{
public:
    virtual ~Caller() = default;
    int64_t now() const { return moment.value_or(clockTime()); }
    virtual int64_t clockTime() const = 0;
    virtual void pass(int64_t seconds) = 0;
    virtual void send(uint16_t message, const std::string& payload) = 0;
    virtual void later(int64_t seconds, std::function<void()> action) = 0;
    virtual bool knows(int64_t, const std::string&) const { return true; } // an account by its ticket
    virtual Player& enter(int64_t server, int64_t account) = 0;

    std::optional<int64_t> moment; // at which what is being done was due
};

using Local = std::pair<std::string, Value>;

// One request being answered.
struct Turn {
    Caller& caller;
    Player* player;
    std::string_view request;   // the part of its payload that hasn't been read
    std::string asked;          // the part that has, in words
    std::vector<Local> locals;  // what was asked, what a loop is at, what a piece was given
    Payload* payload = nullptr; // the message being written
    int depth = 0;              // of pieces that use pieces
    bool isReplied = false;

    Value& find(std::string_view name);
};

using Step = std::function<void(Turn&)>;

}
