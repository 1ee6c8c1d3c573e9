/*
 * Turns a script's text into nested closures: the statement methods read tokens through Parser and
 * hand back a Step that holds what they have read. Nothing runs until such a Step gets a Turn,
 * whose locals, payload and player are what the steps share. Calls of pieces swap the locals and
 * loops cut them back, while items are written into whichever payload is open. What `at` puts off
 * waits in the player's coming, until isAnythingDue finds it due and doNext runs it.
 */
#include "localserver/script/Compiler.h"

#include "localserver/script/Parser.h"
#include "localserver/script/Scripts.h"
#include "localserver/script/Wire.h"

#include <algorithm>
#include <utility>

namespace localserver {
namespace {

// name in first..last where …, name in list where …
struct Loop {
    std::string name;
    // Without last, first is a list to go through; with it, both are numbers and the end counts
    // too: 1..3 makes three rounds, 3..1 none.
    Expression first, last, where;

    // Rounds that where turns away are not counted. Cutting the locals back to their old depth
    // drops the loop's own name and whatever the body has let.
    int64_t run(Turn& turn, const Step& round) const // how many there were
    {
        int64_t rounds = 0;
        const size_t depth = turn.locals.size();
        const auto visit = [&](Value value) {
            turn.locals.emplace_back(name, std::move(value));
            if (!where || number(where(turn))) {
                round(turn);
                ++rounds;
            }
            turn.locals.resize(depth);
        };
        if (last) {
            const int64_t end = number(last(turn));
            for (int64_t n = number(first(turn)); n <= end; ++n) visit(n);
        } else {
            const auto rows = list(first(turn))->rows; // a copy: rows may come and go meanwhile
            for (const auto& row : rows) visit(row);
        }
        return rounds;
    }
};

// Opens a fresh payload for what the items write and gives it back apart from the outer one, so
// that messages and lists can nest.
Payload written(Turn& turn, const Step& items)
{
    Payload payload;
    Payload* outer = std::exchange(turn.payload, &payload);
    items(turn);
    turn.payload = outer;
    return payload;
}

// A piece sees what it is given, and what lasts.
void call(Turn& turn, const std::string& piece, std::vector<Local> locals)
{
    const Step& step = turn.player->scripts.piece(piece);
    locals.swap(turn.locals);
    // Pieces call each other on the real stack, so there is a bound: a depth of 100 still runs,
    // 101 throws.
    if (++turn.depth > 100) throw std::runtime_error('"' + piece + "\" calls itself without end");
    step(turn);
    --turn.depth;
    locals.swap(turn.locals);
}

// Starts from a copy of the list's pattern: with the pattern (uid 0, level 1) the record (uid 7)
// makes a row with uid 7 and level 1. A name that the pattern lacks throws.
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

void noteAsked(Turn& turn, const std::string& words)
{
    turn.asked += (turn.asked.empty() ? "" : ", ") + words;
}

class Compiler : private Parser
{
public:
    using Parser::Parser;

    // What block(0) leaves over is a line at an indent that no block took. The check for a reply
    // is added only if this script's own text has one; a reply within a piece it calls fulfils the
    // check, but does not bring it about.
    Step script()
    {
        const Step steps = block(0);
        if (peek().kind != Token::End)
            fail("this line is indented too far, or the one above lacks a comma at its end");
        if (!isRequest() || !m_replies) return steps;
        return [place = here(), steps](Turn& turn) {
            steps(turn);
            if (!turn.isReplied) throw Mistake(place + "it has ended without a reply, and the player waits");
        };
    }

private:
    // --- statements

    Step block(int64_t indent)
    {
        // Takes lines as long as they begin at just this indent. A shallower one is left to a
        // block further out; a deeper one fits none, and script() fails on it.
        std::vector<Step> steps;
        while (startsLine(indent)) {
            next();
            steps.push_back(statement(indent, true));
            if (!endsLine()) fail('"' + peek().text + "\" is too much");
        }
        return inOrder(steps);
    }

    static Step inOrder(const std::vector<Step>& steps)
    {
        return [steps](Turn& turn) {
            for (auto& step : steps) step(turn);
        };
    }

