/*
 * Parses text with a limit to its depth and reads fields so that a missing or unfitting one turns
 * into null, a default or an empty text.
 */
#include "engine/files/Json.h"

#include "engine/Numbers.h"

#include <json/reader.h>

namespace json {

Json::Value parse(std::string_view text)
{
    Json::CharReaderBuilder builder;
    builder["stackLimit"] = 100; // the reader calls itself for every level
    const std::unique_ptr<Json::CharReader> reader(builder.newCharReader());
    Json::Value value;
    try {
        if (reader->parse(text.data(), text.data() + text.size(), &value, nullptr)) return value;
    } catch (const Json::Exception&) { // too deep
    }
    return {};
}

const Json::Value& field(const Json::Value& object, std::string_view name)
{
    const Json::Value* found =
        object.isObject() ? object.find(name.data(), name.data() + name.size()) : nullptr;
    // The null is a static one and stays valid; a field that was found lives only as long as
    // `object`.
    return found ? *found : Json::Value::nullSingleton();
}

long long number(const Json::Value& object, std::string_view name, long long otherwise)
{
    const Json::Value& value = field(object, name);
    // A real without a fraction, such as 3.0, passes here too.
    if (value.isInt64()) return value.asInt64();
    return toInteger(text(object, name), otherwise);
}

std::string text(const Json::Value& object, std::string_view name)
{
    const Json::Value& value = field(object, name);
    // Lists and objects have no text, and asString() would throw for them.
    return value.isConvertibleTo(Json::stringValue) ? value.asString() : std::string();
}

}
