#include "player/data/ZR_TutorialManager.h"

#include "player/data/Messages.h"
#include "player/data/ZR_RoleData.h"

#include "core/text/Tables.h"

#include "engine/Scheduler.h"

#include <algorithm>

namespace {

// Steps and states of a chapter have numbers from `first` on; its last step leads to the state that ends it.
struct Chapter {
    int channel, first, lastStep, end;
    bool contains(int number) const { return number >= first && number < end; }
};
constexpr Chapter defeat{1, 210, 213, 250}; // how to take the first one on the ladder
constexpr Chapter chapters[] = {{0, 0, 99, 100}, {1, 200, 203, 209}, defeat};
constexpr std::array ends{100, 250, 300}; // of the channels

const Chapter* chapterAt(int channel, int state)
{
    const auto open = std::ranges::find_if(
        chapters, [&](auto& chapter) { return chapter.channel == channel && chapter.contains(state); });
    return open == std::end(chapters) ? nullptr : open;
}

bool isGrownUp() { return ZR_RoleData::getInstance()->level > 10; }

}

ZR_TutorialManager::ZR_TutorialManager()
{
    eachRow("xml/tutorial/tutorial.xml", [this](Row row) {
        m_steps.push_back({.id = int(row.number("id")),
                           .previous = int(row.number("previd")),
                           .tag = int(row.number("tagid")),
                           .icon = int(row.number("icon", 1)),
                           .canSkip = row.number("show") == 1,
                           .text = std::string(row["text"])});
    });
    on(message::guideState, &ZR_TutorialManager::sc_role_get_guide_state);
    scheduler::everyFrame(this, "lead", [this](float seconds) {
        if (next() && !isGrownUp()) leadNewcomer(seconds);
    });
}

// The last one asked for is the one that goes on.
void ZR_TutorialManager::cs_role_get_all_guide_state()
{
    for (const uint8_t channel : {2, 1, 0}) Request(message::guideState).u8(channel).send();
}

void ZR_TutorialManager::sc_role_get_guide_state(SerBuffer& reply)
{
    const int state = reply.u16();
    const bool isKnown = reply.u8() == 1;
    const size_t channel = reply.u8();
    if (!reply.ok() || !isKnown || channel >= m_states.size()) return;
    change_tutorial_cannel(int(channel), state);
    if (isGrownUp() && state != ends[channel]) end(int(channel));
}

void ZR_TutorialManager::change_tutorial_cannel(int channel, int state)
{
    m_channel = channel;
    m_states[channel] = channel == 1 && state == 0 ? 200 : state;
    recallSteps();
}

void ZR_TutorialManager::comfortNewcomer()
{
    if (m_states[defeat.channel] < defeat.end) change_tutorial_cannel(defeat.channel, defeat.first);
}

// From the last step that the server remembers back to the first. Only the first chapter goes on where it was left.
void ZR_TutorialManager::recallSteps()
{
    m_step = nullptr;
    m_passed.clear();
    m_repeated.clear();
    if (m_channel != 0) return;
    const auto* done = find(m_states[0]);
    while (done && m_passed.insert(done->id).second) done = find(done->previous);
}

void ZR_TutorialManager::remember(int channel, int state)
{
    m_states[size_t(channel)] = state;
    Request(message::guideStateReached).u16(uint16_t(state)).u8(uint8_t(channel)).send();
}

void ZR_TutorialManager::end(int channel) { remember(channel, ends[size_t(channel)]); }

const ZR_TutorialTemplete* ZR_TutorialManager::find(int id) const
{
    const auto step = std::ranges::find(m_steps, id, &ZR_TutorialTemplete::id);
    return step == m_steps.end() ? nullptr : &*step;
}

const ZR_TutorialTemplete* ZR_TutorialManager::next() const
{
    const Chapter* chapter = chapterAt(m_channel, m_states[m_channel]);
    if (!chapter) return nullptr;
    const auto step = std::ranges::find_if(
        m_steps, [&](auto& step) { return chapter->contains(step.id) && !m_passed.contains(step.id); });
    return step == m_steps.end() ? nullptr : &*step;
}

void ZR_TutorialManager::triggerComplete()
{
    const auto* step = std::exchange(m_step, nullptr);
    if (!step) return;
    if (!m_passed.insert(step->id).second) return repeat(*step);
    m_repeated.clear();
    const Chapter* chapter = chapterAt(m_channel, step->id);
    remember(m_channel, step->id);
    if (chapter && step->id == chapter->lastStep) remember(m_channel, chapter->end);
}

// Where the same step leads nowhere again, the next one can't be done any more, or has been done already.
void ZR_TutorialManager::repeat(const ZR_TutorialTemplete& step)
{
    if (m_repeated.insert(step.id).second || !next()) return;
    m_passed.insert(next()->id);
    m_repeated.clear();
}

void ZR_TutorialManager::skipTutorial()
{
    const Chapter* chapter = chapterAt(m_channel, m_states[m_channel]);
    remember(m_channel, chapter ? chapter->end : ends[size_t(m_channel)]);
    m_step = nullptr;
}
