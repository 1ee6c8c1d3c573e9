/*
 * Turns marked-up text into rows of styled runs. parse() cuts the text at its tags and hands each
 * stretch with its style to Rows, which measures character by character and wraps at the given
 * width. Sizes are summed here, so whoever draws the rows can place each run without measuring
 * again.
 */
#include "ui/RbfParser.h"

#include "engine/Utf8.h"
#include "engine/drawing/Font.h"
#include "engine/nodes/Label.h"

#include <charconv>

namespace rbf {
namespace {

// Leaves `number` as it was when the field holds no number or one out of range, so the caller's
// default stands. What follows the digits is ignored: "16px" reads as 16.
template <class Number>
void read(std::string_view field, Number& number, int base = 10)
{
    Number value{};
    if (std::from_chars(field.data(), field.data() + field.size(), value, base).ec == std::errc())
        number = value;
}

// "<prop FFFF0000-16-text-1-0>", without its brackets.
Run style(std::string_view tag, std::string_view font)
{
    Run run;
    run.font = font;
    std::string_view fields = tag.substr(tag.find("prop") + 4);
    for (int i = 0; i < 5 && !fields.empty(); ++i) {
        const size_t end = std::min(fields.find('-'), fields.size());
        std::string_view field = fields.substr(0, end);
        // The last field has no dash after it, so the cut is held to what is left.
        fields.remove_prefix(std::min(end + 1, fields.size()));
        field.remove_prefix(std::min(field.find_first_not_of(' '), field.size()));
        // An empty field keeps its default but still counts as a place: "FFFF0000--text" sets
        // colour and font and leaves the size.
        if (field.empty()) continue;
        switch (i) {
        case 0: {
            uint32_t color = 0xffffffff;
            std::string digits(field);
            std::erase(digits, ' ');
            read(digits, color, 16);
            // FFFF0000 gives opacity 255 and red 255, green 0, blue 0.
            run.opacity = int(color >> 24);
            run.color = {uint8_t(color >> 16), uint8_t(color >> 8), uint8_t(color)};
            break;
        }
        case 1: {
            int size = 14;
            read(field, size);
            run.fontSize = float(std::clamp(size, 4, 100));
            break;
        }
        case 2: run.font = field; break;
        case 3: read(field, run.place); break;
        case 4: read(field, run.align); break;
        }
    }
    return run;
}

// Builds rows from the stretches it is given in order. m_begins says that the next character opens
// a new run: after a change of style, a line feed or a wrap. A row without runs must have it set,
// because append() otherwise writes into the row's last run.
class Rows
{
public:
    explicit Rows(float width) : m_width(width) {}

    void add(const Run& style, std::string_view text)
    {
        if (text.empty()) return;
        if (m_rows.empty()) m_rows.emplace_back().align = style.align;
        Font& font = Font::get(style.font, style.fontSize);
        m_begins = true; // a run of its own
        for (const char32_t character : characters(text)) {
            if (character == '\r') continue;
            if (character == '\n') {
                // A row begins with the height of the one before, so that an empty line takes up
                // room, too.
                const float before = m_rows.back().height;
                m_rows.emplace_back().height = before;
                m_begins = true;
                continue;
            }
            // A row without runs takes even a character wider than the room, and breakBefore() can
            // rely on a last run.
            if (m_rows.back().width + font.advance(character) > m_width && !m_rows.back().runs.empty())
                breakBefore(character);
            append(style, font, character);
        }
    }

    std::vector<Row> take() { return std::move(m_rows); }

private:
    void append(const Run& style, Font& font, char32_t character)
    {
        Row& row = m_rows.back();
        if (std::exchange(m_begins, false)) row.runs.push_back(style);
        Run& run = row.runs.back();
        const float advance = font.advance(character);
        run.text += encoded({&character, 1});
        run.size = {run.size.width + advance, font.lineHeight()};
        row.align = style.align;
        row.width += advance;
        row.height = std::max(row.height, font.lineHeight());
    }

    // What can't stand apart from the next character comes along into the next row, in its own style.
    void breakBefore(char32_t next)
    {
        // A copy, as the new row may move the others in memory. Its text and size are cleared
        // below, so that only the style is carried over.
        Run last = m_rows.back().runs.back();
        Font& font = Font::get(last.font, last.fontSize);
        const std::u32string word = takeWord(font, next);
        last.text.clear();
        last.size = {};
        m_rows.emplace_back();
        const bool nextBeginsRun = m_begins;
        m_begins = true;
        for (const char32_t taken : word) append(last, font, taken);
        // The word carried over has used up m_begins; if the next character was to open a run of
        // another style, that is restored.
        m_begins = m_begins || nextBeginsRun;
    }

    // Unless that is the whole run.
    std::u32string takeWord(Font& font, char32_t next)
    {
        Row& row = m_rows.back();
        Run& run = row.runs.back();
        const std::u32string text = characters(run.text);
        size_t end = text.size();
        // Steps back while no break is allowed. Where one is allowed after a space, "ab cd" before
        // "e" gives up "cd" and keeps "ab ".
        for (; end > 0 && !breaksBetween(text[end - 1], next); --end) next = text[end - 1];
        // With no break in the whole run nothing moves, and the row ends right before the next
        // character.
        if (end == 0) return {};
        const std::u32string word = text.substr(end);
        run.text = encoded(text.substr(0, end));
        for (const char32_t character : word) {
            run.size.width -= font.advance(character);
            row.width -= font.advance(character);
        }
        return word;
    }

    float m_width;
    std::vector<Row> m_rows;
    bool m_begins = true; // the next character, a run
};

}

std::vector<Row> parse(std::string_view text, float width, std::string_view font)
{
    std::string lines(text);
    for (size_t at = 0; (at = lines.find("/n", at)) != lines.npos; ++at) lines.replace(at, 2, "\n");

    Rows rows(width);
    Run current;
    current.font = font;
    const std::string_view all = lines;
    // `done` is where text not yet added begins, `from` where the search goes on. A ">" that
    // closes no tag moves only `from`, so its text still goes out with the next stretch.
    size_t done = 0;
    for (size_t from = 0, end; (end = all.find('>', from)) != all.npos; from = end + 1) {
        const size_t begin = all.substr(0, end).rfind('<');
        if (begin == all.npos || begin < from) continue;
        const std::string_view tag = all.substr(begin + 1, end - begin - 1);
        const bool isStyle = tag.find("prop") != tag.npos;
        // "1<2>" stays as it is, while an unknown tag at the very start is dropped without
        // changing the style.
        if (!isStyle && begin > 0) continue; // text, but for a tag at the very start
        rows.add(current, all.substr(done, begin - done));
        // Each style starts from the defaults, not from the tag before.
        if (isStyle) current = style(tag, font);
        done = end + 1;
    }
    rows.add(current, all.substr(done));
    return rows.take();
}

}
