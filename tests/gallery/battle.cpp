#include "Gallery.h"

#include "engine/Director.h"
#include "engine/layout/Layout.h"
#include "engine/nodes/Sprite.h"

#include <map>

namespace {

// A layout file without its window: its texts and nodes are filled here.
class Sample : public layout::Owner
{
public:
    explicit Sample(std::string_view file) : m_reading(layout::read(file, this)) {}
    const Ref<Node>& root() const
    {
        m_reading.arrange();
        return m_reading.root;
    }
    Node& operator[](const std::string& member) { return *m_members.at(member); }
    void text(const std::string& member, std::string_view text)
    {
        dynamic_cast<Label&>(*m_members.at(member)).setText(text);
    }

private:
    void assignMember(std::string_view name, Node& node) override { m_members[std::string(name)] = &node; }
    Button::Clicked resolveSelector(std::string_view) override
    {
        return [](Button&) {};
    }

    std::map<std::string, Ref<Node>> m_members;
    layout::Reading m_reading;
};

Ref<Node> fighter(int type, const char* name, int grade, float life, int rage)
{
    Sample fighter("ccbfiles/anm_general");
    dynamic_cast<Sprite&>(fighter["m_pSpriteFace"]).setPicture("card_" + std::to_string(type) + ".png");
    dynamic_cast<Sprite&>(fighter["m_pElite"]).setPicture("frame_card_" + std::to_string(grade) + ".png");
    dynamic_cast<ProgressBar&>(fighter["blood"]).setPercent(life);
    fighter.text("gername", name);
    for (int i = 1; i <= 4; ++i) fighter["sp" + std::to_string(i)].setVisible(i <= rage);
    return fighter.root();
}

Ref<Node> battle()
{
    const auto all = make<Node>();
    all->add(Sample("ccbfiles/obj_battle_bottom").root());
    Sample field("ccbfiles/gui_battle_main");
    field.text("m_pOtherRoleName", "敌军 · 黄巾余党"), field.text("m_pLabelDungeonLevel", "2");
    field.text("m_pRoleName", "我军 · 刘玄德"), field.text("m_pRoleLevel", "Lv 12");
    field["b1"].add(fighter(91, "张角", 4, 30, 1));
    field["b2"].add(fighter(104, "张宝", 3, 80, 3));
    field["b3"].add(fighter(105, "张梁", 3, 65, 2));
    field["b5"].add(fighter(110, "黄巾力士", 1, 100, 0));
    field["a1"].add(fighter(4, "关羽", 5, 90, 4));
    field["a2"].add(fighter(8, "张飞", 4, 70, 2));
    field["a3"].add(fighter(87, "吕布", 5, 100, 1));
    field["a4"].add(fighter(3, "孙权", 3, 100, 0));
    all->add(field.root());
    Sample skill("ccbfiles/efc_magskill");
    skill.text("m_pSkillName", "青龍偃月");
    for (int i = 1; i <= 4; ++i)
        dynamic_cast<Sprite&>(skill["m_pSpriteRole" + std::to_string(i)]).setPicture("card_4.png");
    all->add(skill.root());
    return all;
}

const Exhibits battles{{"battlefield", battle}};

}
