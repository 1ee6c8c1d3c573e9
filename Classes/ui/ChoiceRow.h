#pragma once

#include "engine/nodes/List.h"
#include "engine/nodes/View.h"

// A row by which somebody or something is chosen, wherever it is touched: its button only says so. The list asks for it:
//     chooseByRow(*scrollsize);
class ChoiceRow : public View
{
public:
    virtual void choose() = 0;
};

inline void chooseByRow(List& list)
{
    list.onTouched = [&list](int index) {
        const Ref<ChoiceRow> row(dynamic_cast<ChoiceRow*>(list.row(index))); // the choice may close the list
        if (row) row->choose();
    };
}
