#include "tests/server/Client.h"

#include <gtest/gtest.h>

#include <ranges>
#include <regex>
#include <set>

namespace {

struct Question {
    std::string name;
    std::set<int> answers;
};

std::string read(const std::filesystem::path& file)
{
    std::ifstream in(file);
    return {std::istreambuf_iterator(in), {}};
}

// As the client's tables name them: "climb{11331, 11332, climbRefused}" or ".fight = Question{11231}".
std::map<int, Question> questions()
{
    static const std::regex number(R"((\w+) = (\d+))"),
        question(R"((\w+)(?: = )?(?:Question)?\{([\w\s,]+)\})"), word(R"(\w+)");
    const auto all = [](const std::string& text, const std::regex& what) {
        return std::ranges::subrange(std::sregex_iterator(text.begin(), text.end(), what),
                                     std::sregex_iterator());
    };
    std::map<int, Question> questions;
    for (const auto& file : std::filesystem::recursive_directory_iterator("Classes")) {
        if (file.path().filename() != "Messages.h") continue;
        const std::string text = read(file.path());
        std::map<std::string, int> numbers;
        for (const auto& match : all(text, number)) numbers[match[1]] = std::stoi(match[2]);
        for (const auto& match : all(text, question)) {
            std::vector<int> ids;
            const std::string list = match[2];
            for (const auto& id : all(list, word))
                ids.push_back(std::isdigit(id.str()[0]) ? std::stoi(id.str()) : numbers[id.str()]);
            if (ids.size() == 1) ids.push_back(ids[0] + 1);
            questions[ids[0]] = Question{match[1], std::set(ids.begin() + 1, ids.end())};
        }
    }
    return questions;
}

// Where the answer has no room for a no, what is asked for exists, and has the number 0.
const std::string known = R"(
when count(ladder) = 0 join_ladder(rank 3500)
set server_id = 0
add lords(uid 0, level 10)
add generals(uid 0, type 1)
add chapters(id 0)
add activities(id 0)
)";
}

// A question that nothing answers keeps the player waiting. Whatever it asks for, there is an answer, be it a no.
class Messages : public testing::TestWithParam<const char*>
{};

INSTANTIATE_TEST_SUITE_P(Of, Messages, testing::Values("newcomer", "lord12", "lord60"),
                         [](auto& lord) { return std::string(lord.param); });

TEST_P(Messages, AreAnsweredAsTheClientExpects)
{
    localserver::Options options;
    options.player = GetParam();
    localserver::Server server(options);
    server.run(known);
    Client client(server, server.ports().game);
    const auto all = questions();
    EXPECT_GT(all.size(), 200u);
    for (const auto& [id, question] : all) {
        client.ask(uint16_t(id), std::string(64, '\0'));
        std::string heard;
        bool isAnswered = false;
        for (const auto& frame : client.frames()) {
            isAnswered |= question.answers.contains(frame.message);
            heard += " " + std::to_string(frame.message);
        }
        EXPECT_TRUE(isAnswered) << question.name << ", " << id << ", hears" << heard << "; "
                                << (server.complaints().empty() ? "" : server.complaints().back());
    }
}
