/*
 * Reveals one line at a time. m_more is both the sign that a line is complete and the state that a
 * tap looks at: hidden, the tap completes the line; visible, it goes on to the next line from
 * goOn(), or removes the dialog and calls m_closed when none is left.
 */
#include "player/widgets/ZR_LayerTutorialDialog.h"

ZR_LayerTutorialDialog::ZR_LayerTutorialDialog(std::string_view words, bool speaksLeft, int style,
                                               std::function<void()> closed)
    : m_closed(std::move(closed))
{
    constexpr const char* files[] = {"ccbfiles/gui_story_dialog.ccbi", "ccbfiles/gui_story_dialog_2.ccbi",
                                     "ccbfiles/gui_story_dialog_3.ccbi", "ccbfiles/gui_story_dialog_4.ccbi"};
    BIND(left, right, text);
    bind("more", m_more);
    click("onCloseClicked", [this] { onCloseClicked(); });
    // Style 2 opens the second file; anything outside 1 to 4 falls back to the first.
    open(files[style >= 1 && style <= 4 ? style - 1 : 0]);
    left->setVisible(speaksLeft);
    right->setVisible(!speaksLeft);
    speak(words);
}

void ZR_LayerTutorialDialog::goOn(std::string_view words) { m_next.emplace_back(words); }

void ZR_LayerTutorialDialog::speak(std::string_view words)
{
    m_spoken = 0;
    m_more->setVisible(false);
    text->setText(words);
    text->showLetters(0);
    everyFrame("speak", [this](float seconds) { tickShowText(seconds); });
}

void ZR_LayerTutorialDialog::tickShowText(float seconds)
{
    constexpr float lettersPerSecond = 60;
    m_spoken += seconds * lettersPerSecond;
    // The fraction stays in m_spoken: frames of 1/40 second add 1.5 letters each, so 1 is shown,
    // then 3.
    text->showLetters(size_t(m_spoken));
    if (m_spoken < float(text->letterCount())) return;
    stop("speak");
    m_more->setVisible(true);
}

void ZR_LayerTutorialDialog::onCloseClicked()
{
    if (!m_more->visible()) {
        m_spoken = float(text->letterCount());
        // With no time added, this runs the usual ending, which stops the ticking and shows
        // m_more.
        return tickShowText(0);
    }
    if (!m_next.empty()) {
        // Spoken before it is erased, since speak() gets a view into this very string.
        speak(m_next.front());
        m_next.erase(m_next.begin());
        return;
    }
    removeFromParent();
    if (m_closed) m_closed();
}
