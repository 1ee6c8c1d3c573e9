/*
 * Shows the windows that follow a fight, from layouts filled with fixed names, levels and loot. A
 * typical opener fills a result Sample, plays its win or lose animation and gives the root to
 * rested, which sets it on a battlefield from field and runs two seconds of frames. won does its
 * own staging because its loot comes in a second step. The openers return null, as their nodes are
 * on the running scene by then. own and loot are shared, and the code relies on their length and
 * order.
 */
#include "Gallery.h"
#include "Sample.h"

#include "core/text/Grade.h"
#include "engine/Director.h"
#include "generals/widgets/ZR_NodeGerCard.h"
#include "items/widgets/ZR_NodeItem.h"

#include <fmt/format.h>

// The windows of the lineup and of a fight's end as layouts, filled by hand.
namespace {

struct Thing {
    uint16_t id;
    const char* name;
    int grade;
};
struct Who {
    uint16_t id;
    const char* name;
    int grade;
    int level;
    int quality = 0;
};
// The order matters: field puts the first four on the battlefield, risen reads six by index, and
// fillArmies marks those from the fifth on as dead.
const std::vector<Who> own{{4, "关羽", 5, 56, 4}, {8, "张飞", 4, 54, 3}, {87, "吕布", 5, 23, 3},
                           {1, "刘备", 4, 47, 1}, {3, "孙权", 4, 26, 0}, {5, "诸葛亮", 5, 55, 5}};

// What is left on the field when a fight has ended.
Ref<Node> field(const std::string& ground)
{
    const auto all = make<Node>();
    all->add(Sample(ground).root());
    Sample battle("gui_battle_main");
    battle.hide({"m_pMenu", "morehide", "m_pNodeDungeon", "m_pNodeRole", "m_pNodeOtherRole"});
    for (size_t i = 0; i < 4; ++i) {
        Sample fighter("anm_general");
        fighter.picture("m_pSpriteFace", fmt::format("card_{}.png", own[i].id));
        fighter.picture("m_pElite", fmt::format("frame_card_{}.png", own[i].grade));
        battle["a" + std::to_string(i + 1)].add(fighter.root());
    }
    all->add(battle.root());
    return all;
}

void pass(float seconds)
{
    for (float time = 0; time < seconds; time += 0.05f) director::frame(0.05f, false);
}

// On the stage until all has come to rest.
Ref<Node> rested(const Ref<Node>& ground, const Ref<Node>& window)
{
    // The window becomes a child of the ground, so one add brings both onto the scene. The
    // caller's Sample is still alive during the frames, since a local outlives the call in its
    // return statement.
    ground->add(window);
    director::runningScene()->add(ground);
    pass(2);
    return nullptr;
}

void spoils(Sample& result, const std::vector<Thing>& things)
{
    // Five places are handled, numbered from 1. loot has four things, so spoil5 is hidden; an
    // empty list hides all five, and a sixth thing would be left out.
    for (size_t i = 0; i < 5; ++i) {
        const auto n = std::to_string(i + 1);
        if (i < things.size()) {
            result.put("item" + n, make<ZR_NodeItem>(things[i].id));
            result.text("name" + n, things[i].name, things[i].grade);
        } else {
            result.hide({"spoil" + n});
        }
    }
}
const std::vector<Thing> loot{
    {119, "丈八蛇矛", 5}, {703, "行军丹", 4}, {22121, "青龙偃月刀碎片", 4}, {208, "明光铠", 4}};

Ref<Node> won(int stars)
{
    Sample result("gui_result_pve");
    result.text("text_exp", "+120"), result.text("text_ger_exp", "+340"), result.text("text_coin", "+2600");
    spoils(result, loot);
    const auto ground = field("field_turbans");
    ground->add(result.play("win").root());
    result["star"].add(Sample("obj_result_star").play("star" + std::to_string(stars)).root());
    // The final part stays hidden while the win animation runs for 1.5 s, and only then appears
    // with the spoils animation. Without this the loot would be up from the first frame.
    result["m_pNodeFinalResult"].setVisible(false);
    director::runningScene()->add(ground);
    pass(1.5f);
    result["m_pNodeFinalResult"].setVisible(true);
    result.play("spoils").root();
    pass(1);
    return nullptr;
}

Ref<Node> lost()
{
    Sample result("gui_result_pve");
    result.text("text_exp", "+0"), result.text("text_ger_exp", "+0"), result.text("text_coin", "+0");
    spoils(result, {});
    result.show({"m_pNodeTip"});
    return rested(field("field_snow"), result.play("lose").root());
}

Ref<Node> ladder(bool isWon)
{
    Sample result("gui_result_pvp1");
    // A loss leaves the rank unchanged and the text says so, which is why rank_to is hidden then;
    // a win hides the parts for failing and button_fight instead.
    result.text("rank_old", "128"), result.text("rank_new", isWon ? "96" : "不变");
    result.text("reputation", isWon ? "+20" : "+16");
    if (isWon)
        result.hide({"button_fight", "fail", "fail1"});
    else
        result.hide({"rank_to"});
    return rested(field("field_palace"), result.play(isWon ? "win" : "lose").root());
}

Ref<Node> guildWar()
{
    Sample result("gui_result_pvp3");
    result.text("m_pScore", "36"), result.hide({"fail", "fail1"});
    return rested(field("field_wall"), result.play("win").root());
}

Ref<Node> greatFoe()
{
    Sample result("gui_result_hulao");
    result.text("m_pAttack", "1286700"), result.text("text_coin", "+52000"), result.text("text_rep", "120");
    return rested(field("field_hulao"), result.play("lose").root());
}

Ref<Node> huarong()
{
    Sample result("gui_result_huarong");
    result.text("m_pMorale", "+35");
    // Two things fill places 1 and 2; spoils hides 3 to 5.
    spoils(result, {loot[1], loot[3]});
    return rested(field("field_huarong"), result.play("win").root());
}

Ref<Node> mine()
{
    Sample result("gui_result_mining");
    result.text("text_coin", "+38600");
    return rested(field("field_frontier"), result.play("win").root());
}

Ref<Node> risen()
{
    Sample panel("gui_result_gerlvup");
    for (size_t i = 0; i < 6; ++i) {
        const auto k = std::to_string(i);
        panel.text("m_pGerName" + k, own[i].name, own[i].grade);
        // The level before is taken as one less: 关羽 goes from 55 to 56.
        panel.text("text_expPre" + k, std::to_string(own[i].level - 1));
        panel.text("text_expNow" + k, std::to_string(own[i].level));
        // All six places get their texts, but only the first four are shown.
        panel["m_pNode" + k].setVisible(i < 4);
    }
    return rested(field("field_turbans"), panel.root());
}

Ref<Node> unit(const std::string& file, const Who& who, bool isDead = false)
{
    Sample row(file);
    row.picture("sprite_face", fmt::format("face_{}.png", who.id));
    row["sprite_quality"].setColor(gradeColor(who.grade));
    // Takes a quality of 10 or more; in the two lists here that is just 神曹操, with exactly 10.
    row["sprite_elite"].setVisible(who.quality >= 10);
    row.text("name", who.name, who.grade);
    row.text("level", fmt::format("Lv.{}", who.level));
    // isDead has an effect only with this layout. The level is hidden here for the living as well
    // as for the dead.
    if (file == "obj_general_unit3") row["m_pNodeIsDead"].setVisible(isDead), row.hide({"level"});
    return row.root();
}

const std::vector<Who> foes{{91, "张角", 4, 40, 2},
                            {104, "张宝", 3, 38},
                            {105, "张梁", 3, 38},
                            {2, "神曹操(10阶)", 6, 60, 10},
                            {110, "黄巾力士", 1, 30}};

void fillArmies(Sample& window, const std::string& file)
{
    window.root();
    // Indexes 4 and 5, 孙权 and 诸葛亮, are dead on this side, and all the foes on the other. file is
    // captured by value, so the row maker doesn't depend on this call's argument.
    window.at<List>("my_pos").show(own, [=](auto& who, int i) { return unit(file, who, i > 3); });
    window.at<List>("enemy_pos").show(foes, [=](auto& who, int) { return unit(file, who, true); });
}

Ref<Node> replay()
{
    Sample window("gui_result_compareteam3");
    window.text("my_role_name", "曹孟德"), window.text("enemy_role_name", "孙伯符");
    window.hide({"m_pNodeFailed"});
    fillArmies(window, "obj_general_unit3");
    return rested(field("field_palace"), window.root());
}

const Exhibits team{
    {"team result won", [] { return won(3); }},
    {"team result lost", lost},
    {"team result ladder", [] { return ladder(true); }},
    {"team result ladder lost", [] { return ladder(false); }},
    {"team result guild war", guildWar},
    {"team result great foe", greatFoe},
    {"team result huarong", huarong},
    {"team result mine", mine},
    {"team result replay", replay},
    {"team result generals risen", risen},
};

}
