/*
 * Shows one chapter with its battles, its reward and the ways to its neighbours. showChapter
 * chooses the chapter, and onResetWnd redraws it from ZR_ChapterManager and finds out by
 * comparison whether a new battle has opened. A victory left there by a fight sets off a chain:
 * tellNews, then offerReward, then showNextChapter. m_isCompleted carries through it whether this
 * fight finished the chapter. Clicks send requests, and what they change comes back through
 * messages and redraws.
 */
#include "campaign/ZR_NodeDowninfo.h"

#include "campaign/data/Messages.h"
#include "campaign/data/ZR_ChapterManager.h"
#include "core/text/Grade.h"
#include "core/text/Tables.h"
#include "core/text/Text.h"
#include "generals/widgets/ZR_NodeGer.h"
#include "items/widgets/Reward.h"
#include "player/data/ZR_RoleData.h"
#include "player/widgets/Hub.h"
#include "player/widgets/ZR_LayerNewFuncTip.h"
#include "ui/message/ZR_Message.h"

#include "engine/nodes/Action.h"
#include "engine/nodes/List.h"

#include <algorithm>

namespace {

ZR_ChapterManager& campaign() { return *ZR_ChapterManager::getInstance(); }

// The battlefield of a chapter, as its fights show it.
std::string fieldOf(int map)
{
    // "a/b/field.ccbi" becomes "field.png". Without a slash rfind gives npos, and adding 1 makes
    // it 0, so the name is taken from its start. An id that the table lacks gives an empty name.
    std::string picture;
    eachRow("xml/chapter/maps.xml", [&](Row row) {
        if (row.number("id") != map) return;
        const std::string_view layout = row["bottom"];
        const size_t from = layout.rfind('/') + 1;
        picture = std::string(layout.substr(from, layout.rfind('.') - from)) + ".png";
    });
    return picture;
}

// One battle of the chapter. It shows the state at the time it was made; a change needs a new row.
class ZR_NodeDungeonUnit : public View
{
public:
    ZR_NodeDungeonUnit(const char* layout, const ZR_DungeonData& dungeon, bool isOpen)
    {
        Ref<Label> name, times, cost;
        Ref<Node> general, warning, again, fight, sweeps, closed;
        std::array<Ref<Node>, 3> stars;
        std::array<Ref<Node>, 2> items;
        std::array<Ref<Label>, 2> itemNames;
        bind("level_name", name);
        bind("lefttimes", times);
        bind("m_pCostEnergy", cost);
        bind("m_pNodeGer", general);
        bind("m_pNodeBattleWarn", warning);
        bind("m_pClickBattle", fight);
        bind("m_pAgain", again);
        bind("m_pNodeSweep", sweeps);
        bind("m_pNotOpen", closed);
        bind("star", stars);
        for (size_t i = 0; i < items.size(); ++i) {
            bind(fillIn("m_pItem%d", i), items[i]);
            bind(fillIn("m_pItem%dName", i), itemNames[i]);
        }
        // The clicks keep the id and not the dungeon, which is a reference into data that may
        // change under the row.
        click("onBattleClick", [id = dungeon.id] { campaign().cs_battle_challenge(id); });
        click("onSweepClick", [id = dungeon.id] { campaign().offerSweep(id); });
        open(layout);
        play("open1");

        const auto* role = ZR_RoleData::getInstance();
        // A battle that is still shown locked is not new, so its warning appears with the row that
        // replaces it.
        const bool isNew = isOpen && dungeon.stars == 0;
        name->setText(dungeon.name);
        times->setText(fillIn("%d/%d", dungeon.leftTimes, dungeon.maxTimes));
        cost->setText(std::to_string(dungeon.costEnergy));
        // The colour is a hint; the battle can still be clicked.
        if (role->energy.left < dungeon.costEnergy) cost->setColor(lackingColor);
        if (const GerLook look(dungeon.icon); look) general->setContent(make<ZR_NodeGer>(look));
        for (size_t i = 0; i < items.size(); ++i) {
            const RewardTempleteValue drop{RewardTempleteValue::Item, dungeon.drops[i], 1};
            const RewardLook look(drop);
            itemNames[i]->setText(look.name, look.color());
            // An item without a name is unknown to the tables, and its place stays empty.
            if (!look.name.empty()) items[i]->setContent(rewardIcon(drop));
        }
        // Two stars light the nodes 0 and 1.
        for (int i = 0; i < 3; ++i) stars[size_t(i)]->setVisible(dungeon.stars > i);
        fight->setVisible(dungeon.stars == 0);
        again->setVisible(dungeon.stars > 0);
        // Sweeping takes all three stars and the level for it.
        sweeps->setVisible(dungeon.stars == 3 && role->level >= role->sweepLv);
        closed->setVisible(!isOpen);
        warning->setVisible(isNew);
        if (isNew) open("ccbfiles/obj_chapter_battlewarn.ccbi", warning.get());
    }
};

// What the chapter pays who has won all its battles with three stars.
class ZR_NodeReword : public View
{
public:
    ZR_NodeReword(const char* layout, const ZR_ChapterData& chapter)
    {
        Ref<Label> coin, gold, reputation;
        Ref<Button> get;
        bind("rewordNum1", coin);
        bind("rewordNum2", gold);
        bind("rewordText", reputation);
        bind("m_pGetReward", get);
        click("getReward", [id = chapter.id] { campaign().cs_battle_perfect_reward(id); });
        open(layout);
        coin->setText(std::to_string(chapter.coin));
        gold->setText(std::to_string(chapter.gold));
        reputation->setText(std::to_string(chapter.reputation));
        // Can be pressed between winning the last star and taking the reward; afterwards the title
        // says that it is taken.
        get->setEnabled(chapter.isPerfect && !chapter.isRewarded);
        if (chapter.isRewarded) get->setTitle("已领取");
    }
};

// The chapter before or after; null where there is none yet.
const ZR_ChapterData* neighbour(const ZR_ChapterManager::Place& place, int step)
{
    // Steps along the line's own array. From the first chapter -1 gives index -1 and so null, as
    // does a step past the last or to a chapter not yet reached. The pointer leads into the line's
    // data, so take the id from it if it must last.
    const auto& chapters = place.line->chapters;
    const auto index = place.chapter - chapters.data() + step;
    if (index < 0 || index >= std::ssize(chapters)) return nullptr;
    const auto& chapter = chapters[size_t(index)];
    return place.line->isReached(chapter) ? &chapter : nullptr;
}

}

