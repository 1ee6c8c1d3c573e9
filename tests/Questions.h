/*
 * Gathers, from each Messages.h under Classes, which message numbers may answer each request.
 * Regular expressions read the source text, so the tables must keep the form that they expect. The
 * folder's path is relative, so the working directory has to be the one that holds it.
 */
#pragma once

#include <filesystem>
#include <fstream>
#include <map>
#include <ranges>
#include <regex>
#include <set>
#include <string>

struct ClientsQuestion {
    std::string name;
    bool onlyLooks;
    std::set<int> answers;
};

inline std::string contentOf(const std::filesystem::path& file)
{
    std::ifstream in(file);
    return {std::istreambuf_iterator(in), {}};
}

// As the client's tables name them: "climb{11331, 11332, climbRefused}" or ".fight = Question{11231}".
inline std::map<int, ClientsQuestion> clientsQuestions()
{
    static const std::regex number(R"((\w+) = (\d+))"),
        question(R"((\w+)(?: = )?(?:Question)?\{(looking, )?(?:saying, |owed, )?([\w\s,]+)\})"),
        word(R"(\w+)");
    const auto all = [](const std::string& text, const std::regex& what) {
        // The iterators point into the text and the expression, so both must outlive the range;
        // hence the named copy of the list below.
        return std::ranges::subrange(std::sregex_iterator(text.begin(), text.end(), what),
                                     std::sregex_iterator());
    };
    std::map<int, ClientsQuestion> questions;
    for (const auto& file : std::filesystem::recursive_directory_iterator("Classes")) {
        if (file.path().filename() != "Messages.h") continue;
        const std::string text = contentOf(file.path());
        std::map<std::string, int> numbers;
        for (const auto& match : all(text, number)) numbers[match[1]] = std::stoi(match[2]);
        for (const auto& match : all(text, question)) {
            std::vector<int> ids;
            const std::string list = match[3];
            for (const auto& id : all(list, word))
                ids.push_back(std::isdigit(id.str()[0]) ? std::stoi(id.str()) : numbers[id.str()]);
            // A lone number is answered by the next one: {11231} means 11231 and 11232.
            if (ids.size() == 1) ids.push_back(ids[0] + 1);
            // The first number is the request and the key; the others are its answers.
            questions[ids[0]] = {match[1], match[2].matched, std::set(ids.begin() + 1, ids.end())};
        }
    }
    return questions;
}
