/*
 * Reads expressions by recursive descent and makes them into closures that are reckoned when a
 * script runs. The methods go from the loosest binding to the tightest: expression, condition,
 * both, negation with its three chains, and single, which returns to expression inside brackets.
 * They share m_at, the place among the tokens, which moves on as tokens are taken. Along the way
 * m_words gathers the names that are given, and those that are used together with their places.
 */
#include "localserver/script/Parser.h"

#include "localserver/script/Armies.h"
#include "localserver/script/Tables.h"

#include <algorithm>
#include <ctime>
#include <filesystem>

namespace localserver {
namespace {

int64_t midnight(int64_t now)
{
    const time_t seconds = now;
    tm day;
    localtime_r(&seconds, &day);
    day.tm_hour = day.tm_min = day.tm_sec = 0;
    day.tm_isdst = -1; // another than now, on a day on which the clocks change
    return mktime(&day);
}

// Two numbers are added, anything else is joined as text, from the left: 1 + 2 + " left" gives "3
// left".
Value add(const Value& left, const Value& right)
{
    if (std::holds_alternative<int64_t>(left) && std::holds_alternative<int64_t>(right))
        return number(left) + number(right);
    return text(left) + text(right);
}

int64_t divisor(const Value& value)
{
    if (number(value) == 0) throw std::runtime_error("nothing can be divided by 0");
    return number(value);
}

// The left side decides: if it is a text, both are compared as texts, where "10" comes before "9",
// otherwise as numbers. Only the sign of the result counts.
int compare(const Value& left, const Value& right)
{
    if (std::holds_alternative<std::string>(left)) return text(left).compare(text(right));
    return number(left) < number(right) ? -1 : number(left) > number(right);
}

struct Operator {
    std::string_view sign;
    Value (*apply)(const Value&, const Value&);
};
constexpr Operator comparisons[] = {
    {"=", [](auto& a, auto& b) { return Value(compare(a, b) == 0); }},
    {"==", [](auto& a, auto& b) { return Value(compare(a, b) == 0); }},
    {"!=", [](auto& a, auto& b) { return Value(compare(a, b) != 0); }},
    {"<", [](auto& a, auto& b) { return Value(compare(a, b) < 0); }},
    {">", [](auto& a, auto& b) { return Value(compare(a, b) > 0); }},
    {"<=", [](auto& a, auto& b) { return Value(compare(a, b) <= 0); }},
    {">=", [](auto& a, auto& b) { return Value(compare(a, b) >= 0); }},
};
constexpr Operator sums[] = {
    {"+", add},
    {"-", [](auto& a, auto& b) { return Value(number(a) - number(b)); }},
};
// Division rounds toward 0: 7 / 2 is 3, -7 / 2 is -3, and -7 % 2 is -1.
constexpr Operator products[] = {
    {"*", [](auto& a, auto& b) { return Value(number(a) * number(b)); }},
    {"/", [](auto& a, auto& b) { return Value(number(a) / divisor(b)); }},
    {"%", [](auto& a, auto& b) { return Value(number(a) % divisor(b)); }},
};

Names valuesOf(const Record& arguments, Turn& turn)
{
    Names values;
    for (auto& [name, value] : arguments) values[name] = value(turn);
    return values;
}

// A list's rows, or a text's characters.
int64_t count(const Value& value)
{
    // In UTF-8 the bytes after a character's first begin with the bits 10. Leaving them out counts
    // é, which has two bytes, once.
    const auto begins = [](char byte) { return (byte & 0xc0) != 0x80; };
    if (const auto* words = std::get_if<std::string>(&value)) return std::ranges::count_if(*words, begins);
    return int64_t(list(value)->rows.size());
}

}

// Gives the field itself, so that `set` can write through it. Looking it up with [] would create a
// missing field instead of throwing.
Value& fieldOf(const Value& owner, const std::string& field)
{
    Names& fields = row(owner)->fields;
    const auto found = fields.find(field);
    if (found == fields.end()) throw std::runtime_error("there is no field \"" + field + '"');
    return found->second;
}

Parser::Parser(const std::string& file, std::string_view text, Words& words)
    : m_file(file), m_tokens(tokens(file, text)), m_words(words)
{}

// Only the chosen side is reckoned. As expression() reads what follows `else`, choices can be
// strung together: 1 when a else 2 when b else 3.
Expression Parser::expression()
{
    const Expression value = condition();
    if (!take("when")) return value;
    const Expression condition = this->condition();
    expect("else");
    return [value, condition, otherwise = expression()](Turn& turn) {
        return (number(condition(turn)) ? value : otherwise)(turn);
    };
}

// The right side is skipped if the left one has decided, and the result is 1 or 0. Operands come
// from both(), so a or b and c means a or (b and c).
Expression Parser::condition()
{
    Expression left = both();
    while (take("or"))
        left = [left, right = both()](Turn& turn) {
            return Value(number(left(turn)) || number(right(turn)));
        };
    return left;
}

Expression Parser::both()
{
    Expression left = negation();
    while (take("and"))
        left = [left, right = negation()](Turn& turn) {
            return Value(number(left(turn)) && number(right(turn)));
        };
    return left;
}

// `not` takes a whole comparison: not a = b means not (a = b). In the chains, products bind
// tighter than sums, and sums tighter than comparisons.
Expression Parser::negation()
{
    if (take("not")) return [inner = negation()](Turn& turn) { return Value(!number(inner(turn))); };
    return chain(comparisons, [this] {
        return chain(sums, [this] { return chain(products, [this] { return single(); }); });
    });
}

// Joins from the left, so 10 - 4 - 3 is 3: what has been read so far becomes the left side of the
// next operator.
template <class Operators, class Operand>
Expression Parser::chain(const Operators& operators, Operand operand)
{
    Expression left = operand();
    while (true) {
        const auto found = std::ranges::find_if(operators, [this](auto& each) { return take(each.sign); });
        if (found == std::end(operators)) return left;
        left = [left, apply = found->apply, right = operand()](Turn& turn) {
            // Reckoned in a line of its own, since C++ leaves open which argument of a call comes
            // first, and with dice on both sides that matters.
            const Value value = left(turn);
            return apply(value, right(turn));
        };
    }
}

// Words like now and dice go before names of values, but count and its like are taken only with a
// bracket behind them, so a value can be called count too. The bracket is left for single() or
// record() to read.
Expression Parser::single()
{
    if (take("-")) return [inner = single()](Turn& turn) { return Value(-number(inner(turn))); };
    if (take("(")) {
        const Expression inner = expression();
        expect(")");
        return inner;
    }
    if (take("now")) return [](Turn& turn) { return Value(turn.caller.now()); };
    if (take("today")) return [](Turn& turn) { return Value(midnight(turn.caller.now())); };
    if (take("dice"))
        return [sides = single()](Turn& turn) {
            // The remainder for 6 sides is 0 to 5, so this gives 1 to 6.
            return Value(1 + int64_t(turn.player->dice() % uint64_t(divisor(sides(turn)))));
        };
    if (takeCall("table")) return [name = single()](Turn& turn) { return Value(table(text(name(turn)))); };
    if (take("table")) {
        const std::string name = next().text;
        placed(here(), [&] { table(name); }); // a wrong name is found when the server starts
        return [name](Turn&) { return Value(table(name)); };
    }
    if (takeCall("count")) return [inner = single()](Turn& turn) { return Value(count(inner(turn))); };
    if (takeCall("strength"))
        return [inner = single()](Turn& turn) { return strength(*turn.player, *row(inner(turn))); };
    if (takeCall("active"))
        return [inner = single()](Turn& turn) { return Value(isActive(*turn.player, *row(inner(turn)))); };
    if (takeCall("army")) return [inner = single()](Turn& turn) { return army(turn, row(inner(turn))); };
    if (takeCall("fight"))
        return [arguments = record("fight")](Turn& turn) { return fight(turn, valuesOf(arguments, turn)); };
    if (takeCall("knows"))
        return [arguments = record("knows")](Turn& turn) {
            Names given = valuesOf(arguments, turn);
            return Value(turn.caller.knows(number(given["account"]), text(given["ticket"])));
        };
    if (peek().kind == Token::Number) return [value = next().number](Turn&) { return Value(value); };
    if (peek().kind == Token::Text) return [value = next().text](Turn&) { return Value(value); };
    const std::string name = use();
    if (!take(".")) return [name](Turn& turn) { return turn.find(name); };
    return [name, field = word("a field")](Turn& turn) { return fieldOf(turn.find(name), field); };
}

// Without brackets, or with empty ones, the record is empty. If a piece is named, its arguments
// are noted in the form giveArgument() uses, like mine_dug(left).
Record Parser::record(const std::string& piece)
{
    Record fields;
    if (!take("(") || take(")")) return fields;
    do {
        const size_t start = m_at;
        const std::string place = here(), name = word("a field");
        if (!piece.empty()) m_words.used.emplace_back(piece + '(' + name + ')', place);
        // Going back has the word read a second time, now as an expression.
        if (peek() == "," || peek() == ")") m_at = start; // (item) is short for (item item)
        fields.emplace_back(name, expression());
    } while (take(","));
    expect(")");
    return fields;
}

const Token& Parser::next()
{
    const Token& token = peek();
    // The End is not passed, so peek() has a token however often this is called.
    if (token.kind != Token::End) ++m_at;
    return token;
}

bool Parser::take(std::string_view text)
{
    if (!(peek() == text)) return false;
    next();
    return true;
}

bool Parser::takeCall(std::string_view name)
{
    // A token that matches the name is not the End, so there is another one behind it to look at.
    return peek() == name && m_tokens[m_at + 1] == "(" && take(name);
}

void Parser::expect(std::string_view text)
{
    if (!take(text)) fail('"' + std::string(text) + "\" is missing before \"" + peek().text + '"');
}

std::string Parser::word(const char* what)
{
    if (peek().kind != Token::Word) fail(std::string(what) + " is missing before \"" + peek().text + '"');
    return next().text;
}

std::string Parser::give()
{
    const std::string name = word("a name");
    m_words.given.insert(name);
    return name;
}

std::string Parser::giveList()
{
    const std::string place = here();
    const std::string name = give();
    // m_words comes from outside, so scripts read with the same one cannot give two lists one
    // name.
    if (!m_words.lists.insert(name).second) throw Mistake(place + "there is another list \"" + name + '"');
    return name;
}

std::string Parser::giveArgument()
{
    const std::string name = give();
    // For left in mine_dug.txt this is mine_dug(left), just as record() notes it where the piece
    // is called.
    m_words.given.insert(std::filesystem::path(m_file).stem().string() + '(' + name + ')');
    return name;
}

std::string Parser::use()
{
    const std::string place = here();
    const std::string name = word("a value");
    m_words.used.emplace_back(name, place);
    return name;
}

std::string Parser::usePiece()
{
    const std::string place = here();
    const std::string name = word("a statement or a piece");
    // The .txt keeps a piece apart from a value of the same name.
    m_words.used.emplace_back(name + ".txt", place);
    return name;
}

bool Parser::takeLine(int64_t indent, std::string_view text)
{
    if (!startsLine(indent) || !(m_tokens[m_at + 1] == text)) return false;
    // The line's start and its first word are taken together or not at all, so a line without
    // `else` is left whole for block().
    m_at += 2;
    return true;
}

}