    // What belongs to a `when`, `else`, `for` or `after`: the rest of its line, or the indented lines below.
    Step body(int64_t indent)
    {
        if (!endsLine()) return statement(indent, false);
        if (peek().number <= indent) fail("something indented is missing below this line");
        // The first line below sets the block's indent; how much deeper it lies does not matter.
        return block(peek().number);
    }

    // Only what leads its line can go on with `when` and `else` in lines of their own.
    Step statement(int64_t indent, bool leads)
    {
        // Noted before reading moves on, so that what goes wrong when the step runs can be told
        // with the statement's own place.
        const std::string place = here();
        const Step step = statementItself(indent, leads);
        return [place, step](Turn& turn) { placed(place, [&] { step(turn); }); };
    }

    // The words of the language are tried first, so a piece named like one of them cannot be
    // called. Anything else is taken for a piece, and leftovers on the line show that it was none.
    Step statementItself(int64_t indent, bool leads)
    {
        if (take("ask")) return ask();
        if (take("takes")) return takes();
        if (take("reply")) return reply(send());
        if (take("push")) return send();
        if (take("pages")) return reply(pages());
        if (take("write")) return items();
        if (take("let")) return let();
        if (take("set")) return set();
        if (take("list")) return makeList();
        if (take("clear")) return clear();
        if (take("add")) return addRow();
        if (take("remove")) return removeRow();
        if (take("after")) return after(indent);
        if (take("at")) return at();
        if (take("hasten")) return hasten();
        if (take("pass"))
            return [seconds = expression()](Turn& turn) { turn.caller.pass(number(seconds(turn))); };
        if (take("enter")) return enter();
        if (take("when")) return when(indent, leads);
        if (take("for")) return forEach(indent, leads);
        const std::string name = peek().text;
        const Step step = piece();
        if (!endsLine()) fail('"' + name + "\" is neither a statement nor a piece");
        return step;
    }

    // The arguments are reckoned with the caller's locals, before call() puts those aside.
    Step piece()
    {
        const std::string name = usePiece();
        const Record arguments = record(name);
        return [name, arguments](Turn& turn) {
            std::vector<Local> locals;
            for (const auto& [argument, expression] : arguments)
                locals.emplace_back(argument, expression(turn));
            call(turn, name, std::move(locals));
        };
    }

    // ask u8 place, u16 foods [ u64 uid ]
    Step ask()
    {
        std::vector<Step> fields;
        do {
            const Type type = this->type();
            const std::string name = give();
            fields.push_back(take("[") ? askList(type, name) : askValue(type, name));
        } while (take(","));
        return inOrder(fields);
    }

    static Step askValue(const Type& type, const std::string& name)
    {
        return [type, name](Turn& turn) {
            const Value value = readValue(type, turn.request);
            noteAsked(turn, name + ' ' + text(value));
            turn.locals.emplace_back(name, value);
        };
    }

    // The request has the count first, then the fields row by row. For foods [ u64 uid ], a count
    // of 2 with the uids 5 and 7 gives two rows and is noted as "foods 5 7"; a count of 0 gives an
    // empty list that is still known by its name.
    Step askList(const Type& count, const std::string& name)
    {
        std::vector<std::pair<Type, std::string>> fields;
        do {
            const Type type = this->type();
            fields.emplace_back(type, word("a field"));
        } while (take(","));
        expect("]");
        return [count, name, fields](Turn& turn) {
            auto list = std::make_shared<List>();
            std::string words = name;
            for (int64_t left = number(readValue(count, turn.request)); left > 0; --left) {
                const auto& row = list->rows.emplace_back(std::make_shared<Row>());
                for (auto& [type, field] : fields)
                    words += ' ' + text(row->fields[field] = readValue(type, turn.request));
            }
            noteAsked(turn, words);
            turn.locals.emplace_back(name, list);
        };
    }

    // takes type, number 1
    Step takes()
    {
        std::vector<std::pair<std::string, Expression>> names;
        do {
            const std::string name = giveArgument();
            names.emplace_back(name, endsLine() || peek() == "," ? Expression() : expression());
        } while (take(","));
        return [names](Turn& turn) {
            for (auto& [name, otherwise] : names) {
                // What the caller gave is among the locals already and goes before the default. A
                // default may use the arguments named before it.
                if (std::ranges::find(turn.locals, name, &Local::first) != turn.locals.end()) continue;
                if (!otherwise) throw std::runtime_error("this piece needs its \"" + name + '"');
                turn.locals.emplace_back(name, otherwise(turn));
            }
        };
    }

