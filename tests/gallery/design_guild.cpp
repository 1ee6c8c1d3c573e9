/*
 * Builds screens of the guild, its war and the mines from layouts and made-up values. Rows are
 * mostly computed from their index, so names, levels and marks differ without a table for each
 * list. Windows go through inGame, and dialogs are passed to it as a second node over a screen
 * built by home(), members() or mines(). One builder often serves several states, chosen by an
 * argument in the table at the end. The report of the mines also reads the server's time from
 * SocketClient.
 */
#include "Gallery.h"
#include "Sample.h"

#include "core/net/SocketClient.h"
#include "engine/nodes/EditBox.h"
#include "social/widgets/LetterRow.h"

#include <fmt/format.h>

// The windows of the guild, the union war and the mines, filled as in play.
namespace {

const std::vector<std::string> lords{"刘玄德",   "云中鹤",   "诸葛小亮", "大漠孤烟", "江东周郎",
                                     "一骑当千", "青梅煮酒", "燕人张三", "月下独酌", "长坂坡",
                                     "铁马冰河", "锦帆贼",   "老骥伏枥", "凤雏先生", "白衣渡江"};
// The remainder wraps long lists round: with fifteen names, lord(18) is the fourth again. The
// table must therefore never be empty.
std::string lord(int i) { return lords[size_t(i) % lords.size()]; }

Ref<Node> home()
{
    Sample hall("gui_coalitionlist_02", {{"m_pLabelTeamName", "桃园义盟"},
                                         {"m_pLabelTeamLevel", "5"},
                                         {"m_pLabelTeamExperience", "3260/5000"},
                                         {"m_pLabelTeamMembers", "28/30"},
                                         {"m_pLabelTeamRank", "12"},
                                         {"m_pLabelTeamWarGrade", "1280"},
                                         {"m_pLabelCityGet", "无"},
                                         {"m_pLabelTeamNotice", "今晚八点盟战勿缺席"}});
    // Fits the text above: 3260 of 5000 is about 65 percent.
    hall.percent("m_pExperience", 65);
    hall.badge("m_pWarningContribution", "m_pWarningContributionText", "1");
    hall.badge("m_pWarningMember", "m_pWarningMemberText", "5");
    return inGame(hall.root());
}

// Shared by the list for joining and the ranking. Levels drop by one every two rows, from 9 to 5
// over ten rows, and members from 30 to 21.
Ref<Node> guildRow(int i, bool canJoin)
{
    Sample row("obj_coalition_unit_01", {{"TeamRank", std::to_string(i + 1)},
                                         {"TeamName", i % 3 == 0   ? "桃园义盟"
                                                      : i % 3 == 1 ? "虎啸江东"
                                                                   : "天下归心"},
                                         {"TeamLv", fmt::format("{}级", 9 - i / 2)},
                                         {"TeamBossName", lord(i)},
                                         {"TeamNumber", fmt::format("{}/30", 30 - i)},
                                         {"TeamSay", "兄弟同心其利断金"}});
    if (i < 3) row.picture("m_pFlag", "flag_amber.png");
    // Row 1 plays the guild already asked, so it offers to withdraw where the others offer to
    // join. With canJoin off both buttons are hidden, as the ranking needs.
    row.show({"AskJoin"}, canJoin && i != 1);
    row.show({"CannelAskJoin"}, canJoin && i == 1);
    return row.root();
}

Ref<Node> guilds()
{
    Sample window("gui_coalitionlist_01");
    window.list("TeamList").showRows(10, [](int i) { return guildRow(i, true); });
    return inGame(window.root());
}

Ref<Node> noGuilds()
{
    Sample window("gui_coalitionlist_01");
    // With no rows the builder is never needed, so an empty one will do.
    window.list("TeamList").showRows(0, {});
    return inGame(window.root());
}

Ref<Node> ranking()
{
    Sample window("gui_coalitionlist_01", {{"m_pGuildRank", "12"},
                                           {"m_pGuildName", "桃园义盟"},
                                           {"m_pGuildLevel", "等级:5"},
                                           {"m_pGuildOwnerName", "盟主:刘玄德"},
                                           {"m_pGuildMember", "成员:28/30"}});
    // The layout serves players with and without a guild. Both halves must be switched, or the
    // button for founding one would show beside the guild's own data.
    window.show({"m_pNodeHasnotTeam", "creat"}, false);
    window.show({"m_pNodeHasTeam"});
    window.list("TeamList").showRows(10, [](int i) { return guildRow(i, false); });
    return inGame(window.root());
}

Ref<Node> create()
{
    return inGame(Sample("gui_coalitionlist_01").root(),
                  Sample("gui_coalition_create_01", {{"Silver", "50万"}, {"Gold", "200"}}).root());
}

// Row 0 is the leader, rows 1 and 2 are deputies and the rest plain members. The numbers shrink
// with i: row 11 has level 36, power 87 and 90 for the week. Past row 14 the week's share would
// fall below zero.
Ref<Node> member(const std::string& file, int i)
{
    Sample row(file, {{"roleName", lord(i)},
                      {"roleMark", i == 0  ? "盟主"
                                   : i < 3 ? "副盟主"
                                           : "盟众"},
                      {"roleLevel", fmt::format("Lv.{}", 58 - i * 2)},
                      {"fightPower", fmt::format("{}万", 186 - i * 9)},
                      {"roleNote", fmt::format("本周贡献{}，累计{}", 420 - i * 30, 12800 - i * 700)}});
    // Faces go down from 9 and stay at 1 from row 8 on, because there is no picture for 0 or less
    // to ask for. Every third row, beginning with row 1, is a woman.
    row.picture("roleIcon", fmt::format("lord_{}_{}.png", i % 3 == 1 ? "woman" : "man", std::max(1, 9 - i)));
    // Only the layout ending in 03 gets these nodes set. Row 0 hides TeamName, and row 2 alone
    // shows the gift as given.
    if (file.ends_with("03")) {
        row.show({"TeamName"}, i != 0);
        row.show({"m_pNotGiveActivity"}, i != 2);
        row.show({"m_pHasGiveActivity"}, i == 2);
    }
    return row.root();
}

// The page is 0 for members, 1 for requests and 2 for gifts, and it indexes the tabs directly, so
// no other value may be passed. Each page shows its own nodes, hides those of the other two and
// fills only its own list.
Ref<Node> members(int page)
{
    Sample window("gui_coalitionlist_member");
    const char* const tabs[] = {"TeamNumber", "TeamCheckNumber", "m_pGuildActivityNumber"};
    window.select(tabs[page]);
    window.badge("m_pWarningVerify", "m_pWarningVerifyText", "3");
    window.badge("m_pWarningActivity", "m_pWarningActivityText", "2");
    window.show({"NumbersTabNode"}, page == 0);
    window.show({"checkTabNode", "m_pCheckNode"}, page == 1);
    window.show({"ActivityTabNode", "m_pActivityNode"}, page == 2);
    if (page == 0)
        window.list("NumbersTabNode").showRows(12, [](int i) { return member("obj_coalition_unit_03", i); });
    if (page == 1)
        window.list("checkTabNode").showRows(3, [](int i) {
            return Sample("obj_coalition_unit_02", {{"roleName", lord(i + 5)},
                                                    {"roleLevel", fmt::format("Lv.{}", 31 - i)},
                                                    {"fightPower", "36万"},
                                                    {"roleNote", fmt::format("3月{}日 18:04", 18 - i)}})
                .root();
        });
    if (page == 2)
        window.list("ActivityTabNode").showRows(2, [](int i) {
            // Starts at member 3, past the leader and the deputies, so both gifts come from plain
            // members.
            return member("obj_coalition_unit_04", i + 3);
        });
    return inGame(window.root());
}

Ref<Node> donation()
{
    Sample window("gui_coalitionlist_conmand", {{"m_pGuildLevel", "联盟等级: 5"},
                                                {"m_pGuildContribution", "联盟建设: 3260/5000"},
                                                {"m_pGuildLowMoney", "2万"},
                                                {"m_pGuildLowReputation", "+20"},
                                                {"m_pGuildLowContribution", "+10"},
                                                {"m_pGuildMediumMoney", "20"},
                                                {"m_pGuildMediumReputation", "+60"},
                                                {"m_pGuildMediumContribution", "+50"},
                                                {"m_pGuildHighMoney", "200"},
                                                {"m_pGuildHighReputation", "+500"},
                                                {"m_pGuildHighContribution", "+600"}});
    window.percent("m_pExperience", 65);
    // The lines are labels made here, not from a layout, so they need their own box and alignment.
    // The stated return type turns the Ref<Label> into the Ref<Node> the list is given elsewhere.
    window.list("m_pScrolledMessage").showRows(9, [](int i) -> Ref<Node> {
        const auto line = make<Label>(fmt::format("{} 捐献了20元宝，联盟建设+50", lord(i)));
        line->setAlign(Align::Left);
        line->setBox({270, 16});
        return line;
    });
    return inGame(window.root());
}

// Makes a new home screen for each dialog, since a node shown in one exhibit can't be shared with
// the next.
Ref<Node> overHome(const Ref<Node>& box) { return inGame(home(), box); }

Ref<Node> notice()
{
    Sample box("gui_coalition_bulletin_01");
    // Asks for the node as an EditBox because the notice is text being edited, not a label.
    box.at<EditBox>("TeamAD").setText("今晚八点盟战勿缺席");
    return overHome(box.root());
}

Ref<Node> log()
{
    Sample window("gui_coalitionlist_03");
    // The four deeds repeat in turn. The day counts down from 18 to 5 over fourteen rows; from row
    // 18 on it would no longer be a date.
    window.list("m_pLogTabNode").showRows(14, [](int i) {
        const char* const deeds[] = {"加入了联盟", "被任命为副盟主", "捐献了200元宝", "离开了联盟"};
        return Sample("obj_coalitionlist_unit02", {{"m_pGuildLogTime", fmt::format("3月{}日 18:04", 18 - i)},
                                                   {"m_pGuildLogContent", lord(i) + deeds[i % 4]}})
            .root();
    });
    return overHome(window.root());
}

// The names in shown are made visible, and the first also decides the score text, so the list must
// hold at least one name and m_pNodeWin must come first for a victory. Any other first name gives
// the text for a draw, even in the sign-up, where the result node is hidden.
Ref<Node> warStatus(const std::vector<std::string>& shown, const std::string& phase)
{
    Sample window(
        "gui_coalitionlist_warfare",
        {{"m_pPreStart", "3.16"},
         {"m_pPreEnd", "3.18"},
         {"m_pWarTime", "3.20"},
         {"m_pResultTime", "3.22"},
         {"m_pUnionName1", "桃园义盟\n3服赤壁之战"},
         {"m_pUnionName2", "虎啸江东\n18服火烧连营"},
         {"m_pGetStar1", "36"},
         {"m_pGetStar2", "29"},
         {"m_pLabelScore", shown[0] == "m_pNodeWin" ? "胜利，获得30盟战积分" : "平局，获得15盟战积分"},
         {"m_pLabelNowScore", "累计积分 1280"},
         {"m_pLabelRank", "排名上升  17 → 12"}});
    // The phase is itself the name of a sprite. It picks one of the two halves and is then shown
    // as the heading.
    window.show({"m_pNodePre"}, phase == "m_pSpritePre");
    window.show({"m_pNodeResult"}, phase != "m_pSpritePre");
    window.show({phase});
    window.show(shown);
    return inGame(window.root());
}

// Everything follows from i. For i = 5 the score is 35 % 9 = 8, one fight mark is shown and
// m_pBeAttaked is 2: marks and that number always add up to 3. Indexes below 3 wear the union's
// tag, the others the normal one.
Ref<Node> fighter(const std::string& file, int i)
{
    Sample one(file, {{"m_pName", lord(i)},
                      {"m_pScore", std::to_string(i * 7 % 9)},
                      {"m_pBeAttaked", std::to_string(3 - i % 4)}});
    one.show({"m_pTagUnion"}, i < 3);
    one.show({"m_pTagNormal"}, i >= 3);
    for (int mark = 1; mark <= 3; ++mark) one.show({fmt::format("m_pFight{}", mark)}, mark <= i % 4);
    return one.root();
}

Ref<Node> warMap(bool ours)
{
    Sample window("gui_coalitionlist_warfare02", {{"m_pUnionName1", "桃园义盟\n3服赤壁之战"},
                                                  {"m_pUnionName2", "虎啸江东\n18服火烧连营"},
                                                  {"m_pStar1", "21"},
                                                  {"m_pStar2", "17"}});
    window.select("m_pItemBattle");
    for (int i = 0; i < 15; ++i) {
        // Takes the shift of 4 back for the first three, giving 0, 1, 2, then 7, 8 and so on up to
        // 18. Without that no enemy would have an index below 3, and the union's tag would be
        // missing on their side.
        window.at(fmt::format("m_pOther{}", i + 1))
            .setContent(fighter("obj_warfare_unit02", i + 4 - (i < 3 ? 4 : 0)));
        window.at(fmt::format("m_pSelf{}", i + 1)).setContent(fighter("obj_warfare_unit", i));
    }
    const auto root = window.root();
    auto& land = window.at<ScrollView>("m_pNode");
    // Scrolls the map to its far end for the view of our own camp; otherwise it stays where the
    // layout starts.
    if (ours) land.setOffset(land.highestOffset());
    return inGame(root);
}

Ref<Node> fighterRecord()
{
    Sample window("gui_role_warfare", {{"m_pRoleName", "锦帆贼"}});
    // The rows are a won fight with two stars, a lost one, and one not yet begun, which has no
    // opponent's name.
    window.list("m_pScroller").showRows(3, [](int i) {
        const char* const numbers[] = {"第一战", "第二战", "第三战"};
        Sample row("obj_warfare_unit_01",
                   {{"m_pLabelName", numbers[i]}, {"m_pName1", i < 2 ? lord(i + 1) : ""}});
        row.show({"m_pNotStart1"}, i == 2);
        // In row 2 this picks m_pFail1 but passes false, so neither result shows beside the mark
        // for not started.
        row.show({i == 0 ? "m_pWin1" : "m_pFail1"}, i < 2);
        if (i == 0) row.show({"m_pStar0", "m_pStar1"});
        return row.root();
    });
    return inGame(window.root());
}

Ref<Node> warReport()
{
    Sample window("gui_coalitionlist_warfare03");
    window.list("m_pListSize").showRows(9, [](int i) {
        // The remainder by 3 gives the stars: 0 is a failed attack, 1 and 2 are stars taken. The
        // loop below uses the same remainder, so text and stars agree, and it hides the stars not
        // won.
        Sample row("obj_coalitionlist_unit",
                   {{"m_pBattleDetail", lord(i) + " 攻打 " + lord(i + 4)},
                    {"m_pBattleResult", i % 3 ? fmt::format("夺得{}星", i % 3) : "未能破营"}});
        for (int star = 1; star <= 3; ++star) row.show({fmt::format("m_pStar{}", star)}, star <= i % 3);
        return row.root();
    });
    return inGame(window.root());
}

// The argument says how many of the six places have an owner, counted from place 0; with 3, places
// 3 to 5 are free.
Ref<Node> mines(int taken)
{
    Sample window("gui_main_mining", {{"m_pLabelRemainAttackNum", "5"},
                                      {"m_pLabelRemainDigNum", "2"},
                                      {"m_pMineDigTime", "01:24"},
                                      {"m_pLabelMineBufTime", "3:12:08"}});
    window.select("m_pMineAreaBtn");
    window.badge("m_pNodeNewHistNum", "m_pLabelHistNumber", "2");
    const int stars[] = {4, 2, 6, 1, 5, 3};
    for (int i = 0; i < 6; ++i) {
        auto& place = window.at(fmt::format("m_pMinePlace{}", i));
        // A free place gets layout 07 and skips the rest, since that one has no owner or attacks
        // to fill.
        if (i >= taken) {
            place.setContent(Sample("obj_mining_coordinate07").root());
            continue;
        }
        // The number is padded to two digits to match the file names: 4 gives
        // obj_mining_coordinate04. The attacks left run from 5/5 down to 0/5.
        Sample mine(fmt::format("obj_mining_coordinate{:02}", stars[i]),
                    {{"m_pLabelName", lord(i)}, {"m_pLabelAttackNum", fmt::format("{}/5", 5 - i)}});
        // Marks the first mine alone as the player's own.
        mine.show({"m_pOwn"}, i == 0);
        place.setContent(mine.root());
    }
    return inGame(window.root());
}

Ref<Node> mineReport()
{
    Sample window("gui_main_mining");
    window.select("m_pFightReportBtn");
    // The report shares the window with the map of mines, so the map's tips and buttons have to go
    // before the list takes their place.
    window.show({"m_pNodeTips", "m_pNodeMineBtn"}, false);
    window.show({"m_pReportContainer"});
    window.list("m_pReportContainer").showRows(4, [](int i) {
        // Each row is one day older than the one above, a day being 86400 seconds; the cast keeps
        // the sum in unsigned numbers like the server's time. Even rows are lost mines, odd ones
        // attacks beaten off. The replay button does nothing when pressed.
        return make<LetterRow>(7, lord(i) + (i % 2 ? " 来犯，被守军击退" : " 攻破矿山，抢走12600银两"),
                               SocketClient::getInstance()->getServerTime() - uint32_t(i) * 86400,
                               LetterRow::Deeds{{"回放", [] {}}});
    });
    return inGame(window.root());
}

Ref<Node> mineAttack()
{
    Sample box("gui_mining_info", {{"m_pLabelMineName", "金矿"},
                                   {"m_pLabelGuardName", "大漠孤烟"},
                                   {"m_pLabelGuardLv", "42"},
                                   {"m_pLabelGuardFight", "86万"},
                                   {"m_pLabelAttackNum", "还可掠夺3次"},
                                   {"m_pLabelDigTime", "01:24:08"},
                                   {"m_pLabelBenefit", "可得银两 12600"}});
    // Hides the fifth and sixth star, leaving the layout's first four.
    box.show({"m_pStar5", "m_pStar6"}, false);
    return inGame(mines(6), box.root());
}

// The third mine is the current one throughout: the silver mine's name, its highlight and its
// missing buy button belong together. Digging locks every button that would change the mine.
Ref<Node> ownMine(bool digging)
{
    Sample window("gui_main_mining02", {{"m_pLabelCurMineName", "银矿"},
                                        {"m_pLabelCurMineTime", "开采时长 2:00:00"},
                                        {"m_pLabelCurMineCoin", "产出 36000 银两"},
                                        {"m_pLabelCurMineRate", "保底收益 60%"},
                                        {"m_pLabelRefresh", "免费刷新 2 次"}});
    const char* const names[] = {"铁矿", "铜矿", "银矿", "金矿", "玉矿", "紫晶矿"};
    for (int i = 1; i <= 6; ++i) {
        const std::string n = std::to_string(i);
        window.at<Label>("m_pLabelMineName" + n).setText(names[i - 1]);
        // The price grows with the square of the number, from 10 for the first mine to 360 for the
        // sixth.
        window.at<Label>("m_pLabelCost" + n).setText(fmt::format("{}元宝", i * i * 10));
        window.show({"m_pStar_" + n}, i <= 3);
        window.at<Button>("m_pBtnBuy" + n).setEnabled(!digging);
    }
    // Nobody buys the mine already held, so this button is hidden, not merely disabled.
    window.show({"m_pBtnBuy3"}, false);
    window.show({"m_pNodeHasMine3", "m_pNodeHighLight3"});
    for (const char* button : {"m_pBtnRefresh", "m_pBtnStartDig"})
        window.at<Button>(button).setEnabled(!digging);
    // The helper's picture takes the place of the plus sign, so the one must be shown and the
    // other hidden together.
    if (digging) {
        window.show({"m_pNodeDigging", "m_pRoleIcon"});
        window.show({"m_pSpriteAdd"}, false);
        window.play("digging");
    }
    return inGame(window.root());
}

// The same window serves for inviting guards and for answering invitations. The flag changes the
// title, the number of rows and which buttons a row has.
Ref<Node> guards(bool asking)
{
    Sample window("gui_mining_friend", {{"m_pTitle", asking ? "守矿邀约" : "邀请守将"}});
    window.list("PositionSign").showRows(asking ? 2 : 8, [asking](int i) {
        Sample row("obj_mining_unit", {{"roleName", lord(i + 1)},
                                       {"roleLevel", fmt::format("Lv.{}", 44 - i)},
                                       {"roleNote", i % 2 ? "好友" : "盟友"},
                                       {"fightPower", fmt::format("{}万", 96 - i * 7)}});
        // Pictures count down from 8 to 1 over eight rows, so a longer list would ask for number
        // 0.
        row.picture("roleIcon", fmt::format("lord_man_{}.png", 8 - i));
        row.show({"m_pBtnInvite"}, !asking);
        row.show({"m_pBtnAgree", "m_pBtnDecline"}, asking);
        return row.root();
    });
    return inGame(window.root());
}

Ref<Node> buff()
{
    return inGame(mines(6),
                  Sample("gui_main_mining03", {{"m_pLabelBuffDes", "3小时内，矿山产出更多，守军更勇"},
                                               {"m_pLabelReward", "产出 +20%  守军战力 +10%"},
                                               {"m_pLabelBuffLife", "持续3小时，今日还可犒赏2次"},
                                               {"m_pLabelCost", "50"}})
                      .root());
}

// States of one screen are separate entries with different arguments, such as the three pages of
// members() and the four phases of warStatus(). Dialogs small enough to need no builder are put
// together right here.
const Exhibits guild{
    {"guild home", home},
    {"guild list", guilds},
    {"guild list empty", noGuilds},
    {"guild ranking", ranking},
    {"guild create", create},
    {"guild members", [] { return members(0); }},
    {"guild requests", [] { return members(1); }},
    {"guild gifts", [] { return members(2); }},
    {"guild donation", donation},
    {"guild member actions",
     [] {
         return inGame(members(0), Sample("gui_coalition_manage_02", {{"m_pMemberName", "云中鹤"}}).root());
     }},
    {"guild management", [] { return overHome(Sample("gui_coalition_manage_01").root()); }},
    {"guild notice", notice},
    {"guild log", log},
    {"guild war sign-up", [] { return warStatus({"m_pNodePreSign"}, "m_pSpritePre"); }},
    {"guild war signed", [] { return warStatus({"m_pNodePreSigned"}, "m_pSpritePre"); }},
    {"guild war won", [] { return warStatus({"m_pNodeWin"}, "m_pSpriteResult"); }},
    {"guild war drawn", [] { return warStatus({"m_pNodeEqual"}, "m_pSpriteResult"); }},
    {"guild war map", [] { return warMap(false); }},
    {"guild war map ours", [] { return warMap(true); }},
    {"guild war fighter", fighterRecord},
    {"guild war report", warReport},
    {"guild mines", [] { return mines(6); }},
    {"guild mines few", [] { return mines(3); }},
    {"guild mine attack", mineAttack},
    {"guild mine own", [] { return ownMine(false); }},
    {"guild mine digging", [] { return ownMine(true); }},
    {"guild mine guards", [] { return guards(false); }},
    {"guild mine invitations", [] { return guards(true); }},
    {"guild mine buff", buff},
    {"guild mine report", mineReport},
};

}
