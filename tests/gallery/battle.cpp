#include "Gallery.h"
#include "Sample.h"

namespace {

Ref<Node> fighter(int type, const char* name, int grade, float life, int rage)
{
    Sample fighter("anm_general");
    fighter.picture("m_pSpriteFace", "card_" + std::to_string(type) + ".png");
    fighter.picture("m_pElite", "frame_card_" + std::to_string(grade) + ".png");
    fighter.percent("blood", life);
    fighter.text("gername", name);
    for (int i = 1; i <= 4; ++i) fighter["sp" + std::to_string(i)].setVisible(i <= rage);
    return fighter.root();
}

Ref<Node> battle()
{
    const auto all = make<Node>();
    all->add(Sample("obj_battle_bottom").root());
    Sample field("gui_battle_main");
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
    Sample skill("efc_magskill");
    skill.text("m_pSkillName", "青龍偃月");
    for (int i = 1; i <= 4; ++i) skill.picture("m_pSpriteRole" + std::to_string(i), "card_4.png");
    all->add(skill.root());
    return all;
}

const Exhibits battles{{"battlefield", battle}};

}
