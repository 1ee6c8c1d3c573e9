#include "localserver/script/Compiler.h"

#include "localserver/script/Scripts.h"
#include "localserver/script/Tokens.h"

#include <algorithm>
#include <ctime>
#include <stdexcept>
#include <utility>

namespace localserver {
namespace {

using Expression = std::function<Value(Turn&)>;
using Record = std::vector<std::pair<std::string, Expression>>;
using Writer = std::function<int64_t(Turn&)>; // writes into the payload; returns how many elements that was

// A mistake that already names its place.
struct Mistake : std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct Type {
    std::string_view name;
    int bytes; // 0: a text, with its length before it
    bool hasSign;
};
constexpr Type types[] = {{"u8", 1, false},  {"u16", 2, false}, {"u32", 4, false},
                          {"u64", 8, false}, {"i8", 1, true},   {"i16", 2, true},
                          {"i32", 4, true},  {"i64", 8, true},  {"str", 0, false}};
constexpr Type textLength = types[1];

std::string bytes(const Type& type, int64_t value)
{
    const int bits = type.bytes * 8;
    if (bits < 64) {
        const int64_t end = int64_t(1) << (bits - type.hasSign);
        if (value < (type.hasSign ? -end : 0) || value >= end)
            throw std::runtime_error(std::to_string(value) + " doesn't fit into " + std::string(type.name));
    }
    std::string written;
    for (int shift = bits - 8; shift >= 0; shift -= 8) written += char(value >> shift);
    return written;
}

int64_t readNumber(const Type& type, std::string_view& from)
{
    if (from.size() < size_t(type.bytes)) throw std::runtime_error("the request is too short");
    uint64_t value = type.hasSign && (from[0] & 0x80) ? UINT64_MAX : 0;
    for (const char byte : from.substr(0, type.bytes)) value = value << 8 | uint8_t(byte);
    from.remove_prefix(type.bytes);
    return int64_t(value);
}

Value readValue(const Type& type, std::string_view& from)
{
    if (type.bytes) return readNumber(type, from);
    const size_t length = readNumber(textLength, from);
    if (from.size() < length) throw std::runtime_error("the request is too short");
    std::string text(from.substr(0, length));
    from.remove_prefix(length);
    return text;
}

int64_t midnight(int64_t now)
{
    const time_t seconds = now;
    tm day;
    localtime_r(&seconds, &day);
    day.tm_hour = day.tm_min = day.tm_sec = 0;
    return mktime(&day);
}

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

int compare(const Value& left, const Value& right)
{
    if (std::holds_alternative<std::string>(left)) return text(left).compare(text(right));
    return number(left) < number(right) ? -1 : number(left) > number(right);
}

struct Operator {
    std::string_view sign;
    Value (*apply)(const Value&, const Value&);
};
using Operators = std::vector<Operator>;
const Operators comparisons = {
    {"=", [](auto& a, auto& b) { return Value(compare(a, b) == 0); }},
    {"==", [](auto& a, auto& b) { return Value(compare(a, b) == 0); }},
    {"!=", [](auto& a, auto& b) { return Value(compare(a, b) != 0); }},
    {"<", [](auto& a, auto& b) { return Value(compare(a, b) < 0); }},
    {">", [](auto& a, auto& b) { return Value(compare(a, b) > 0); }},
    {"<=", [](auto& a, auto& b) { return Value(compare(a, b) <= 0); }},
    {">=", [](auto& a, auto& b) { return Value(compare(a, b) >= 0); }},
};
const Operators sums = {{"+", add}, {"-", [](auto& a, auto& b) { return Value(number(a) - number(b)); }}};
const Operators products = {
    {"*", [](auto& a, auto& b) { return Value(number(a) * number(b)); }},
    {"/", [](auto& a, auto& b) { return Value(number(a) / divisor(b)); }},
    {"%", [](auto& a, auto& b) { return Value(number(a) % divisor(b)); }},
};

// `for name in first..last where …`, `for name in list where …`
struct Loop {
    std::string name;
    Expression first, last, where;

