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
const std::vector<Who> own{{4, "关羽", 5, 56, 4}, {8, "张飞", 4, 54, 3}, {87, "吕布", 5, 23, 3},
                           {1, "刘备", 4, 47, 1}, {3, "孙权", 4, 26, 0}, {5, "诸葛亮", 5, 55, 5}};
const std::vector<Who> aids{{20, "王平", 3, 30}, {2, "曹操", 5, 41, 10}, {30, "孙乾", 1, 12}};

Ref<Node> portrait(const std::string& file, const Who& who, const std::vector<std::string>& shown = {},
                   const std::vector<std::string>& hidden = {})
{
    Sample sample(file);
    const GerLook look(who.id, who.quality);
    sample.picture("sprite_face", fmt::format("face_{}.png", who.id));
    sample.picture("sprite_quality", fmt::format("frame_icon_{}.png", std::min(5, look.grade())));
    sample.show(shown);
    sample.hide(hidden);
    if (who.quality >= 2) sample.show({"m_pElite"});
    return sample.root();
}

Ref<Node> place(const std::string& file, std::string_view info = {})
{
    Sample sample(file);
    if (!info.empty()) sample.text("m_pInfo", info);
    return sample.root();
}

// A quarter of the strip for each.
void fillStrip(Node& strip, const std::vector<Ref<Node>>& portraits)
{
    const float width = strip.size().width / 4;
    for (size_t i = 0; i < portraits.size() && i < 4; ++i) {
        portraits[i]->setPosition(width * (float(i) + 0.5f) - portraits[i]->size().width / 2,
                                  (strip.size().height - portraits[i]->size().height) / 2);
        strip.add(portraits[i]);
    }
}

Ref<Node> formation(size_t count, bool grown)
{
    const auto all = make<Node>();
    all->add(Sample("gui_main_general_0").root());
    Sample page("gui_main_embattle");
    page.text("text_attackCount", grown ? "1286700" : "9860");
    for (size_t i = 0; i < 6; ++i) {
        const auto n = std::to_string(i + 1);
        page.text("m_pLock" + std::to_string(i), "5级解锁");
        if (i < count) page.put("ger" + n, make<ZR_NodeGerCard>(GerLook(own[i].id, own[i].quality)));
        page["m_pItem" + n].setVisible(i == count);
        page["m_pLock" + std::to_string(i)].setVisible(i > count);
    }
    page.text("m_pAddAttck", grown ? "18.5%" : "0.0%");
    page.text("m_pAddHp", grown ? "12.0%" : "0.0%");
    page.root();
    for (size_t i = 0; i < 6; ++i) {
        const auto holder = "m_pNodeAid" + std::to_string(i);
        if (!grown)
            page.put(holder, place("obj_gerassistant_locked", fmt::format("Lv.{}\n开启", 40 + 5 * i)));
        else if (i < 3)
            page.put(holder, portrait("obj_gerportrait_activation", aids[i],
                                      i == 1 ? std::vector<std::string>{"m_pNodActive"}
                                             : std::vector<std::string>{}));
        else if (i == 3)
            page.put(holder, place("obj_gerassistant_add2"));
        else if (i == 4)
            page.put(holder, place("obj_gerassistant_untieprestige2", "40000\n声望"));
        else
            page.put(holder, place("obj_gerassistant_locked", "Lv.65\n开启"));
    }
    all->add(page.play("open").root());
    return inGame(all);
}

void wear(Sample& page, const std::vector<Thing>& gear, const std::string& icon, const std::string& name,
          const std::string& after = "")
{
    for (size_t i = 0; i < gear.size(); ++i) {
        if (!gear[i].id) continue;
        const auto n = std::to_string(i + 1);
        page.put(icon + n, make<ZR_NodeItem>(gear[i].id));
        page.text(name + n + after, gear[i].name, gear[i].grade);
    }
}

const std::vector<Thing> arms{{121, "青龙偃月刀", 5}, {210, "唐猊铠", 5}, {313, "赤兔马", 5}, {0, "", 0}};
const std::vector<Thing> treasures{{515, "春秋左氏传", 4}, {503, "战鼓", 2}, {0, "", 0}, {0, "", 0}};

void fate(Sample& page)
{
    const char* names[] = {"[武圣神兵]", "[千里单骑]", "[桃园结义]", "[五虎上将]", "[春秋大义]"};
    const Color colours[] = {{255, 255, 0}, {255, 255, 0}, {67, 248, 255}, {200, 200, 200}, {200, 200, 200}};
    for (size_t i = 0; i < 5; ++i) {
        page.text("destinyName" + std::to_string(i + 1), names[i]);
        page["destinyName" + std::to_string(i + 1)].setColor(colours[i]);
    }
}

