/*
 * Plays the windows of the generals: feeding, rising in rank, choosing for a place, recruiting and
 * joining pieces. The fixture fills the server with four generals, asks for all that the windows
 * need and waits for the last answer. Tests then work in two ways: through scripts that change the
 * server and push the change, or through scripted answers that stand in for the server's own.
 * Several of them act while a show is running, because the data change at once and the screen
 * follows later; both are checked.
 */
#include "Player.h"

#include "generals/ZR_CallGeneralMainView.h"
#include "generals/ZR_LayerGerEnhance.h"
#include "generals/ZR_LayerGerUnion.h"
#include "generals/ZR_LayerGerUpdate.h"
#include "generals/ZR_NodeGerList.h"
#include "generals/data/RankUp.h"
#include "generals/data/ZR_CallGeneralData.h"
#include "generals/widgets/ZR_LayerGeneralinfo.h"
#include "items/data/ItemManager.h"
#include "player/data/ZR_RoleData.h"
#include "team/data/ZR_TeamData.h"

#include "core/text/Text.h"
#include "engine/Director.h"

// 刘玄德 of level 12, whose general 张飞 has two weak friends to devour, and a double.
class GeneralWindows : public PlayerTest
{
protected:
    GeneralWindows()
    {
        // Uids 2 and 3 are food, 4 is of the same type 8 as uid 1 and serves as his double, and
        // the 25 pieces are for the last test. Only uid 1 stands in the lineup.
        server.run("clear generals\n"
                   "set level = 30\n"
                   "add generals(uid 1, type 8, level 5, exp 2500)\n"
                   "add generals(uid 2, type 29)\n"
                   "add generals(uid 3, type 30, exp 90000)\n"
                   "add generals(uid 4, type 8)\n"
                   "add items(uid 900, type 20015, number 25)\n"
                   "clear lineup\n"
                   "add lineup(place 1, general 1)");
        connect();
        ZR_RoleData::getInstance()->cs_role_info();
        ZR_GerManager::getInstance()->cs_ger_info();
        ZR_TeamData::getInstance()->cs_ger_pos_list();
        ItemManager::getInstance()->cs_item_bag();
        ZR_CallGeneralData::getInstance()->cs_card_get_list();
        director::runScene(make<Scene>());
        // The cards are asked for last, and a prize on the sixth shows that they have come.
        while (ZR_CallGeneralData::getInstance()->cards[5].prize.type == 0) { // the last answer
            server.poll(1);
            director::frame(0.1f);
        }
    }

    static void open(const Ref<ZR_LayerWindow>& window) { director::runningScene()->add(window); }
};

TEST_F(GeneralWindows, ARefusedMealStaysOnTheTableAndAnAcceptedOneRaisesHisLevel)
{
    open(make<ZR_LayerGerUpdate>(1, GerCarousel::Everybody));
    tap("自动添加");
    // Uid 3 gives the greater part, 45000, half of the 90000 it has gathered. The double isn't put
    // on the table.
    see("可获取经验：45020");

    server.answer(10422, "reply 10423: u8 2, u64 0");
    tap("升 级");
    see("没有找到要升级的武将");
    see("可获取经验：45020");
    tap("确定");

    // The new level is pushed before the reply, as the window needs it when it hears that the meal
    // was accepted. No message removes the eaten ones: the client takes uids 2 and 3 away by
    // itself, which leaves two of four.
    server.answer(10422, "ask u64 uid, u16 devoured [ u64 who ]\n"
                         "push 10405: u64 1, u16 0, u16 9, u32 0, u32 0, u64 0, u64 9000\n"
                         "reply 10423: u8 1, u64 0");
    tap("升 级");
    see("可获取经验：0");
    see("等级：9");
    EXPECT_EQ(ZR_GerManager::getInstance()->getGerDataArray().size(), 2u);
    server.run("push 10405: u64 1, u16 0, u16 11, u32 0, u32 0, u64 0, u64 11000");
    see("等级：11"); // also what is told later
}

