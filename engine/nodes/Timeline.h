#pragma once

#include "engine/nodes/Node.h"

#include <array>
#include <string>

// The movements that a layout file describes, run by name.
class Timelines : public Object
{
public:
    enum class Property { Shift, Scale, Rotate, Fade, Tint, Visible, Picture };
    using Value = std::array<float, 3>;
    // How a step spends its time: evenly, ever faster, ever slower, or a little too far and back.
    enum class Ease { None, In, Out, Over };
    struct Track {
        Weak<Node> node;
        Property property;
        float start, seconds;
        Value from, to;
        std::string picture;
        Ease ease = Ease::None;
        bool isFirst = false; // nothing moves the same before it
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

    // Shows the first pose at once, and the last one also when something cuts it off; time runs while the root is on
    // stage. `then(true)` comes in a later frame when it has ended, also for a name that the file lacks; `then(false)`
    // when another run or dismiss() comes first.
    void play(std::string_view name, std::function<void(bool finished)> then = {});
    void playBeside(std::string_view name);        // it goes on whatever is played meanwhile
    bool isPlaying() const { return m_isPlaying; } // one that comes to an end
    void dismiss(); // nobody waits for its end any longer; it goes on when the root is back on stage

private:
    void start(std::string_view name, int tag);
    static void show(const Timeline& timeline, float time);
    void completed();

    Weak<Node> m_root;
    std::vector<Timeline> m_timelines;
    std::function<void(bool)> m_then;
    bool m_isPlaying = false;
};