    // A request that is replied to somewhere in its script has to be, whatever comes of it.
    Step reply(const Step& send)
    {
        // Set while reading, even for a reply inside a `when`, so script() demands one from the
        // other branch as well.
        m_replies = true;
        return [send](Turn& turn) {
            send(turn);
            turn.isReplied = true;
        };
    }

    Step send()
    {
        const Expression message = expression(); // twins among the features reckon it
        const Step items = take(":") ? this->items() : [](Turn&) {};
        return [message, items](Turn& turn) {
            const std::string payload = written(turn, items).take();
            turn.caller.send(uint16_t(number(message(turn))), payload);
        };
    }

    // pages 10602, 14028: u16 [ … ]: the first one may have a number of its own.
    Step pages()
    {
        const Expression first = expression();
        const Expression others = take(",") ? expression() : first;
        expect(":");
        return [first, others, items = items()](Turn& turn) {
            Payload payload = written(turn, items);
            std::vector<std::string> pages;
            // A page taken later belongs before those taken earlier, hence the insert at the
            // front. Taking comes before asking for more, so even an empty message has one page.
            do pages.insert(pages.begin(), payload.take());
            while (payload.hasMore());
            // Two bytes lead each page, how many there are and which this is, from 1: the second
            // of three begins with 3, 2.
            for (size_t page = 0; page < pages.size(); ++page)
                turn.caller.send(uint16_t(number((page ? others : first)(turn))),
                                 std::string{char(pages.size()), char(page + 1)} + pages[page]);
        };
    }

    // let battle = fight(dungeon): known from here to the end of this script.
    Step let()
    {
        // Inside a `for` the name lasts for the round alone, as Loop::run cuts the locals back.
        const std::string name = give();
        expect("=");
        return [name, value = expression()](Turn& turn) { turn.locals.emplace_back(name, value(turn)); };
    }

    // A name that lasts begins in a start.txt; elsewhere `set` only changes what is there.
    Step set()
    {
        const std::string name = isStart() ? give() : use();
        const std::string field = take(".") ? word("a field") : "";
        expect("=");
        return [name, field, value = expression(), begins = isStart()](Turn& turn) {
            // Reckoned before the reference below is taken, so that no other code runs while it is
            // held.
            Value now = value(turn);
            Value& known = !field.empty() ? fieldOf(turn.find(name), field)
                           : begins       ? turn.player->lasting[name]
                                          : turn.find(name);
            // An equal value leaves changed as it was. Lists and rows are equal only if they are
            // the very same one, as pointers are compared.
            if (known == now) return;
            known = std::move(now);
            turn.player->changed = true;
        };
    }

