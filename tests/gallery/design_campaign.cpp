/*
 * Builds screens of exploring, pop-ups and shops from layout files and made-up values, and names
 * them in the table at the end. A builder opens a Sample on a layout, fills nodes by name and
 * returns the root, usually put into the game frame by inGame. gains() reuses adventure(false) as
 * the screen below its pop-up. Names, icons and stars of items come from ItemManager, so the item
 * templates have to be loaded before a builder runs.
 */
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

// The adventure's layouts, filled as in play, until its windows exist.
namespace {

// An empty name fills just the icon: finishNow() passes one because its own labels carry the text.
// The icon is set even when no template has this id; the label then keeps what the layout gives
// it.
void putItem(Sample& sample, const std::string& place, const std::string& name, uint16_t id)
{
    sample[place].setContent(make<ZR_NodeItem>(id));
    const auto* item = ItemManager::getInstance()->getItemTempleteByID(id);
    if (!name.empty() && item) sample.text(name, item->name, item->star);
}

// The flag collects picks one of two sets of nodes in the same layout: closeTime1, timebar1 and
// m_pNodeEndTime, or closeTime, timebar and m_pNodeCloseTime. Text, bar and visibility must be
// switched together, or the time lands in a set that isn't shown.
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
    // Tests the first character: "0:24:06" shows the timer, while "" starts with the closing zero
    // and hides it, as for the hunt.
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
    // The temporary Sample may go at once, since setContent gets the root it hands out.
    window["m_pNodeFind"].setContent(Sample(early ? "obj_chapter1_buy" : "obj_chapter1_find").root());
    const auto put = [&](const std::string& place, const Ref<Node>& point) {
        window[place].setContent(point);
    };
    // The early state leaves here, so the shop and the found places below belong to the later
    // state alone.
    if (early) {
        put("chapter1", Sample("obj_dungeon_coordinate_1").root());
        for (const char* place : {"chapter2", "chapter3", "chapter4"})
            put(place, Sample("obj_dungeon_coordinate_2").root());
        return inGame(window.root());
    }
    put("AdventureShop1", found("珍品铺", "blank.png", 0, "1:12:40", false, "house_goods.png"));
    window["m_pShopBack1"].setVisible(false);
    put("chapter1", found("城中征税", "place_levy.png", 3, "0:24:06", true));
    // Held in a variable because it gets the state node as a further child before it is placed.
    const auto hunt = found("古墓寻宝", "place_hunt.png", 4, "", false);
    hunt->add(Sample("obj_chapter_state_2").root());
    put("chapter2", hunt);
    put("chapter3", found("烽火孤台", "place_beacon.png", 2, "3:05:12", false));
    put("chapter4", Sample("obj_dungeon_coordinate_1").root());
    return inGame(window.root());
}

// Returned without inGame, so the window stands alone and plays "find".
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
    // The caller gives the label, so the list can show "×2" where the single reward shows a name.
    // The star picks the frame: 3 stars give frame_icon_alt_3.png. The template is read directly,
    // so the ids passed in must exist.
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
    // The order of adding matters: the blocking layer must lie over the map but under the pop-up,
    // or it would take the pop-up's touches too.
    const auto below = adventure(false);
    const Size stage = director::designSize();
    const auto middle = make<Node>();
    const auto air = make<Layer>(); // touches go to the pop-up
    air->touch.blocks = true;
    below->add(air);
    // The pop-up hangs on a node in the middle of the stage, so its layout is placed from the
    // centre and not from a corner.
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
    // The three arrays run side by side, one entry for each way to pay. Nodes are numbered from 1,
    // hence i - 1. Starting costs[0] with a std::string is needed, as two plain literals and
    // pointers can't be joined with +.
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
        // The cast is to a reference, so a layout whose node is no ScaleNine throws std::bad_cast
        // here instead of going on with a null.
        dynamic_cast<ScaleNine&>(window["m_pItemColor" + n])
            .setPicture(fmt::format("pic_bkg_023_0{}.png", int(item->star)));
        window.text("cost" + n, prices[i - 1]), window.picture("moneyicon" + n, coins[i - 1]);
        // The last ware shows how a price looks when the player can't pay it.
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
        // Cards 3 and 6 cost 3600 in reputation, the other six 880 in gold; both tests must stay
        // alike to keep price and coin together.
        window.text("cost" + n, i % 3 ? "880" : "3600"),
            window.picture("moneyicon" + n, i % 3 ? "coin_gold.png" : "coin_reputation.png");
    }
    return inGame(window.root());
}

// Entries hold functions, not finished nodes, so a screen is built when its entry is called. A
// lambda is used where the builder needs arguments.
const Exhibits campaign{
    {"campaign adventure", [] { return adventure(false); }},
    {"campaign encounter", encounter},
    {"campaign explored", [] { return gains("gui_main_adventure_4", false); }},
    {"campaign explored all", [] { return gains("gui_main_adventure_5", true); }},
    {"campaign levy", [] { return finishNow("gui_useitem_fastcollect", 21108, "征收令"); }},
    {"campaign hunt", [] { return finishNow("gui_useitem_fastcollect2", 21109, "寻宝令"); }},
    {"campaign shop", shop},
    {"campaign cards", cards},
    {"campaign adventure empty", [] { return adventure(true); }},
};

}