ZR_NodeDowninfo::ZR_NodeDowninfo(uint16_t chapter)
{
    BIND(m_pField, chapterText, m_pBefore, m_pNext, scrollsize, m_pPerfectNode);
    click("downinfoBefore", [this] { goToNeighbour(-1); });
    click("downinfoNext", [this] { goToNeighbour(1); });
    click("downinfoClose", [this] {
        if (auto* hub = above<Hub>(this)) hub->reopen();
    });
    on<ChapterRewarded>([this](const ChapterRewarded& rewarded) {
        // The way on is offered after the rewards have been seen, and just if he hasn't turned to
        // another chapter meanwhile.
        showRewards(rewarded.rewards, "完美通关", bound(this, [this, chapter = rewarded.chapter] {
                        if (chapter == m_chapter) showNextChapter();
                    }));
    });
    follow<ZR_ChapterManager, ZR_RoleData>();
    open("ccbfiles/gui_main_campaign_3.ccbi");
    // The list's index is the battle's place in the chapter, as onResetWnd shows them in that
    // order.
    scrollsize->onTouched = [this](int index) { // as its button; a locked one doesn't hear it
        const auto* chapter = campaign().getChapterDataByID(m_chapter).chapter;
        if (chapter) campaign().cs_battle_challenge(chapter->dungeons.at(size_t(index)).id);
    };
    // Comes last, as it fills the nodes that the layout has brought.
    showChapter(chapter);
}

void ZR_NodeDowninfo::showChapter(uint16_t id)
{
    // An unknown id leaves the chapter shown before as it was.
    const auto place = campaign().getChapterDataByID(id);
    if (!place) return;
    m_chapter = id;
    // Taken over before the redraw, or onResetWnd would see the difference to the former value as
    // a battle just won.
    m_nowDungeon = place.line->nowDungeon;
    m_isCompleted = false;
    onResetWnd();
    scrollsize->scrollToStart();
    // Without a movement, as the list has just been filled.
    scrollToNewest(0);
    run(call([this] { offerReward(); }));
}

void ZR_NodeDowninfo::goToNeighbour(int step)
{
    const auto place = campaign().getChapterDataByID(m_chapter);
    const auto* chapter = place ? neighbour(place, step) : nullptr;
    if (!chapter) return;
    // The chapter is shown when its data has come; until then the old one stays. The id is copied
    // for the wait.
    campaign().cs_battle_info(chapter->id);
    expect(message::chapter, [this, id = chapter->id] { showChapter(id); });
}

