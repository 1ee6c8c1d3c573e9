#include "Gallery.h"
#include "Sample.h"

#include "core/text/Grade.h"
#include "engine/Director.h"
#include "engine/nodes/Action.h"
#include "generals/widgets/ZR_NodeGer.h"
#include "generals/widgets/ZR_NodeGerCard.h"
#include "items/data/ItemManager.h"
#include "items/widgets/ZR_NodeItem.h"

#include <fmt/format.h>

// The campaign's layouts, filled as in play, until their windows exist.
namespace {

void putItem(Sample& sample, const std::string& place, const std::string& name, uint16_t id)
{
    sample[place].setContent(make<ZR_NodeItem>(id));
    const auto* item = ItemManager::getInstance()->getItemTempleteByID(id);
    if (!name.empty() && item) sample.text(name, item->name, item->star);
}

// ---- Chapters and their battles.

struct Chapter {
    const char *section, *name, *level;
    uint16_t boss;
    enum { Open, Won, Perfect } state;
};
const std::vector<Chapter> march{
    {"第六章", "赤壁鏖兵", "31~36", 2, Chapter::Open},
    {"第五章", "官渡之战", "25~30", 92, Chapter::Won},
    {"第四章", "小沛徐州", "19~24", 87, Chapter::Perfect},
    {"第三章", "群雄逐鹿", "12~18", 92, Chapter::Won},
    {"第二章", "讨伐董卓", "6~11", 90, Chapter::Perfect},
    {"第一章", "黄巾之乱", "1~5", 91, Chapter::Perfect},
};

Ref<Node> chapters(const char* tab, const char* row, const std::vector<Chapter>& chapters)
{
    Sample window("gui_main_chapter_2");
    window.select(tab);
    const Ref<Node> root = window.root();
    window.list("myScollerView")
        .show(chapters, [=, count = int(chapters.size())](const Chapter& chapter, int index) {
            Sample unit(row);
            unit.text("m_pCoordinateName1", chapter.section), unit.text("m_pCoordinateName2", chapter.name);
            unit.text("m_pDes", chapter.level);
            unit["m_pBoss"].setContent(make<ZR_NodeGer>(GerLook(chapter.boss)));
            unit["m_pNewOpen"].setVisible(chapter.state == Chapter::Open);
            unit["m_pOver"].setVisible(chapter.state != Chapter::Open);
            unit["m_pPerfect"].setVisible(chapter.state == Chapter::Perfect);
            unit["m_pNodeBattleWarn"].setVisible(chapter.state == Chapter::Open);
            unit["m_pNodeBattleWarn"].add(Sample("obj_chapter_battlewarn").root());
            unit["m_pRoute"].setVisible(index + 1 < count);
            if (index % 2) unit.play("right");
            return unit.root();
        });
    return inGame(root);
}

struct Dungeon {
    const char* name;
    uint16_t boss;
    uint16_t drops[2];
    int stars;
    bool open;
};
const std::vector<Dungeon> battles{
    {"涿郡募兵", 110, {101, 701}, 3, true},  {"大兴山", 25, {201, 601}, 3, true},
    {"青州解围", 110, {401, 701}, 2, true},  {"广宗城外", 105, {102, 601}, 0, true},
    {"火烧长社", 104, {301, 612}, 0, false}, {"阳城追击", 104, {103, 601}, 0, false},
};

void fillBattle(Sample& unit, const Dungeon& dungeon, bool sweeps)
{
    unit.text("level_name", dungeon.name), unit.text("lefttimes", "8/10"), unit.text("m_pCostEnergy", "1");
    unit["m_pNodeGer"].setContent(make<ZR_NodeGer>(GerLook(dungeon.boss)));
    putItem(unit, "m_pItem0", "m_pItem0Name", dungeon.drops[0]);
    putItem(unit, "m_pItem1", "m_pItem1Name", dungeon.drops[1]);
    unit.stars(dungeon.stars, 3);
    unit["m_pNodeSweep"].setVisible(sweeps && dungeon.stars == 3);
    unit["m_pClickBattle"].setVisible(!dungeon.stars), unit["m_pAgain"].setVisible(dungeon.stars);
    unit["m_pNotOpen"].setVisible(!dungeon.open);
    if (dungeon.open && !dungeon.stars) {
        unit.show({"m_pNodeBattleWarn"});
        unit["m_pNodeBattleWarn"].add(Sample("obj_chapter_battlewarn").root());
    }
    unit.play("open1");
}

Ref<Node> dungeons(const char* name, const char* field, const char* row, const char* reward)
{
    Sample window("gui_main_campaign_3");
    window.text("chapterText", name);
    window.picture("m_pField", field);
    Sample panel(reward);
    panel.text("rewordNum1", "5000"), panel.text("rewordNum2", "20"), panel.text("rewordText", "100");
    panel.at<Button>("m_pGetReward").setEnabled(false);
    const Ref<Node> root = window.root();
    window["m_pPerfectNode"].setContent(panel.root());
    window.list("scrollsize").show(battles, [row](auto& each, int) {
        Sample unit(row);
        fillBattle(unit, each, true);
        return unit.root();
    });
    window.list("scrollsize").scrollTo(2);
    return inGame(root);
}

// The next battle opens: three moments of it.
Ref<Node> unlocking()
{
    const auto all = make<Node>();
    float y = 400;
    for (const float passed : {0.1f, 0.3f, 0.95f}) {
        const auto unit = std::make_shared<Sample>("obj_dungeon_unit");
        fillBattle(*unit, battles[3], false);
        const Ref<Node> row = unit->root();
        row->setPosition(9, y);
        row->run(wait(1 - passed) + call([unit] { unit->play("open"); }));
        all->add(row);
        y -= 78;
    }
    return all;
}

// ---- Where things come from.

Ref<Node> drops(int mode)
{
    Sample window("gui_main_drop");
    putItem(window, "m_pNodeIcon", "m_pName", 103);
    window["m_pTTFNoDrop"].setVisible(mode == 0);
    window["m_pNodeMain"].setVisible(mode < 2), window["m_pNodeBattleMain"].setVisible(mode == 2);
    const Ref<Node> root = window.root();
    const std::vector<std::pair<const char*, bool>> places{{"[简单]黄巾之乱-阳城追击", true},
                                                           {"[简单]群雄逐鹿-夜袭濮阳", true},
                                                           {"[困难]讨伐董卓-汜水关前", false},
                                                           {"奇遇商店-购买", true},
                                                           {"奇遇-探索", true}};
    if (mode == 1)
        window.list("m_pContent").show(places, [](auto& place, int) {
            Sample row("obj_drop_unit");
            row.text("m_pBattleName", place.first);
            row["m_pBattleName"].setColor(place.second ? Color{251, 238, 203} : Color{183, 162, 122});
            row["m_pIsOpen"].setVisible(!place.second), row["m_pNodeEnough"].setVisible(place.second);
            return row.root();
        });
    if (mode == 2) {
        window.text("m_pBattleName", "[简单]黄巾之乱-阳城追击"), window.text("m_pTiLi", "1"),
            window.text("m_pLastTimes", "8/10");
        window.stars(2, 3);
        putItem(window, "m_pItemIcon1", "m_pIconName1", 103),
            putItem(window, "m_pItemIcon2", "m_pIconName2", 601);
        window.at<Button>("m_pNodeSweep").setEnabled(false);
    }
    return window.root();
}

const Exhibits campaign{
    {"campaign chapters", [] { return chapters("m_pNormalBt", "obj_dungeon_coordinate_x", march); }},
    {"campaign chapters first",
     [] {
         return chapters("m_pNormalBt", "obj_dungeon_coordinate_x",
                         {{"第一章", "黄巾之乱", "1~5", 91, Chapter::Open}});
     }},
    {"campaign chapters hard", [] { return chapters("m_pAdvanceBt", "obj_dungeon_coordinate_x2", march); }},
    {"campaign chapters fierce", [] { return chapters("m_pHardBt", "obj_dungeon_coordinate_x3", march); }},
    {"campaign dungeons",
     [] { return dungeons("黄巾之乱", "field_turbans.png", "obj_dungeon_unit", "obj_dungeon_reward3"); }},
    {"campaign dungeons hard",
     [] { return dungeons("虎牢关", "field_hulao.png", "obj_dungeon_unit2", "obj_dungeon_reward"); }},
    {"campaign dungeons fierce",
     [] { return dungeons("赤壁鏖兵", "field_redcliffs.png", "obj_dungeon_unit3", "obj_dungeon_reward4"); }},
    {"campaign unlock", [] { return unlocking(); }},
    {"campaign drops", [] { return drops(1); }},
    {"campaign drops battle", [] { return drops(2); }},
    {"campaign drops none", [] { return drops(0); }},
};

}
