#pragma once

#include "player/data/Lord.h"

#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/nodes/View.h"

// A row about another lord: his face, which shows his lineup when pressed, who he is, and what can be done about him. Its
// layout is a <LordRow> around the buttons, or has a <Lord/> anywhere. A row derives from this one, binds what is its own,
// opens its file and shows him:
//     class ZR_TreasureRobEnemySubItem : public LordRow
//     {
//     public:
//         explicit ZR_TreasureRobEnemySubItem(const Lord& lord)
//         {
//             click("onClickItem", [lord] { … });
//             open("ccbfiles/obj_role_unit2.ccbi");
//             show(lord, "虎符碎片");
//         }
//     };
class LordRow : public View
{
protected:
    LordRow();
    // `note`: the line below; `mark`: a word beside his name.
    void show(const Lord& lord, std::string_view note = {}, std::string_view mark = {});
    void showLineup() const; // as a tap on his face does

    static Lord friendOrNot(Lord lord); // for a list of strangers, where friends are marked

private:
    Lord m_lord;
    Ref<Sprite> roleIcon;
    Ref<Label> roleName, roleLevel, roleMark, fightPower, roleNote;
    Ref<Node> nodeFriend, nodeEnemy, nodePower;
};
