/*
 * Keeps the settings as one JSON object in memory, read at the first use and again when the
 * writable folder has moved. A set() that changes something marks the object and posts flush(),
 * which writes all of it. configured() and service() stand apart from this: they ask the
 * environment and the shipped file anew each time.
 */
#include "engine/files/Settings.h"

#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Scheduler.h"
#include "engine/files/Files.h"
#include "engine/files/Json.h"

#include <cstdlib>

namespace settings {
namespace {

std::string path; // the file that `values` came from
Json::Value values;
bool changed = false;
bool hasFailed = false; // they couldn't be stored the last time

// The writable folder may be moved, as tests do.
Json::Value& stored()
{
    const std::string now = files::writablePath() + "settings.json";
    if (path == now) return values;
    path = now;
    values = json::parse(files::read(path).value_or(""));
    // A missing or broken file gives null, and a file may also hold a list; keys can only be
    // looked up and added in an object.
    if (!values.isObject()) values = Json::objectValue;
    changed = false;
    return values;
}

void store(std::string_view key, const Json::Value& value)
{
    // A new key is added as null here, and so differs from any value that the set() functions
    // pass.
    Json::Value& old = stored()[std::string(key)];
    if (old == value) return;
    old = value;
    changed = true;
    scheduler::post(flush); // the first writes all changes of a frame
}

}

bool getBool(std::string_view key, bool otherwise)
{
    const Json::Value& value = json::field(stored(), key);
    return value.isBool() ? value.asBool() : otherwise;
}

int getInt(std::string_view key, int otherwise) { return int(json::number(stored(), key, otherwise)); }

std::string getText(std::string_view key, std::string_view otherwise)
{
    // Only a real text counts; json::text() alone would turn a stored 5 into "5".
    return json::field(stored(), key).isString() ? json::text(stored(), key) : std::string(otherwise);
}

void set(std::string_view key, bool value) { store(key, value); }
void set(std::string_view key, int value) { store(key, value); }
void set(std::string_view key, float value) { store(key, value); }
void set(std::string_view key, std::string_view value) { store(key, std::string(value)); }

void flush()
{
    if (!changed) return;
    // Stays true after a failure, so that the next flush() tries again. `hasFailed` keeps the log
    // to one message until a write succeeds.
    changed = !files::write(path, values.toStyledString());
    if (changed && !hasFailed) logError("The settings could not be stored in {}", path);
    hasFailed = changed;
}

std::string configured(std::string_view name, std::string_view otherwise)
{
    if (const char* value = getenv(std::string(name).c_str())) return value;
    // The line breaks around the text let the first and last lines match like the others, and keep
    // "host" from matching inside "myhost=". For "a" in "b=1", "a=2" with "\r\n" between them, the
    // start is found at 5, the value begins at 5 + 3 = 8 and ends before the break at 9: "2".
    const std::string lines = "\n" + files::readShipped("settings.ini").value_or("") + "\n";
    const std::string start = "\n" + std::string(name) + "=";
    const size_t found = lines.find(start);
    if (found == lines.npos) return std::string(otherwise);
    const size_t value = found + start.size();
    return lines.substr(value, lines.find_first_of("\r\n", value) - value);
}

std::string service(std::string_view name, std::string_view otherwise)
{
    const std::string address = configured(name, otherwise);
    return address.starts_with("https://") ? address : "http://" + address;
}

}
