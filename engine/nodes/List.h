#pragma once

#include "engine/nodes/Label.h"
#include "engine/nodes/ScrollView.h"

#include <any>
#include <map>
#include <optional>

// A scrolling list or grid of equal rows, measured by its first one. Only rows in sight exist.
class List : public ScrollView
{
public:
    using MakeRow = std::function<Ref<Node>(int index)>;

    List();

    // Shows anything that can be counted and indexed; the list keeps a copy.
    //     list->show(names, [](auto& name, int index) { return make<ZR_NodeName>(name); });
    // Who reads in a live list keeps what he reads, also when the oldest lines go: their records need an operator==.
    template <class Items, class Make>
    void show(Items items, Make makeRow)
    {
        const Ref<List> alive(this);
        const auto shown = std::make_shared<const Items>(std::move(items));
        if constexpr (requires { (*shown)[0] == (*shown)[0]; })
            if (live) followReader(*shown);
        showRows(int(shown->size()), [shown, makeRow](int index) -> Ref<Node> {
            return makeRow((*shown)[size_t(index)], index);
        });
        m_items = shown;
    }
    // Asks for everything again and keeps the reader's place: as far from the edge that it is filled from. A row
    // that isn't made leaves a gap.
    void showRows(int count, MakeRow makeRow);
    void refresh(int index);    // asks for one row again
    Node* row(int index) const; // null when out of sight
    int count() const { return m_count; }
    void scrollToStart(); // the edge that it is filled from
    void scrollToEnd();   // the other one: who has said something sees it
    void scrollTo(int index, float seconds = 0);
    // Brings a row into sight, and the one before it, when it isn't the one that this has brought last: each redraw may
    // say it, and leaves the reader where he has scrolled since.
    void leadTo(int index, float seconds = 0);

    // A tap on a row that none of its buttons took.
    std::function<void(int index)> onTouched;

    // Stands in its middle while there is nothing in it.
    void setEmptyText(std::string_view text);

    // The finger has let go of a list that it had pulled half a row beyond an edge: the first row's, or the last one's.
    // Farther, where all rows are in sight and nothing scrolls.
    std::function<void(bool atEnd)> onPulled;

    bool live = false;   // who is at its end sees what is added there
    bool uneven = false; // its rows aren't equal: each is made once to be measured
    int columns = 1;     // rows side by side (or one above the other in a horizontal list)
    float gap = 0;
    bool fromBottom = false;

    void setSize(Size size) override;
    Edges softEdges() const override;
    void touchEnded(const Touch& touch) override;

private:
    struct Cell;
    template <class Items>
    void followReader(const Items& items)
    {
        const auto* before = std::any_cast<std::shared_ptr<const Items>>(&m_items);
        if (!before) return;
        for (const auto& [old, cell] : m_cells)
            for (int now = 0; now < int(items.size()); ++now)
                if (items[size_t(now)] == (**before)[size_t(old)]) return void(m_reads = {old, now});
    }
    bool isAtEnd() const;
    float passed() const;
    float length() const; // of what is in sight
    void measure();
    float begin(int index) const;
    Rect place(int index) const;
    void showEmptyText(bool shown);
    void layOut(float passed);
    void update(); // makes rows that came into sight and drops those that left it

    int m_count = 0;
    MakeRow m_makeRow;
    std::any m_items;                           // a shared pointer to what show() was given
    std::optional<std::pair<int, int>> m_reads; // a row in sight, and which one it is from now on
    int m_ledTo = -1;
    Size m_rowSize;
    std::vector<float> m_begins{0};   // of each line of rows, and of one more
    float m_length = 0;               // of all rows
    std::map<int, Ref<Cell>> m_cells; // in sight
    Ref<Label> m_emptyText;
    Point m_shownAt;
};
