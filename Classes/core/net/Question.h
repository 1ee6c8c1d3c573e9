#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <vector>

// The game server's messages have names. Each feature keeps a table of its own, data/Messages.h, and numbers stand
// nowhere else:
//     namespace message {
//     constexpr Question deleteFriend{11709};         // answered by the next number, 11710
//     constexpr Question bag{10601, 10602, 14028};    // or by one of these
//     constexpr int friendCame = 11754;               // comes unasked
//     }
// Whatever the player does is a deed, and deeds go out one after the other. These are none, and wait for nothing:
//     constexpr Question searchLord{looking, 11703};  // changes nothing
//     constexpr Question talk{saying, 12601};         // his words to others
//     constexpr Question payReceipt{owed, 10190};     // what is due to him for something that he has done elsewhere
struct NoDeed {};
inline constexpr NoDeed looking{}, saying{}, owed{};

struct Question {
    uint16_t id;
    std::array<uint16_t, 4> answers{};
    bool isDeed = true;

    constexpr Question(int id, std::convertible_to<int> auto... answers)
        : id(uint16_t(id)), answers{uint16_t(answers)...}
    {}
    constexpr explicit Question(int id) : Question(id, id + 1) {}
    constexpr Question(NoDeed, std::convertible_to<int> auto... ids) : Question(ids...) { isDeed = false; }

    constexpr bool isAnsweredBy(int message) const
    {
        for (const int answer : answers)
            if (answer == message && message != 0) return true;
        return false;
    }
};

// What somebody listens for: news, the answers to a question, or several of these.
struct MessageIds : std::vector<int> {
    MessageIds(int id) : vector{id} {}
    MessageIds(const Question& question)
    {
        for (const int answer : question.answers)
            if (answer != 0) push_back(answer);
    }
    MessageIds(std::initializer_list<MessageIds> several)
    {
        for (const auto& each : several) insert(end(), each.begin(), each.end());
    }
};
