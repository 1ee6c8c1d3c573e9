#pragma once

#include "engine/files/Xml.h"

#include <functional>

// A row of a data table: row["name"], row.number("level"), and for (Row part : row) for what it contains.
using Row = Xml;

// Reads a data table, row by row: eachRow("xml/mine.xml", [&](Row row) { … }). A table that is missing or
// broken has no rows.
void eachRow(std::string_view table, const std::function<void(Row)>& read);
