/*
 * Builds the item screens of the gallery from fixed sample data. Each screen builder loads a
 * layout by name into a Sample, fills its named nodes and passes the root to inGame. Bag,
 * equipment and treasure entries share one row builder, while pieces and opened rewards have their
 * own. Names, stars, icons and descriptions come from ItemManager's templates, so those must be
 * available before a builder runs. The table at the end pairs exhibit names with builders.
 */
#include "Gallery.h"
#include "Sample.h"

#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "core/text/ZR_GameInfo.h"
#include "items/data/ItemManager.h"
#include "items/widgets/ZR_ItemCard.h"
#include "items/widgets/ZR_NodeItem.h"

namespace {

// Filled by position, so the field order matters: {803, 0, 0, 12} means id 803, level 0, rank 0
// and a stack of 12. The id has no default of its own, but Thing{} still zeroes it, and
// bagOfEquipment uses that zero as a marker.
struct Thing {
    uint16_t id;
    int level = 0, rank = 0, number = 0;
    // Pairs of attribute type and ready-made text. The type selects an icon in row, and the text
    // is displayed unchanged.
    std::vector<std::pair<int, const char*>> values = {};
    // An empty string hides the matching label in row. Neither may be null, because row reads the
    // first character.
    const char *exp = "", *wearer = "";
};

// The lookup result is dereferenced at once, so the id must have a template. An entry with id 0
// has to be handled before it gets here.
const ItemTemplete& kindOf(const Thing& thing)
{
    return *ItemManager::getInstance()->getItemTempleteByID(thing.id);
}

Ref<Node> icon(const Thing& thing)
{
    ItemData item;
    // ItemData has narrower fields than Thing: a level or rank above 255, or a number above 65535,
    // would wrap in these casts.
    item.itemID = thing.id, item.itemLevel = static_cast<uint8_t>(thing.level);
    item.itemRank = static_cast<uint8_t>(thing.rank), item.itemNumber = static_cast<uint16_t>(thing.number);
    return make<ZR_NodeItem>(item);
}

const char* const controls[] = {"normal1", "normal2", "open", "change", "choose", "sale"};

// `use` names the one control that stays visible. A string matching none of the controls, such as
// "", hides all six.
Ref<Node> row(const Thing& thing, const std::string& use, bool chosen = false)
{
    Sample row("obj_item_unit");
    const ItemTemplete& kind = kindOf(thing);
    const Color color = gradeColor(kind.star);
    row["sheen"].setColor(color);
    row.put("PositionSign", icon(thing));
    // Rank 0 shows the bare name; rank 9 appends " +9".
    row.text("name", thing.rank ? fill("%s +%d", kind.name, thing.rank) : kind.name, color);
    row.stars(kind.star);
    row.text("Exp", thing.exp), row["Exp"].setVisible(*thing.exp != 0);
    row.text("beEquip", thing.wearer), row["beEquip"].setVisible(*thing.wearer != 0);
    // Widget names count from 1 and the vector from 0. With two values, slots 1 and 2 are filled
    // and 3 and 4 hidden; a fifth value would not be displayed.
    for (size_t i = 1; i <= 4; ++i) {
        const std::string name = "EffetType" + std::to_string(i);
        const bool known = i <= thing.values.size();
        row[name].setVisible(known), row[name + "Des"].setVisible(known);
        // Has to come before the access below, which would otherwise read past the end of the
        // vector.
        if (!known) continue;
        const auto& [type, value] = thing.values[i - 1];
        row.picture(name,
                    ZR_GameInfo::GetConfigValue("itematrribute.xml", static_cast<uint16_t>(type), "Icon"));
        row.text(name + "Des", value);
    }
    // The description takes the place of attributes, so it appears just for things without values.
    row.text("Description", thing.values.empty() ? kind.desc : ""),
        row["Description"].setVisible(thing.values.empty());
    for (const char* control : controls) row[control].setVisible(use == control);
    // Exactly one of the two nodes is hidden here. Rank 9 hides m_pEnhanceNode, while rank 8 and
    // below hides m_pForgeNode.
    row[thing.rank > 8 ? "m_pEnhanceNode" : "m_pForgeNode"].setVisible(false);
    row["isChecked"].setVisible(chosen);
    return row.root();
}

// Shared by the equipment bag, the equipment list and the pickers. The order counts: picker skips
// the first two entries, which are the ones with a wearer. The length counts too, since
// equipmentList prints a fixed "7".
const std::vector<Thing> equipment{{121, 60, 9, 0, {{1, "4823"}, {7, "80"}}, "", "关羽装备"},
                                   {312, 54, 3, 0, {{1, "1920"}, {2, "12800"}, {9, "60"}}, "", "赵云装备"},
                                   {115, 42, 1, 0, {{1, "3104"}, {7, "60"}}},
                                   {208, 30, 0, 0, {{2, "9600"}, {6, "50"}}},
                                   {108, 12, 0, 0, {{1, "492"}}},
                                   {405, 1, 0, 0, {{2, "216"}}},
                                   {103, 1, 0, 0, {{1, "35"}}}};

Ref<Node> bag()
{
    Sample bag("gui_main_itemlistall");
    bag.select("btOther");
    bag.show({"m_pNodeBag", "m_pNodePieceItem"});
    bag.text("m_pGerBagNumber", "17"), bag.text("m_pItemPieceNumber", "2");
    bag.list("scroll_bag")
        .show(std::vector<Thing>{{803, 0, 0, 12},
                                 {802, 0, 0, 5},
                                 {704, 0, 0, 3},
                                 {603, 0, 0, 28},
                                 {607, 0, 0, 140},
                                 {613, 0, 0, 2}},
              [](const Thing& thing, int) {
                  // Types 24 and 35 get the "open" control; other items get no control at all.
                  return row(thing, kindOf(thing).type == 24 || kindOf(thing).type == 35 ? "open" : "");
              });
    return inGame({}, bag.root());
}

Ref<Node> bagOfEquipment()
{
    Sample bag("gui_main_itemlistall");
    bag.select("btEquip");
    bag.show({"scroll_bag"}, false), bag.show({"scroll_equip"});
    std::vector<Thing> all = equipment;
    // Puts an id 0 entry in front of a copy of the shared list. The callback below turns it into
    // an obj_sale_unit row and so never asks for its template.
    all.insert(all.begin(), Thing{});
    bag.list("scroll_equip").show(all, [](const Thing& thing, int) {
        return thing.id ? row(thing, "normal1") : Sample("obj_sale_unit").root();
    });
    return inGame({}, bag.root());
}

// Colours and stars are taken one step above the piece's own star, so a piece of star 4 is drawn
// like grade 5. `composable` shows one of two nodes and hides the other.
Ref<Node> patch(const Thing& thing, int needed, const char* hint, bool composable)
{
    Sample row("obj_item_patch");
    const ItemTemplete& kind = kindOf(thing);
    row["sheen"].setColor(gradeColor(kind.star + 1));
    // Passes the id alone, leaving the stack number at 0; the held amount goes into m_pNum
    // instead.
    row["node_icon"].add(icon({thing.id}));
    row.text("m_pItemName", kind.name, gradeColor(kind.star + 1)), row.stars(kind.star + 1);
    row.text("m_pNum", fill("%d/%d", thing.number, needed)), row.text("m_pNeedPiece", hint);
    row["m_pNodeEnough"].setVisible(composable), row["m_pNodeDrop"].setVisible(!composable);
    return row.root();
}

Ref<Node> bagOfPieces()
{
    Sample bag("gui_main_itemlistall");
    bag.select("btPiece");
    bag.show({"scroll_bag"}, false), bag.show({"scroll_piece", "m_pNodePiece"});
    bag.text("m_pComonPieceNum1", "24"), bag.text("m_pComonPieceNum2", "8"),
        bag.text("m_pComonPieceNum3", "3");
    bag.list("scroll_piece")
        .show(std::vector<Thing>{{22121, 0, 0, 60},
                                 {22118, 0, 0, 57},
                                 {22410, 0, 0, 22},
                                 {22109, 0, 0, 14},
                                 {22105, 0, 0, 9},
                                 {22404, 0, 0, 4}},
              [](const Thing& thing, int index) {
                  // Hints and the composable flag follow the position in the list, not the
                  // numbers. Index 0 holds 60/60 and needs no hint, index 1 holds 57/60 and its
                  // hint names the 3 lacking, and later ones cannot be composed. Reordering the
                  // list means changing these conditions.
                  return patch(thing, 60,
                               index == 1 ? "额外消耗3个五星器魂可以合成"
                               : index    ? "最多只能使用5个五星器魂"
                                          : "",
                               index < 2);
              });
    return inGame({}, bag.root());
}

Ref<Node> emptyBag()
{
    Sample bag("gui_main_itemlistall");
    bag.select("btOther");
    // The list is empty, so there is no entry for the callback to draw.
    bag.list("scroll_bag").show(std::vector<Thing>{}, [](const Thing& thing, int) { return row(thing, ""); });
    return inGame({}, bag.root());
}

Ref<Node> treasures()
{
    Sample window("gui_main_itemlist2");
    window.select("btTreasure");
    const std::vector<Thing> all{{517, 0, 2, 0, {{3, "140"}, {5, "140"}}, "经验：620/1000", "诸葛亮装备"},
                                 {523, 0, 0, 0, {{8, "80"}, {16, "55"}}, "经验：30/100"},
                                 {512, 0, 4, 0, {{9, "96"}}, "经验：12/800"},
                                 {505, 0, 0, 0, {{4, "36"}}, "经验：0/60"},
                                 {502, 0, 3, 0, {{6, "20"}}, "经验：--/--"}};
    window.list("SubItemPositionSign").show(all, [](const Thing& thing, int) {
        return row(thing, "normal2");
    });
    return inGame({}, window.root());
}

Ref<Node> noTreasures()
{
    Sample window("gui_main_itemlist2");
    window.select("btTreasure");
    window.show({"nodePiece"});
    return inGame({}, window.root());
}

Ref<Node> treasurePieces()
{
    Sample window("gui_main_itemlist2");
    window.select("btPiece");
    window.list("SubItemPositionSign").show(std::vector<int>{5, 3, 2}, [](int held, int) -> Ref<Node> {
        Sample row("obj_item_patch_treasure");
        // Maps the held count to a template id: 5 gives 25217, 3 gives 25211 and 2 gives 25208.
        // The cast is needed because braces reject narrowing from int.
        const ItemTemplete& kind = kindOf({static_cast<uint16_t>(25217 - (5 - held) * 3)});
        row.picture("node_icon", kind.icon);
        row["sheen"].setColor(gradeColor(kind.star));
        row.text("m_pItemName", kind.name, gradeColor(kind.star)), row.text("m_pNum", fill("%d/5", held));
        // Five pieces complete a treasure. Holding 3 prints that 2 more are needed, and the same
        // test switches between the two captions below.
        row.text("m_pNeedPiece", held == 5 ? "可以合成宝物" : fill("还需要%d个碎片才能合成宝物。", 5 - held));
        row["m_pTTFCompose"].setVisible(held == 5), row["m_pTTFDB"].setVisible(held < 5);
        return row.root();
    });
    return inGame({}, window.root());
}

Ref<Node> equipmentList()
{
    Sample window("gui_main_itemlist1");
    window.select("btEquip");
    window.text("ItemCount", "7");
    window.list("scrollsize").show(equipment, [](const Thing& thing, int) { return row(thing, "normal1"); });
    return inGame({}, window.root());
}

// An empty `count` skips the counter text; a null one is not allowed, as its first character is
// read.
Ref<Node> picker(const char* file, const char* list, const char* count, const char* use)
{
    Sample window(file);
    if (*count) window.text(count, "3");
    if (std::string(file) == "gui_main_generalsale") window.select("m_pMenuItem");
    // Five entries remain after the first two are skipped, and index > 1 ticks the last three,
    // matching the "3" in the counter. The lambda holds its own std::string copy of `use`, so it
    // does not depend on the caller's pointer.
    window.list(list).show(
        std::vector(equipment.begin() + 2, equipment.end()),
        [use = std::string(use)](const Thing& thing, int index) { return row(thing, use, index > 1); });
    return inGame({}, window.root());
}

// An empty `timeline` leaves the window without a played animation.
Ref<Node> decompose(const char* timeline)
{
    Sample window("gui_enhance_decompose");
    window.text("m_pTTFZG", "3200"), window.text("m_pTTFSW", "9万");
    // One id for each of the four slots, which are numbered from 1; the loop bound must follow if
    // this array changes.
    const uint16_t things[] = {103, 202, 104, 401};
    for (int i = 1; i <= 4; ++i) {
        window.put("m_pGer" + std::to_string(i), icon({things[i - 1], 1}));
        window["m_pNodeReduce" + std::to_string(i)].setVisible(true);
        window["m_pGerFrame" + std::to_string(i)].setVisible(false);
    }
    if (*timeline) window.play(timeline);
    return inGame({}, window.root());
}

Ref<Node> openSeveral()
{
    Sample window("gui_item_choose");
    // The stack of 12 is repeated by hand in the two amount texts below.
    window.put("m_ItemNode", icon({803, 0, 0, 12}));
    window.text("m_pNameNode", "黄金宝箱", gradeColor(5)), window.text("m_pShowAmount1", "12"),
        window.text("m_pShowAmount2", "开启12个");
    return inGame({}, window.root());
}

Ref<Node> opened()
{
    Sample window("gui_reward_open_more");
    window.list("m_pContain")
        .show(std::vector<uint16_t>{121, 603, 605, 114, 208, 604, 602, 703, 108, 601, 312, 607, 21100, 405},
              [](uint16_t id, int index) -> Ref<Node> {
                  Sample cell("obj_handbook_icon");
                  const ItemTemplete& kind = kindOf({id});
                  cell.picture("ItemIcon", kind.icon);
                  cell.picture("IconFrame", "frame_icon_alt_" + std::to_string(kind.star) + ".png");
                  cell["invalid"].setVisible(false);
                  // Amounts cycle from x1 to x5 by position, so index 5 starts again at x1 and the
                  // last, index 13, shows x4.
                  cell.text("name", "x" + std::to_string(index % 5 + 1), gradeColor(kind.star));
                  return cell.root();
              });
    return inGame({}, window.root());
}

// Builders without parameters are listed directly; the others are wrapped in lambdas that fix
// their arguments.
const Exhibits items{
    {"items bag", bag},
    {"items bag equipment", bagOfEquipment},
    {"items bag pieces", bagOfPieces},
    {"items bag empty", emptyBag},
    {"items decompose", [] { return decompose(""); }},
    {"items decompose picker",
     [] { return picker("gui_main_generalsale", "scrollsize", "m_pText_ger", "sale"); }},
    {"items equipment", equipmentList},
    {"items treasures", treasures},
    {"items treasures none", noTreasures},
    {"items treasures pieces", treasurePieces},
    {"items sale", [] { return picker("gui_main_itemsale", "scrollsize", "SelectCount", "sale"); }},
    {"items open several", openSeveral},
    {"items opened", opened},
};

}
