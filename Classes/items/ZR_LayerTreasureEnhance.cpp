/*
 * Raises the rank of a treasure by feeding it up to four others. m_meal holds their uids and is
 * shared with the list that chooses them; the places and the preview of experience and rank are
 * drawn from it. The meal stays untouched when the request goes out, and showRise empties it once
 * ItemRefined has come. During the show onResetWnd does nothing, until endShow drops m_show and
 * has the window drawn again.
 */
#include "items/ZR_LayerTreasureEnhance.h"

#include "items/ZR_LayerListTreasureEnhance.h"
#include "items/data/ItemAttribute.h"
#include "items/widgets/ZR_NodeItem.h"

#include "core/text/Text.h"
#include "ui/LevelBar.h"
#include "ui/Lines.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

ZR_LayerTreasureEnhance::ZR_LayerTreasureEnhance(uint64_t uid) : ItemWindow(uid), m_meal(make<TreasureMeal>())
{
    BIND(m_pExpBar, m_pExp, m_pRank, m_pTextExp, m_pTextNextExp, m_pDiscrible);
    std::array<Ref<Node>, 4> places;
    bind("place", places);
    click("onUpdateClick", [this] { onUpdateClick(); });
    click("onAutoUpdateClick", [this] { onAutoUpdateClick(); });
    on(&ZR_LayerTreasureEnhance::showRise);
    follow<ItemManager>();
    openWith("ccbfiles/gui_enhance_teasurerank.ccbi", "m_pCard", "m_pGerName");
    // Has to follow openWith, since the nodes bound to places are there only once the layout is
    // open.
    m_places = offeringPlaces(places, [this](size_t place) { onPlaceClicked(place); });
}

void ZR_LayerTreasureEnhance::onResetWnd()
{
    if (m_show) return;
    // Done before the cards are shown, because their filter asks the meal: what no longer suits
    // the eater must have left it by then.
    if (const ItemData* eater = this->item()) m_meal->keepWhatSuits(*eater);
    const ItemData* item = showCards([this](auto& each) { return m_meal->contains(each.itemUID); });
    if (!item) return;

    const auto progress = item->progress();
    m_pExpBar->setPercent(progress.percent());
    m_pExp->setText("经验：" + progress.text());
    // With 500 needed and 300 gained the text says 200; with nothing needed it is left empty.
    m_pTextNextExp->setText(progress.needed ? fillIn("下阶需要：%d", progress.needed - progress.exp) : "");
    showMeal(*item);
}

void ZR_LayerTreasureEnhance::showMeal(const ItemData& item)
{
    for (size_t i = 0; i < m_places.size(); ++i) {
        const ItemData* food = ItemManager::getInstance()->getItemDataByUID(m_meal->places[i]);
        m_places[i]->show(food ? make<ZR_NodeItem>(*food, true) : nullptr);
    }
    m_pTextExp->setText(fillIn("可获经验：%d", m_meal->expFor(item)));

    const int rank = m_meal->rankOf(item);
    // Runs even if the next line replaces the text, because it also records m_shownRank, from
    // which showRise measures the rise. A meal that lifts rank 2 to 4 then reads +2 → +4.
    showRank(item.itemRank);
    if (rank > item.itemRank) showLine(*m_pRank, fillIn("品阶：+%d → +%d", item.itemRank, rank));
    showLines(m_pDiscrible, attributesRising(item, *item.templete(), item.itemLevel, rank));
}

void ZR_LayerTreasureEnhance::showRank(int rank)
{
    m_shownRank = rank;
    m_pRank->setText(fillIn("品阶：+%d", rank));
}

void ZR_LayerTreasureEnhance::onPlaceClicked(size_t place)
{
    const ItemData* item = this->item();
    if (!item) return ZR_Message::toast("请选择需要炼化的宝物。");
    // A filled place is emptied before the rank is checked, so food can be taken back even when
    // the treasure has reached its highest rank.
    if (m_meal->places[place]) {
        m_meal->places[place] = 0;
        return dirty();
    }
    if (item->isAtHighestRank()) return ZR_Message::toast("已经是最高品阶了");
    pushLayer(make<ZR_LayerListTreasureEnhance>(m_uid, m_meal));
}

void ZR_LayerTreasureEnhance::onUpdateClick()
{
    const ItemData* item = this->item();
    if (!item || item->isAtHighestRank()) return ZR_Message::toast("已经达到最大品阶。");
    if (m_meal->things().empty()) return ZR_Message::toast("炼化至少需要一张宝物卡。");
    // Food with a rank above 0 has been refined itself, so its loss is confirmed first; a meal of
    // nothing but rank 0 goes off without a question.
    const bool isCostly = std::ranges::any_of(m_meal->foods(), [](auto& food) { return food->itemRank > 0; });
    if (!isCostly) return cs_item_eat_rank();
    ZR_Message::box({.title = " ",
                     .text = "有炼化过的宝物会被吞噬，请确定是否需要吞噬掉它？",
                     .no = "取消",
                     .then = bound(this, [this] { cs_item_eat_rank(); })});
}

void ZR_LayerTreasureEnhance::cs_item_eat_rank()
{
    ItemManager::getInstance()->cs_item_eat(m_uid, m_meal->things());
}

void ZR_LayerTreasureEnhance::onAutoUpdateClick()
{
    const ItemData* item = this->item();
    if (!item) return ZR_Message::toast("请选择需要炼化的宝物。");
    // The box returns a value that a void method can't pass on, hence the cast.
    if (m_meal->isFull()) return static_cast<void>(ZR_Message::box("提示", "添加失败，最多可添加4个宝物"));
    if (item->isAtHighestRank()) return ZR_Message::toast("已经是最高品阶了");
    m_meal->fill(*item);
    // Speaks up only if the meal is still empty after filling; food chosen earlier is enough to go
    // on.
    if (m_meal->things().empty()) return ZR_Message::toast("没有未升阶宝物");
    dirty();
}

// After a no the food stays chosen.
void ZR_LayerTreasureEnhance::showRise(const ItemRefined& refined)
{
    const ItemData* item = this->item();
    if (refined.uid != m_uid || !item || !onStage()) return;
    // The uids in the meal tell which places have something to consume, so this must come before
    // clear().
    for (size_t i = 0; i < m_places.size(); ++i)
        if (m_meal->places[i]) m_places[i]->consume();
    m_meal->clear();
    // Written here because onResetWnd is held back while the show runs.
    m_pTextExp->setText(fillIn("可获经验：%d", 0));

    // Worked out now: during the show showRank lifts m_shownRank to the new rank, and a comparison
    // at the end would find no rise.
    const auto end = [this, hasRisen = item->itemRank > m_shownRank] { endShow(hasRisen); };
    // The same end is given to the show and put behind the filling of the bar, so a show cut short
    // and one played out finish alike.
    m_show = playShow(end);
    m_pExpBar->run(fillLevels(*m_pExpBar, m_shownRank, item->itemRank, item->progress().percent(),
                              [this](int rank) { showRank(rank); }) +
                   call(end));
}

void ZR_LayerTreasureEnhance::endShow(bool hasRisen)
{
    m_show = nullptr;
    // Also removes the call to end that may still be waiting behind the filling, which would
    // otherwise run endShow a second time.
    m_pExpBar->stopActions();
    if (hasRisen) hailRank("par1");
    dirty();
}
