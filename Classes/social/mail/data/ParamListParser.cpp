/*
 * Reads a list of typed values from a reply, turns each into text, and later puts them into the
 * numbered places of a template. Without values the template comes back as it is, places included.
 */
#include "social/mail/data/ParamListParser.h"

#include "core/net/SerBuffer.h"
#include "core/text/RichText.h"

#include <cstdlib>

namespace {

enum kmParamType { Int8 = 241, Int16, Int32, Int64, Bool, String };

std::string readValue(SerBuffer& reply)
{
    const int type = reply.u8();
    switch (type) {
    case Int8: return std::to_string(int8_t(reply.u8()));
    case Int16: return std::to_string(reply.u16());
    case Int32: return std::to_string(int32_t(reply.u32()));
    case Int64: return std::to_string(int64_t(reply.u64()));
    case Bool: return reply.u8() ? "true" : "false";
    case String: return plainText(reply.text()); // often another lord's name
    }
    // The byte must be read although it is not used, or the values after it would be read from the
    // wrong position.
    if (type < Int8) reply.u8(); // these types have two bytes; none of them is in use
    return {};
}

}

void ParamListParser::parseParamList(SerBuffer& reply) { m_values = reply.list(reply.u16(), readValue); }

std::string ParamListParser::calculateNewRbfStrByOldRbfStr(std::string_view text) const
{
    if (m_values.empty()) return std::string(text);
    std::string filled;
    for (;;) {
        // With the value "Bo", "Hi @(0)@!" becomes "Hi Bo!". An opening mark without a closing one
        // ends the search, and the rest is copied unchanged.
        const size_t begin = text.find("@("), end = begin == text.npos ? begin : text.find(")@", begin + 2);
        if (end == text.npos) return filled += text;
        filled += text.substr(0, begin);
        const long index =
            std::strtol(std::string(text.substr(begin + 2, end - begin - 2)).c_str(), nullptr, 10);
        // A place whose number has no value is left out of the text.
        if (index >= 0 && size_t(index) < m_values.size()) filled += m_values[size_t(index)];
        text.remove_prefix(end + 2);
    }
}
