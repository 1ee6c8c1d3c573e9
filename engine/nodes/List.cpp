#include "engine/nodes/List.h"

#include "engine/Scheduler.h"

#include <limits>

// One row's place, which hears the taps that no button in it took.
struct List::Cell : Node {
    Cell(List& list, int index) : list(list), index(index)
    {
        standAt(list.place(index));
        touch.enabled = true;
        touchRole = TouchRole::Press;
    }
    void standAt(Rect place)
    {
        setSize({place.width, place.height});
        setPosition(place.x, place.y);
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
        const Ref<List> alive(&list);
        const auto touched = list.onTouched;
        touched(index);
    }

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
    if (m_emptyText) return m_emptyText->setText(text);
    m_emptyText = make<Label>(text, 13);
    m_emptyText->setColor(faintText);
    m_emptyText->setVisible(false);
    add(m_emptyText);
}

// Not at once, nor while something lies before the list, such as a wheel: the rows may be on their way.
void List::showEmptyText(bool shown)
{
    if (!m_emptyText) return;
    if (!shown) {
        stop("empty");
        m_emptyText->setVisible(false);
    } else if (!m_emptyText->visible() && !scheduler::isRunning(this, "empty")) {
        every("empty", 0.3f, [this](float) {
            if (!touches::isInSight(*this, worldPoint({size().width / 2, size().height / 2}))) return;
            stop("empty");
            m_emptyText->setVisible(true);
            m_emptyText->setOpacity(0);
            m_emptyText->run(fadeTo(0.2f, 255));
        });
    }
}

// How much lies out of sight before the first row that is in it.
float List::passed() const
{
    if (direction() == Direction::Horizontal) return -offset().x;
    return fromBottom ? -offset().y : offset().y - lowestOffset().y;
}

float List::length() const { return direction() == Direction::Horizontal ? size().width : size().height; }

// Or nearly: a finger that trembles isn't looking for earlier lines.
bool List::isAtEnd() const
{
    constexpr float near = 24;
    const float left = m_length - length() - passed();
    return left <= 1 || (left <= near && left < passed());
}

void List::showRows(int count, MakeRow makeRow)
{
    const Ref<List> alive(this);
    float before = passed();
    const bool staysAtEnd = live && isAtEnd();
    const auto reads = std::exchange(m_reads, {});
    if (reads) before -= begin(reads->first);
    m_items.reset();
    m_count = count;
    m_makeRow = std::move(makeRow);
    for (const auto& [index, cell] : std::exchange(m_cells, {})) cell->removeFromParent();

    Ref<Node> first;
    for (int i = 0; i < count && !first; ++i) first = m_makeRow(i);
    m_rowSize = first ? first->size() : Size{};
    measure();
    if (reads) before += begin(reads->second);
    layOut(staysAtEnd ? std::numeric_limits<float>::max() : before);
    showEmptyText(count == 0);
}

// Where each line of rows begins, counted from the first one.
void List::measure()
{
    const auto along = [this](Size size) {
        return direction() == Direction::Horizontal ? size.width : size.height;
    };
    m_begins = {0};
    for (int i = 0; i < m_count; i += columns) {
        const Ref<Node> row = uneven ? m_makeRow(i) : nullptr;
        m_begins.push_back(m_begins.back() + along(row ? row->size() : m_rowSize) + gap);
    }
}

// A glide goes on over the new content, and so does a move to another page when there are as many as before.
void List::layOut(float passed)
{
    m_length = std::max(0.f, m_begins.back() - gap);
    const bool across = direction() == Direction::Horizontal;
    if (live && !uneven && !across && m_length > length()) // who is at its end sees no sliver of a row above
        m_length = *std::ranges::lower_bound(m_begins, m_length - length()) + length();
    const Size before = contentSize();
    setContentSize(across ? Size{m_length, size().height} : Size{size().width, m_length});
    if (contentSize() != before) container()->stopActions();
    container()->setPosition(limited(across       ? Point{-passed, 0}
                                     : fromBottom ? Point{0, -passed}
                                                  : Point{0, lowestOffset().y + passed}));
    for (const auto& [index, cell] : m_cells) cell->standAt(place(index));
    if (m_emptyText) m_emptyText->setPosition(size().width / 2, size().height / 2);
    update();
}

