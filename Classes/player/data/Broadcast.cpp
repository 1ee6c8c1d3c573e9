/*
 * Turns the server's news into lines of coloured parts. The constructor ties each message to a
 * reader, which takes the fields off the buffer in their order, looks up the names in the tables
 * and gives back the parts; an empty Broadcast is not said. Fields that nobody shows have to be
 * read all the same, or those after them would be taken from the wrong place.
 */
#include "player/data/Broadcast.h"

#include "core/RewardTempleteValue.h"
#include "core/text/Grade.h"
#include "core/text/Tables.h"
#include "core/text/Text.h"
#include "generals/data/GerLook.h"
#include "items/data/ItemManager.h"
#include "player/data/Messages.h"

#include <algorithm>

namespace {

constexpr Color highlight{255, 99, 0};

BroadcastPart general(int typeID, int quality, int level = 0)
{
    const GerLook look(uint16_t(typeID), quality, level);
    // An unknown general becomes a blank, which is still a part, so the rest of the line is said.
    return look ? BroadcastPart{look.name(), look.color()} : BroadcastPart{" "};
}

BroadcastPart item(int itemID, int rank = 0)
{
    const auto* kind = ItemManager::getInstance()->getItemTempleteByID(uint16_t(itemID));
    if (!kind) return {" "};
    // The units of the rank are shown and its tens raise the colour: rank 23 on an item of 3 stars
    // gives " +3" in the colour of grade 5, rank 20 gives no suffix.
    return {kind->name + (rank % 10 ? fillIn(" +%d", rank % 10) : ""), gradeColor(kind->star + rank / 10)};
}

// The first row with the id wins. Empty text means that there is none, and the readers go by that.
std::string nameIn(const std::string& table, std::string_view idAttribute, std::string_view nameAttribute,
                   int id)
{
    const auto document = XmlDocument::load(table);
    for (const Row row : document.root())
        if (row.number(idAttribute) == id) return std::string(row[nameAttribute]);
    return {};
}

// A typed thing that fills a marker of a template. Tags above 240 are plain values; any other begins a record.
std::optional<BroadcastPart> readThing(SerBuffer& push)
{
    constexpr int generalRecord = 10418, itemRecord = 10616; // as the server numbers its records
    const int tag = push.u8();
    switch (tag) {
    case 241: return BroadcastPart{std::to_string(push.u8())};
    case 242: return BroadcastPart{std::to_string(push.u16())};
    case 243: return BroadcastPart{std::to_string(int32_t(push.u32()))};
    case 244: return BroadcastPart{std::to_string(int64_t(push.u64()))};
    case 245: return BroadcastPart{push.u8() == 1 ? "是" : "否"};
    case 246: return BroadcastPart{push.text()};
    }
    // The tag was the upper byte of the record's number: 40 and then 178 give 40 * 256 + 178 =
    // 10418, a general; 41 and 120 give 10616, an item.
    const int record = tag << 8 | push.u8();
    if (record == generalRecord) {
        // Read in a declaration of their own, because the order in which a call evaluates its
        // arguments isn't fixed. Only the lower byte of the rank counts.
        const int rank = push.u16() & 0xff, level = push.u16();
        return general(push.u16(), rank, level);
    }
    if (record == itemRecord) {
        const int itemID = push.u16();
        push.u8();
        const int rank = push.u8();
        push.u16();
        return item(itemID, rank);
    }
    return {};
}

std::string templateText(int id) { return nameIn("xml/head_notice_message.xml", "mesid", "messtr", id); }

// Whoever writes it may do so in several lines; where it is shown there is one.
Broadcast readText(SerBuffer& push)
{
    std::string text = push.text();
    for (const char end : {'\n', '\r'}) std::ranges::replace(text, end, ' ');
    return {{text}};
}

Broadcast readTemplate(SerBuffer& push)
{
    const auto text = templateText(push.u16());
    // An empty text must not become a part, as a line with one empty part would count as news and
    // be said.
    return text.empty() ? Broadcast{} : Broadcast{{text}};
}

// "恭喜[r]合成了[x]": each marker takes the next thing, highlighted (r), plain (s) or in its own colour.
Broadcast readFilledTemplate(SerBuffer& push)
{
    const std::string text = templateText(push.u16());
    std::vector<BroadcastPart> things;
    push.each(push.u16(), [&](SerBuffer& push) {
        if (auto thing = readThing(push); thing && push.ok()) things.push_back(std::move(*thing));
    });

    Broadcast news;
    auto thing = things.begin();
    // With "a[r]b" and one thing, `marker` is 1: "a" is pushed, `at` goes to 4 and the thing
    // follows, highlighted. Then no bracket is left, so `marker` is 5, the length; "b" is pushed,
    // and `at` becomes 8, which ends the loop.
    for (size_t at = 0; at < text.size();) {
        const size_t marker = std::min(text.find('[', at), text.size());
        if (marker > at) news.push_back({text.substr(at, marker - at)});
        // A marker is three bytes long. It is passed over even when the things have run out, so it
        // never shows as brackets.
        at = marker + 3;
        if (marker + 1 >= text.size() || thing == things.end()) continue;
        if (text[marker + 1] == 'r') thing->color = highlight;
        // No colour at all, so the part looks like the text around it. With any other letter, such
        // as x, the thing keeps the colour that it was read with.
        if (text[marker + 1] == 's') thing->color = {};
        news.push_back(std::move(*thing++));
    }
    return news;
}

Broadcast readBooty(SerBuffer& push)
{
    const auto lord = push.text();
    const int itemID = int(push.u32()), number = push.u8(), dungeon = push.u16(), chapter = push.u16();
    // The message doesn't say to which campaign the chapter belongs, so the lists are tried in
    // turn and the first that knows it gives the name. If none does, nothing is said.
    for (const char* campaign : {"chapterlist", "chapterlist2", "chapterlist3"}) {
        const auto name = nameIn(fillIn("xml/chapter/%s.xml", campaign), "id", "name", chapter);
        if (name.empty()) continue;
        const auto place = nameIn(fillIn("xml/chapter/chapter_%d.xml", chapter), "ID", "Name", dungeon);
        auto booty = item(itemID);
        booty.text += fillIn(" * %d", number);
        return {{"恭喜 "},
                {lord, highlight},
                {"，在战役"},
                {name + "-" + place, grownColor},
                {"中，幸运的获得了"},
                booty};
    }
    return {};
}

Broadcast readBestCard(SerBuffer& push)
{
    enum { General = 1, Item = 2, Gold = 3, Silver = 4, Reputation = 5 };
    const auto lord = push.text();
    const int kind = push.u8(), value = int(push.u32());
    // For a general or an item, `value` is its id and the line ends in " * 1". For the currencies
    // it is the amount: Gold with 500 takes name and colour from the gold item and ends in " *
    // 500".
    const auto card = kind == General      ? general(value, 0)
                      : kind == Gold       ? item(currency::gold)
                      : kind == Silver     ? item(currency::silver)
                      : kind == Reputation ? item(currency::reputation)
                                           : item(value);
    return {{"恭喜 "},
            {lord, highlight},
            {" 在神兵天将活动中幸运的获得了极品: "},
            card,
            {fillIn(" * %d ", kind >= Gold ? value : 1)}};
}

Broadcast readPromotion(SerBuffer& push)
{
    const auto lord = push.text();
    const int rank = push.u16() & 0xff;
    // Not shown, but it stands before the general's type.
    push.u16();
    return {{"恭喜"}, {lord, highlight}, {"，让手下一员大将成功进阶，获得"}, general(push.u16(), rank)};
}

Broadcast refined(const std::string& lord, int itemID, int rank)
{
    // Asked here first, since item() would put a blank in place of an unknown item, and this news
    // is about nothing else.
    if (!ItemManager::getInstance()->getItemTempleteByID(uint16_t(itemID))) return {};
    return {{"恭喜"}, {lord, highlight}, {"，成功精炼出"}, item(itemID, rank)};
}

Broadcast readRefining(SerBuffer& push)
{
    const auto lord = push.text();
    const int itemID = push.u16();
    push.u8();
    return refined(lord, itemID, push.u8());
}

// The same news as readRefining() in another layout: a byte comes before the lord's name, and two
// bytes instead of one lie between item and rank.
Broadcast readTreasureRefining(SerBuffer& push)
{
    push.u8();
    const auto lord = push.text();
    const int itemID = push.u16();
    push.u16();
    return refined(lord, itemID, push.u8());
}

}

Broadcasts::Broadcasts()
{
    const auto tell = [this](int message, Broadcast (*read)(SerBuffer&)) {
        on(message, [read](SerBuffer& push) {
            // The readers leave it to this place to ask whether the buffer held out: what they
            // made of a message cut short is dropped here.
            const auto news = read(push);
            if (push.ok() && !news.empty()) say(news);
        });
    };
    tell(message::newsText, readText);
    tell(message::newsTemplate, readTemplate);
    tell(message::newsFilled, readFilledTemplate);
    tell(message::newsBooty, readBooty);
    tell(message::newsBestCard, readBestCard);
    tell(message::newsPromotion, readPromotion);
    tell(message::newsRefining, readRefining);
    tell(message::newsTreasureRefining, readTreasureRefining);
}
