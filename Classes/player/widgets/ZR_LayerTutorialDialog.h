#pragma once

#include "engine/nodes/View.h"

// Somebody speaks to the lord, letter by letter. A tap shows the rest at once, the next one goes on.
class ZR_LayerTutorialDialog : public View
{
public:
    // style, 1 to 4: who the two speakers are; `left` says which of them has the word.
    ZR_LayerTutorialDialog(std::string_view words, bool speaksLeft, int style,
                           std::function<void()> closed = {});

    void goOn(std::string_view words); // when he has read what was said before

private:
    void speak(std::string_view words);
    void tickShowText(float seconds);
    void onCloseClicked();

    float m_spoken = 0; // letters
    std::vector<std::string> m_next;
    std::function<void()> m_closed;
    Ref<Node> left, right, m_more;
    Ref<Label> text;
};
