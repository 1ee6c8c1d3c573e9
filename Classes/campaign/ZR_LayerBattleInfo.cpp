/*
 * Lists the chapters that the lord has reached in one campaign line and leads to the other lines
 * and into a chapter. onResetWnd rebuilds the list from ZR_ChapterManager, so the window itself
 * keeps little more than its page. Another line is entered through the Hub, while a chapter is
 * first asked for and replaces this window when its message has come.
 */
#include "campaign/ZR_LayerBattleInfo.h"

#include "campaign/ZR_NodeDowninfo.h"
#include "campaign/data/Messages.h"
#include "campaign/data/ZR_ChapterManager.h"
#include "core/text/Text.h"
#include "generals/widgets/ZR_NodeGer.h"
#include "player/data/ZR_RoleData.h"
#include "player/widgets/Hub.h"
#include "ui/message/ZR_Message.h"

#include "engine/nodes/List.h"

#include <ranges>

namespace {

// One chapter in the list. Names and clicks are bound before the layout is opened, and the nodes
// are filled after it.
class ZR_LayerDungonCoordinateUnit : public View
{
public:
    ZR_LayerDungonCoordinateUnit(const CampaignLine& line, const ZR_ChapterData& chapter,
                                 std::function<void()> enter)
    {
        Ref<Node> boss, warning, fresh, over, perfect;
        Ref<Label> section, name, advice;
        bind("m_pBoss", boss);
        bind("m_pCoordinateName1", section);
        bind("m_pCoordinateName2", name);
        bind("m_pDes", advice);
        bind("m_pNewOpen", fresh);
        bind("m_pOver", over);
        bind("m_pPerfect", perfect);
        bind("m_pNodeBattleWarn", warning);
        BIND(m_pRoute);
        click("clickGo", std::move(enter));
        open(line.chapterRow);

        // A perfect chapter counts as over whatever isPassed says. Over and fresh exclude each
        // other; the mark for perfect comes on top of over.
        const bool isOver = chapter.isPerfect || line.isPassed(chapter);
        section->setText(chapter.section);
        name->setText(chapter.name);
        advice->setText(chapter.adviceText);
        if (const GerLook look(chapter.boss); look) boss->setContent(make<ZR_NodeGer>(look));
        fresh->setVisible(!isOver);
        over->setVisible(isOver);
        perfect->setVisible(chapter.isPerfect);
        warning->setVisible(!isOver);
        // The warning is a layout of its own, loaded into its node just where there is still
        // something to fight.
        if (!isOver) open("ccbfiles/obj_chapter_battlewarn.ccbi", warning.get());
    }

    // The march winds from side to side, and begins at the lowest row.
    void takePlace(bool isRight, bool isFirst)
    {
        // Rows on the left stay as the layout has them. The first chapter has no route, since
        // nothing leads to it.
        if (isRight) play("right");
        m_pRoute->setVisible(!isFirst);
    }

private:
    Ref<Node> m_pRoute;
};

}

ZR_LayerBattleInfo::ZR_LayerBattleInfo(int page) : m_page(page)
{
    std::array<Ref<Button>, 3> tabs;
    bind("m_pNormalBt", tabs[0]);
    bind("m_pAdvanceBt", tabs[1]);
    bind("m_pHardBt", tabs[2]);
    BIND(myScollerView);
    bind("next", m_next);
    follow<ZR_ChapterManager, ZR_RoleData>();
    open("ccbfiles/gui_main_chapter_2.ccbi");
    // The buttons are handed over as they are now, so this must follow the opening of the layout.
    m_tabs.set({tabs.begin(), tabs.end()}, [this](int line) { chooseLine(line); });
}

void ZR_LayerBattleInfo::onResetWnd()
{
    const auto& lines = ZR_ChapterManager::getInstance()->lines;
    const auto* line = ZR_ChapterManager::getInstance()->lineOfPage(m_page);
    if (!line) return;
    // The line's index among the lines is also that of its tab; chooseLine relies on the same
    // order.
    m_tabs.show(int(line - lines.data()));
    const std::string next = ZR_ChapterManager::getInstance()->whatOpensNext(*line);
    m_next->setText(next);
    m_next->setVisible(!next.empty());
    std::vector<uint16_t> reached;
    // Ids are kept instead of pointers, and each row looks its chapter up when it is made.
    for (auto& chapter : line->chapters | std::views::reverse)
        if (line->isReached(chapter)) reached.push_back(chapter.id);
    // With five chapters reached the rows run from 0, the newest, to 4, the oldest, which gets no
    // route. With none it is -1, which fits no row.
    const int first = int(reached.size()) - 1;
    myScollerView->show(reached, [this, first](uint16_t id, int index) -> Ref<Node> {
        const auto place = ZR_ChapterManager::getInstance()->getChapterDataByID(id);
        if (!place) return nullptr;
        const auto row =
            make<ZR_LayerDungonCoordinateUnit>(*place.line, *place.chapter, [this, id] { enter(id); });
        // Odd rows go to the right.
        row->takePlace(index % 2, index == first);
        return row;
    });
}

// Each line is a page of its own.
void ZR_LayerBattleInfo::chooseLine(int index)
{
    const Page page = ZR_ChapterManager::getInstance()->lines[size_t(index)].page;
    const auto* role = ZR_RoleData::getInstance();
    if (!role->isOpen(page.gate)) {
        ZR_Message::toast(fillIn("需要等级达到%d才能开启", role->openLevel(page.gate)));
        // The tab that was touched must not stay chosen; onResetWnd shows the one of this page
        // again.
        return dirty();
    }
    if (auto* hub = above<Hub>(this)) hub->enter(page.sub);
}

void ZR_LayerBattleInfo::enter(uint16_t chapter)
{
    // The window stays until the answer is there, so that the next one finds the chapter's data.
    ZR_ChapterManager::getInstance()->cs_battle_info(chapter);
    expect(message::chapter, [this, chapter] { replaceLayer(make<ZR_NodeDowninfo>(chapter)); });
}
