/*
 * Lays a text out and draws it. Setters that can alter the layout end in arrange(), which decodes
 * the text, lets fit() choose the written size and the longest line, breaks the lines and stores a
 * position for every visible character. draw() reads only those stored positions, so it breaks no
 * lines. places() breaks them again with the size and width that fit() left behind, and so agrees
 * with the last arrange(). Colours, tint and outline leave the layout alone.
 */
#include "engine/nodes/Label.h"

#include "engine/Director.h"
#include "engine/Utf8.h"
#include "engine/drawing/Font.h"
#include "engine/drawing/Painter.h"

#include <algorithm>

using namespace std::string_view_literals;

namespace {

bool isDrawn(char32_t c) { return c > ' '; }

bool closes(char32_t c)
{
    return U"，。！？；：、）》」』】”’…,.!?;:)"sv.find(c) != std::u32string_view::npos;
}

bool opens(char32_t c) { return U"（《「『【“‘×"sv.find(c) != std::u32string_view::npos; }

// A number has its signs with it: *10000, +5%, 3/10.
bool isWord(char32_t c)
{
    // The range test comes first: isalnum takes only values of an unsigned char, and the cast to
    // char would turn a wide character into an unrelated one.
    return c < 0x80 && (std::isalnum(int(c)) || ".%*+-/"sv.find(char(c)) != std::string_view::npos);
}

}

bool breaksBetween(char32_t before, char32_t after)
{
    // 万 and 亿 stay with the number before them, so "300万" is one piece, while a break after 万 is
    // still possible.
    const bool isAmount = isWord(before) && (after == U'万' || after == U'亿');
    return !(isWord(before) && isWord(after)) && !isAmount && !opens(before) && !closes(after);
}

Label::Label(std::string_view text, float fontSize, std::string_view font)
    : m_text(text), m_font(font), m_fontSize(fontSize), m_writtenSize(fontSize)
{
    setAnchor({0.5f, 0.5f});
    arrange();
}

void Label::setText(std::string_view text)
{
    // Stands before the early return, so the same text set again loses its tinted end too.
    // tintEnd() has to follow setText().
    change(m_tinted, size_t{0});
    if (m_text == text) return;
    m_text = text;
    arrange();
}

void Label::tintEnd(std::string_view end, Color color)
{
    // Blanks are left out because m_placed has none: the end " 5/10" tints four letters.
    change(m_tinted, size_t(std::ranges::count_if(characters(end), isDrawn)));
    change(m_tint, color);
}

void Label::setFont(std::string_view font, float size)
{
    // Compares with the size asked for; fontSize() returns the written one, which fit() may have
    // made smaller.
    if (m_font == font && m_fontSize == size) return;
    m_font = font;
    m_fontSize = size;
    arrange();
}

void Label::setBox(Size box)
{
    if (m_box == box) return;
    m_box = box;
    arrange();
}

void Label::setRoom(float room)
{
    // Without a smallest size fit() ignores the room, so it is only stored; setSmallest() arranges
    // later with it.
    if (std::exchange(m_room, room) != room && m_smallest > 0) arrange();
}

void Label::setSmallest(float fontSize)
{
    if (std::exchange(m_smallest, fontSize) != fontSize) arrange();
}

void Label::setAlign(Align horizontal, Align vertical)
{
    if (m_horizontal == horizontal && m_vertical == vertical) return;
    m_horizontal = horizontal;
    m_vertical = vertical;
    arrange();
}

void Label::setOutline(Color color, float width)
{
    change(m_outlineColor, color);
    change(m_outline, width);
}

// Lines no longer than `width`; 0 = as long as they like.
std::vector<Label::Line> Label::lines(std::u32string_view text, Font& font, float width)
{
    // Greedy, with half-open ranges. With a width of 40 and 10 for each character, "ab cde"
    // overflows at 'd': the line closes at the last break as {0, 3, 30}, and 'c' is carried over
    // with its width of 10.
    std::vector<Line> lines;
    Line line{0, 0, 0};
    size_t breakAt = 0;
    float widthAtBreak = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '\n') {
            lines.push_back({line.begin, i, line.width});
            line = {i + 1, i + 1, 0};
            continue;
        }
        const float advance = font.advance(text[i]);
        if (i > line.begin && breaksBetween(text[i - 1], text[i])) {
            breakAt = i;
            widthAtBreak = line.width;
        }
        // The last condition gives a character wider than the whole width a line of its own,
        // without an empty line before it.
        if (width > 0 && line.width + advance > width && i > line.begin) {
            // No break was possible since the line began, or breakAt is left from an earlier line:
            // the word is cut here.
            if (breakAt <= line.begin) {
                breakAt = i;
                widthAtBreak = line.width;
            }
            lines.push_back({line.begin, breakAt, widthAtBreak});
            line = {breakAt, breakAt, line.width - widthAtBreak};
        }
        line.width += advance;
    }
    // An empty text gives one empty line as well, so a label without text keeps the height of a
    // line.
    lines.push_back({line.begin, text.size(), line.width});
    return lines;
}