    // Puts a new, empty list under the name, with the pattern's values as reckoned at that time.
    // Without `newest` the bound is the largest number there is.
    Step makeList()
    {
        if (!isStart()) fail("a list begins in a start.txt");
        const std::string name = giveList();
        const Record pattern = record();
        const Expression most = take("newest") ? expression() : [](Turn&) { return Value(INT64_MAX); };
        return [name, pattern, most](Turn& turn) {
            auto list = std::make_shared<List>();
            list->most = number(most(turn));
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

    // New rows go to the end, so the first is the oldest and makes room: with `newest 3`, rows 1,
    // 2, 3 become 2, 3, 4.
    Step addRow()
    {
        const std::string name = use();
        return [name, fields = record()](Turn& turn) {
            const auto into = list(turn.find(name));
            into->rows.push_back(makeRow(turn, *into, fields));
            if (int64_t(into->rows.size()) > into->most) into->rows.erase(into->rows.begin());
            turn.player->changed = true;
        };
    }

    // Takes the row out of the lasting lists that hold it, by identity: a twin with the same
    // fields stays. Lists kept inside rows are not searched.
    Step removeRow()
    {
        return [name = use()](Turn& turn) {
            const auto gone = row(turn.find(name));
            for (auto& [key, value] : turn.player->lasting)
                if (auto* list = std::get_if<std::shared_ptr<List>>(&value)) std::erase((*list)->rows, gone);
            turn.player->changed = true;
        };
    }

    // The body runs with a Turn of its own and a copy of the locals as they are now, though lists
    // and rows in them are still shared. A reply in there marks that later Turn, so it does not
    // fulfil the check in script(). The caller is held by address and has to outlast the wait.
    Step after(int64_t indent)
    {
        const Expression seconds = condition();
        return [seconds, body = body(indent)](Turn& turn) {
            const auto later = [body, caller = &turn.caller, player = turn.player, locals = turn.locals] {
                Turn turn{*caller, player, {}, {}, locals};
                body(turn);
            };
            turn.caller.later(number(seconds(turn)), later);
        };
    }

    // at now + 300 mine_dug(left 3): the lord may have left by then, and the server ended, so that it has to be written
    // down.
    Step at()
    {
        const Expression moment = expression();
        const std::string name = usePiece();
        const Record arguments = record(name);
        return [moment, name, arguments](Turn& turn) {
            // The arguments are reckoned now, not when the piece runs. A list or a row among them
            // throws before anything is planned.
            Plan plan{name, {}};
            for (const auto& [argument, expression] : arguments) {
                const Value value = plan.arguments[argument] = expression(turn);
                if (value.index() > 1)
                    throw std::runtime_error("what is to come is told numbers and texts alone");
            }
            turn.player->coming.emplace(number(moment(turn)), std::move(plan));
            turn.player->changed = true;
        };
    }

    // hasten 3600: what lies ahead of the lord comes so much sooner. A number beyond now is a moment; amounts are smaller.
    Step hasten()
    {
        return [seconds = expression()](Turn& turn) {
            Player& lord = *turn.player;
            // With now at 1000 and 300 to go by, 1500 becomes 1200, 1100 becomes 800 and is thus
            // due already, and 50 stays 50.
            const auto sooner = [now = turn.caller.now(), by = number(seconds(turn))](int64_t moment) {
                return moment > now ? moment - by : moment;
            };
            // Reaches the numbers in lasting and in the rows of its lists, but neither a list's
            // pattern nor the arguments of plans.
            const auto hasten = [&sooner](Names& names) {
                for (auto& [name, value] : names)
                    if (auto* moment = std::get_if<int64_t>(&value)) *moment = sooner(*moment);
            };
            hasten(lord.lasting);
            for (auto& [name, value] : lord.lasting)
                if (auto* list = std::get_if<std::shared_ptr<List>>(&value))
                    for (auto& row : (*list)->rows) hasten(row->fields);
            // Moments are keys and cannot be changed in place, so the plans move into a new
            // collection that sorts them anew.
            Plans coming;
            for (auto& [moment, plan] : lord.coming) coming.emplace(sooner(moment), std::move(plan));
            lord.coming = std::move(coming);
            lord.changed = true;
        };
    }

    // The steps after this one work on the player that has entered. Its address is kept, so the
    // caller must not move it.
    Step enter()
    {
        const Expression server = expression();
        expect(",");
        return [server, account = expression()](Turn& turn) {
            turn.player = &turn.caller.enter(number(server(turn)), number(account(turn)));
        };
    }

    Step when(int64_t indent, bool leads)
    {
        const Expression condition = this->condition();
        const Step step = body(indent);
        // The body has been read by now, which is why `else` can be looked for here: reading goes
        // on from where the body stopped.
        return [condition, step, otherwise = otherwise(indent, leads)](Turn& turn) {
            (number(condition(turn)) ? step : otherwise)(turn);
        };
    }

    // `else` comes when there was nothing to go through.
    Step forEach(int64_t indent, bool leads)
    {
        // A `where` that lets nothing pass leads to the `else` too, as for n in 1..3 where n > 5.
        const Loop loop = this->loop();
        const Step step = body(indent);
        return [loop, step, otherwise = otherwise(indent, leads)](Turn& turn) {
            if (!loop.run(turn, step)) otherwise(turn);
        };
    }

    // `else when …` may have an `else` of its own.
    Step otherwise(int64_t indent, bool leads)
    {
        // A `when` further along its line leaves the `else` below to the statement that leads the
        // line.
        if (!leads || !takeLine(indent, "else")) return [](Turn&) {};
        return endsLine() ? body(indent) : statement(indent, true);
    }

    // The parts are read with condition(), since expression() would take a `when` behind them for
    // its own. In `for row in rows when row.level > 3 …` it is thus left for the body.
    Loop loop()
    {
        Loop loop;
        loop.name = give();
        expect("in");
        loop.first = condition();
        if (take("..")) loop.last = condition();
        if (take("where")) loop.where = condition();
        return loop;
    }

    // --- what is written into a message

    Step items(bool areElements = false) // of a list
    {
        std::vector<Step> items;
        do items.push_back(item(areElements));
        while (take(",") && !(peek() == "]") && !(peek() == "}"));
        return inOrder(items);
    }

    // `for` and `when` can precede an item one after another, and pass on inward whether it is an
    // element. So a round that `when` turns away adds none.
    Step item(bool isElement)
    {
        if (take("for")) {
            const Loop loop = this->loop();
            return [loop, item = item(isElement)](Turn& turn) { loop.run(turn, item); };
        }
        if (take("when")) {
            const Expression condition = this->condition();
            return [condition, item = item(isElement)](Turn& turn) {
                if (number(condition(turn))) item(turn);
            };
        }
        const Step write = this->write();
        if (!isElement) return write;
        // Written into a payload of its own first, so that a { … } with several values still
        // counts as one element.
        return [write](Turn& turn) { turn.payload->elements.push_back(written(turn, write).take()); };
    }

    Step write()
    {
        if (take("{")) {
            const Step items = this->items();
            expect("}");
            return items;
        }
        // call() leaves the open payload in place, so what the piece writes lands in this message.
        if (!findType(peek().text)) return piece();
        const std::string place = here();
        const Type type = this->type();
        const Step write = take("[") ? counted(type) : value(type);
        return [place, write](Turn& turn) {
            placed(place, [&] {
                // Reached when a piece that writes items is called as a plain statement while no
                // message is open.
                if (!turn.payload) throw std::runtime_error("no message is being written here");
                write(turn);
            });
        };
    }

    Step value(const Type& type)
    {
        return [type, value = expression()](Turn& turn) { turn.payload->add(bytes(type, value(turn))); };
    }

    // How many elements there are shows only after the loops and conditions have run, so they are
    // collected first and added with their count afterwards. `u8 [ for n in 1..3 u16 n ]` has
    // three, `[ ]` none.
    Step counted(const Type& count)
    {
        const Step elements = peek() == "]" ? [](Turn&) {} : items(true);
        expect("]");
        return [count, elements](Turn& turn) { turn.payload->add(count, written(turn, elements).elements); };
    }

    Type type()
    {
        const Type* type = findType(peek().text);
        if (!type) fail("a type (u8, u16, u32, u64, i32, str) is missing before \"" + peek().text + '"');
        next();
        return *type;
    }

    // Whether the text has a `reply` or `pages`; script() looks at it only after the whole text is
    // read.
    bool m_replies = false;
};

}

// The plans are sorted by moment, so looking at the first is enough. One for this very second is
// due.
bool isAnythingDue(const Player& player, const Caller& caller)
{
    return !player.coming.empty() && player.coming.begin()->first <= caller.clockTime();
}

void doNext(Turn& turn)
{
    // There has to be a plan, so isAnythingDue comes first. It is taken out before it runs: the
    // piece can plan itself anew, and one that throws is not run again.
    const auto next = turn.player->coming.extract(turn.player->coming.begin());
    turn.player->changed = true;
    turn.caller.moment = next.key();
    // The deleter runs when this scope ends, even if the piece throws, so the clock does not stay
    // at the old moment.
    const std::shared_ptr<void> whenDone(nullptr, [&](void*) { turn.caller.moment.reset(); });
    const Names& arguments = next.mapped().arguments;
    call(turn, next.mapped().piece, {arguments.begin(), arguments.end()});
}

// The Compiler is gone once this returns, so a step must not hold on to it; steps keep copies of
// what they need.
Step compile(const std::string& file, std::string_view text, Words& words)
{
    return Compiler(file, text, words).script();
}

}
