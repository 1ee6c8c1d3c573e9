#include "Gallery.h"
#include "Sample.h"

#include "ui/RichBox.h"

#include <fmt/format.h>

// The layouts of arenas and contests with something in them, until their windows are there.
namespace {

struct Lord {
    const char *name, *face, *power;
    int level;
};
const std::vector<Lord> lords{
    {"常山赵子龙", "lord_man_10.png", "9820万", 98}, {"貂蝉拜月", "lord_woman_9.png", "7214万", 95},
    {"卧龙先生", "lord_man_9.png", "6880万", 95},    {"江东小霸王", "lord_man_8.png", "5127万", 91},
    {"孙尚香", "lord_woman_8.png", "4430万", 90},    {"西凉锦马超", "lord_man_7.png", "3308万", 88},
    {"曹孟德", "lord_man_7.png", "2795万", 86},      {"刘玄德", "lord_man_6.png", "1930万", 80}};

Ref<Node> rival(int rank, const Lord& lord, int relation = 0, int deed = 0)
{
    Sample row(rank <= 3    ? fmt::format("obj_role_unit_top{}", rank)
               : rank <= 10 ? "obj_role_unit_top4"
                            : "obj_role_unit");
    row.text("roleRank", std::to_string(rank)), row.text("roleName", lord.name);
    row.text("roleLevel", fmt::format("Lv.{}", lord.level)), row.text("fightPower", lord.power);
    row.picture("roleIcon", lord.face);
    row["nodeFriend"].setVisible(relation == 1), row["nodeEnemy"].setVisible(relation == 2);
    row["nodeBattle"].setVisible(deed == 0), row["nodeCheck"].setVisible(deed == 1);
    row["nodeSelf"].setVisible(deed == 2);
    return row.root();
}

Ref<Node> ladder(int first)
{
    Sample page("gui_main_pvprp_1");
    page.select("Scramble");
    page.text("rest_count", "剩余次数:12/15"), page.text("rest_recovery", "下次恢复：02:05");
    page["m_pNodeMailNum"].setVisible(true), page.text("MailNum", "6");
    const auto all = inGame(page.root());
    page.list("m_pContainer").show(lords, [first](auto& lord, int i) {
        const int rank = first + i;
        return rival(rank, lord,
                     i == 1   ? 1
                     : i == 3 ? 2
                              : 0,
                     i == 7 || (i == 2 && first > 10) ? 2
                     : i < 2 && first < 11            ? 1
                                                      : 0);
    });
    return all;
}

struct Treasure {
    int item;
    const char *name, *good;
    int has, needs;
};

Ref<Node> treasures(int star, const std::vector<Treasure>& treasures)
{
    Sample page("gui_main_pvprp_2");
    page.select(fmt::format("TreasureRob{}", star));
    page.text("treasurerobovertimes", "剩余挑战次数:8/10"), page.text("m_pRecovery", "下一点恢复:12:40");
    const auto all = inGame(page.root());
    page.list("m_pContainer").show(treasures, [star](auto& treasure, int) {
        Sample row("obj_treasure_unit");
        row.picture("TreasureFrame", fmt::format("item_{}.png", treasure.item));
        row.picture("m_pIconFrame", fmt::format("frame_icon_{}.png", star));
        row.text("TreasureName", treasure.name), row.text("TreasureAtt", treasure.good);
        constexpr Color colors[] = {{143, 224, 160}, {125, 180, 238}, {197, 138, 232}};
        row["TreasureName"].setColor(colors[star - 2]);
        row.text("ComplateProgress", fmt::format("{}/{}", treasure.has, treasure.needs));
        const bool enough = treasure.has >= treasure.needs;
        row["ready"].setVisible(enough);
        row.text("StatusText", enough || star > 3 ? "合成" : "夺宝");
        row.at<Button>("btRobTreasure").setEnabled(enough || star < 4);
        return row.root();
    });
    return all;
}

Ref<Node> head(const char* file, const Lord& lord, bool named = true)
{
    Sample head(file);
    head.picture("roleIcon", lord.face);
    head.text("roleName", named ? lord.name : " ");
    if (file == std::string_view("obj_role_unit5")) head.text("roleserver", named ? "[桃园结义]" : " ");
    return head.root();
}

void fillBracket(Sample& page, const char* file, int stage)
{
    for (size_t i = 0; i < 8; ++i) page["m_pNode" + std::to_string(i + 1)].setContent(head(file, lords[i]));
    if (stage > 1) page.hide({"m_pLine1", "m_pLine4", "m_pLine5", "m_pLine8"});
    if (stage > 2) page.hide({"m_pLine2_1", "m_pLine2_4"});
    if (stage > 3) page.hide({"m_pLine3_1"});
    if (stage > 3)
        page["m_pNodeEmperor"].setContent(head(file, lords[0], false)),
            page.text("m_pEmperorName", lords[0].name);
}

Ref<Node> emperor(int stage)
{
    Sample page("gui_main_kingup");
    fillBracket(page, "obj_role_unit4", stage);
    page.text("m_pRound", stage == 1 ? "四强赛  第1局" : stage == 3 ? "决赛  第2局" : "下一届开始时间");
    page.text("m_pTimeCount", stage == 4 ? "3天后开启" : "00:42:17");
    if (stage == 1)
        page.hide({"m_pReplay1_1Bt", "m_pReplay1_2Bt", "m_pReplay1_3Bt", "m_pReplay1_4Bt", "m_pReplay2_1Bt",
                   "m_pReplay2_2Bt", "m_pReplay3_1Bt", "m_pBet2_1Bt", "m_pBet2_2Bt", "m_pBet3_1Bt"});
    if (stage == 4)
        page.hide({"m_pBet1_1Bt", "m_pBet1_2Bt", "m_pBet1_3Bt", "m_pBet1_4Bt", "m_pBet2_1Bt", "m_pBet2_2Bt",
                   "m_pBet3_1Bt"});
    if (stage > 1) page.text("m_pBetRole", "常山赵子龙"), page.text("m_pBetCoin", "5万");
    return inGame(page.root());
}

Ref<Node> fight(const char* one, const char* other, bool isNew = false)
{
    auto row = Sample("obj_king_rp_unit", {{"m_pFighter", fmt::format("{} 对阵 {}", one, other).c_str()},
                                           {"m_pWiner", fmt::format("胜利方: {}", one).c_str()}});
    row["m_pWiner"].setVisible(!isNew), row["m_pLabelWait"].setVisible(isNew);
    return row.root();
}

// Stages and fights, as the three contests tell them.
void report(List& list, bool live = false)
{
    list.showRows(9, [live](int i) -> Ref<Node> {
        if (i == 0) return Sample("obj_king_rp_unit2", {{"m_pFighter", "决赛"}}).root();
        if (i == 2) return Sample("obj_king_rp_unit2", {{"m_pFighter", "半决赛"}}).root();
        if (i == 5) return Sample("obj_king_rp_unit2", {{"m_pFighter", "8进4"}}).root();
        return fight(lords[size_t(i) % 8].name, lords[size_t(i + 3) % 8].name, live && i == 1);
    });
}

Ref<Node> emperorLive()
{
    Sample page("gui_main_kingup");
    fillBracket(page, "obj_role_unit4", 1);
    page.text("m_pRound", "四强赛  第1局"), page.text("m_pTimeCount", "比赛中");
    page.show({"m_pNodeLive", "m_pNodeClose"});
    const auto all = inGame(page.root());
    report(page.list("m_pNodeGoing"), true);
    return all;
}

Ref<Node> rules(const char* file)
{
    Sample page(file);
    const auto all = inGame(page.root());
    page["m_pNodeDetail"].setContent(make<RichBox>(
        page["m_pNodeDetail"].size(), "<prop FFF4C34D-14>一、报名<prop "
                                      "FFEFE3C8-12>\n每日午时开始报名，贵宾等级达到要求的主公皆可参加。\n\n<"
                                      "prop FFF4C34D-14>二、比赛<prop FFEFE3C8-12>"
                                      "\n比赛共三轮，每轮两两对决，胜者晋级，直至决出冠军。"));
    return all;
}

Ref<Node> king(int state)
{
    auto page = Sample("gui_main_king", {{"m_pChapterTile", "第13届 皇权争霸战"},
                                         {"m_pRand", "第2轮"},
                                         {"m_pTimeStr", state == 3 ? " " : "5:42:17"},
                                         {"m_pLastRank", "第12届"},
                                         {"m_pLastRankName", "常山赵子龙"},
                                         {"m_pNowRank", "16强"},
                                         {"m_pScore", "128"},
                                         {"m_pRank", "37"},
                                         {"m_pAddBuff", "+30%战斗力"}});
    page["m_pNodeJoin"].setVisible(state == 1), page["m_pNodeJoined"].setVisible(state == 2);
    page["m_pNodeNeedVip"].setVisible(state == 0);
    if (state == 3)
        page.text("m_pFightDiscribe", "战斗进行中"), page.hide({"m_pTimeStr", "m_pNodeLast"}),
            page.show({"m_pGoing"});
    const auto all = inGame(page.root());
    if (state == 3) report(page.list("m_pNodeGoing"), true);
    return all;
}

Ref<Node> kingReport()
{
    auto page = Sample("gui_king_rp", {{"m_pChapterTitle", "第12届 战报"}});
    page.select("m_pStarItem0");
    const auto all = inGame(page.root());
    page.list("m_pNodeSize").showRows(5, [](int i) -> Ref<Node> {
        if (i == 0)
            return Sample("obj_king_rp_unit3", {{"m_pFighter", "经过一场大战，本轮的冠军得主是常山赵子龙"}})
                .root();
        if (i == 2) return Sample("obj_king_rp_unit2", {{"m_pFighter", "决赛"}}).root();
        return fight(lords[size_t(i)].name, lords[size_t(i) + 2].name);
    });
    return all;
}

Ref<Node> kingRank()
{
    auto page = Sample("gui_king_rank", {{"m_pChapterTitle", "第13届 排名"}});
    const auto all = inGame(page.root());
    page.list("m_pNodeSize").show(lords, [](auto& lord, int i) {
        auto row = Sample("obj_king_rank_unit", {{"m_pLevel", std::to_string(i + 1).c_str()},
                                                 {"m_pName", lord.name},
                                                 {"m_pItem0", "64"},
                                                 {"m_pItem3", "192"}});
        if (i < 4) row.text("m_pItem1", "128");
        return row.root();
    });
    return all;
}

Ref<Node> bet()
{
    auto box = Sample("gui_kingup", {{"m_pRoleOneName", "常山赵子龙"},
                                     {"m_pRoleTwoName", "貂蝉拜月"},
                                     {"m_pCoinOne", "1280万"},
                                     {"m_pCoinTwo", "965万"},
                                     {"m_pFiCoin1", "1万"},
                                     {"m_pFiCoin2", "5万"},
                                     {"m_pFiCoin3", "20万"}});
    box.select("m_pRoleOne"), box.select("m_pFiCoin2Bt");
    const auto all = emperor(1);
    all->add(box.root());
    return all;
}

Ref<Node> bets()
{
    Sample page("gui_guess_answer");
    const auto all = inGame(page.root());
    page.list("m_pNode").showRows(3, [](int i) {
        return Sample("obj_guess_unit",
                      {{"m_pBetInfo", i == 1 ? "卧龙先生  对阵  江东小霸王" : "常山赵子龙  对阵  貂蝉拜月"},
                       {"m_pBetRole", i == 1 ? "江东小霸王" : "常山赵子龙"},
                       {"m_pResult", i == 0   ? "还没结束"
                                     : i == 1 ? "错误"
                                              : "正确"},
                       {"m_pLabelResult", i == 0   ? " "
                                          : i == 1 ? "返还"
                                                   : "获得"},
                       {"m_pCoin", i == 0   ? " "
                                   : i == 1 ? "25000 银两"
                                            : "100000 银两"}})
            .root();
    });
    return all;
}

Ref<Node> buff()
{
    const auto all = king(2);
    all->add(
        Sample("gui_king_addbuff", {{"m_pDetail", "本轮激励：+30%战斗力(最大+100%)\n士气高涨，三军用命"}})
            .root());
    return all;
}

Ref<Node> ones(int status)
{
    auto page =
        Sample("gui_main_kingsever1", {{"m_pOnesTitle", "第5届 问鼎预选赛"},
                                       {"m_pTimeTick", status == 4 ? " " : "12:08:33"},
                                       {"m_pLabelDes", status == 4 ? "预选赛进行中" : "报名剩余时间"},
                                       {"m_pLabelSignLimit", status == 4 ? " " : "40级以上主公可报名参加"}});
    if (status == 4) page.hide({"m_pButton", "m_pTimeTick"}), page.show({"m_pNodeLive"});
    const auto all = inGame(page.root());
    if (status == 4) report(page.list("m_pNodeGoing"), true);
    return all;
}

Ref<Node> onesFinal()
{
    auto page = Sample("gui_main_kingsever", {{"m_pTitle", "第5届 问鼎"},
                                              {"m_pTimeCount", "01:20:00"},
                                              {"m_pRound", "距离决赛"},
                                              {"m_pBetRole", "卧龙先生[桃园结义]"},
                                              {"m_pBetCoin", "10万"}});
    page.select("m_pSkyButton");
    fillBracket(page, "obj_role_unit5", 3);
    page.hide({"m_pReplay3_1Bt"});
    return inGame(page.root());
}

void listNames(List& list)
{
    list.showRows(12, [](int i) {
        if (i == 0) return Sample("obj_king_rp_unit5", {{"m_pLabelDes", "进入天榜的主公"}}).root();
        return Sample("obj_king_rp_unit6",
                      {{"m_pLabelDes", "常山赵子龙[桃园结义]"}, {"m_pLabelDes2", "貂蝉[虎牢]"}})
            .root();
    });
}

Ref<Node> names()
{
    auto page = Sample("gui_kingsever_in", {{"m_pListName", "天榜名单"}});
    const auto all = inGame(page.root());
    listNames(page.list("m_pNode"));
    return all;
}

Ref<Node> onesChosen()
{
    auto page = Sample("gui_main_kingsever1", {{"m_pOnesTitle", "第5届 问鼎预选赛"},
                                               {"m_pTimeTick", "01:08:33"},
                                               {"m_pLabelDes", "正赛开始倒计时:"}});
    page.hide({"m_pNodeSign"}), page.show({"m_pNodeOver", "m_pNodeNow"});
    const auto all = inGame(page.root());
    listNames(page.list("m_pNodeOver"));
    return all;
}

Ref<Node> noReports()
{
    Sample page("gui_main_pvprp_2");
    page.select("RobMail"), page.hide({"m_pNodeTime"});
    page.text("treasurerobovertimes", "剩余挑战次数:10/10");
    const auto all = inGame(page.root());
    page.list("m_pContainer").showRows(0, [](int) { return nullptr; });
    return all;
}

Ref<Node> eight()
{
    Sample page("gui_kingsever_rp1");
    const auto all = inGame(page.root());
    page.list("m_pNode").showRows(8, [](int) {
        return Sample("obj_king_rp_unit7", {{"m_pRoleOne", "常山赵子龙[桃园结义]"},
                                            {"m_pOnePower", "战力值：9820万"},
                                            {"m_pOneScore", "3"},
                                            {"m_pRoleTwo", "貂蝉拜月[虎牢关前]"},
                                            {"m_pTwoPower", "战力值：7214万"},
                                            {"m_pTwoScore", "2"}})
            .root();
    });
    return all;
}

Ref<Node> games()
{
    auto page = Sample("gui_kingsever_rp2", {{"m_pRoleOneName", "常山赵子龙"},
                                             {"m_pRoleOneScore", "3"},
                                             {"m_pRoleTwoName", "貂蝉拜月"},
                                             {"m_pRoleTwoScore", "2"}});
    const auto all = inGame(page.root());
    page.list("m_pNodeSize").showRows(5, [](int i) {
        return Sample("obj_king_rp_unit8", {{"m_pRoleAtkName", i % 2 ? "貂蝉拜月" : "常山赵子龙"},
                                            {"m_pAtkServer", i % 2 ? "虎牢关前" : "桃园结义"},
                                            {"m_pAtkNum", "1"},
                                            {"m_pRoleDefName", i % 2 ? "常山赵子龙" : "貂蝉拜月"},
                                            {"m_pDefServer", i % 2 ? "桃园结义" : "虎牢关前"},
                                            {"m_pDefNum", "0"}})
            .root();
    });
    return all;
}

Ref<Node> support()
{
    auto page = Sample("gui_king_sever_guess", {{"m_pSupportMoney", "10万"}});
    const auto all = inGame(page.root());
    page.list("m_pContainer").show(lords, [](auto& lord, int i) {
        auto row = Sample("obj_role_unit6", {{"roleName", lord.name},
                                             {"roleMark", "[桃园结义]"},
                                             {"roleLevel", "Lv.95"},
                                             {"fightPower", lord.power},
                                             {"roleNote", "人气 1.50亿"}});
        row.picture("roleIcon", lord.face);
        row["m_pNodeChampion"].setVisible(i == 0);
        return row.root();
    });
    return all;
}

Ref<Node> targets(bool empty)
{
    auto page = Sample("gui_main_pvp_list",
                       {{"robSuccessDes", "胜利后有机会获得虎符残片"}, {"treasureRobTimes", "8/10"}});
    page["NoBody"].setVisible(empty);
    const auto all = inGame(page.root());
    if (empty) return all;
    page.list("SubItemPositionSign").showRows(6, [](int i) {
        const Lord& lord = lords[size_t(i) + 2];
        auto row = Sample("obj_role_unit2", {{"roleName", lord.name},
                                             {"roleLevel", "Lv.41"},
                                             {"fightPower", "128万"},
                                             {"roleNote", "虎符残片"}});
        row.picture("roleIcon", lord.face);
        row["nodeFriend"].setVisible(i == 2);
        return row.root();
    });
    return all;
}

const Exhibits contests{
    {"contests targets", [] { return targets(false); }},
    {"contests nobody", [] { return targets(true); }},
    {"contests emperor live", emperorLive},
    {"contests rules", [] { return rules("gui_king_help"); }},
    {"contests rules crown", [] { return rules("gui_kingup_help"); }},
    {"contests rules servers", [] { return rules("gui_kingsever_help"); }},
    {"contests king", [] { return king(1); }},
    {"contests king joined", [] { return king(2); }},
    {"contests king fights", [] { return king(3); }},
    {"contests king vip", [] { return king(0); }},
    {"contests king buff", buff},
    {"contests king report", kingReport},
    {"contests king rank", kingRank},
    {"contests bet", bet},
    {"contests bets", bets},
    {"contests ones", [] { return ones(2); }},
    {"contests ones fights", [] { return ones(4); }},
    {"contests ones chosen", onesChosen},
    {"contests no reports", noReports},
    {"contests ones final", onesFinal},
    {"contests ones names", names},
    {"contests ones eight", eight},
    {"contests ones games", games},
    {"contests ones support", support},
    {"contests ladder", [] { return ladder(1); }},
    {"contests ladder far down", [] { return ladder(12046); }},
    {"contests treasures",
     [] {
         return treasures(3, {{505, "太公六韬", "物伤:60", 4, 4},
                              {506, "黄石三略", "物免:60", 1, 4},
                              {507, "虎符", "法伤:48", 0, 4},
                              {508, "指南车", "法免:48", 3, 4},
                              {509, "杜康酒", "暴击:9", 2, 4}});
     }},
    {"contests treasures made only",
     [] {
         return treasures(4, {{510, "出师表", "韧性:12", 5, 5},
                              {511, "吴钩", "攻击:4.40% 生命:4.40%", 1, 5},
                              {512, "玉带诏", "生命:4.40%", 0, 5},
                              {513, "焦尾琴", "命中:44", 3, 5},
                              {514, "夜明珠", "闪避:44", 12, 15},
                              {515, "春秋左氏传", "攻击:80", 2, 5}});
     }},
    {"contests emperor", [] { return emperor(4); }},
    {"contests emperor bets", [] { return emperor(1); }},
    {"contests emperor all", [] { return emperor(3); }},
};

}
