/*
 * Lets the player roll several sets of bonuses at once, compare them with the present ones, and
 * keep one. The sets come from ZR_TeamData::batch, and m_chosen is the row picked or `nothing`.
 * choose only marks a row and redraws; keep sends the choice, while reroll and leave first ask if
 * an unsaved batch would be lost. A Drilled event clears the choice and m_rows, so that the next
 * redraw fades in the new rows.
 */
#include "team/ZR_LayerAidGerBatBox.h"

#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "generals/widgets/ZR_NodeGer.h"
#include "ui/message/ZR_Message.h"

// A batch not yet saved decides the place: if it belongs to the first aide, the window opens
// there, whichever place was asked for.
static int placeThatWaits(int otherwise)
{
    const auto* team = ZR_TeamData::getInstance();
    return team->checkBatDataRefresh() ? team->getRefreshGerIndex() : otherwise;
}

ZR_LayerAidGerBatBox::ZR_LayerAidGerBatBox(int place)
    : DrillWindow(placeThatWaits(place), ZR_TeamData::Drill::Batch)
{
    BIND(m_pNode0);
    bind("none", m_none);
    bind("first", m_first);
    bind("next", m_next);
    // The base class binds a number for the special bonus only; these two must be bound before its
    // first redraw writes to them.
    bind("m_pLabelAtkNum", m_bonuses[LiBox::Attack].number);
    bind("m_pLabelHpNum", m_bonuses[LiBox::HP].number);
    for (size_t i = 0; i < m_sets.size(); ++i) {
        const auto n = std::to_string(i + 1);
        Set& set = m_sets[i];
        bind("refresh" + n, set.row);
        bind("m_pLabelSpecialName" + n, set.values[LiBox::Special]);
        bind("m_pLabelSpecialAttr" + n, set.values[LiBox::Attack]);
        bind("m_pLabelSpecialHP" + n, set.values[LiBox::HP]);
        for (size_t kind = 0; kind < set.better.size(); ++kind)
            bind("better" + n + "_" + std::to_string(kind), set.better[kind]);
        bind("onUseThisAttr" + n, set.use);
        click("onUseThisAttr" + n, [this, i] { choose(int(i)); });
    }
    click("onBatRefreshClick", [this] { reroll(); });
    click("onSaveClick", [this] { keep(); });
    click("onBackClick", [this] { leave(); });
    on<Drilled>([this](const Drilled&) {
        m_chosen = nothing;
        m_rows = 0;
    });
    open("ccbfiles/gui_main_propertyrefresh_01.ccbi");
}

void ZR_LayerAidGerBatBox::onResetWnd()
{
    DrillWindow::onResetWnd();
    m_pNode0->setContent(aide().ger ? make<ZR_NodeGer>(*aide().ger) : nullptr);

    const size_t count = std::min(ZR_TeamData::getInstance()->batch.size(), m_sets.size());
    // The batch may have shrunk or gone since the choice: row 3 can't stay chosen when only 2 sets
    // are left.
    if (m_chosen >= int(count)) m_chosen = nothing;
    m_none->setVisible(count == 0);
    m_first->setVisible(count == 0);
    m_next->setVisible(count > 0);
    for (size_t i = 0; i < m_sets.size(); ++i) {
        // Once a set is chosen, the other rows are hidden until the choice is undone.
        m_sets[i].row->setVisible(i < count && (m_chosen == nothing || m_chosen == int(i)));
        if (i < count) showSet(i);
    }
    // Only after the loop, because showSet takes rows from the old m_rows upwards as new.
    m_rows = count;
}

void ZR_LayerAidGerBatBox::showSet(size_t row)
{
    const auto& boxes = ZR_TeamData::getInstance()->batch[row].boxes;
    const Set& set = m_sets[row];
    const auto& now = aide();
    for (size_t kind = 0; kind < boxes.size(); ++kind) {
        const LiBox& box = boxes[kind];
        const bool isSpecial = kind == LiBox::Special;
        set.values[kind]->setText(isSpecial ? box.ofWhom() : percentText(box.value()),
                                  gradeColor(box.star()));
        // A special bonus is better if it belongs to the aide who stands here and his isn't active
        // yet; its value is then his gerTypeID. The other two are compared by size, and an equal
        // value doesn't count.
        set.better[kind]->setVisible(isSpecial
                                         ? now.ger && !now.isActive() && box.value() == now.ger->gerTypeID
                                         : box.value() > now.boxes[kind].value());
    }
    set.use->setSelected(m_chosen == int(row));
    // Rows that were already there don't fade in again. New ones follow each other by 0.06
    // seconds, so row 2 waits 0.12.
    if (row < m_rows) return;
    set.row->setOpacity(0);
    set.row->run(wait(0.06f * float(row)) + fadeTo(0.15f, 255));
}

void ZR_LayerAidGerBatBox::choose(int set)
{
    // Choosing the same set again undoes the choice and brings the other rows back.
    m_chosen = m_chosen == set ? nothing : set;
    dirty();
}

// What would be lost is asked for first.
void ZR_LayerAidGerBatBox::reroll()
{
    if (!pays()) return;
    const auto drillAnew = bound(this, [this] { drill(); });
    const auto ask = [this](const char* text, const char* yes, const char* no, auto then,
                            std::function<void()> otherwise) {
        ZR_Message::box({.title = "温馨提示:",
                         .yes = yes,
                         .no = no,
                         .then = then,
                         .otherwise = std::move(otherwise),
                         .asks = atThisCost(text)});
    };
    // The first case that fits asks, so a chosen set goes before the warnings. Here the second
    // button drills anew and gives up the choice; in the two cases below it does nothing.
    if (m_chosen != nothing)
        ask("你选择了属性，是否保存当前选择的属性？", "保存", "刷新", bound(this, [this] { keep(); }),
            drillAnew);
    else if (ZR_TeamData::getInstance()->checkBatDataRefresh())
        ask("本次刷新没有保存新的属性，是否继续刷新？", "继续刷新", "不刷新", drillAnew, {});
    else if (ZR_TeamData::getInstance()->getUp4StarIsLocked(m_place))
        ask("有四星级以上属性未锁定，是否继续刷新？", "继续刷新", "不刷新", drillAnew, {});
    else
        drill();
}

void ZR_LayerAidGerBatBox::keep() const
{
    if (m_chosen != nothing) return ZR_TeamData::getInstance()->cs_ger_select_refresh_info(m_chosen);
    // Without a choice nothing is sent, and the message depends on whether a batch is waiting.
    ZR_Message::toast(getText(ZR_TeamData::getInstance()->checkBatDataRefresh() ? 10000385 : 10000384));
}

void ZR_LayerAidGerBatBox::leave()
{
    if (!ZR_TeamData::getInstance()->checkBatDataRefresh()) return popLayer();
    const auto go = bound(this, [this] { popLayer(); });
    // With a set chosen, agreeing only calls keep(), and the other button closes the page. Without
    // one, agreeing closes it and gives up the batch.
    if (m_chosen != nothing)
        ZR_Message::box({getText(10000316), getText(10000377), getText(10000374), getText(10000375),
                         bound(this, [this] { keep(); }), go});
    else
        ZR_Message::box({getText(10000316), getText(10000376), getText(10000372), getText(10000373), go});
}