// Of the line that the row stands in, also of one that there isn't.
float List::begin(int index) const
{
    return m_begins[std::min(size_t(index / columns), m_begins.size() - 1)];
}

Rect List::place(int index) const
{
    const float along = begin(index), length = begin(index + columns) - along - gap;
    const float beside = index % columns;
    if (direction() == Direction::Horizontal)
        return {along, contentSize().height - beside * (m_rowSize.height + gap) - m_rowSize.height, length,
                m_rowSize.height};
    const float width = m_rowSize.width + gap, margin = (size().width - columns * width + gap) / 2;
    return {margin + beside * width, fromBottom ? along : contentSize().height - along - length,
            m_rowSize.width, length};
}

// The lines in sight follow from the place alone, however long the list is.
void List::update()
{
    m_shownAt = offset();
    int first = 0, end = 0;
    if (m_rowSize.width > 0 && m_rowSize.height > 0) {
        const auto begun = std::ranges::upper_bound(m_begins, passed()) - m_begins.begin();
        const auto inSight = std::ranges::lower_bound(m_begins, passed() + length()) - m_begins.begin();
        first = std::max(0, int(begun) - 1) * columns;
        end = std::min(m_count, int(inSight) * columns);
    }
    auto old = std::exchange(m_cells, {});
    for (int index = first; index < end; ++index) {
        if (auto known = old.extract(index)) {
            m_cells.insert(std::move(known));
            continue;
        }
        const Ref<Cell> cell = m_cells[index] = make<Cell>(*this, index);
        container()->add(cell);
        cell->show(m_makeRow(index));
    }
    for (const auto& [index, cell] : old) cell->removeFromParent();
}

Node* List::row(int index) const
{
    const auto found = m_cells.find(index);
    return found == m_cells.end() || found->second->children().empty()
               ? nullptr
               : found->second->children().front().get();
}

void List::refresh(int index)
{
    if (const auto found = m_cells.find(index); found != m_cells.end()) {
        const Ref<Cell> cell = found->second;
        cell->show(m_makeRow(index));
    }
}

// Its first row in sight is veiled only as far as it is cut off.
Edges List::softEdges() const
{
    Edges edges = ScrollView::softEdges();
    if (fromBottom) return edges;
    const auto next = std::ranges::upper_bound(m_begins, passed());
    if (next != m_begins.begin() && next != m_begins.end())
        edges.top = std::min({edges.top, passed() - *std::prev(next), *next - passed()});
    return edges;
}

void List::scrollToStart()
{
    if (fromBottom)
        setOffset({0, highestOffset().y});
    else
        ScrollView::scrollToStart();
}

void List::scrollTo(int index, float seconds)
{
    const Rect at = place(index);
    setOffset(limited({-at.x, size().height - at.top()}), seconds);
}

void List::scrollToEnd()
{
    const bool isLowest = direction() == Direction::Horizontal || fromBottom;
    setOffset(isLowest ? lowestOffset() : highestOffset());
}

void List::leadTo(int index, float seconds)
{
    if (std::exchange(m_ledTo, index) != index) scrollTo(std::max(0, index - columns), seconds);
}

void List::touchEnded(const Touch& touch)
{
    const float beyondStart = -passed(), beyondEnd = passed() - std::max(0.f, m_length - length());
    const float half = (direction() == Direction::Horizontal ? m_rowSize.width : m_rowSize.height) / 2;
    const float enough = m_length > length() ? half : std::max(half, length() / 5);
    const bool isPulled = hasMoved() && std::max(beyondStart, beyondEnd) > enough;
    ScrollView::touchEnded(touch);
    if (const auto pulled = onPulled; isPulled && pulled) pulled(beyondEnd > beyondStart);
}

void List::setSize(Size size)
{
    if (size == this->size()) return;
    const float before = passed();
    Node::setSize(size);
    layOut(before);
}
