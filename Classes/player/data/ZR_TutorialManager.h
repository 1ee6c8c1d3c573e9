#pragma once

#include "core/Store.h"

#include <array>
#include <set>
#include <string>
#include <vector>

// A step of the tutorial: words, or a hand that points at what to press.
struct ZR_TutorialTemplete {
    int id = 0, previous = 0;
    int tag = 0;  // of the place where it is shown: tutorial="12" in a layout
    int icon = 1; // who speaks
    bool canSkip = false;
    std::string text;

    bool isStory() const { return tag >= 2000; }
};

// A newcomer's first steps, in three channels: 0 from the first words to the first recruit, 1 the contests, 2 the story
// of the adventure. The server remembers how far he has come; above level 10 he walks alone.
class ZR_TutorialManager : public Store<ZR_TutorialManager>
{
public:
    ZR_TutorialManager();

    void cs_role_get_all_guide_state();

    // The step that waits for its place on the screen; null between the chapters.
    const ZR_TutorialTemplete* next() const;
    const ZR_TutorialTemplete* before(const ZR_TutorialTemplete& step) const { return find(step.previous); }
    void show(const ZR_TutorialTemplete* step) { m_step = step; } // null when its place has left
    const ZR_TutorialTemplete* step() const { return m_step; }    // that is being shown
    void triggerComplete();                                       // he has done what it asks
    void skipTutorial();                                          // no more of this chapter
    void end(int channel);  // he has heard all of it elsewhere; the one that is open goes on
    void comfortNewcomer(); // his first defeat on the ladder: somebody tells him how to take it

    int getStatusID(int channel) const { return m_states[size_t(channel)]; }
    void change_tutorial_cannel(int channel, int state);

private:
    void sc_role_get_guide_state(SerBuffer& reply);
    void recallSteps();
    void repeat(const ZR_TutorialTemplete& step);
    void remember(int channel, int state);
    const ZR_TutorialTemplete* find(int id) const;

    std::vector<ZR_TutorialTemplete> m_steps;
    std::set<int> m_passed;
    std::set<int> m_repeated; // on the way back to the next one
    const ZR_TutorialTemplete* m_step = nullptr;
    int m_channel = 0;
    std::array<int, 3> m_states{100, 250, 0}; // the last step done, or what ends a chapter
};

// In every frame while a chapter is open: shows the next step as soon as its place is on the screen.
void leadNewcomer(float seconds);
