#pragma once

#include "core/Store.h"
#include "player/data/LordBefore.h"

// The lord has reached a new level, by whatever has brought him experience. He is told once: where a fight ends, or by the
// main scene as soon as he has read what has raised him; then what his level opens.
class Rise : public Store<Rise>
{
public:
    LordBefore before;        // how he stood until then; level 0 once he has been told
    int openingsToldUpTo = 0; // the level; 0 as long as he hasn't risen

    void add(const LordBefore& stoodBefore);
    void tell(); // he reads it now

    // Who still shows what may have raised him, such as the spoils of an exploration, holds one of these.
    using Hold = std::shared_ptr<const void>;
    [[nodiscard]] Hold hold();
    bool mayBeTold() const;

private:
    std::weak_ptr<const void> m_hold;
    double m_since = 0;
};