    int64_t run(Turn& turn, const Writer& round) const
    {
        int64_t total = 0;
        const size_t depth = turn.locals.size();
        const auto visit = [&](Value value) {
            turn.locals.emplace_back(name, std::move(value));
            if (!where || number(where(turn))) total += round(turn);
            turn.locals.resize(depth);
        };
        if (last) {
            const int64_t end = number(last(turn));
            for (int64_t n = number(first(turn)); n <= end; ++n) visit(n);
        } else {
            const auto rows = list(first(turn))->rows; // a copy: rows may come and go meanwhile
            for (const auto& row : rows) visit(row);
        }
        return total;
    }
};

void call(Turn& turn, const std::string& piece, const Record& arguments)
{
    const Step& step = turn.player->scripts.piece(piece);
    std::vector<std::pair<std::string, Value>> values;
    for (const auto& [name, expression] : arguments) values.emplace_back(name, expression(turn));
    const size_t depth = turn.locals.size();
    std::ranges::move(values, std::back_inserter(turn.locals));
    step(turn);
    turn.locals.resize(depth);
}

std::shared_ptr<Row> makeRow(Turn& turn, const List& list, const Record& record)
{
    auto row = std::make_shared<Row>(list.pattern);
    for (const auto& [name, expression] : record) {
        const auto field = row->fields.find(name);
        if (field == row->fields.end()) throw std::runtime_error("its rows have no field \"" + name + '"');
        field->second = expression(turn);
    }
    return row;
}

class Compiler
{
public:
    Compiler(const std::string& file, std::string_view text, Words& words)
        : m_file(file), m_tokens(tokens(file, text)), m_words(words)
    {}

    Step script()
    {
        auto steps = block(0);
        if (peek().kind != Token::End) fail("this line is indented too far");
        return steps;
    }

private:
    // --- statements

    Step block(int64_t indent)
    {
        std::vector<Step> steps;
        while (startsLine(indent)) {
            next();
            steps.push_back(statement(indent, true));
            if (peek().kind != Token::Line && peek().kind != Token::End)
                fail('"' + peek().text + "\" is too much");
        }
        return [steps](Turn& turn) {
            for (auto& step : steps) step(turn);
        };
    }

    // What belongs to a `when`, `else`, `for` or `after`: the rest of its line, or the indented lines below
    // it.
    Step body(int64_t indent)
    {
        if (peek().kind != Token::Line) return statement(indent, false);
        if (peek().number <= indent) fail("something indented is missing below this line");
        return block(peek().number);
    }

    // Only what leads its line can go on with `when` and `else` in lines of their own.
    Step statement(int64_t indent, bool leads)
    {
        const std::string place = here();
        Step step = unplaced(indent, leads);
        return [place, step](Turn& turn) { placed(place, [&] { step(turn); }); };
    }

    Step unplaced(int64_t indent, bool leads)
    {
        if (take("ask")) return ask();
        if (take("reply") || take("push")) return send();
        if (take("write")) return [items = items()](Turn& turn) { items(turn); };
        if (take("set")) return set();
        if (take("list")) return makeList();
        if (take("clear")) return clear();
        if (take("add")) return addRow();
        if (take("remove")) return removeRow();
        if (take("after")) return after(indent);
        if (take("enter")) return enter();
        if (take("when")) return when(indent, leads);
        if (take("for")) return forEach(indent, leads);
        const std::string piece = word("a statement");
        return [piece, arguments = record(true)](Turn& turn) { call(turn, piece, arguments); };
    }

    // ask u8 place, u16 foods [ u64 uid ]
    Step ask()
    {
        std::vector<Step> fields;
        do {
            const Type type = this->type();
            const std::string name = give();
            if (take("["))
                fields.push_back(askList(type, name));
            else
                fields.push_back([type, name](Turn& turn) {
                    const Value value = readValue(type, turn.request);
                    turn.asked += (turn.asked.empty() ? "" : ", ") + name + ' ' + text(value);
                    turn.locals.emplace_back(name, value);
                });
        } while (take(","));
        return [fields](Turn& turn) {
            for (auto& field : fields) field(turn);
        };
    }

