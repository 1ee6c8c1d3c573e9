/*
 * Turns a script's text into a flat list of tokens, closed by an End token. The loop eats the text
 * from the front, one token or blank at a time, and each new line that isn't a continuation first
 * gets a Line token with its indentation, from which a parser can tell blocks.
 */
#include "localserver/script/Tokens.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace localserver {
namespace {

bool isLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_'; }
bool isDigit(char c) { return c >= '0' && c <= '9'; }

// Serves for one text, since cut() moves the tokens out. It only refers to the file name and the
// text, so both must outlive it.
class Cutter
{
public:
    Cutter(const std::string& file, std::string_view text) : m_file(file), m_text(text) {}

    std::vector<Token> cut()
    {
        while (!m_text.empty()) {
            // Must come before next(), which would skip the blanks that are the indentation.
            // startLine() may use up the text, hence the second check.
            if (m_newLine && !goesOn()) startLine();
            m_newLine = false;
            if (!m_text.empty()) next();
        }
        add(Token::End, "");
        return std::move(m_tokens);
    }

private:
    bool goesOn() const
    {
        // A quoted comma or colon doesn't count, because a Text token equals no sign.
        return m_open > 0 || (!m_tokens.empty() && (m_tokens.back() == "," || m_tokens.back() == ":"));
    }

    void startLine()
    {
        const size_t indent = std::min(m_text.find_first_not_of(' '), m_text.size());
        m_text.remove_prefix(indent);
        // Lines that are empty or hold only spaces and a comment get no Line token, so their
        // indentation means nothing.
        if (!m_text.empty() && m_text[0] != '\n' && m_text[0] != '#') add(Token::Line, "").number = indent;
    }

    void next()
    {
        const char c = m_text[0];
        if (c == '\n') {
            take(1);
            ++m_line;
            m_newLine = true;
        } else if (c == '#') {
            take(std::min(m_text.find('\n'), m_text.size()));
        } else if (c == ' ' || c == '$' || c == '\r' || c == '\t') {
            take(1);
        } else if (isLetter(c)) {
            add(Token::Word,
                take(std::ranges::find_if_not(m_text, [](char c) { return isLetter(c) || isDigit(c); })));
        } else if (isDigit(c)) {
            number();
        } else if (c == '"') {
            quoted();
        } else {
            sign();
        }
    }

    void number()
    {
        // Digits only: -5 becomes the sign - and the number 5. Numbers beyond 9223372036854775807
        // fail.
        Token& token = add(Token::Number, take(std::ranges::find_if_not(m_text, isDigit)));
        const char* end = token.text.data() + token.text.size();
        if (std::from_chars(token.text.data(), end, token.number).ec != std::errc())
            fail("this number is too large");
    }

    void quoted()
    {
        take(1);
        std::string text;
        while (!m_text.starts_with('"')) {
            if (m_text.empty() || m_text[0] == '\n') fail("a text ends with its line; close it with \"");
            // After a backslash, n becomes a line break and a quote or backslash stands for
            // itself, so an escaped quote never reaches the loop's test.
            const bool escaped = m_text[0] == '\\' && m_text.size() > 1;
            if (escaped) take(1);
            text += escaped && m_text[0] == 'n' ? '\n' : m_text[0];
            take(1);
        }
        take(1);
        add(Token::Text, text);
    }

    void sign()
    {
        // Pairs go before single signs, or <= would be cut into < and =.
        for (const std::string_view pair : {"..", "==", "!=", "<=", ">="})
            if (m_text.starts_with(pair)) {
                add(Token::Sign, take(2));
                return;
            }
        if (!isOneOf("()[]{},:.=<>+-*/%")) fail("\"" + std::string(1, m_text[0]) + "\" has no meaning here");
        if (isOneOf("([{")) ++m_open;
        if (isOneOf(")]}")) --m_open;
        add(Token::Sign, take(1));
    }

    bool isOneOf(std::string_view signs) const { return signs.find(m_text[0]) != signs.npos; }

    std::string take(size_t count)
    {
        std::string taken(m_text.substr(0, count));
        m_text.remove_prefix(count);
        return taken;
    }
    std::string take(std::string_view::iterator end) { return take(size_t(end - m_text.begin())); }

    Token& add(Token::Kind kind, std::string text)
    {
        // The reference holds only until the next token is added, since the vector may move.
        return m_tokens.emplace_back(Token{kind, std::move(text), 0, m_line});
    }

    [[noreturn]] void fail(const std::string& why) const
    {
        throw std::runtime_error(m_file + ':' + std::to_string(m_line) + ": " + why);
    }

    const std::string& m_file;
    std::string_view m_text;
    std::vector<Token> m_tokens;
    int m_line = 1;
    int m_open = 0;
    bool m_newLine = true;
};

}

std::vector<Token> tokens(const std::string& file, std::string_view text) { return Cutter(file, text).cut(); }

}
