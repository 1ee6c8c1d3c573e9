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

// The campaign's and the adventure's layouts, filled as in play, until their windows exist.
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

// ---- The adventure.

Ref<Node> found(const char* name, const char* icon, int stars, const char* time, bool collects,
                const char* house = nullptr)
{
    Sample point("obj_dungeon_coordinate");
    point.text("coordinateName", name);
    point.picture("coordinateNumber", icon);
    if (house) point.picture("m_pSpriteBox", house);
    point.stars(stars, 5, "m_pStar");
    point.text(collects ? "closeTime1" : "closeTime", time);
    point.percent(collects ? "timebar1" : "timebar", 60);
    point[collects ? "m_pNodeEndTime" : "m_pNodeCloseTime"].setVisible(*time);
    return point.root();
}

Ref<Node> adventure(bool early)
{
    Sample window("gui_main_chapter_1");
    window.text("m_pSearchCount", early ? "探索次数：0/20" : "探索次数：18/20"),
        window.text("m_pSearchRecover", "次数回复:04:25");
    window.text("m_pSearchVipLimit", "VIP3可以使用");
    window.text("cost7", "3200"), window.text("cost8", "2600"), window.text("m_pFreshCount", "3");
    window["m_pVipLimit"].setVisible(!early);
    window["m_pNodeFind"].setContent(Sample(early ? "obj_chapter1_buy" : "obj_chapter1_find").root());
    const auto put = [&](const std::string& place, const Ref<Node>& point) {
        window[place].setContent(point);
    };
    if (early) {
        put("chapter1", Sample("obj_dungeon_coordinate_1").root());
        for (const char* place : {"chapter2", "chapter3", "chapter4"})
            put(place, Sample("obj_dungeon_coordinate_2").root());
        return inGame(window.root());
    }
    put("AdventureShop1", found("珍品铺", "blank.png", 0, "1:12:40", false, "house_goods.png"));
    window["m_pShopBack1"].setVisible(false);
    put("chapter1", found("城中征税", "place_levy.png", 3, "0:24:06", true));
    const auto hunt = found("古墓寻宝", "place_hunt.png", 4, "", false);
    hunt->add(Sample("obj_chapter_state_2").root());
    put("chapter2", hunt);
    put("chapter3", found("烽火孤台", "place_beacon.png", 2, "3:05:12", false));
    put("chapter4", Sample("obj_dungeon_coordinate_1").root());
    return inGame(window.root());
}

Ref<Node> encounter()
{
    Sample window("gui_main_adventure_3");
    window.text("m_pChapterName", "纳贤堂");
    window.text("m_pDescribe", "市井深处，有人正悄悄引荐四方豪杰。堂主只在此停留片刻，主公莫要错过。");
    window.stars(4, 5);
    window.play("find");
    return window.root();
}

Ref<Node> gains(const char* file, bool all)
{
    Sample window(file);
    window.text("m_pRoleExp", all ? "1260" : "60"), window.text("m_pCoin", all ? "8.4万" : "4200");
    const auto cell = [](uint16_t id, const char* name) {
        Sample cell("obj_handbook_icon");
        const auto* item = ItemManager::getInstance()->getItemTempleteByID(id);
        cell.picture("ItemIcon", item->icon), cell["invalid"].setVisible(false);
        cell.picture("IconFrame", fmt::format("frame_icon_alt_{}.png", int(item->star)));
        cell.text("name", name, item->star);
        return cell.root();
    };
    if (all) {
        window.list("m_pContainer")
            .show(std::vector<uint16_t>{101, 202, 701, 601, 103, 301, 612, 801, 21108, 21111, 502, 403},
                  [cell](uint16_t id, int) { return cell(id, "×2"); });
    } else {
        window["m_pItemNode"].setContent(cell(103, "铁脊矛"));
        window.text("m_pCrit", "3倍暴击"), window.show({"m_pGetWords"}),
            window["m_pNodeFull"].setVisible(false);
    }
    window.play("open");
    const auto below = adventure(false);
    const Size stage = director::designSize();
    const auto middle = make<Node>();
    const auto air = make<Layer>(); // touches go to the pop-up
    air->touch.blocks = true;
    below->add(air);
    middle->setPosition(stage.width / 2, stage.height / 2);
    middle->add(window.root());
    below->add(middle);
    return below;
}