    Step askList(const Type& count, const std::string& name)
    {
        std::vector<std::pair<Type, std::string>> fields;
        do {
            const Type type = this->type();
            fields.emplace_back(type, word("the field's name"));
        } while (take(","));
        expect("]");
        return [count, name, fields](Turn& turn) {
            auto list = std::make_shared<List>();
            for (int64_t left = readNumber(count, turn.request); left > 0; --left) {
                const auto& row = list->rows.emplace_back(std::make_shared<Row>());
                for (auto& [type, field] : fields) row->fields[field] = readValue(type, turn.request);
            }
            turn.asked += (turn.asked.empty() ? "" : ", ") + name;
            for (auto& row : list->rows)
                for (auto& [type, field] : fields) turn.asked += ' ' + text(row->fields[field]);
            turn.locals.emplace_back(name, list);
        };
    }

    Step send()
    {
        const int64_t message = next().number;
        if (message < 1 || message > UINT16_MAX) fail("the number of a message is missing");
        const Writer items = take(":") ? this->items() : Writer();
        return [message, items](Turn& turn) {
            std::string payload;
            std::string* outer = std::exchange(turn.payload, &payload);
            if (items) items(turn);
            turn.payload = outer;
            turn.caller.send(uint16_t(message), payload);
        };
    }

    // A name that lasts begins in a start.txt; elsewhere `set` only changes what is there.
    Step set()
    {
        const std::string name = isStart() ? give() : use();
        const std::string field = take(".") ? word("a field") : "";
        expect("=");
        return [name, field, value = expression(), starts = isStart()](Turn& turn) {
            Value now = value(turn);
            turn.player->changed = true;
            if (starts && field.empty())
                turn.player->lasting[name] = std::move(now);
            else
                (field.empty() ? turn.find(name) : fieldOf(turn.find(name), field)) = std::move(now);
        };
    }

    Step makeList()
    {
        if (!isStart()) fail("a list begins in a start.txt");
        const std::string name = give();
        return [name, pattern = record(false)](Turn& turn) {
            auto list = std::make_shared<List>();
            for (auto& [field, value] : pattern) list->pattern[field] = value(turn);
            turn.player->lasting[name] = list;
        };
    }

    Step clear()
    {
        return [name = use()](Turn& turn) {
            list(turn.find(name))->rows.clear();
            turn.player->changed = true;
        };
    }

    Step addRow()
    {
        const std::string name = use();
        return [name, fields = record(false)](Turn& turn) {
            const auto into = list(turn.find(name));
            into->rows.push_back(makeRow(turn, *into, fields));
            turn.player->changed = true;
        };
    }

    Step removeRow()
    {
        return [name = use()](Turn& turn) {
            const auto gone = row(turn.find(name));
            for (auto& [key, value] : turn.player->lasting)
                if (auto* list = std::get_if<std::shared_ptr<List>>(&value)) std::erase((*list)->rows, gone);
            turn.player->changed = true;
        };
    }

    Step after(int64_t indent)
    {
        const Expression seconds = expression();
        return [seconds, body = body(indent)](Turn& turn) {
            const auto later = [body, caller = &turn.caller, player = turn.player, locals = turn.locals] {
                Turn turn{*caller, player, {}, {}, locals};
                body(turn);
            };
            turn.caller.later(number(seconds(turn)), later);
        };
    }

    Step enter()
    {
        const Expression server = expression();
        expect(",");
        return [server, account = expression()](Turn& turn) {
            turn.player = &turn.caller.enter(number(server(turn)), number(account(turn)));
        };
    }

    // The first `when` that holds is taken; the others, and `else`, are passed over.
    Step when(int64_t indent, bool leads)
    {
        std::vector<std::pair<Expression, Step>> cases;
        do {
            const Expression condition = expression();
            cases.emplace_back(condition, body(indent));
        } while (leads && takeLine(indent, "when"));
        const Step otherwise = leads && takeLine(indent, "else") ? body(indent) : Step();
        return [cases, otherwise](Turn& turn) {
            for (auto& [condition, step] : cases)
                if (number(condition(turn))) return step(turn);
            if (otherwise) otherwise(turn);
        };
    }

