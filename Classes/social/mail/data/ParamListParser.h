#pragma once

#include <string>
#include <string_view>
#include <vector>

class SerBuffer;

// The server sends its own letters as the number of a text and what fills the text's places: "@(0)@" is the first of these
// values, "@(1)@" the second.
class ParamListParser
{
public:
    void parseParamList(SerBuffer& reply);
    std::string calculateNewRbfStrByOldRbfStr(std::string_view text) const;

private:
    std::vector<std::string> m_values;
};
