#pragma once

#include "engine/nodes/Node.h"

#include <string>

class Font;

constexpr Color faintText{178, 158, 124}; // says what could stand here

// Text in one font and colour. Its size is exact at once: that of the text, or the box's where one is given.
class Label : public Node
{
public:
    explicit Label(std::string_view text = {}, float fontSize = 12, std::string_view font = "text");

    const std::string& text() const { return m_text; }
    void setText(std::string_view text);
    void setText(std::string_view text, Color color)
    {
        setText(text);
        setColor(color);
    }
    // The text ends with this, which has a colour of its own until the next text.
    void tintEnd(std::string_view end, Color color);
    const std::string& font() const { return m_font; }
    float fontSize() const { return m_writtenSize; }
    void setFont(std::string_view font, float size);
    // 0 = as large as the text needs. A width makes the text wrap.
    Size box() const { return m_box; }
    void setBox(Size box);
    Align horizontal() const { return m_horizontal; }
    Align vertical() const { return m_vertical; }
    void setAlign(Align horizontal, Align vertical = Align::Center);
    void setOutline(Color color, float width);
    // A price: a finger means this number, and no other that has just taken its place (engine/Sight.h).
    bool isPrice = false;
    // Draws the first letters alone, each where it stands in the whole text. Blanks don't count.
    void showLetters(size_t count) { change(m_letters, count); }
    size_t letterCount() const { return m_placed.size(); }
    bool outlined() const { return m_outline > 0; }

    Size textSize() const { return m_textSize; } // also where the box is another
    // Where each character begins, at the foot of its line, and where the last one ends.
    std::vector<Point> places() const;
    float room() const { return m_room; } // how much width the layout has for it; 0 = as much as it likes
    void setRoom(float room);
    // Where that is too little, the text is written smaller, down to this size, and then in two lines.
    void setSmallest(float fontSize);

    void draw(Painter& painter, const Transform& world, float opacity) override;

private:
    struct Placed {
        char32_t character;
        Point at;
    };
    struct Line {
        size_t begin, end;
        float width;
    };
    static std::vector<Line> lines(std::u32string_view text, Font& font, float width);
    std::vector<Line> lines(std::u32string_view text, Font& font) const;
    Point begin(const std::vector<Line>& lines, size_t line, Font& font) const;
    void fit(std::u32string_view text);
    void arrange();

    std::string m_text, m_font;
    float m_fontSize, m_writtenSize;
    float m_room = 0, m_smallest = 0;
    float m_longest = 0; // line; 0 = as long as they like
    Size m_box, m_textSize;
    Align m_horizontal = Align::Center, m_vertical = Align::Center;
    Color m_outlineColor{0, 0, 0};
    float m_outline = 0;
    std::vector<Placed> m_placed;
    size_t m_letters = std::string::npos;
    size_t m_tinted = 0; // letters at the end
    Color m_tint;
};

// Chinese text breaks between any two characters but before closing marks; words and numbers stay whole.
bool breaksBetween(char32_t before, char32_t after);