    // `else` comes when there was nothing to go through.
    Step forEach(int64_t indent, bool leads)
    {
        const Loop loop = this->loop();
        const Step step = body(indent);
        const Step otherwise = leads && takeLine(indent, "else") ? body(indent) : Step();
        return [loop, step, otherwise](Turn& turn) {
            const int64_t rounds = loop.run(turn, [&step](Turn& turn) {
                step(turn);
                return 1;
            });
            if (!rounds && otherwise) otherwise(turn);
        };
    }

    // --- what is written into a message

    Writer items()
    {
        std::vector<Writer> items;
        do items.push_back(item());
        while (take(",") && peek() != "]" && peek() != "}");
        return [items](Turn& turn) {
            int64_t total = 0;
            for (auto& item : items) total += item(turn);
            return total;
        };
    }

    Writer item()
    {
        if (take("{")) {
            const Writer inner = items();
            expect("}");
            return [inner](Turn& turn) {
                inner(turn);
                return 1;
            };
        }
        if (take("for")) {
            const Loop loop = this->loop();
            return [loop, item = item()](Turn& turn) { return loop.run(turn, item); };
        }
        if (!isType()) {
            const std::string piece = word("a type or a piece");
            return [piece, arguments = record(true)](Turn& turn) {
                call(turn, piece, arguments);
                return 1;
            };
        }
        const std::string place = here();
        const Type type = this->type();
        if (take("[")) return counted(type);
        return [type, place, value = expression()](Turn& turn) {
            placed(place, [&] {
                if (!turn.payload) throw std::runtime_error("no message is being written here");
                const Value written = value(turn);
                *turn.payload += type.bytes ? bytes(type, number(written))
                                            : bytes(textLength, text(written).size()) + text(written);
            });
            return 1;
        };
    }

    Writer counted(const Type& count)
    {
        const Writer inner = peek() == "]" ? [](Turn&) { return 0; } : items();
        expect("]");
        return [count, inner](Turn& turn) {
            std::string elements;
            std::string* outer = std::exchange(turn.payload, &elements);
            const int64_t total = inner(turn);
            turn.payload = outer;
            *outer += bytes(count, total) + elements;
            return 1;
        };
    }

    // --- expressions

    Expression expression()
    {
        Expression left = both();
        while (take("or"))
            left = [left, right = both()](Turn& turn) {
                return Value(number(left(turn)) || number(right(turn)));
            };
        return left;
    }

    Expression both()
    {
        Expression left = negation();
        while (take("and"))
            left = [left, right = negation()](Turn& turn) {
                return Value(number(left(turn)) && number(right(turn)));
            };
        return left;
    }

    Expression negation()
    {
        if (take("not")) return [inner = negation()](Turn& turn) { return Value(!number(inner(turn))); };
        return chain(comparisons, [this] {
            return chain(sums, [this] { return chain(products, [this] { return single(); }); });
        });
    }

    template <class Operand>
    Expression chain(const Operators& operators, Operand operand)
    {
        Expression left = operand();
        while (true) {
            const auto found =
                std::ranges::find_if(operators, [this](auto& each) { return take(each.sign); });
            if (found == operators.end()) return left;
            left = [left, apply = found->apply, right = operand()](Turn& turn) {
                const Value value = left(turn);
                return apply(value, right(turn));
            };
        }
    }

    Expression single()
    {
        if (take("-")) return [inner = single()](Turn& turn) { return Value(-number(inner(turn))); };
        if (take("(")) {
            const Expression inner = expression();
            expect(")");
            return inner;
        }
        if (take("now")) return [](Turn& turn) { return Value(turn.caller.now()); };
        if (take("today")) return [](Turn& turn) { return Value(midnight(turn.caller.now())); };
        if (peek() == "count" && m_tokens[m_at + 1] == "(" && take("count"))
            return [inner = single()](Turn& turn) { return Value(int64_t(list(inner(turn))->rows.size())); };
        if (peek().kind == Token::Number) return [value = next().number](Turn&) { return Value(value); };
        if (peek().kind == Token::Text) return [value = next().text](Turn&) { return Value(value); };
        const std::string name = use();
        if (!take(".")) return [name](Turn& turn) { return turn.find(name); };
        return [name, field = word("a field")](Turn& turn) { return fieldOf(turn.find(name), field); };
    }

