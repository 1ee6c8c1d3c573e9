/*
 * Plays named timelines, whose tracks each lead one property of a node from one value to another.
 * Both ways of playing go through start(), which shows the first pose and runs an action on the
 * root that calls show() as time passes. Its end starts a loop anew or, for the main timeline,
 * leads to completed(). The two kinds use separate tags, so neither stops the other.
 */
#include "engine/nodes/Timeline.h"

#include "engine/Log.h"
#include "engine/nodes/Particles.h"

namespace {
constexpr int playing = 1902, beside = 1903; // the tags of their actions

float eased(Timelines::Ease ease, float at)
{
    const float left = 1 - at;
    switch (ease) {
    case Timelines::Ease::In: return at * at * at;
    case Timelines::Ease::Out: return 1 - left * left * left;
    // Overshoots before it settles: at 0.7 it gives about 1.08, at 1 exactly 1.
    case Timelines::Ease::Over: return 1 - left * left * (2.7f * left - 1.7f);
    default: return at;
    }
}
}

void Timelines::add(Timeline timeline)
{
    // show() applies tracks in this order, so of two that move the same thing the one that starts
    // later wins. The search for isFirst relies on it, too.
    std::ranges::stable_sort(timeline.tracks, {}, &Track::start);
    for (auto track = timeline.tracks.begin(); track != timeline.tracks.end(); ++track) {
        // Only ever lengthens, so a timeline may be given a pause after its last track.
        timeline.seconds = std::max(timeline.seconds, track->start + track->seconds);
        track->isFirst = std::none_of(timeline.tracks.begin(), track, [&](auto& earlier) {
            return earlier.node.get() == track->node.get() && earlier.property == track->property;
        });
    }
    m_timelines.push_back(std::move(timeline));
}

bool Timelines::has(std::string_view name) const
{
    return std::ranges::any_of(m_timelines, [&](auto& timeline) { return timeline.name == name; });
}

void Timelines::play(std::string_view name, std::function<void(bool)> then)
{
    const Ref<Timelines> alive(this);
    // The new callback is in place before the old one is told false, so the old one may itself
    // call play() without its callback being overwritten. It may also let go of this object, hence
    // the reference above.
    const auto waiting = std::exchange(m_then, std::move(then));
    start(name, playing);
    if (waiting) waiting(false);
}

void Timelines::playBeside(std::string_view name) { start(name, beside); }

void Timelines::start(std::string_view name, int tag)
{
    const Ref<Node> root(m_root.get());
    if (!root) return dismiss();
    root->stopActions(tag);

    const Ref<Timelines> self(this);
    const auto found = std::ranges::find(m_timelines, name, &Timeline::name);
    // A loop without length would restart forever without time passing, so it plays once.
    const bool isKnown = found != m_timelines.end(), loops = isKnown && found->loops && found->seconds > 0;
    if (tag == playing) m_isPlaying = isKnown && !loops;
    Action action;
    if (isKnown) {
        show(*found, 0);
        // An index, because an add() during play could invalidate the iterator.
        const size_t index = size_t(found - m_timelines.begin());
        const float rounds = loops ? 1000 : 1; // so many in one go that none loses a moment between them
        action = tween(found->seconds * rounds, 0, rounds, [self, index, loops](Node&, float round) {
            const Timeline& timeline = self->m_timelines[index];
            // In a loop, round 2.25 of a 4 second timeline shows second 1. A single round isn't
            // floored, as its final 1 would fall back to the first pose.
            self->show(timeline, (loops ? round - std::floor(round) : round) * timeline.seconds);
        });
        action.front().lands = true;
    } else {
        // The end action still runs, so the callback isn't left waiting.
        logError("no timeline {}", name);
    }
    const auto end = call([self, loops, tag, name = std::string(name)] {
        if (loops)
            self->start(name, tag);
        else if (tag == playing)
            self->completed();
    });
    root->run(std::move(action) + end, tag);
}

void Timelines::dismiss()
{
    // Emptied before the call, so that a callback which plays something new doesn't lose its own
    // successor.
    if (const auto then = std::exchange(m_then, {})) then(false);
}

void Timelines::completed()
{
    m_isPlaying = false;
    if (const auto then = std::exchange(m_then, {})) then(true);
}

void Timelines::show(const Timeline& timeline, float time)
{
    for (const auto& track : timeline.tracks) {
        const Ref<Node> node(track.node.get());
        // Until its time comes it shows its first pose, unless another moves the same thing before it.
        if (!node || (time < track.start && !track.isFirst)) continue;
        // A track without length jumps to its last value as soon as it starts.
        const float passed = time < track.start  ? 0
                             : track.seconds > 0 ? std::min((time - track.start) / track.seconds, 1.f)
                                                 : 1;
        const float at = eased(track.ease, passed);
        Value now;
        for (size_t i = 0; i < now.size(); ++i) now[i] = track.from[i] + (track.to[i] - track.from[i]) * at;
        switch (track.property) {
        case Property::Shift: node->setShift({now[0], now[1]}); break;
        case Property::Scale: node->setScale(now[0], now[1]); break;
        case Property::Rotate: node->setRotation(now[0]); break;
        case Property::Fade: node->setOpacity(int(std::lround(now[0]))); break;
        case Property::Tint: node->setColor({uint8_t(now[0]), uint8_t(now[1]), uint8_t(now[2])}); break;
        case Property::Visible: {
            const bool shown = now[0] >= 0.5f;
            auto* sparks = dynamic_cast<Particles*>(node.get());
            // Must come before setVisible(): sparks restart only on the change from hidden to
            // shown, not in each frame.
            if (sparks && shown && !node->visible()) sparks->restart();
            node->setVisible(shown);
            break;
        }
        case Property::Picture:
            // There is no earlier picture to show as a first pose, so even a first track waits for
            // its start.
            if (auto* sprite = dynamic_cast<Sprite*>(node.get()); sprite && time >= track.start)
                sprite->setPicture(track.picture);
            break;
        }
    }
}
