/*
 * Builds screens of arenas and contests from a fixed table of eight lords: brackets, running
 * fights, bets, rules and lists of names. A bracket is made in two ways: Crown drives the real
 * BracketWindow, while fillBracket() sets the nodes of a plain Sample by hand. The other builders
 * open a Sample, put its root into the game frame and often go on filling lists through the same
 * Sample afterwards. report() and listNames() are shared, so a change there shows in more than one
 * screen.
 */
#include "Gallery.h"
#include "Sample.h"

#include "contests/widgets/BracketWindow.h"
#include "ui/RichBox.h"

#include <fmt/format.h>

// The layouts of arenas and contests with something in them, until their windows are there.
namespace {

// The texts are plain pointers and nothing here frees or copies them, so they must point to
// literals, as in the table below.
struct Lord {
    const char *name, *face, *power;
    int level;
};
// The order carries meaning: entries 0 to 7 fill the bracket's places 1 to 8, and entry 0 is the
// champion. The bracket loops read exactly eight entries, so the table must not get shorter.
const std::vector<Lord> lords{
    {"常山赵子龙", "lord_man_10.png", "9820万", 98}, {"貂蝉拜月", "lord_woman_9.png", "7214万", 95},
    {"卧龙先生", "lord_man_9.png", "6880万", 95},    {"江东小霸王", "lord_man_8.png", "5127万", 91},
    {"孙尚香", "lord_woman_8.png", "4430万", 90},    {"西凉锦马超", "lord_man_7.png", "3308万", 88},
    {"曹孟德", "lord_man_7.png", "2795万", 86},      {"刘玄德", "lord_man_6.png", "1930万", 80}};

// With named off the labels get a space, which blanks the layout's sample text. The champion's
// head uses this, as the name is written elsewhere.
Ref<Node> head(const char* file, const Lord& lord, bool named = true)
{
    Sample head(file);
    head.picture("roleIcon", lord.face);
    head.text("roleName", named ? lord.name : " ");
    // The string_view makes this compare characters; two plain pointers would compare addresses.
    // Only this layout gets a server text.
    if (file == std::string_view("obj_role_unit5")) head.text("roleserver", named ? "[桃园结义]" : " ");
    return head.root();
}

// Stages add up: 1 hides nothing, 2 hides four lines of the first round, 3 also hides m_pLine2_1
// and m_pLine2_4, and 4 hides m_pLine3_1 as well and puts lords[0] in the middle.
void fillBracket(Sample& page, const char* file, int stage)
{
    for (size_t i = 0; i < 8; ++i) page["m_pNode" + std::to_string(i + 1)].setContent(head(file, lords[i]));
    if (stage > 1) page.hide({"m_pLine1", "m_pLine4", "m_pLine5", "m_pLine8"});
    if (stage > 2) page.hide({"m_pLine2_1", "m_pLine2_4"});
    if (stage > 3) page.hide({"m_pLine3_1"});
    // The comma makes both calls one statement, so both depend on the condition. Splitting them
    // needs braces.
    if (stage > 3)
        page["m_pNodeEmperor"].setContent(head(file, lords[0], false)),
            page.text("m_pEmperorName", lords[0].name);
}

// The bracket window with fixed results in place of a running contest. Its stage runs from 1, with
// no round decided, to 4, with a champion; the constructor does all the work, and both callbacks
// given to the base do nothing.
class Crown : public BracketWindow
{
public:
    explicit Crown(int stage) : BracketWindow([](int) {}, [](int) {})
    {
        // These are empty until open() has read the layout and filled the bound ones. Hence bind
        // and click come before open(), and setText after it.
        Ref<Label> round, time, role, coin;
        bind("m_pRound", round), bind("m_pTimeCount", time), bind("m_pBetRole", role),
            bind("m_pBetCoin", coin);
        for (const char* name : {"onDetailClick", "onBetResultClick", "onCloseLiveClick"}) click(name, [] {});
        open("ccbfiles/gui_main_kingup.ccbi");
        // Stages 1 and 3 have their own text; every other value falls to the line about the next
        // contest.
        round->setText(stage == 1 ? "四强赛  第1局" : stage == 3 ? "决赛  第2局" : "下一届开始时间");
        time->setText(stage == 4 ? "3天后开启" : "00:42:17");
        if (stage > 1) role->setText("常山赵子龙"), coin->setText("5万");

        // Rounds won by each lord once the contest is over, capped by the rounds played so far,
        // stage - 1. At stage 1 all are 0. At stage 3 they are 2, 0, 0, 1, 1, 0, 0, 2, so places 1
        // and 8 meet in the final. At stage 4 the first reaches 3 and is champion.
        constexpr int wins[] = {3, 0, 0, 1, 1, 0, 0, 2};
        std::vector<Place> places;
        for (size_t i = 0; i < 8; ++i)
            places.push_back({head("obj_role_unit4", lords[i]), std::min(wins[i], stage - 1)});
        showEight(places);
        // The head stays nameless because the name is passed on its own.
        if (stage == 4) showChampion(head("obj_role_unit4", lords[0], false), lords[0].name);
        showReplays(stage == 1 ? 0 : 7);
        // Stage 1 passes 1 and 4, stage 4 passes 1 and 0, and the stages between pass 1 and 7.
        stage == 1 ? showBets(1, 4) : showBets(1, stage == 4 ? 0 : 7);
        arrange();
    }
};

Ref<Node> emperor(int stage) { return inGame(make<Crown>(stage)); }

Ref<Node> fight(const char* one, const char* other, bool isNew = false)
{
    // The formatted strings live only until the end of this statement, so their pointers are good
    // while the Sample is being built and must not be kept beyond it.
    auto row = Sample("obj_king_rp_unit", {{"m_pFighter", fmt::format("{} 对阵 {}", one, other).c_str()},
                                           {"m_pWiner", fmt::format("胜利方: {}", one).c_str()}});
    // Exactly one of the two labels is seen: a new fight waits, a finished one names its winner,
    // who is the first lord given.
    row["m_pWiner"].setVisible(!isNew), row["m_pLabelWait"].setVisible(isNew);
    return row.root();
}

// Stages and fights, as the three contests tell them.
void report(List& list, bool live = false)
{
    // Rows 0, 2 and 5 are headings, so row 1 is the final, rows 3 and 4 the semi-finals and rows 6
    // to 8 earlier fights. When live, the final alone is still waiting. The opponent is three
    // places further on, modulo 8, so nobody meets himself: row 6 pairs entries 6 and 1.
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
    // Stage 1 keeps all lines visible, which fits the round named below.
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
    // The literals join into one string, and some tags are split between two of them, such as
    // "<prop " and "FFEFE3C8-12>". The spaces at the seams belong to the tags and must stay. The
    // box takes its size from the node it is put into.
    page["m_pNodeDetail"].setContent(make<RichBox>(
        page["m_pNodeDetail"].size(), "<prop FFF4C34D-14>一、报名<prop "
                                      "FFEFE3C8-12>\n每日午时开始报名，贵宾等级达到要求的主公皆可参加。\n\n<"
                                      "prop FFF4C34D-14>二、比赛<prop FFEFE3C8-12>"
                                      "\n比赛共三轮，每轮两两对决，胜者晋级，直至决出冠军。"));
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
    // Selects the first lord and the middle stake, so both kinds of choice show a chosen and an
    // unchosen state.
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
        // One row for each outcome: row 0 is undecided and blanks its result with spaces, row 1 is
        // a wrong guess with 25000 given back, row 2 a right one with 100000 won.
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

// Status 4 means the fights are running; any other value shows the sign-up with its countdown. The
// texts, the hidden button and the list of fights all hang on this one test and must change
// together.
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
    // Stage 3 hides the lines of the first two rounds and leaves the final's, in line with the
    // countdown to the final above.
    fillBracket(page, "obj_role_unit5", 3);
    page.hide({"m_pReplay3_1Bt"});
    return inGame(page.root());
}

// Row 0 is the heading, and the eleven rows after it carry two names each.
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
    // The layout is the one ones() uses, with the sign-up node swapped for the result. m_pNodeOver
    // is both shown here and used as the list's place below.
    page.hide({"m_pNodeSign"}), page.show({"m_pNodeOver", "m_pNodeNow"});
    const auto all = inGame(page.root());
    listNames(page.list("m_pNodeOver"));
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
        // Attacker and defender swap on odd rows, and the attacker wins each game 1 to 0. Rows 0,
        // 2 and 4 thus go to the first lord and rows 1 and 3 to the second, which gives the 3 to 2
        // in the page's head. A different number of rows needs a different score.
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
    // Name, power and face come from the lord of the row, the remaining texts are fixed. Only the
    // first row carries the champion's mark.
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

// ones(2) stands for the sign-up and ones(4) for the running fights. The three entries for
// emperor() run through Crown at stages 4, 1 and 3.
const Exhibits contests{
    {"contests emperor live", emperorLive},
    {"contests rules crown", [] { return rules("gui_kingup_help"); }},
    {"contests rules servers", [] { return rules("gui_kingsever_help"); }},
    {"contests bet", bet},
    {"contests bets", bets},
    {"contests ones", [] { return ones(2); }},
    {"contests ones fights", [] { return ones(4); }},
    {"contests ones chosen", onesChosen},
    {"contests ones final", onesFinal},
    {"contests ones names", names},
    {"contests ones eight", eight},
    {"contests ones games", games},
    {"contests ones support", support},
    {"contests emperor", [] { return emperor(4); }},
    {"contests emperor bets", [] { return emperor(1); }},
    {"contests emperor all", [] { return emperor(3); }},
};

}