// A quick hand would devour the next eight, unseen.
TEST_F(GeneralWindows, ATapWhileHisLevelsRiseEndsTheShowAndPressesNothing)
{
    // Uids 51 to 80, far more than one meal takes, so that a tap which reached the button would
    // fill the table again.
    server.run("for each in 1..30 add generals(uid 50 + each, type 29, exp 5000)");
    ZR_GerManager::getInstance()->cs_ger_info();
    open(make<ZR_LayerGerUpdate>(1, GerCarousel::Everybody));
    see("张飞");
    tap("自动添加");
    tap("升 级");
    see("可获取经验：0");
    pass(0.3f);
    const int highest = ZR_GerManager::getInstance()->getGerDataByUID(1)->gerLevel;
    // The data already hold the final level while the label is still counting up to it.
    EXPECT_FALSE(isShown(fillIn("等级：%d", highest)));
    tapOn(*see("自动添加"));
    // Too short for the show to have ended by itself, so the final level is there because of the
    // tap. The 0 below shows that the button under the finger did nothing.
    pass(0.05f);
    EXPECT_TRUE(isShown(fillIn("等级：%d", highest)));
    EXPECT_TRUE(isShown("可获取经验：0"));
}

TEST_F(GeneralWindows, HeRisesInRankWithHisDouble)
{
    open(make<ZR_LayerGerEnhance>(1, GerCarousel::Lineup));
    tap("更换");
    tap("选择");
    tap("进 阶");
    // His 0, the double's 0 and one for the step.
    see("张飞(1阶)");
    EXPECT_FALSE(ZR_GerManager::getInstance()->getGerDataByUID(4));
    pass(1); // the show is over
    tap("进 阶");
    see("进阶需要吞噬一张相同的武将卡");
}

TEST_F(GeneralWindows, ADoubleTapRaisesHimOnceAndTheNextStepNeedntWaitForTheShow)
{
    // Four more doubles besides uid 4, so that it isn't a lack of them that stops a second rise.
    server.run("set silver = 9000000\nfor each in 1..4 add generals(uid 50 + each, type 8)");
    ZR_GerManager::getInstance()->cs_ger_info();
    open(make<ZR_LayerGerEnhance>(1, GerCarousel::Everybody));
    const Label* button = see("进 阶");
    live(0.5f);
    // Asks the manager each time, since the rank has to be seen changing while frames run.
    const auto rank = [] { return ZR_GerManager::getInstance()->getGerDataByUID(1)->gerQuality; };
    for (const int next : {1, 2}) {
        tapOn(*button);
        // Goes frame by frame, for ten seconds at most, and stops as soon as the answer has raised
        // him, so that the next tap falls right behind it.
        for (int frames = 0; frames < 600 && rank() < next; ++frames) live(1 / 60.f);
        live(0.1f);
        // The second half of the double tap. If it counted, the rank would be one too high 0.3
        // seconds later; the next round then begins while the show of this one still runs.
        tapOn(*button);
        pass(0.3f);
        EXPECT_EQ(rank(), next);
    }
}

// Rank, level and silver, as the window has promised them: up to a tier's first rank, and with what the double has cost.
TEST_F(GeneralWindows, ARiseInRankBringsWhatItsPreviewSays)
{
    server.run("set silver = 900000\npush 10109: u32 silver");
    for (const int rank : {0, 1, 7}) {
        // The server numbers the new general one above last_general, so ranks 0, 1 and 7 get the
        // uids 101, 102 and 108 and don't meet. The lord's own general is put back to rank 2 each
        // time, as the round before has raised him.
        server.run(
            fillIn("set last_general = %d\ngain_general(type 8)\n"
                   "for general in generals where general.uid = last_general\n"
                   "    set general.rank = %d\n    set general.level = 9\n    general_changed(general)\n"
                   "for general in generals where general.uid = 1\n"
                   "    set general.rank = 2\n    general_changed(general)",
                   100 + rank, rank));
        pass(0.1f);
        const GerData& general = *ZR_GerManager::getInstance()->getGerDataByUID(1);
        const GerData& cost = *ZR_GerManager::getInstance()->getGerDataByUID(101 + rank);
        // Has to be worked out before the request: afterwards the double is gone and must not be
        // read any more. For rank 7 the plain sum would be 2 + 7 + 1 = 10, which the tier cuts
        // short.
        const RankUp preview(general, &cost);
        const int64_t silver = ZR_RoleData::getInstance()->coin;
        ZR_GerManager::getInstance()->cs_ger_up_rank(1, cost.gerID);
        pass(0.1f);
        // The reference still leads to the general, who is changed in place by the answer.
        EXPECT_EQ(general.gerQuality, preview.quality);
        EXPECT_EQ(general.gerLevel, preview.level);
        EXPECT_EQ(ZR_RoleData::getInstance()->coin, silver - preview.silver);
    }
}

