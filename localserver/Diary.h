#pragma once

#include <cstdio>
#include <deque>
#include <set>
#include <string>

namespace localserver {

// What the server has been asked, and what it didn't understand.
struct Diary {
    bool isLoud = false; // complaints go to the terminal too
    std::deque<std::string> requests;
    std::deque<std::string> complaints;
    // Those of the requests that have changed what the lord has, each time.
    std::multiset<std::string> changes;

    void request(std::string line) { note(requests, std::move(line)); }
    void complain(std::string line)
    {
        if (isLoud) fprintf(stderr, "%s\n", line.c_str());
        note(complaints, std::move(line));
    }

private:
    static void note(std::deque<std::string>& lines, std::string line)
    {
        lines.push_back(std::move(line));
        if (lines.size() > 1000) lines.pop_front();
    }
};

}
