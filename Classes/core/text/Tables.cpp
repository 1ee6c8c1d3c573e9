/*
 * Loads a table and hands the children of its root to the reader, one by one.
 */
#include "core/text/Tables.h"

#include "engine/Log.h"

void eachRow(std::string_view table, const std::function<void(Row)>& read)
{
    const auto document = XmlDocument::load(table);
    if (!document.root()) logError("The table {} is missing or broken", table);
    for (const Row row : document.root()) read(row);
}
