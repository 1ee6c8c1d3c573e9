#pragma once

#include "engine/Director.h"
#include "engine/nodes/Button.h"
#include "engine/nodes/ScrollView.h"

#include <string>
#include <vector>

// Looks at the stage as a player would, and says what is wrong with it: texts that are cut, covered or too dim,
// buttons that overlap or do nothing, and what a window didn't find in its layout.
class Inspector
{
public:
    static std::vector<std::string> faults();

private:
    struct Sight {
        Rect clip;                             // what can be seen of a node at most
        bool slidesX = false, slidesY = false; // the player can scroll to what is cut on this way
        const Node* page = nullptr;            // of those that he can swipe through, the one that he sees
        bool deaf = false;                     // nothing here hears a touch
        float opacity = 1;
    };
    struct Text {
        Ref<Label> label; // a late answer may take it away while its contrast is measured
        Rect area;
        bool slides;
    };
    struct Press {
        Button* button;
        Rect area;
    };

    void look(Node& node, Sight sight);
    void lookAt(Node& node, const Sight& sight);
    void read(Label& label, const Sight& sight);
    bool hideBehind(const Rect& blocker); // true if there was a button
    void compareButtons();
    void compareTexts();
    void measureContrast();

    std::vector<Text> m_texts;
    std::vector<Press> m_presses;
    std::vector<std::string> m_faults;
};
