/*
 * Assembles raid, hunt, duel and bridge screens from fixed sample values. A base scene is built
 * first, then either adjusted for another state, such as beaten or waiting, or used as the
 * background of a pop-up. Since placing a pop-up changes the scene under it, each such exhibit
 * builds a new scene. Numbered widget names are matched to array positions, so array lengths and
 * loop bounds have to change together.
 */
#include "Gallery.h"
#include "Sample.h"

#include "generals/widgets/ZR_NodeGer.h"
#include "generals/widgets/ZR_NodeGerCard.h"
#include "items/widgets/Reward.h"

#include <fmt/format.h>

namespace {

// Modifies `below` and returns that same node, so the caller should pass a scene that is not used
// elsewhere.
Ref<Node> over(const Ref<Node>& below, const Ref<Node>& window)
{
    below->add(window);
    return below;
}

// Eleven entries, and report reads all of them; the rank lists use the first ten and the lucky
// list the first seven. Shortening the array would make those loops read past its end.
const char* const names[] = {"常山赵子龙", "江东小霸王", "卧龙先生", "西凉锦马超", "青梅煮酒", "燕人张翼德",
                             "凤雏",       "周郎顾曲",   "铜雀春深", "关山月",     "一骑当千"};

// Writes the damage as a row of picture digits centred on the m_pNumber node. Each character must
// have an image: '-' uses sub.png and '7' uses 7.png.
Ref<Node> hit(const char* name, std::string_view damage, float x, float y)
{
    Sample hit("obj_hulao_damage");
    hit.text("m_pAttackName", name);
    // Running left edge of the next digit; after the loop it equals the full width of the number.
    float at = 0;
    for (const char c : damage) {
        const auto digit = make<Sprite>(c == '-' ? "sub.png" : std::string(1, c) + ".png");
        digit->setColor({255, 60, 40});
        // Half the width is added so that the sprite's middle, not its edge, lands here. Digits 10
        // wide get 5, 15 and 25.
        digit->setPosition(at + digit->size().width / 2, 0);
        at += digit->size().width;
        hit["m_pNumber"].add(digit);
    }
    // The total width is known only now, hence the second pass. With three digits 10 wide, `at` is
    // 30 and the positions become -10, 0 and 10. It moves every child of m_pNumber, not just the
    // digits added above.
    for (const auto& digit : hit["m_pNumber"].children()) digit->setPosition(digit->position().x - at / 2, 0);
    const auto root = hit.root();
    root->setPosition(x, y);
    return root;
}

// Common base of the raid screens. `which` is spliced into the layout names, so "nanman" needs
// gui_main_nanman, obj_nanman_boss and obj_nanman_addbuff. It returns the Sample instead of the
// root, letting callers change texts and nodes before they finish the scene.
Sample raid(const std::string& which)
{
    Sample raid("gui_main_" + which);
    const bool isHulao = which == "hulao";
    raid.text("m_pChapterTile", isHulao ? "虎 牢 关" : "战 南 蛮").text("m_pBossLevel", "86");
    // The bar is set separately from the text and has to agree with it: 1234 of 2000 is 61.7
    // percent.
    raid.text("m_pBossBlood", "1234万/2000万").at<ProgressBar>("m_pBloodBar").setPercent(61.7f);
    // The share also refers to the total of 2000万: 128 of 2000 is 6.40 percent.
    raid.text("m_pNowTotalDamage", "累计伤害:128万 (6.40%)").text("m_pNowRank", "当前排名:12");
    Sample boss("obj_" + which + "_boss"), drum("obj_" + which + "_addbuff");
    boss.play("breathe");
    drum.text("m_pBuffNum", "+36%");
    raid["m_pNodeBoss"].setContent(boss.root());
    raid["m_pNodeAddBuff"].setContent(drum.root());
    return raid;
}
Ref<Node> fightingRaid(const std::string& which)
{
    Sample shown = raid(which);
    shown["damagezone"].add(hit(names[0], "-18324", 40, 50));
    shown["damagezone"].add(hit(names[3], "-9217", 165, 12));
    return inGame(shown.root());
}
Ref<Node> beatenRaid()
{
    Sample shown = raid("hulao");
    // Exchanges the living state for the defeated one, with a countdown to revival.
    shown.hide({"m_pNodeLife"}).show({"m_pNodeDie"}).text("m_pAutoRellifeTime", "00:00:48");
    shown.select("m_pAutoFight");
    return inGame(shown.root());
}
Ref<Node> waitingRaid(const std::string& which)
{
    Sample shown = raid(which);
    // Replaces the blood text and bar value that raid has already set, so it must come after that
    // call.
    shown.text("m_pBossBlood", "2000万/2000万").at<ProgressBar>("m_pBloodBar").setPercent(100);
    shown.hide({"m_pNodeActive"}).show({"m_pNotAcive"}).text("m_pTimeStart", "00:04:38");
    return inGame(shown.root());
}
Ref<Node> rank(const std::string& which)
{
    Sample list("gui_" + which + "_rank");
    for (int i = 0; i < 10; ++i) {
        list.text(fmt::format("m_pUserName{}", i), names[i]);
        // Each place loses 27万 and 1.35 points, which keeps the share in line with a total of
        // 2000万. The first row reads 312万 (15.60%) and the tenth 69万 (3.45%).
        list.text(fmt::format("m_pAttack{}", i),
                  fmt::format("{}万 ({:.2f}%)", 312 - i * 27, 15.6 - i * 1.35));
    }
    return over(fightingRaid(which), list.root());
}
// Fills the winning view in both cases; a loss then hides it and shows the losing one.
Ref<Node> report(bool won)
{
    Sample report("gui_hulao_score");
    report.text("m_pBossLevel", "吕布品阶:86").text("m_pLevelTime", "耗时:08分32秒");
    Sample scores("obj_hulao_scorehave");
    // One row more than in rank, with the same formula; the eleventh gives 42万 (2.10%).
    for (int i = 0; i < 11; ++i) {
        scores.text(fmt::format("m_pUserName{}", i), names[i]);
        scores.text(fmt::format("m_pAttack{}", i),
                    fmt::format("{}万 ({:.2f}%)", 312 - i * 27, 15.6 - i * 1.35));
    }
    // The score table is a layout of its own, placed in the scroll view as a single child.
    report.at<ScrollView>("m_pNodeWinSub").show({scores.root()});
    report.at<List>("NodeLuckyPlayer").showRows(7, [](int index) -> Ref<Node> {
        Sample lucky("obj_boss_scorelucky");
        return lucky.text("name", names[index]).root();
    });
    if (!won) {
        report.hide({"m_pNodeWin"}).show({"m_pNodeLose"});
        report["m_pNodeFailScroll"].setContent(Sample("obj_hulao_scoreLab").root());
    }
    return inGame(report.root());
}

Ref<Node> hunt(bool open)
{
    Sample hunt("gui_main_huarong");
    hunt.text("m_pNowRank", "27关")
        .text("m_pNowTotalDamage", "3")
        .text("m_pTimeStart", "02:14:09")
        .hide({"star3"});
    // The sample texts above are set in both states; just the visible node differs.
    if (!open) hunt.hide({"m_pNodeActive"}).show({"m_pNotActive"});
    return inGame(hunt.root());
}
// Serves as a screen of its own and as the background for the quick result, card and spirit
// pop-ups.
Ref<Node> stage()
{
    Sample stage("gui_huarong_chapter");
    stage.text("m_pCurDungeonNum", "12")
        .text("m_pMoroll", "24")
        .text("m_pBuffAttack", "+10%")
        .text("m_pBuffLife", "+5%");
    const uint16_t foes[] = {33, 35, 39};
    const char* const drops[] = {"中级经验丹", "精铁", "武将魂魄"};
    // Nodes are numbered from 0 here, so the same index serves foes, drops and widget names.
    // Morale rises from +2 to +4.
    for (int i = 0; i < 3; ++i) {
        const auto n = std::to_string(i);
        stage["m_pNode" + n].setContent(make<ZR_NodeGerCard>(foes[i]));
        stage.text("m_pMorale" + n, fmt::format("士气+{}", i + 2)).text("m_pItem" + n, drops[i]);
    }
    return inGame(stage.root());
}
// After a win three of the four slots are filled; after a loss all four are hidden and their names
// cleared.
Ref<Node> quickResult(bool won)
{
    Sample result("gui_huarong_celeritybattle");
    result.text("m_pDungeon", "12").text("m_pMorale", won ? "+3" : "0");
    if (!won) result.hide({"m_pWin"}).show({"m_pLose"});
    for (int i = 1; i <= 4; ++i) {
        const auto n = std::to_string(i);
        // Slots 1 to 3 yield the item ids 21100 to 21102. The value for slot 4 is built as well
        // but not used.
        const RewardTempleteValue reward{RewardTempleteValue::Item, uint16_t(21099 + i), 500};
        if (won && i < 4) result["item" + n].setContent(rewardIcon(reward));
        result.text("itemname" + n, won && i < 4 ? RewardLook(reward).name : "");
        result["node" + n].setVisible(won && i < 4);
    }
    return over(stage(), result.root());
}
Ref<Node> cards(bool turned)
{
    Sample window("gui_huarong_passreward");
    window.text("m_pNextRewardLevel", "20")["m_pNodeCommit"].setVisible(turned);
    // Runs parallel to `pictures`: the same index supplies text and image of one card.
    const char* const rewards[] = {"银两:50000", "吕布:1", "元宝:20"};
    const char* const pictures[] = {"item_card_21100.png", "card_87.png", "item_card_21101.png"};
    for (int i = 0; i < 3; ++i) {
        Sample card("obj_general_card2");
        card.text("Consume", "点击翻开").text("Reward", rewards[i]).picture("CardIcon", pictures[i]);
        // The middle card is marked as taken whether or not the cards are turned.
        card["Taked"].setVisible(i == 1);
        // Hides one face to reveal the other: turned cards lose "back", unturned ones "front".
        card[turned ? "back" : "front"].setVisible(false);
        window[fmt::format("m_pRewardItem{}", i)].setContent(card.root());
    }
    return over(stage(), window.root());
}
Ref<Node> huntRank()
{
    Sample list("gui_huarong_rank");
    list.text("m_pTextList", "今日排行").at<Button>("starItem2").setSelected(true);
    for (int i = 0; i < 10; ++i) {
        const auto n = std::to_string(i);
        // Scores fall by 5 per place, from 86 down to 41, and the rewards below by 40, from 500
        // down to 140.
        list.text("m_pUserName" + n, names[i]).text("m_pScore" + n, fmt::format("{}关", 86 - i * 5));
        list.text("m_pReward" + n, fmt::format("{}元宝", 500 - i * 40));
    }
    return over(hunt(true), list.root());
}

Ref<Node> gods()
{
    Sample gods("gui_main_god"), grid("obj_god_dungeonlist");
    gods.text("times_desc", "今日免费次数").text("m_pTotalTimes", "3").text("m_pPayTimes", "20");
    // Twelve titles paired by position with the twelve face numbers below.
    const char* const titles[] = {"天神关羽", "天神张飞", "天神赵云", "天神吕布", "天神典韦", "天神甘宁",
                                  "天神马超", "天神黄忠", "天神周瑜", "天神孙策", "天神张辽", "天神许褚"};
    const int faces[] = {4, 8, 6, 87, 35, 67, 7, 9, 65, 62, 34, 39};
    for (int i = 0; i < 12; ++i) {
        Sample god("obj_dungeon_godunit");
        god.text("m_pGodName", titles[i]).picture("m_pGodIcon", fmt::format("face_{}.png", faces[i]));
        // Turns the running index into two digits counted from 1: the first cycles through 1 to 4,
        // the second grows after every fourth god. Index 0 gives 11, index 5 gives 22 and index 11
        // gives 43.
        grid[fmt::format("m_pDungeoUint{}{}", i % 4 + 1, i / 4 + 1)].setContent(god.root());
    }
    gods.at<ScrollView>("m_pScrollNode").show({grid.root()});
    return inGame(gods.root());
}
Ref<Node> duel()
{
    Sample duel("gui_god_ready");
    duel.text("m_pGodName", "天神吕布").picture("m_pGodFaceIcon", "card_87.png");
    duel.text("m_pDropItem1", "方天画戟碎片").text("m_pDropItem2", "神将魂");
    duel.text("m_pFreeOrPayTip", "免费").text("m_pPayPriceForTenTimesTip", "元宝:140");
    const uint16_t mine[] = {4, 8, 6, 5, 7, 9};
    for (int i = 0; i < 6; ++i) {
        // Supplies the name and quality colour. The level and "+2" captions are typed in
        // separately, so changing the 2 here does not update them.
        const GerLook look(mine[i], 2);
        Sample head("obj_general_god");
        head.text("m_pGerName", look.kind->gerName)
            .text("m_pLevelNumber", "28")
            .text("m_pQualityNumber", "+2");
        head.picture("m_pGerFaceIcon", fmt::format("face_{}.png", mine[i]))["m_pQualityColor"].setColor(
            look.color());
        // Marks the third head as the selected one.
        head["m_pSelectFrame"].setVisible(i == 2);
        duel[fmt::format("m_pNodeGer{}", i + 1)].setContent(head.root());
    }
    return inGame(duel.root());
}
Ref<Node> tenDuels()
{
    Sample list("gui_main_sweep2");
    list.show({"m_pOver", "m_pNodeEnd"}).at<List>("m_pScoller").showRows(10, [](int index) -> Ref<Node> {
        Sample row("obj_sweep_crusadelist2");
        row.text("m_pFightNum", fmt::format("第{}次挑战", index + 1))
            .text("m_pExp", "1200")
            .text("m_pCoin", "8000");
        // Blank entries are deliberate padding: all six item texts are written, so unused ones are
        // cleared.
        const char* const drops[] = {"方天画戟碎片x1", "神将魂x2", "精铁x3", "", "", ""};
        for (int i = 0; i < 6; ++i) row.text(fmt::format("m_pItem{}", i), drops[i]);
        // Counting from 0, rows 1, 4 and 7 fail, which are the second, fifth and eighth fights.
        // The reward texts are still set, but the failure view is shown in place of the winning
        // one.
        if (index % 3 == 1) row.hide({"m_pNodeWin", "m_pDetailHideNode"}).show({"m_pNodeFail", "m_pFailTip"});
        return row.root();
    });
    return over(gods(), list.root());
}

Ref<Node> bridge()
{
    Sample bridge("gui_main_longboard");
    bridge.text("m_pTitle", "当 阳 桥 头").text("m_pItem1", "精铁*1").text("m_pItem2", "中级经验丹*1");
    bridge.text("m_pMoney", "50元宝请援，全军战力大增")
        .text("m_pUpNum", "请点选2名武将歇战")
        .text("m_pTimes", "3");
    bridge.text("m_pBossLevel", "27")["m_p2Up"].setVisible(true);
    const uint16_t mine[] = {4, 8, 6, 5, 7, 9};
    for (int i = 0; i < 6; ++i) {
        // One look feeds the figure, its name and the name's colour, so the three agree for each
        // slot.
        const GerLook look(mine[i], 2, 28);
        bridge[fmt::format("m_pNodeGer{}", i + 1)].setContent(make<ZR_NodeGer>(look));
        bridge.text(fmt::format("m_pGerName{}", i + 1), look.name());
        bridge[fmt::format("m_pGerName{}", i + 1)].setColor(look.color());
    }
    return inGame(bridge.root());
}
// Lays three rewards over the bridge and hides the fourth slot, which the layout numbers from 1
// like the others.
Ref<Node> bridgeReward()
{
    Sample window("gui_longboard_passward");
    for (int i = 1; i <= 4; ++i) {
        const auto n = std::to_string(i);
        const RewardTempleteValue reward{RewardTempleteValue::Item, uint16_t(21099 + i), 500};
        // The comma joins both calls into one statement under the `if`. Splitting them needs
        // braces, or slot 4 would get a name as well.
        if (i < 4)
            window["icon" + n].setContent(rewardIcon(reward)),
                window.text("name" + n, RewardLook(reward).text());
        window["node" + n].setVisible(i < 4);
    }
    return over(bridge(), window.root());
}

// Pop-ups that need no sample data are created right here from their layout name and laid over a
// newly built scene.
const Exhibits raids{
    {"raids hulao", [] { return fightingRaid("hulao"); }},
    {"raids hulao beaten", beatenRaid},
    {"raids hulao waiting", [] { return waitingRaid("hulao"); }},
    {"raids hulao rank", [] { return rank("hulao"); }},
    {"raids hulao drums", [] { return over(fightingRaid("hulao"), Sample("gui_hulao_addbuff").root()); }},
    {"raids hulao report", [] { return report(true); }},
    {"raids hulao report lost", [] { return report(false); }},
    {"raids nanman", [] { return fightingRaid("nanman"); }},
    {"raids nanman waiting", [] { return waitingRaid("nanman"); }},
    {"raids nanman help",
     [] { return over(fightingRaid("nanman"), Sample("gui_nanman_addbuffreinforcements").root()); }},
    {"raids huarong", [] { return hunt(true); }},
    {"raids huarong waiting", [] { return hunt(false); }},
    {"raids huarong stage", stage},
    {"raids huarong spirit", [] { return over(stage(), Sample("gui_huarong_addbuff").root()); }},
    {"raids huarong won", [] { return quickResult(true); }},
    {"raids huarong lost", [] { return quickResult(false); }},
    {"raids huarong cards", [] { return cards(false); }},
    {"raids huarong cards turned", [] { return cards(true); }},
    {"raids huarong rank", huntRank},
    {"raids huarong rules", [] { return over(hunt(true), Sample("gui_huarong_des").root()); }},
    {"raids god", gods},
    {"raids god duel", duel},
    {"raids god ten", tenDuels},
    {"raids changban", bridge},
    {"raids changban reward", bridgeReward},
};

}