    Loop loop()
    {
        Loop loop;
        loop.name = give();
        expect("in");
        loop.first = expression();
        if (take("..")) loop.last = expression();
        if (take("where")) loop.where = expression();
        return loop;
    }

    // (uid 5, number 3), or nothing. Arguments become names that the piece can use.
    Record record(bool areArguments)
    {
        Record fields;
        if (!take("(") || take(")")) return fields;
        do {
            const std::string name = areArguments ? give() : word("a field");
            fields.emplace_back(name, expression());
        } while (take(","));
        expect(")");
        return fields;
    }

    static Value& fieldOf(Value& owner, const std::string& field)
    {
        const auto found = row(owner)->fields.find(field);
        if (found == row(owner)->fields.end()) throw std::runtime_error("there is no field \"" + field + '"');
        return found->second;
    }

    // --- tokens

    const Token& peek() const { return m_tokens[m_at]; }
    const Token& next() { return m_tokens[m_at + 1 < m_tokens.size() ? m_at++ : m_at]; }

    bool take(std::string_view text)
    {
        if (!(peek() == text)) return false;
        next();
        return true;
    }

    void expect(std::string_view text)
    {
        if (!take(text)) fail('"' + std::string(text) + "\" is missing before \"" + peek().text + '"');
    }

    std::string word(const char* what)
    {
        if (peek().kind != Token::Word) fail(std::string(what) + " is missing before \"" + peek().text + '"');
        return next().text;
    }

    std::string give()
    {
        const std::string name = word("a name");
        m_words.given.insert(name);
        return name;
    }

    std::string use()
    {
        const std::string place = here();
        const std::string name = word("a value");
        m_words.used.emplace_back(name, place);
        return name;
    }

    bool isType() const
    {
        return std::ranges::any_of(types, [this](auto& type) { return peek() == type.name; });
    }

    Type type()
    {
        for (const Type& type : types)
            if (take(type.name)) return type;
        fail("a type (u8, u16, u32, u64, i32, str) is missing before \"" + peek().text + '"');
    }

    bool startsLine(int64_t indent) const { return peek().kind == Token::Line && peek().number == indent; }

    bool takeLine(int64_t indent, std::string_view text)
    {
        if (!startsLine(indent) || !(m_tokens[m_at + 1] == text)) return false;
        m_at += 2;
        return true;
    }

    bool isStart() const { return m_file.ends_with("start.txt"); }
    std::string here() const { return m_file + ':' + std::to_string(peek().line) + ": "; }
    [[noreturn]] void fail(const std::string& why) const { throw Mistake(here() + why); }

    template <class Function>
    static void placed(const std::string& place, Function function)
    {
        try {
            function();
        } catch (const Mistake&) {
            throw;
        } catch (const std::runtime_error& error) {
            throw Mistake(place + error.what());
        }
    }

    const std::string& m_file;
    const std::vector<Token> m_tokens;
    size_t m_at = 0;
    Words& m_words;
};

}

Value& Turn::find(std::string_view name)
{
    const auto local =
        std::ranges::find(locals.rbegin(), locals.rend(), name, [](auto& each) { return each.first; });
    if (local != locals.rend()) return local->second;
    const auto lasting = player->lasting.find(name);
    if (lasting == player->lasting.end())
        throw std::runtime_error("there is no \"" + std::string(name) + '"');
    return lasting->second;
}

void Words::check() const
{
    for (auto& [name, place] : used)
        if (!given.contains(name)) throw std::runtime_error(place + "there is no \"" + name + '"');
}

Step compile(const std::string& file, std::string_view text, Words& words)
{
    return Compiler(file, text, words).script();
}

}
