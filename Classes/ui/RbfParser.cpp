#include "ui/RbfParser.h"

#include "engine/Font.h"
#include "engine/Label.h"

#include <charconv>

namespace rbf {
namespace {

template <class Number>
void read(std::string_view field, Number& number, int base = 10)
{
    Number value{};
    if (std::from_chars(field.data(), field.data() + field.size(), value, base).ec == std::errc())
        number = value;
}

// "<prop FFFF0000-16-text-1-0>", without its brackets.
Run style(std::string_view tag)
{
    Run run;
    std::string_view fields = tag.substr(tag.find("prop") + 4);
    for (int i = 0; i < 5 && !fields.empty(); ++i) {
        const size_t end = std::min(fields.find('-'), fields.size());
        std::string_view field = fields.substr(0, end);
        fields.remove_prefix(std::min(end + 1, fields.size()));
        field.remove_prefix(std::min(field.find_first_not_of(' '), field.size()));
        if (field.empty()) continue;
        switch (i) {
        case 0: {
            uint32_t color = 0xffffffff;
            read(field, color, 16);
            run.opacity = static_cast<int>(color >> 24);
            run.color = {uint8_t(color >> 16), uint8_t(color >> 8), uint8_t(color)};
            break;
        }
        case 1: {
            int size = 14;
            read(field, size);
            run.fontSize = static_cast<float>(std::clamp(size, 4, 100));
            break;
        }
        case 2: run.font = field; break;
        case 3: read(field, run.place); break;
        case 4: read(field, run.align); break;
        }
    }
    return run;
}

class Rows
{
public:
    explicit Rows(float width) : m_width(width) {}

    void add(const Run& style, std::string_view text)
    {
        if (text.empty()) return;
        if (m_rows.empty()) begin(style.align);
        Font& font = Font::get(style.font, style.fontSize);
        std::u32string part;
        float width = 0;
        const auto finish = [&] {
            if (part.empty()) return;
            Run run = style;
            run.text = encoded(part);
            run.size = {width, font.lineHeight()};
            Row& row = m_rows.back();
            row.align = style.align;
            row.width += width;
            row.runs.push_back(std::move(run));
            part.clear();
            width = 0;
        };
        for (const char32_t character : characters(text)) {
            if (character == '\r') continue;
            if (character == '\n') {
                finish();
                const float before = m_rows.back().height;
                begin(0);
                m_rows.back().height = before;
                continue;
            }
            const float advance = font.advance(character);
            const bool isFirst = part.empty() && m_rows.back().runs.empty();
            if (m_rows.back().width + width + advance > m_width && !isFirst) {
                finish();
                begin(style.align);
            }
            part += character;
            width += advance;
            m_rows.back().height = std::max(m_rows.back().height, font.lineHeight());
        }
        finish();
    }

    std::vector<Row> take() { return std::move(m_rows); }

private:
    void begin(int align) { m_rows.push_back({{}, align, 0, 0}); }

    float m_width;
    std::vector<Row> m_rows;
};

}

std::vector<Row> parse(std::string_view text, float width)
{
    std::string lines(text);
    for (size_t at = 0; (at = lines.find("/n", at)) != lines.npos; ++at) lines.replace(at, 2, "\n");

    Rows rows(width);
    Run current;
    const std::string_view all = lines;
    size_t done = 0;
    for (size_t from = 0, end; (end = all.find('>', from)) != all.npos; from = end + 1) {
        const size_t begin = all.substr(0, end).find('<', from);
        if (begin == all.npos) continue;
        const std::string_view tag = all.substr(begin + 1, end - begin - 1);
        const bool isStyle = tag.find("prop") != tag.npos;
        if (!isStyle && begin > 0) continue; // text, but for a tag at the very start
        rows.add(current, all.substr(done, begin - done));
        if (isStyle) current = style(tag);
        done = end + 1;
    }
    rows.add(current, all.substr(done));
    return rows.take();
}

}
