/*
 * Builds the nodes of a layout file and fills its members by name with made-up values, with no
 * window behind them. Most setters return the sample, so that calls can be chained, and root()
 * hands out the finished tree. The two functions at the end stack such trees into a whole screen.
 */
#include "Sample.h"

#include "core/text/Grade.h"

#include <fmt/format.h>

Sample::Sample(std::string_view file, const std::map<std::string, std::string>& texts)
    : m_reading(layout::read(fmt::format("ccbfiles/{}", file), this))
{
    for (const auto& [member, text] : texts) this->text(member, text);
}

// The reference points into the sample; whoever needs the node for longer must keep a Ref of his
// own.
const Ref<Node>& Sample::root()
{
    arrange();
    return m_reading.root;
}

Sample& Sample::play(std::string_view timeline)
{
    m_reading.timelines->play(timeline);
    return *this;
}

List& Sample::list(const std::string& member)
{
    arrange();
    return at<List>(member);
}

Sample& Sample::text(const std::string& member, std::string_view text)
{
    at<Label>(member).setText(text);
    return *this;
}

void Sample::text(const std::string& member, std::string_view text, Color color)
{
    this->text(member, text).at<Label>(member).setColor(color);
}

void Sample::text(const std::string& member, std::string_view text, int grade)
{
    this->text(member, text, gradeColor(grade));
}

Sample& Sample::picture(const std::string& member, std::string_view name)
{
    at<Sprite>(member).setPicture(name);
    return *this;
}

void Sample::badge(const std::string& badge, const std::string& label, std::string_view number)
{
    show({badge});
    text(label, number);
}

// Members are numbered from 1: 3 of 5 shows 1 to 3 and hides 4 and 5.
void Sample::stars(int count, int all, const std::string& prefix)
{
    for (int i = 1; i <= all; ++i) show({prefix + std::to_string(i)}, i <= count);
}

Sample& Sample::show(const Members& members, bool shown)
{
    for (const auto& member : members) (*this)[member].setVisible(shown);
    return *this;
}

// A handler that can be called and does nothing, whatever the selector. It captures nothing, so it
// may outlive the sample.
Button::Clicked Sample::resolveSelector(std::string_view)
{
    return [](Button&) {};
}

Ref<Node> aboveCommands(const Ref<Node>& page)
{
    const auto all = make<Node>();
    if (page) all->add(page);
    all->add(Sample("gui_main_command").root());
    return all;
}

// The order of adding is the order of the layers: page, commands, header, then what lies above.
// Page and above may be null.
Ref<Node> inGame(const Ref<Node>& page, const Ref<Node>& above)
{
    const auto all = aboveCommands(page);
    Sample header("gui_role_header", {{"roleName", "刘玄德"},
                                      {"roleVip", "3"},
                                      {"roleLevel", "36级"},
                                      {"rolereputation", "2600"},
                                      {"rolecoin", "128万"},
                                      {"roletotalgold", "1350"},
                                      {"roleEnergy", "18/20"},
                                      {"rolepower", "19300"}});
    header.picture("m_pRoleFace", "lord_man_6.png");
    all->add(header.root());
    if (above) all->add(above);
    return all;
}
