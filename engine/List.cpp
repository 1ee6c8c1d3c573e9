/*
 * Keeps cells only for the rows in sight, however many the list has. showRows() stores the row
 * maker, measures one row and calls layOut(), which sets the content's length and restores the
 * place; update() then drops the cells that have left the view and makes those that have come in.
 * All rows are taken to be as large as the measured one, so place() finds a position from the
 * index alone.
 */
#include "engine/List.h"

// One row's place, which hears the taps that no button in it took.
struct List::Cell : Node {
    Cell(List& list, int index) : list(list), index(index)
    {
        setSize(list.m_rowSize);
        touch.enabled = true;
        touchRole = TouchRole::Press;
    }
    void show(const Ref<Node>& row)
    {
        removeAllChildren();
        if (!row) return;
        row->standIn({0, 0, row->size().width, row->size().height});
        add(row);
    }
    bool touchBegan(const Touch&) override { return static_cast<bool>(list.onTouched); }
    void touchEnded(const Touch& touch) override
    {
        if (!hit(touch.position) || !list.onTouched) return;
        // The handler may drop the list or set another onTouched, so the list is held and the
        // function copied for the call.
        const Ref<List> alive(&list);
        const auto touched = list.onTouched;
        touched(index);
    }

    // Not a Ref: the list holds its cells in m_cells, and the two would keep each other alive.
    List& list;
    int index;
};

List::List()
{
    // Whoever moves the container, by finger, code or action: the rows in sight are there when it is drawn.
    beforeDraw([this] {
        if (offset() != m_shownAt) update();
    });
}

void List::setEmptyText(std::string_view text)
{
    m_emptyText = make<Label>(text, 13);
    m_emptyText->setColor({150, 132, 104});
    m_emptyText->setVisible(false);
    add(m_emptyText);
}

// Not at once: the rows may be on their way.
void List::showEmptyText(bool shown)
{
    if (!m_emptyText || m_emptyText->visible() == shown) return;
    m_emptyText->setVisible(shown);
    m_emptyText->setOpacity(0);
    m_emptyText->stopActions();
    if (shown) m_emptyText->run(wait(0.3f) + fadeTo(0.2f, 255));
}

// The place as a distance from the first row, which still means the same after the content's
// length has changed.
float List::distanceFromStart() const
{
    if (direction() == Direction::Horizontal) return offset().x;
    return fromBottom ? offset().y : offset().y - lowestOffset().y;
}

void List::showRows(int count, MakeRow makeRow)
{
    const Ref<List> alive(this);
    const float place = m_filled ? distanceFromStart() : 0;
    m_count = count;
    m_makeRow = std::move(makeRow);
    const auto old = std::exchange(m_cells, {});
    for (const auto& cell : old) cell->removeFromParent();

    Ref<Node> first;
    // Built only to be measured, then let go: update() asks for the same index again, so m_makeRow
    // must bear repeated calls. When no index gives a row, the size is zero and no cells are made.
    for (int i = 0; i < count && !first; ++i) first = m_makeRow(i);
    m_rowSize = first ? first->size() : Size{};
    layOut(place);
    m_filled = true;
    showEmptyText(count == 0);
}

// A glide goes on over the new content, and so does a move to another page when there are as many as before.
void List::layOut(float distance)
{
    // Rounded up: 7 rows in 3 columns give 9 / 3 = 3 lines. At 40 high with a gap of 5 they take 3
    // * 45 - 5 = 130, as no gap follows the last.
    const int lines = (m_count + columns - 1) / std::max(columns, 1);
    const bool across = direction() == Direction::Horizontal;
    const float step = (across ? m_rowSize.width : m_rowSize.height) + gap;
    const float length = lines > 0 ? lines * step - gap : 0;
    const Size before = contentSize();
    setContentSize(across ? Size{length, size().height} : Size{size().width, length});
    if (contentSize() != before) container()->stopActions();
    container()->setPosition(limited(across       ? Point{distance, 0}
                                     : fromBottom ? Point{0, distance}
                                                  : Point{0, lowestOffset().y + distance}));
    for (const auto& cell : m_cells) cell->setPosition(place(cell->index));
    if (m_emptyText) m_emptyText->setPosition(size().width / 2, size().height / 2);
    update();
}

Point List::place(int index) const
{
    const int line = index / columns, column = index % columns;
    const float stepX = m_rowSize.width + gap, stepY = m_rowSize.height + gap;
    if (direction() == Direction::Horizontal)
        return {line * stepX, contentSize().height - column * stepY - m_rowSize.height};
    // Centres the columns: 3 of 100 with gaps of 5 in a width of 320 leave (320 - 315 + 5) / 2 = 5
    // on each side.
    const float margin = (size().width - columns * stepX + gap) / 2;
    return {margin + column * stepX,
            fromBottom ? line * stepY : contentSize().height - line * stepY - m_rowSize.height};
}

void List::update()
{
    m_shownAt = offset();
    const Rect view{-m_shownAt.x, -m_shownAt.y, size().width, size().height};
    const auto inSight = [&](int index) {
        const Point at = place(index);
        return !view.intersection({at.x, at.y, m_rowSize.width, m_rowSize.height}).empty();
    };
    std::vector<Ref<Cell>> left;
    for (const auto& cell : m_cells)
        if (!inSight(cell->index)) left.push_back(cell);
    for (const auto& cell : left) {
        std::erase(m_cells, cell);
        cell->removeFromParent();
    }
    if (m_count == 0 || m_rowSize.width <= 0 || m_rowSize.height <= 0) return;

    // The first line in sight follows from the place alone, however long the list is.
    const bool across = direction() == Direction::Horizontal;
    const float step = (across ? m_rowSize.width : m_rowSize.height) + gap;
    const float before = across ? view.x : fromBottom ? view.y : contentSize().height - view.top();
    int index = std::max(0, static_cast<int>(before / step)) * columns;
    for (; index < m_count; ++index) {
        if (!inSight(index)) {
            // When the view begins in the gap after the first line, that line is out of sight
            // already, so only a later one ends the search.
            if (index % columns == 0 && index >= (static_cast<int>(before / step) + 1) * columns) break;
            continue;
        }
        if (std::ranges::any_of(m_cells, [&](auto& cell) { return cell->index == index; })) continue;
        auto cell = make<Cell>(*this, index);
        cell->setPosition(place(index));
        m_cells.push_back(cell);
        container()->add(cell);
        cell->show(m_makeRow(index));
    }
}

Node* List::row(int index) const
{
    for (const auto& cell : m_cells)
        if (cell->index == index) return cell->children().empty() ? nullptr : cell->children().front().get();
    return nullptr;
}

void List::refresh(int index)
{
    // Over a copy, because m_makeRow is the caller's code and may change m_cells.
    for (const auto& cell : std::vector(m_cells))
        if (cell->index == index) cell->show(m_makeRow(index));
}

void List::scrollToStart()
{
    if (fromBottom)
        setOffset({0, highestOffset().y});
    else
        ScrollView::scrollToStart();
}

void List::scrollTo(int index)
{
    const Point at = place(index);
    // Brings the row's top to the view's top: in a view 200 high, a row of 40 at 300 gives -140,
    // which shows 140 to 340.
    setOffset(limited({-at.x, size().height - m_rowSize.height - at.y}));
}

void List::setSize(Size size)
{
    if (size == this->size()) return;
    const float place = m_filled ? distanceFromStart() : 0;
    Node::setSize(size);
    if (m_filled) layOut(place);
}

void List::onEnter() { update(); }
