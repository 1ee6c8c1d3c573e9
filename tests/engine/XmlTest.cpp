/*
 * Checks that the XML and JSON readers answer odd, broken or absurdly deep input with empty or
 * default values instead of failing.
 */
#include "engine/files/Xml.h"
#include "engine/Log.h"
#include "engine/files/Json.h"

#include <gtest/gtest.h>

TEST(Xml, ReadsElementsAttributesAndText)
{
    const auto document = XmlDocument::parse(R"(<?xml version="1.0"?><!-- a < b -->
        <table><row id=" 12a" name="&lt;劉&#22791;&gt;" id="2"/> text &amp; more
            <other/><row id="-3" rate="0.5"><![CDATA[<b>]]></row></table>)");
    const Xml row = document.root().first("row");
    // The number skips a leading space and stops at the first letter. Of the two ids the first
    // wins, and attributes() keeps the written order.
    EXPECT_EQ(row.number("id"), 12);
    EXPECT_EQ(row["name"], "<劉备>");
    EXPECT_EQ(row.attributes()[1].first, "name");
    EXPECT_EQ(row.next().name(), "other");
    EXPECT_EQ(row.next("row").real("rate"), 0.5);
    EXPECT_EQ(row.next("row").text(), "<b>");

    std::string names;
    for (const Xml child : document.root()) names += child.name();
    EXPECT_EQ(names, "rowotherrow");

    // There is no third row, and asking a missing element for its child or attributes just gives
    // more nothing, so callers can chain without checks.
    const Xml missing = row.next("row").next("row").first();
    EXPECT_FALSE(missing);
    EXPECT_EQ(missing["id"], "");
    EXPECT_EQ(missing.number("id", 7), 7);
}

TEST(Xml, ABrokenOrEndlesslyDeepDocumentIsEmpty)
{
    for (const char* text : {"", "text", "<a>", "<a><b></a></b>", "<a x='1></a>"})
        EXPECT_FALSE(XmlDocument::parse(text).root()) << text;
    // A quote or a closing tag inside a value would mislead a simple count of open tags.
    for (const std::string open : {"<a>", "<a\">", "<a x='</a>'>"}) {
        std::string deep;
        for (int level = 0; level < 100'000; ++level) deep += open;
        EXPECT_FALSE(XmlDocument::parse(deep).root()) << open;
    }
    EXPECT_FALSE(XmlDocument::load("missing.xml").root());

    std::string told;
    listenToLog([&](LogLevel, std::string_view line) { told += line; });
    XmlDocument::parse("<a\nb='1'>\n</b>", "table.xml");
    // The listener refers to told, so it has to go before told does.
    listenToLog({});
    EXPECT_EQ(told, "table.xml:3: invalid closing tag name");
}

TEST(Json, AnswersOfAnyShapeAreRead)
{
    const auto answer =
        json::parse(R"({"id": "86400", "level": 12, "big": 1e300, "rate": 3.7, "list": [1]})");
    EXPECT_EQ(json::number(answer, "id"), 86400);
    EXPECT_EQ(json::text(answer, "level"), "12");
    EXPECT_EQ(json::number(answer, "rate"), 3);
    EXPECT_EQ(json::text(answer, "list"), "");
    EXPECT_EQ(json::number(answer, "list", 5), 5);
    // Converting a double of this size straight to an integer is undefined in C++.
    EXPECT_EQ(json::number(answer, "big"), 1) << "no crash";
    EXPECT_EQ(json::number(json::field(answer, "id"), "id"), 0);
    for (const auto& broken : {std::string("{\"id\": "), std::string("[1]"), std::string(100'000, '[')})
        EXPECT_EQ(json::text(json::parse(broken), "id"), "");
}
