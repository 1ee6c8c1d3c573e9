#pragma once

#include "localserver/script/Tokens.h"
#include "localserver/script/Turn.h"
#include "localserver/script/Words.h"

#include <stdexcept>

namespace localserver {

using Expression = std::function<Value(Turn&)>;
using Record = std::vector<std::pair<std::string, Expression>>;

// A mistake that already names its place.
struct Mistake : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Runs something that stands at this place of a script.
template <class Function>
void placed(const std::string& place, Function function)
{
    try {
        function();
    } catch (const Mistake&) {
        throw;
    } catch (const std::runtime_error& error) {
        throw Mistake(place + error.what());
    }
}

Value& fieldOf(const Value& row, const std::string& field);

// Walks through a script's words and makes values of them: gold - 50, item.level * 2 > 7 and not taken, 0 when free else 50.
class Parser
{
public:
    Parser(const std::string& file, std::string_view text, Words& words);

    Expression expression();
    // One without `0 when free else 50`, so that a `when` of its own may follow: for item in items when …
    Expression condition();
    // (uid 5, number 3), or nothing. A piece that is called must take these names.
    Record record(const std::string& piece = "");

    const Token& peek() const { return m_tokens[m_at]; }
    const Token& next();
    bool take(std::string_view text);
    bool takeCall(std::string_view name); // name(…): alone, it is a value like others
    void expect(std::string_view text);
    std::string word(const char* what);
    std::string give(); // a name that this script makes
    std::string giveList();
    std::string giveArgument(); // one that this piece takes
    std::string use();          // a name that somebody must have made
    std::string usePiece();

    bool startsLine(int64_t indent) const { return peek().kind == Token::Line && peek().number == indent; }
    bool takeLine(int64_t indent, std::string_view text);
    bool endsLine() const { return peek().kind == Token::Line || peek().kind == Token::End; }

    bool isStart() const { return m_file.ends_with("/start.txt"); }
    bool isRequest() const { return std::isdigit(uint8_t(m_file[m_file.rfind('/') + 1])); }
    std::string here() const { return m_file + ':' + std::to_string(peek().line) + ": "; }
    [[noreturn]] void fail(const std::string& why) const { throw Mistake(here() + why); }

private:
    Expression both();
    Expression negation();
    Expression single();
    template <class Operators, class Operand>
    Expression chain(const Operators& operators, Operand operand);

    const std::string m_file;
    const std::vector<Token> m_tokens;
    size_t m_at = 0;
    Words& m_words;
};

}