std::vector<Label::Line> Label::lines(std::u32string_view text, Font& font) const
{
    std::vector<Line> lines = Label::lines(text, font, m_longest);
    if (m_horizontal != Align::Center || m_longest <= 0 || lines.size() < 2) return lines;

    // Lines in the middle end where the reader pauses, if they can, and are about equally long else: no single
    // word is left for the last one.
    const auto pauses = [&](const std::vector<Line>& lines) {
        return std::ranges::count_if(
            lines, [&](const Line& line) { return line.end > line.begin && closes(text[line.end - 1]); });
    };
    const size_t count = lines.size();
    // For a width of 200 this tries 190, 180 and so on until one more line would be needed. Equal
    // numbers of pauses count as better, which is what evens out the lines.
    for (float share = 0.95f; share > 0.5f; share -= 0.05f) {
        auto narrower = Label::lines(text, font, m_longest * share);
        if (narrower.size() > count) break;
        if (pauses(narrower) >= pauses(lines)) lines = std::move(narrower);
    }
    return lines;
}

// The foot of a line's first character.
Point Label::begin(const std::vector<Line>& lines, size_t line, Font& font) const
{
    // y grows upwards, so each further line lies one line height lower. In a box of 40 filled by
    // two lines of 20, they stand at 20 and 0.
    return {(size().width - lines[line].width) * share(m_horizontal),
            size().height - (size().height - m_textSize.height) * share(m_vertical) -
                float(line + 1) * font.lineHeight()};
}

void Label::fit(std::u32string_view text)
{
    // Starts from the full size each time, so a text that was written smaller grows again when a
    // shorter one follows.
    m_writtenSize = m_fontSize;
    m_longest = m_box.width;
    if (m_smallest <= 0 || m_room <= 0 || m_box.width > 0) return;
    // Measured with width 0, so only "\n" ends a line here. From 12.5 with a smallest size of 10
    // the steps are 11.5, 10.5 and 10.
    const auto isTooLong = [&] {
        return std::ranges::any_of(lines(text, Font::get(m_font, m_writtenSize), 0),
                                   [this](const Line& line) { return line.width > m_room; });
    };
    while (isTooLong() && m_writtenSize > m_smallest) m_writtenSize = std::max(m_smallest, m_writtenSize - 1);
    if (isTooLong()) m_longest = m_room;
}

void Label::arrange()
{
    const std::u32string text = characters(m_text);
    fit(text);
    Font& font = Font::get(m_font, m_writtenSize);
    const std::vector<Line> lines = Label::lines(text, font);

    m_textSize = {0, font.lineHeight() * lines.size()};
    for (const auto& each : lines) m_textSize.width = std::max(m_textSize.width, each.width);
    // begin() reads both sizes, so they are set before any character is placed. Each side of the
    // box counts alone: {200, 0} wraps at 200 and takes its height from the text.
    Node::setSize({m_box.width > 0 ? m_box.width : m_textSize.width,
                   m_box.height > 0 ? m_box.height : m_textSize.height});

    m_placed.clear();
    for (size_t line = 0; line < lines.size(); ++line) {
        auto [x, y] = begin(lines, line, font);
        for (size_t i = lines[line].begin; i < lines[line].end; ++i) {
            // A blank gets no entry but still moves x, so an index into m_placed isn't one into
            // the text.
            if (isDrawn(text[i])) m_placed.push_back({text[i], {x, y + font.baseline()}});
            x += font.advance(text[i]);
        }
    }
    changed();
}

std::vector<Point> Label::places() const
{
    Font& font = Font::get(m_font, m_writtenSize);
    const std::u32string text = characters(m_text);
    const std::vector<Line> lines = Label::lines(text, font);
    std::vector<Point> places;
    for (size_t line = 0; line < lines.size(); ++line) {
        Point at = begin(lines, line, font);
        // A "\n" belongs to the line it ends, and the last line has one place more for the end of
        // the text: "ab\nc" gives five places.
        const size_t next = line + 1 < lines.size() ? lines[line + 1].begin : text.size() + 1;
        for (size_t i = lines[line].begin; i < next; ++i) {
            places.push_back(at);
            if (i < lines[line].end) at.x += font.advance(text[i]);
        }
    }
    return places;
}

void Label::draw(Painter& painter, const Transform& world, float opacity)
{
    if (m_placed.empty()) return;
    Font& font = Font::get(m_font, m_writtenSize);
    // Glyphs are drawn once, for the stage's scale; a text that grows or shrinks for a moment stretches them.
    const float stage = director::pixelsPerPoint(), scale = std::hypot(world.a, world.b);
    // With a stage scale of 2, a label at 3 still stretches the stage's glyphs, and one at 3.2
    // gets its own, made for 4.
    const float pixels = scale > stage * 1.5f ? std::ceil(scale) : stage;
    const bool exact = world.upright() && std::abs(world.a - pixels) < 0.001f;
    const auto letters = [&](Color color, Color end, float outline) {
        for (size_t i = 0; i < std::min(m_letters, m_placed.size()); ++i) {
            const Placed& placed = m_placed[i];
            const Glyph& glyph = font.glyph(painter, placed.character, pixels, outline);
            Transform here = world * Transform{1 / pixels, 0, 0, 1 / pixels, placed.at.x, placed.at.y};
            // Glyph pixels match the screen's one to one here, and whole positions keep them
            // sharp.
            if (exact) here = {1, 0, 0, 1, std::round(here.x), std::round(here.y)};
            // Written as a sum because the sizes are unsigned: a tint longer than the text colours
            // all of it. Of ten letters with four tinted, index 6 is the first in the end colour.
            painter.quad(glyph.region, here, glyph.box, i + m_tinted < m_placed.size() ? color : end,
                         opacity);
        }
    };
    // All outlines come first, so none covers the face of the letter beside it.
    if (m_outline > 0) letters(m_outlineColor, m_outlineColor, m_outline);
    letters(color(), m_tint, 0);
}
