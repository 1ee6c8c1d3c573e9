#pragma once

#include "engine/nodes/Label.h"
#include "engine/nodes/ScrollView.h"

#include <map>

// A scrolling list or grid of equal rows, measured by its first one. Only rows in sight exist.
class List : public ScrollView
{
public:
    using MakeRow = std::function<Ref<Node>(int index)>;

    List();

    // Shows anything that can be counted and indexed; the list keeps a copy.
    //     list->show(names, [](auto& name, int index) { return make<ZR_NodeName>(name); });
    template <class Items, class Make>
    void show(Items items, Make makeRow)
    {
        const int count = int(items.size());
        showRows(count, [items = std::move(items), makeRow](int index) -> Ref<Node> {
            return makeRow(items[size_t(index)], index);
        });
    }
    // Asks for everything again and keeps the reader's place: as far from the edge that it is filled from. A row
    // that isn't made leaves a gap.
    void showRows(int count, MakeRow makeRow);
    void refresh(int index);    // asks for one row again
    Node* row(int index) const; // null when out of sight
    int count() const { return m_count; }
    void scrollToStart(); // the edge that it is filled from
    void scrollTo(int index, float seconds = 0);

    // A tap on a row that none of its buttons took.
    std::function<void(int index)> onTouched;

    // Stands in its middle while there is nothing in it.
    void setEmptyText(std::string_view text);

    // The finger has let go of a list that it had pulled half a row beyond an edge: the first row's, or the last one's.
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
    float passed() const;
    float length() const; // of what is in sight
    void measure();
    Rect place(int index) const;
    void showEmptyText(bool shown);
    void layOut(float passed);
    void update(); // makes rows that came into sight and drops those that left it

    int m_count = 0;
    MakeRow m_makeRow;
    Size m_rowSize;
    std::vector<float> m_begins{0};   // of each line of rows, and of one more
    float m_length = 0;               // of all rows
    std::map<int, Ref<Cell>> m_cells; // in sight
    Ref<Label> m_emptyText;
    Point m_shownAt;
};
