/*
 * Puts together a home page from layout files alone, with its texts, badges and generals filled by
 * hand. Sample reads a layout, gathers its named nodes and lets them be changed by name. The home
 * function fills several Samples and hangs their roots under one node, which keeps them after the
 * Samples are gone.
 */
#include "Gallery.h"

#include "engine/Director.h"
#include "engine/Layout.h"
#include "engine/Sprite.h"

#include <map>

namespace {

// A layout file without its window: its texts and nodes are filled here.
class Sample : public layout::Owner
{
public:
    explicit Sample(std::string_view file) : m_reading(layout::read(file, this)) {}
    const Ref<Node>& root() const
    {
        // Arranges anew at each call, so that it takes in what was set up to that moment.
        m_reading.arrangement->again();
        return m_reading.root;
    }
    // A name that the layout doesn't have throws std::out_of_range.
    Node& operator[](const std::string& member) { return *m_members.at(member); }
    void text(const std::string& member, std::string_view text)
    {
        // Throws std::bad_cast when the named node is no Label.
        dynamic_cast<Label&>(*m_members.at(member)).setText(text);
    }

private:
    void assignMember(std::string_view name, Node& node) override { m_members[std::string(name)] = &node; }
    Button::Clicked resolveSelector(std::string_view) override
    {
        // Buttons get a handler that does nothing. It captures nothing either, so they can outlive
        // the Sample.
        return [](Button&) {};
    }

    // Must stay above m_reading: members are initialised in the order of their declaration, and
    // reading the layout already calls assignMember, which writes to this map.
    std::map<std::string, Ref<Node>> m_members;
    layout::Reading m_reading;
};

Ref<Node> home()
{
    const auto all = make<Node>();
    all->add(Sample("ccbfiles/gui_main_map").root());

    Sample index("ccbfiles/gui_main_index"), lower("ccbfiles/obj_index_main_2"),
        generals("ccbfiles/obj_index_ger");
    index["main2"].add(lower.root());
    index["main_ger"].add(generals.root());
    for (const char* badge : {"m_pNodeGer", "m_pNodeItem", "m_pWarningGuild"}) index[badge].setVisible(true);
    index.text("m_pGerNumber", "2"), index.text("m_pItemNumber", "13"),
        index.text("m_pWarningGuildText", "1");
    lower["m_pNodeMailNum"].setVisible(true), lower.text("MailNum", "5");
    const int types[] = {4, 8, 87, 3};
    // Places 1 to 4 show generals, and the continue keeps i - 1 within the four types. Place 5
    // shows m_pOnUp5 and hides m_pTTFLV25, while place 6 shows m_pOnLock6 and m_pTTFLV26.
    for (int i = 1; i <= 6; ++i) {
        const std::string n = std::to_string(i);
        generals["m_pRoleTeam" + n].setVisible(i <= 4);
        if (i <= 4) {
            generals["m_pGer" + n].add(make<Sprite>("card_" + std::to_string(types[i - 1]) + ".png"));
            continue;
        }
        generals["m_pNodeUp" + n].setVisible(true);
        generals[(i == 5 ? "m_pOnUp" : "m_pOnLock") + n].setVisible(true);
        generals["m_pTTFLV2" + n].setVisible(i == 6);
    }
    all->add(index.root());

    Sample header("ccbfiles/gui_role_header");
    constexpr std::pair<const char*, const char*> texts[] = {
        {"roleName", "刘玄德"},     {"roleLevel", "12级"}, {"roleVip", "3"},
        {"rolereputation", "2600"}, {"rolecoin", "128万"}, {"roletotalgold", "1350"},
        {"roleEnergy", "18/20"},    {"rolepower", "28000"}};
    for (const auto& [member, text] : texts) header.text(member, text);
    dynamic_cast<Sprite&>(header["m_pRoleFace"]).setPicture("lord_man_3.png");
    dynamic_cast<ProgressBar&>(header["spriteExp"]).setPercent(63);
    all->add(header.root());

    Sample command("ccbfiles/gui_main_command");
    dynamic_cast<Button&>(command["button0"]).setSelected(true);
    all->add(command.root());
    return all;
}

const Exhibits look{{"look home", home}};

}
