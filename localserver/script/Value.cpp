/*
 * Checks what kind a value is before handing it out, and writes names and plans as lines of
 * script. A value of the wrong kind throws, so callers needn't test it first.
 */
#include "localserver/script/Value.h"

#include <stdexcept>

namespace localserver {
namespace {

template <class T>
const T& as(const Value& value, const char* kind)
{
    if (const T* found = std::get_if<T>(&value)) return *found;
    throw std::runtime_error(std::string("this isn't ") + kind);
}

std::string literal(const Value& value)
{
    // Only numbers and texts can be written; a row or a list in this place throws in text().
    if (!std::holds_alternative<std::string>(value)) return text(value);
    std::string quoted = "\"";
    for (const char letter : text(value)) {
        // These escapes are the ones that the token cutter undoes; it refuses a bare line break
        // inside quotes.
        if (letter == '"' || letter == '\\') quoted += '\\';
        quoted += letter == '\n' ? std::string("\\n") : std::string(1, letter);
    }
    return quoted + '"';
}

std::string record(const Names& fields)
{
    std::string written;
    // The map sorts the fields by name: uid 7 and number 3 give (number 3, uid 7).
    for (const auto& [name, value] : fields)
        written += (written.empty() ? "" : ", ") + name + ' ' + literal(value);
    return '(' + written + ')';
}

}

int64_t number(const Value& value) { return as<int64_t>(value, "a number"); }
const std::shared_ptr<List>& list(const Value& value) { return as<std::shared_ptr<List>>(value, "a list"); }
const std::shared_ptr<Row>& row(const Value& value)
{
    return as<std::shared_ptr<Row>>(value, "a row of a list");
}

std::string text(const Value& value)
{
    if (const auto* digits = std::get_if<int64_t>(&value)) return std::to_string(*digits);
    return as<std::string>(value, "a text");
}

std::string written(const Names& names)
{
    std::string script;
    for (const auto& [name, value] : names) {
        const auto* found = std::get_if<std::shared_ptr<List>>(&value);
        if (!found) {
            script += "set " + name + " = " + literal(value) + '\n';
            continue;
        }
        // Clearing first makes the rows added below the whole list, and an empty list still gets
        // its line.
        script += "clear " + name + '\n';
        for (const auto& row : (*found)->rows) script += "add " + name + record(row->fields) + '\n';
    }
    return script;
}

std::string written(const Plans& coming)
{
    std::string script;
    for (const auto& [moment, plan] : coming)
        script += "at " + std::to_string(moment) + ' ' + plan.piece + record(plan.arguments) + '\n';
    return script;
}

}