// The step into a tier takes materials, so his double can't teach him anything.
TEST_F(GeneralWindows, BeforeATierNoLevelIsPromised)
{
    // Uid 1 gets level 6 and rank 4, his double uid 4 level 9 and rank 0.
    server.run("for general in generals where general.type = 8\n"
               "    set general.level = 5 + general.uid\n"
               "    set general.rank = 4 * (general.uid = 1)\n    general_changed(general)");
    open(make<ZR_LayerGerEnhance>(1, GerCarousel::Lineup));
    see("再进一步");
    // His own 6 stands alone, without the 9 of his double as a promise.
    see("等级：6", Match::Whole);
}

TEST_F(GeneralWindows, WhoseKindHasNoRanksHasntReachedTheHighest)
{
    open(make<ZR_LayerGerEnhance>(2, GerCarousel::Everybody));
    see("三星以上的武将方可进阶");
    EXPECT_FALSE(isShown("已达到最高品阶"));
}

// 1 and 1 would lead beyond 精英, which begins at 2.
TEST_F(GeneralWindows, NobodyIsDevouredForNothing)
{
    server.run("for general in generals where general.type = 8\n"
               "    set general.rank = 1\n    general_changed(general)");
    open(make<ZR_LayerGerEnhance>(1, GerCarousel::Lineup));
    see("不能跨阶升品，请更换");
    // The whole label is compared, so a promised gain behind the number would not pass.
    see("攻击：819", Match::Whole);
    tap("进 阶");
    see("不能跨阶升品", Match::Whole);
    // The refusal has to come before anything is eaten.
    EXPECT_TRUE(ZR_GerManager::getInstance()->getGerDataByUID(4));
}

TEST_F(GeneralWindows, WhatIsntKnownOfAFighterIsntZero)
{
    const auto isShownOfHim = [](const char* line) {
        return texts(*director::runningScene()).find(line) != std::string::npos;
    };
    // Reads the question and never replies, so the values stay unknown for as long as the test
    // wants.
    server.answer(10416, "ask u64 uid");
    showGeneral(1);
    pass(0.5f);
    // The names follow each other with nothing between them: no value is shown, not even a 0.
    EXPECT_TRUE(isShownOfHim("\"击晕\" \"抗晕\""));
    server.run("push 10417: u64 1, i16 0, i16 0, i16 0, i16 0, i16 0, i16 0, i16 0, i16 0, i16 0, i16 77, "
               "i16 0, i16 0, i16 0, i16 0");
    pass(0.5f);
    // Once told, a real 0 is shown as such, which sets it apart from a value that hasn't come.
    EXPECT_TRUE(isShownOfHim("\"击晕\" \"0\" \"抗晕\" \"77\""));
}

// A helper isn't in the ring of those who fight, so all are in it, and stay there.
TEST_F(GeneralWindows, TheWayBackFromAFighterLeadsToTheHelper)
{
    // Rank 1 puts a bracket behind 张飞's name, by which the test finds his card below.
    server.run("add aides(place 1, general 3)\n"
               "for general in generals where general.uid = 1\n"
               "    set general.rank = 1\n    general_changed(general)");
    ZR_TeamData::getInstance()->cs_ger_pos_list();
    pass(0.1f);
    // Makes sure of the case in question: place 0 means that uid 3 isn't among those who fight.
    ASSERT_EQ(ZR_TeamData::getInstance()->getLiPosByGerID(3), 0);
    open(make<ZR_LayerGerEnhance>(3, GerCarousel::Lineup));
    const auto swipe = [this](float way) { // his card stands beside what he can
        // A way of 60 goes from 70 to 130 and one of -60 from 100 to 40, so both stay on the card.
        const Point from{85 - way / 4, middleOf(*see("等级：")).y};
        touches::began(0, from);
        for (const float part : {0.3f, 0.6f, 1.f}) touches::moved(0, from + Point{way * part, 0});
        touches::ended(0, from + Point{way, 0});
        pass(0.5f);
    };
    see("孙乾");
    swipe(60);
    see("张飞(");
    swipe(-60);
    see("孙乾");
}

TEST_F(GeneralWindows, APlaceIsOfferedToThoseWhoHaveNoDoubleInTheLineup)
{
    open(make<ZR_NodeGerList>(ZR_NodeGerList::Fights, 0)); // 张飞's own place: his double may have it
    see("孙乾");
    see("张飞");
    for (const auto& [kind, place] : {std::pair(ZR_NodeGerList::Fights, 1), {ZR_NodeGerList::Helps, 0}}) {
        // A new scene for each round; otherwise the names in the list before would still be found.
        director::runScene(make<Scene>());
        open(make<ZR_NodeGerList>(kind, place));
        see("孙乾");
        // Neither of the two may be offered: uid 1 fights already, and uid 4 would stand beside
        // his double.
        EXPECT_FALSE(isShown("张飞"));
    }
}

