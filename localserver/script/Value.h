#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <variant>
#include <vector>

namespace localserver {

struct Row;
struct List;

// What a name stands for in a script: a number, a text, one row of a list, or a whole list.
using Value = std::variant<int64_t, std::string, std::shared_ptr<Row>, std::shared_ptr<List>>;
using Names = std::map<std::string, Value, std::less<>>;

struct Row {
    Names fields;
};

struct List {
    Names pattern; // the fields that every row has, and what they are unless said otherwise
    std::vector<std::shared_ptr<Row>> rows;
    int64_t most = INT64_MAX; // the oldest go
};

// Pieces to be run for a lord, with what they are given: by the moment at which they are due, whether he is here then
// or not.
struct Plan {
    std::string piece;
    Names arguments;
};
using Plans = std::multimap<int64_t, Plan>;

int64_t number(const Value& value);
std::string text(const Value& value); // numbers are written out
const std::shared_ptr<List>& list(const Value& value);
const std::shared_ptr<Row>& row(const Value& value);

// The names as a script that brings them back: `set silver = 500`, `add items(uid 7, number 3)`.
std::string written(const Names& names);
std::string written(const Plans& coming); // `at 1799237100 mine_dug(left 3)`

}
