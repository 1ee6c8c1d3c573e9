#pragma once

#include "core/Store.h"

// The lord has reached a new level, by whatever has brought him experience. He is told once: where a fight ends, or by the
// main scene as soon as he has read what has raised him; then what his level opens. Who goes to see one of these pages
// hears of the others when he is home again.
class Rise : public Store<Rise>
{
public:
    struct Lord {
        int level = 0, energy = 0, discovery = 0;
    };
    Lord before;              // how he stood until then; level 0 once he has been told
    int openingsToldUpTo = 0; // the level; 0 as long as he hasn't risen
    bool isVisiting = false;  // what has opened

    void add(const Lord& stoodBefore);
    bool isNews() const { return before.level > 0; }
    Lord tell(); // he reads it now

    // Who still shows what is read before it, such as the spoils that have raised him, holds one of these.
    using Hold = std::shared_ptr<const void>;
    [[nodiscard]] Hold hold();
    bool mayBeTold() const;

private:
    std::weak_ptr<const void> m_hold;
    double m_since = 0;
};