Ref<Node> finishNow(const char* file, uint16_t token, const char* name)
{
    Sample window(file);
    window.text("m_pTimeTick", "0:24:06");
    if (token == 21108) window.text("m_pCoin", "银两：12000");
    const uint16_t icons[] = {token, 21102, 21101};
    const std::string costs[] = {std::string("使用") + name + "：2", "使用声望：300", "使用元宝：20"};
    const char* owned[] = {"拥有：3", "拥有：2600", "拥有：1350"};
    for (int i = 1; i <= 3; ++i) {
        const std::string n = std::to_string(i);
        putItem(window, "m_pItemType" + n, "", icons[i - 1]);
        window.text("m_pCostType" + n, costs[i - 1]), window.text("m_pOwnType" + n, owned[i - 1]);
    }
    return inGame(window.root());
}

Ref<Node> shop()
{
    Sample window("gui_shop_buyjingpin");
    window.select("m_pJinPin");
    window.at<Button>("m_pJuePin").setEnabled(false);
    window.text("m_pRefreshTime", "1:02:05"), window.text("m_pOverTime", "0:42:17"),
        window.text("m_pFreshCount", "3");
    window.text("cost7", "3200"), window.text("cost8", "2600");
    const uint16_t wares[] = {103, 210, 701, 612, 403, 502};
    const char* prices[] = {"120", "380", "2.5万", "600", "800", "1200"};
    const char* coins[] = {"coin_gold.png",       "coin_gold.png",  "coin_silver.png",
                           "coin_reputation.png", "coin_merit.png", "coin_reputation.png"};
    for (int i = 1; i <= 6; ++i) {
        const std::string n = std::to_string(i);
        putItem(window, "gerNode" + n, "gerName" + n, wares[i - 1]);
        const auto* item = ItemManager::getInstance()->getItemTempleteByID(wares[i - 1]);
        dynamic_cast<ScaleNine&>(window["m_pItemColor" + n])
            .setPicture(fmt::format("pic_bkg_023_0{}.png", int(item->star)));
        window.text("cost" + n, prices[i - 1]), window.picture("moneyicon" + n, coins[i - 1]);
        if (i == 6) window["cost6"].setColor(lackingColor);
    }
    return inGame(window.root());
}

Ref<Node> cards()
{
    Sample window("gui_shop_buygeneral");
    window.text("m_pRefreshTime", "01:02:05"), window.text("m_pFreshCount", "3");
    const uint16_t wares[] = {6, 34, 51, 66, 87, 12, 40, 71};
    for (int i = 1; i <= 8; ++i) {
        const std::string n = std::to_string(i);
        window["gerNode" + n].setContent(make<ZR_NodeGerCard>(GerLook(wares[i - 1])));
        window.text("cost" + n, i % 3 ? "880" : "3600"),
            window.picture("moneyicon" + n, i % 3 ? "coin_gold.png" : "coin_reputation.png");
    }
    return inGame(window.root());
}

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
    {"campaign adventure", [] { return adventure(false); }},
    {"campaign encounter", encounter},
    {"campaign explored", [] { return gains("gui_main_adventure_4", false); }},
    {"campaign explored all", [] { return gains("gui_main_adventure_5", true); }},
    {"campaign levy", [] { return finishNow("gui_useitem_fastcollect", 21108, "征收令"); }},
    {"campaign hunt", [] { return finishNow("gui_useitem_fastcollect2", 21109, "寻宝令"); }},
    {"campaign shop", shop},
    {"campaign cards", cards},
    {"campaign drops", [] { return drops(1); }},
    {"campaign drops battle", [] { return drops(2); }},
    {"campaign drops none", [] { return drops(0); }},
    {"campaign adventure empty", [] { return adventure(true); }},
};

}
