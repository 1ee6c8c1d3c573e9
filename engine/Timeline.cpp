/*
 * Runs named timelines as one tagged action on the root node, which turns the time into poses and
 * writes them to the nodes. add() sorts the tracks and notes where their nodes rest; play() stores
 * the callback, and start() shows the first pose and runs the action. Its end leads to
 * completed(), or back to start() for a loop. One callback waits at a time, and it is taken out of
 * m_then before it is called, so that it hears one answer.
 */
#include "engine/Timeline.h"

#include "engine/Log.h"
#include "engine/Sprite.h"

namespace {
constexpr int playing = 1902; // the tag of its action
}

void Timelines::add(Timeline timeline)
{
    // show() applies the tracks in this order, so of two on one property the later start wins;
    // equal starts keep the order in which they were given.
    std::ranges::stable_sort(timeline.tracks, {}, &Track::start);
    for (const auto& track : timeline.tracks) {
        timeline.seconds = std::max(timeline.seconds, track.start + track.seconds);
        // A node with several tracks gets several entries. show() uses the first, and settle()
        // renews them all.
        if (track.node) m_rests.push_back({track.node, track.node->position()});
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
    // The old callback hears last, when the new run is in place: if it calls play() itself, that
    // run replaces this one properly. The reference above keeps the object alive meanwhile.
    const auto waiting = std::exchange(m_then, std::move(then));
    start(name);
    if (waiting) waiting(false);
}

void Timelines::start(std::string_view name)
{
    const Ref<Node> root(m_root.get());
    if (!root) return dismiss();
    root->stopActions(playing);
    m_playing = true;

    const Ref<Timelines> self(this);
    const auto found = std::ranges::find(m_timelines, name, &Timeline::name);
    // A loop without length would start again and again with no time passing, so it runs once like
    // any other.
    const bool isKnown = found != m_timelines.end(), loops = isKnown && found->loops && found->seconds > 0;
    Action action;
    if (isKnown) {
        show(*found, 0);
        // An index, since add() may move the timelines in memory while the action runs.
        const size_t index = static_cast<size_t>(found - m_timelines.begin());
        const float rounds = loops ? 1000 : 1; // so many in one go that none loses a moment between them
        action = change(found->seconds * rounds, 0, rounds, [self, index, loops](Node&, float round) {
            const Timeline& timeline = self->m_timelines[index];
            // In a loop of 4 seconds, round 2.25 shows the pose at 1 second. Without a loop, round
            // 1 must stay 1 to reach the last pose.
            self->show(timeline, (loops ? round - std::floor(round) : round) * timeline.seconds);
        });
    } else {
        logError("no timeline {}", name);
    }
    // The name is copied because the view may be gone when the action ends.
    const auto end = call([self, loops, name = std::string(name)] {
        if (loops) self->start(name);
        else self->completed(name);
    });
    root->run(std::move(action) + end, playing);
}

void Timelines::dismiss()
{
    if (const auto then = std::exchange(m_then, {})) then(false);
}

void Timelines::settle()
{
    for (auto& rest : m_rests)
        if (rest.node) rest.position = rest.node->position();
}

void Timelines::completed(const std::string& name)
{
    // Cleared before the callbacks, so that a timeline which one of them starts still counts as
    // playing. Both are copied or taken out first, as they may set new ones.
    m_playing = false;
    if (const auto then = std::exchange(m_then, {})) then(true);
    if (const auto heard = onCompleted) heard(name);
}

void Timelines::show(const Timeline& timeline, float time)
{
    for (size_t i = 0; i < timeline.tracks.size(); ++i) {
        const Track& track = timeline.tracks[i];
        const Ref<Node> node(track.node.get());
        if (!node) continue;
        // Until its time comes, a track shows its first pose unless another moves the same thing before it.
        const bool isFirst = std::none_of(
            timeline.tracks.begin(), timeline.tracks.begin() + static_cast<long>(i),
            [&](auto& earlier) { return earlier.node.get() == node && earlier.property == track.property; });
        // With moves of one node at 0 and 2 seconds, the second is skipped at 1 second; from 2 on
        // both are applied and the second overwrites the first.
        if (time < track.start && !isFirst) continue;
        // A track from 1 second that lasts 2 is at 0.5 when the time is 2. One without length
        // jumps from start to end at its time.
        const float at = track.seconds > 0 ? std::clamp((time - track.start) / track.seconds, 0.f, 1.f)
                                           : (time >= track.start ? 1.f : 0.f);
        const Point value = track.from + (track.to - track.from) * at;
        switch (track.property) {
        case Property::Move: {
            const auto rest =
                std::ranges::find_if(m_rests, [&](auto& each) { return each.node.get() == node; });
            node->setPosition(rest->position + value);
            break;
        }
        case Property::ScaleX: node->setScaleX(value.x); break;
        case Property::ScaleY: node->setScaleY(value.x); break;
        case Property::Rotate: node->setRotation(value.x); break;
        case Property::Fade: node->setOpacity(static_cast<int>(std::lround(value.x))); break;
        case Property::Tint: {
            const auto mix = [at](int from, int to) { return static_cast<uint8_t>(from + (to - from) * at); };
            node->setColor({mix(track.tintFrom.r, track.tintTo.r), mix(track.tintFrom.g, track.tintTo.g),
                            mix(track.tintFrom.b, track.tintTo.b)});
            break;
        }
        case Property::Visible: node->setVisible(value.x >= 0.5f); break;
        case Property::Picture:
            // Unlike the other properties, a picture is not shown ahead of its start, even by the
            // first track.
            if (auto* sprite = dynamic_cast<Sprite*>(node.get()); sprite && time >= track.start)
                sprite->setPicture(track.picture);
            break;
        }
    }
}
