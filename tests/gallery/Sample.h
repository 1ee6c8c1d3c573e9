#pragma once

#include "engine/layout/Layout.h"
#include "engine/nodes/List.h"
#include "engine/nodes/Sprite.h"

#include <map>

// A layout file without its window: texts, pictures and rows are filled by hand.
class Sample : public layout::Owner
{
public:
    using Members = std::vector<std::string>;
    explicit Sample(std::string_view file, const std::map<std::string, std::string>& texts = {});

    const Ref<Node>& root();
    void arrange() { m_reading.arrange(); }
    Sample& play(std::string_view timeline);

    Node& operator[](const std::string& member) { return at(member); }
    template <class T = Node>
    T& at(const std::string& member)
    {
        return dynamic_cast<T&>(*m_members.at(member));
    }
    // In its place, so that rows fit.
    List& list(const std::string& member);

    Sample& text(const std::string& member, std::string_view text);
    void text(const std::string& member, std::string_view text, Color color);
    void text(const std::string& member, std::string_view text, int grade);
    Sample& picture(const std::string& member, std::string_view name);
    void percent(const std::string& bar, float value) { at<ProgressBar>(bar).setPercent(value); }
    void select(const std::string& button) { at<Button>(button).setSelected(true); }
    void put(const std::string& place, const Ref<Node>& content) { (*this)[place].setContent(content); }
    void badge(const std::string& badge, const std::string& label, std::string_view number);
    void stars(int count, int all = 7, const std::string& prefix = "star");
    Sample& show(const Members& members, bool shown = true);
    Sample& hide(const Members& members) { return show(members, false); }

private:
    void assignMember(std::string_view name, Node& node) override { m_members[std::string(name)] = &node; }
    Button::Clicked resolveSelector(std::string_view) override;

    std::map<std::string, Ref<Node>> m_members;
    layout::Reading m_reading;
};

// As in the game: a page above the command bar; and one with the lord's header too, and perhaps a window over all that.
Ref<Node> aboveCommands(const Ref<Node>& page);
Ref<Node> inGame(const Ref<Node>& page, const Ref<Node>& above = {});