// Whatever becomes of the board while its cards turn, nothing stays shut.
TEST_F(GeneralWindows, TheRecruitingBoardCanBeLeftWhileItsCardsTurn)
{
    const auto* deal = ZR_CallGeneralData::getInstance();
    const auto board = make<ZR_CallGeneralMainView>(true);
    open(board);
    tap("洗 牌");
    // The reference keeps the board alive, so that it can be opened again below. Touches are shut
    // while the cards turn, and leaving must open them although the turning never comes to its
    // end.
    board->removeFromParent(false);
    pass(2);
    EXPECT_TRUE(touches::enabled());
    // The shuffle was cut off, so no card may be drawn until it has been done again.
    EXPECT_FALSE(deal->canCallGeneral);

    ZR_CallGeneralData::getInstance()->cs_card_refresh(); // answered while the board is away
    pass(2);
    EXPECT_TRUE(touches::enabled());

    open(board);
    tap("洗 牌");
    pass(2);
    EXPECT_TRUE(deal->canCallGeneral);
    tap("神兵符 ×1");
    pass(0.5f);
    // He can't know which card was drawn, so the first one marked as taken is looked up, and its
    // prize decides which words are expected.
    const auto drawn = std::ranges::find(deal->cards, true, &ZR_CallGeneralData::Card::isTaked);
    ASSERT_NE(drawn, deal->cards.end());
    const bool isGeneral = drawn->prize.type == RewardTempleteValue::General;
    see(isGeneral ? "招募成功" : "获得奖励"); // iron isn't recruited
    tap("确定");
    see("继续洗牌");
}

// Who pays for new cards hopes for the best.
TEST_F(GeneralWindows, EveryWeaponComesToTheRecruitingBoardOneDay)
{
    constexpr uint16_t greenDragon = 121;
    auto* deal = ZR_CallGeneralData::getInstance();
    for (int deals = 0; deals < 21 && deal->cards[2].prize.valueID != greenDragon; ++deals) {
        // The server deals anew and the client asks for the result. The third card is watched, and
        // the weapon has to turn up within 21 deals.
        server.run("deal_cards");
        deal->cs_card_get_list();
        pass(0.1f);
    }
    EXPECT_EQ(deal->cards[2].prize.valueID, greenDragon);
}

// They are seen while new cards are dealt.
TEST_F(GeneralWindows, TheBacksOfCardsThatAreAllTakenSayWhatTheNextOneCosts)
{
    const auto board = make<ZR_CallGeneralMainView>(false);
    open(board);
    // With 0 the button for opening all cards is hidden; the push of 5 must bring it to a board
    // that is already open.
    server.run("push 10113: u8 0");
    tap("洗 牌");
    pass(2);
    EXPECT_FALSE(isShown("一键全开"));
    server.run("push 10113: u8 5"); // he has paid meanwhile
    tap("一键全开", Match::Whole);
    see("重新发牌");
    // Searches all texts of the board for a price of nothing, which would show if the cost were
    // worked out for a card that no longer exists.
    EXPECT_EQ(texts(*board).find(":0"), std::string::npos);
}

// For ten gold pieces he gets 22000 elsewhere.
TEST_F(GeneralWindows, SilverOnTheRecruitingBoardKeepsItsWorthForYears)
{
    // Stands for a lord who has played for years: if the silver grew with each deal without end,
    // it would pass the limit below.
    server.run("set deals = 3000\ndeal_cards");
    auto* deal = ZR_CallGeneralData::getInstance();
    deal->cs_card_get_list();
    pass(0.1f);
    EXPECT_EQ(deal->cards[4].prize.valueID, currency::silver);
    EXPECT_LT(deal->cards[4].prize.number, 100000u);
}

TEST_F(GeneralWindows, EnoughPiecesMakeAGeneral)
{
    open(make<ZR_LayerGerUnion>(ZR_LayerGerUnion::Pieces));
    see("徐庶碎片");
    tap("合成");
    see("获得奖励");
    tap("确定");
    // 25 pieces less the 20 that a general takes.
    see("5/20");
    // The four of the fixture and the new one.
    EXPECT_EQ(ZR_GerManager::getInstance()->getGerDataArray().size(), 5u);
}