Ref<Node> equipment(bool aid)
{
    Sample page("gui_equip_gerneral");
    page.text("m_pGerName", aid ? "曹操(10阶)" : "关羽(4阶)", 5);
    page.text("m_pLevel", aid ? "41" : "56");
    page.text("m_pAttack", "21868"), page.text("m_pLife", "109073"), page.text("m_pFightPower", "286700");
    page.text("m_pAidAddAtk", "(+18.5%)"), page.text("m_pAidAddHp", "(+12.0%)");
    page.text("m_pAidAddAtkLi", "(+20.0%)"), page.text("m_pAidAddHpLi", "(+14.5%)");
    page.text("m_pLabelFigterCovert", "+2.0%");
    fate(page);
    wear(page, arms, "item", "itemName");
    wear(page, treasures, "baoitem", "baoitem", "name");
    page.hide({"m_pNodeLimit20", "m_pNodeLimit30"});
    if (aid) {
        page.hide({"m_pNodeTreasure", "m_pMainGerCmd", "m_pMainHP"});
        page.show({"m_pNodeLibox", "m_pNodeLiCmd", "m_pLiHP"});
        page.put("m_pNodeSpecial", portrait("obj_general_icon2", own[0], {"m_pNodActive"}));
        page.text("m_pSpecailName", "关羽专属", 5);
        page.put("m_pNodeAddAtk", make<ZR_NodeItem>("item_503.png", 4));
        page.text("m_pAddAttakName", "攻击助阵", 4), page.text("m_pLabelAddAttak", "+18.0%", 4);
        page.put("m_pNodeAddHp", make<ZR_NodeItem>("item_520.png", 3));
        page.text("m_pAddHpName", "生命助阵", 3), page.text("m_pLabelHp", "+12.5%", 3);
    }
    page.root();
    page.put("scrollSize", make<ZR_NodeGerCard>(aid ? GerLook(2, 10) : GerLook(4, 4)));
    std::vector<Ref<Node>> strip;
    for (size_t i = 0; i < 4; ++i) {
        const bool chosen = i == (aid ? 3u : 0u), helps = aid && i == 3;
        strip.push_back(
            portrait("obj_gerportrait_skipper", helps ? aids[1] : own[i + (aid ? 3 : 0)],
                     chosen ? std::vector<std::string>{"m_pNodeSelect"} : std::vector<std::string>{},
                     {helps ? "m_pNodeMainGer" : "m_pNodeLiGer"}));
    }
    fillStrip(page["m_pNodeScroller"], strip);
    return aboveCommands(page.play("open").root());
}

Ref<Node> beginner()
{
    Sample page("gui_equip_gerneral");
    page.text("m_pGerName", "张飞", 4), page.text("m_pLevel", "3");
    page.text("m_pAttack", "420"), page.text("m_pLife", "3120"), page.text("m_pFightPower", "1240");
    page.text("m_pAidAddAtk", "(+0.0%)"), page.text("m_pAidAddHp", "(+0.0%)");
    page.root();
    page.put("scrollSize", make<ZR_NodeGerCard>(8));
    page.hide({"m_pSpLeft", "m_pSpRight"});
    fillStrip(page["m_pNodeScroller"],
              {portrait("obj_gerportrait_skipper", own[1], {"m_pNodeSelect"}, {"m_pNodeLiGer"}),
               place("obj_gerportrait_add"), place("obj_gerportrait_add"),
               place("obj_gerportrait_locked", "Lv.5\n开启")});
    return aboveCommands(page.play("open").root());
}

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
    ground->add(window);
    director::runningScene()->add(ground);
    pass(2);
    return nullptr;
}

void spoils(Sample& result, const std::vector<Thing>& things)
{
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
        panel.text("text_expPre" + k, std::to_string(own[i].level - 1));
        panel.text("text_expNow" + k, std::to_string(own[i].level));
        panel["m_pNode" + k].setVisible(i < 4);
    }
    return rested(field("field_turbans"), panel.root());
}

Ref<Node> unit(const std::string& file, const Who& who, bool isDead = false)
{
    Sample row(file);
    row.picture("sprite_face", fmt::format("face_{}.png", who.id));
    row["sprite_quality"].setColor(gradeColor(who.grade));
    row["sprite_elite"].setVisible(who.quality >= 10);
    row.text("name", who.name, who.grade);
    row.text("level", fmt::format("Lv.{}", who.level));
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
    {"team equipment", [] { return equipment(false); }},
    {"team equipment aid", [] { return equipment(true); }},
    {"team equipment beginner", beginner},
    {"team formation", [] { return formation(6, true); }},
    {"team formation beginner", [] { return formation(2, false); }},
    {"team result ladder", [] { return ladder(true); }},
    {"team result ladder lost", [] { return ladder(false); }},
    {"team result guild war", guildWar},
    {"team result great foe", greatFoe},
    {"team result huarong", huarong},
    {"team result mine", mine},
    {"team result replay", replay},
    {"team result generals risen", risen},
    {"team aid help", [] { return Sample("gui_ger_helpinfo").root(); }},
};

}
