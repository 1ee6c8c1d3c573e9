#pragma once

#include "engine/Object.h"

#include <string>
#include <string_view>

// Requests run on a thread of their own, a few at a time; answers come on the main thread, also after failures.
namespace http {

struct Answer {
    std::string tag;
    int code = 0; // 0: no answer at all
    std::string body;
    long long size = 0; // of the body, also of one that has gone into a file
    bool ok() const { return code >= 200 && code < 300; }
};

using Then = std::function<void(const Answer&)>;

void get(std::string url, Object* target, Then then, std::string tag = {});
void post(std::string url, std::string form, Object* target, Then then, std::string tag = {});

// Puts what comes into a file, as far as there is room, and ends when it is longer than it should be. What has come
// would outlast a power cut.
void download(std::string url, const std::string& file, long long size, Object* target, Then then);

// Requests end by themselves, silently, when their target has gone. This ends them earlier.
void cancel(Object* target);

// Percent-encodes a value for a query or a form.
std::string escape(std::string_view value);

// Ends the thread, when the game ends.
void shutDown();

}
