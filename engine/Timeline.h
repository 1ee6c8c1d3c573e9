#pragma once

#include "engine/Node.h"

#include <string>

// The movements that a layout file describes, run by name.
class Timelines : public Object
{
public:
    enum class Property { Move, ScaleX, ScaleY, Rotate, Fade, Tint, Visible, Picture };
    struct Track {
        Weak<Node> node;
        Property property;
        float start = 0, seconds = 0;
        Point from, to; // Move: away from the place that the layout gives; others use x
        Color tintFrom, tintTo;
        std::string picture;
    };
    struct Timeline {
        std::string name;
        std::vector<Track> tracks;
        float seconds = 0;
        bool loops = false;
    };

    explicit Timelines(Node* root) : m_root(root) {}
    void add(Timeline timeline);
    bool has(std::string_view name) const;

    // Shows the first pose at once; time runs while the root is on stage. `then(true)` comes in a later frame when
    // it has ended, also for a name that the file lacks; `then(false)` when another run or dismiss() comes first.
    void play(std::string_view name, std::function<void(bool finished)> then = {});
    void dismiss(); // nobody waits for its end any longer; it goes on when the root is back on stage
    void settle(); // the layout has given the nodes new places, from which they now move
    bool isPlaying() const { return m_playing; }

    // Told of every timeline that ends, until changed.
    std::function<void(std::string_view name)> onCompleted;

private:
    struct Rest { // how a node stood before its first movement
        Weak<Node> node;
        Point position;
    };
    void start(std::string_view name);
    void show(const Timeline& timeline, float time);
    void completed(const std::string& name);

    Weak<Node> m_root;
    std::vector<Timeline> m_timelines;
    std::vector<Rest> m_rests;
    std::function<void(bool)> m_then;
    bool m_playing = false;
};