void ZR_NodeDowninfo::onResetWnd()
{
    const auto place = campaign().getChapterDataByID(m_chapter);
    if (!place) return;
    const auto& [line, chapter, none] = place;
    // If 12 was known and the line is now at 13, exchange stores 13 and returns 12, and 13 > 12
    // tells of a win. The next redraw compares 13 with 13, so a win is noticed once.
    const bool hasWon = line->nowDungeon > std::exchange(m_nowDungeon, line->nowDungeon);
    // Before the list is filled, because its rows ask m_unlocking whether to look locked.
    if (hasWon) playNewOpen();

    m_pField->setPicture(fieldOf(chapter->map));
    chapterText->setText(chapter->name);
    m_pBefore->setVisible(neighbour(place, -1));
    m_pNext->setVisible(neighbour(place, 1));
    m_pPerfectNode->setContent(make<ZR_NodeReword>(line->reward, *chapter));
    scrollsize->show(chapter->dungeons, [this](auto& dungeon, int) -> Ref<Node> {
        // Looked up for each row, as refresh may make one long after this method has returned.
        const auto* line = campaign().getDungeonDataByID(dungeon.id).line;
        if (!line) return nullptr;
        const bool isOpen = line->isOpen(dungeon) && dungeon.id != m_unlocking;
        return make<ZR_NodeDungeonUnit>(line->dungeonRow, dungeon, isOpen);
    });
    if (hasWon) scrollToNewest(0.5f);
    // Taken out of the manager, so that later redraws don't tell the same victory again.
    if (const auto victory = std::exchange(campaign().victory, {}))
        run(call([this, victory] { tellNews(*victory); }));
}

// One battle before the newest stays in sight.
void ZR_NodeDowninfo::scrollToNewest(float seconds)
{
    // The newest is the first battle without a star. If that is the fourth, index 3, the list goes
    // to 2; if it is the first, to 0. A chapter won throughout isn't moved. The chapter must
    // exist, which both callers have checked.
    const auto& dungeons = campaign().getChapterDataByID(m_chapter).chapter->dungeons;
    const auto newest = std::ranges::find(dungeons, 0, &ZR_DungeonData::stars);
    if (newest != dungeons.end())
        scrollsize->scrollTo(std::max(int(newest - dungeons.begin()) - 1, 0), seconds);
}

// The newest battle is shown locked for a moment, and then its lock springs.
void ZR_NodeDowninfo::playNewOpen()
{
    // m_nowDungeon is already the new one here. If it belongs to another chapter, there is no lock
    // to show in this one.
    const auto opened = campaign().getDungeonDataByID(m_nowDungeon);
    if (!opened || opened.chapter->id != m_chapter) return;
    m_unlocking = opened.dungeon->id;
    m_isOpening = true;
    const int index = int(opened.dungeon - opened.chapter->dungeons.data());
    after(
        1,
        [this, index] {
            // Cleared before the refresh, or the new row would be built locked again.
            m_unlocking = 0;
            scrollsize->refresh(index);
            auto seen = bound(this, [this](bool) { m_isOpening = false; });
            // There may be no such row at the moment. Then the end is reported at once, or
            // m_isOpening would stay set for good.
            auto* row = dynamic_cast<View*>(scrollsize->row(index));
            row ? row->play("open", seen) : seen(false);
        },
        "unlock");
}

// When he is back from a fight: what his new level has opened, the chapter's reward, and the way on.
void ZR_NodeDowninfo::tellNews(const ZR_ChapterManager::Victory& victory)
{
    // Set before anything is offered, since showNextChapter reads it at the end of the chain.
    m_isCompleted = victory.completed == m_chapter;
    const auto offer = bound(this, [this] { offerReward(); });
    // If the tip goes ahead it has been given the offer for afterwards; if not, the offer is made
    // here.
    if (!ZR_LayerNewFuncTip::getIsGoNewTip(offer)) offerReward();
}

void ZR_NodeDowninfo::offerReward()
{
    const auto* chapter = campaign().getChapterDataByID(m_chapter).chapter;
    // Nothing to take, so the chain goes straight on.
    if (!chapter->isPerfect || chapter->isRewarded) return showNextChapter();
    // Yes sends the request, and the chain goes on when ChapterRewarded arrives. No goes on at
    // once.
    ZR_Message::box({.title = "完美通关",
                     .text = "恭喜主公！本战役的所有关卡均以完美告破，您可以领取本战役的完美通关的奖励了。",
                     .yes = "领取",
                     .no = "稍后",
                     .then = [id = m_chapter] { campaign().cs_battle_perfect_reward(id); },
                     .otherwise = bound(this, [this] { showNextChapter(); })});
}

void ZR_NodeDowninfo::showNextChapter()
{
    // Clears the mark as it reads it, so the several ways that lead here announce a finished
    // chapter once. If he merely opened the chapter, nothing is said.
    if (!std::exchange(m_isCompleted, false)) return;
    const auto place = campaign().getChapterDataByID(m_chapter);
    // Without a next chapter he is told what would open it, on a second line that is left out if
    // there is nothing to tell.
    if (!neighbour(place, 1)) {
        const std::string next = campaign().whatOpensNext(*place.line);
        ZR_Message::box("战报", fillIn("主公你已经成功通关了\"%s\".", place.chapter->name) +
                                    (next.empty() ? "" : "\n" + next));
        return;
    }
    // Yes takes the same way as the arrow to the next chapter.
    ZR_Message::box({.title = "战报",
                     .text = fillIn("主公你已经成功通关了\"%s\".\n可以开始下一章", place.chapter->name),
                     .yes = "前往下一章节",
                     .no = "继续本章节",
                     .then = bound(this, [this] { goToNeighbour(1); })});
}
