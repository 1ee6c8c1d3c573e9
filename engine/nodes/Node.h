#pragma once

#include "engine/Geometry.h"
#include "engine/Object.h"
#include "engine/Touch.h"
#include "engine/nodes/Action.h"

#include <optional>
#include <string_view>
#include <vector>

class Painter;
class Scene;
struct RunningAction;

// Anything on the screen: a place, a size and children, drawn in order of z and, among equals, of adding.
class Node : public Object
{
public:
    Node();
    ~Node() override;

    // Where and how it stands. Children are placed from the lower left corner, whatever the anchor.
    Point position() const { return m_position; }
    void setPosition(Point position) { change(m_position, position); }
    void setPosition(float x, float y) { setPosition({x, y}); }
    Size size() const { return m_size; }
    virtual void setSize(Size size) { change(m_size, size); }
    Point anchor() const { return m_anchor; }
    void setAnchor(Point anchor) { change(m_anchor, anchor); }
    Point shift() const { return m_shift; } // how far a timeline has moved it away from its position
    void setShift(Point shift) { change(m_shift, shift); }
    bool ignoresAnchor() const { return m_ignoresAnchor; } // then the position is the lower left corner
    void setIgnoresAnchor(bool ignores) { change(m_ignoresAnchor, ignores); }
    void standIn(const Rect& place); // in a rectangle of its size, whatever the anchor
    float scaleX() const { return m_scaleX; }
    float scaleY() const { return m_scaleY; }
    float scale() const { return m_scaleX; }
    void setScaleX(float scale) { change(m_scaleX, scale); }
    void setScaleY(float scale) { change(m_scaleY, scale); }
    void setScale(float scale) { setScale(scale, scale); }
    void setScale(float scaleX, float scaleY)
    {
        setScaleX(scaleX);
        setScaleY(scaleY);
    }
    float rotation() const { return m_rotation; } // degrees, clockwise
    void setRotation(float degrees) { change(m_rotation, degrees); }

    // How it looks. Opacity multiplies into children, colour does not.
    bool visible() const { return m_visible; }
    void setVisible(bool visible) { change(m_visible, visible); }
    int opacity() const { return m_opacity; }
    void setOpacity(int opacity) { change(m_opacity, std::clamp(opacity, 0, 255)); }
    Color color() const { return m_color; }
    virtual void setColor(Color color) { change(m_color, color); }
    bool clips() const { return m_clips; } // to its own rectangle
    void setClips(bool clips) { change(m_clips, clips); }
    // Over how many points the content fades towards the edges that cut it off.
    virtual Edges softEdges() const { return {}; }

    // The family.
    Node* parent() const { return m_parent; }
    const std::vector<Ref<Node>>& children() const; // in drawing order
    int z() const { return m_z; }
    void setZ(int z);
    int tag = -1;
    int tutorial = 0;           // the step of a tutorial that belongs here
    Node* child(int tag) const; // the first with that tag
    void add(Ref<Node> child);  // keeps the child's own z and tag; a child of another node moves over
    void add(Ref<Node> child, int z);
    void add(Ref<Node> child, int z, int tag);
    // With clean-up, timers, actions and touches of all below end; without, they pause until it comes back.
    void removeFromParent(bool cleanup = true);
    void removeAllChildren(bool cleanup = true);
    void removeChildren(int tag, bool cleanup = true);
    void setContent(Ref<Node> child); // has it alone, in the middle; null = nothing
    // Each takes the other's place in the list, order of adding and z. Tags stay.
    void exchangeChildren(Node* one, Node* other);
    virtual void cleanup();

    // The stage: the tree below the running scene.
    bool onStage() const { return m_onStage; }
    Scene* scene() const; // also a scene that isn't running
    virtual void onEnter() {}
    virtual void onExiting() {}
    virtual void onExit() {}

    // Points and distances from here to the parent and to the stage, and back.
    Transform toParent() const;
    Transform toWorld() const;
    Point worldPoint(Point own) const { return toWorld()(own); }
    Point ownPoint(Point world) const { return toWorld().inverse()(world); }
    Rect box() const { return toParent().around(m_size); } // in the parent's points
    Rect worldBox() const { return toWorld().around(m_size); }

    // Time, which stands still while the node is off stage.
    void everyFrame(std::string_view name, std::function<void(float)> tick, int priority = 0);
    void every(std::string_view name, float seconds, std::function<void(float)> tick);
    void after(float seconds, std::function<void()> then, std::string_view name = {});
    void stop(std::string_view name);
    void run(Action action, int tag = -1);
    void stopActions();
    void stopActions(int tag);
    bool isRunningActions() const { return !m_actions.empty(); }
    bool isRunningActions(int tag) const;
    // Called in each frame just before drawing, also while hidden: the place to change the tree for the picture.
    void beforeDraw(std::function<void()> function);

    // Touches, handed out by priority (lower first), then from front to back. A claimed touch comes back as
    // moved, and at last as ended or cancelled, exactly once.
    struct TouchRule {
        bool enabled = false;
        bool swallows = false; // a claim ends the asking
        bool deaf = false;     // neither it nor anything in it is asked
        bool blocks = false;   // nothing behind its rectangle is asked but its parent and what scrolls it
        bool glass = false;    // it blocks, and yet the player has seen all the while what lies behind it
        int priority = 0;
    };
    TouchRule touch;
    TouchRole touchRole = TouchRole::Plain;
    virtual bool touchBegan(const Touch&) { return false; }
    virtual void touchMoved(const Touch&) {}
    virtual void touchEnded(const Touch&) {}
    virtual void touchCancelled(const Touch&) {}
    // A view that moves by itself: a touch stops it, and presses nothing in it.
    virtual bool isGliding() const { return false; }
    // What a touch may hit; the own rectangle as a rule.
    virtual bool hit(Point world) const;
    // Hit, and neither hidden nor cut off by a node above. For those who pass a touch on by hand; the four above work
    // for them, too, and while the own touch is off.
    bool isReached(Point world) const;

    // Draws this node alone. `world` turns its points into pixels.
    virtual void draw(Painter&, const Transform&, float /*opacity*/) {}
    void visit(Painter& painter, const Transform& parent, float opacity);

protected:
    // Every change of what can be seen goes through here: an untouched stage isn't drawn again.
    static void changed();
    template <class T>
    void change(T& field, const T& value)
    {
        if (field == value) return;
        field = value;
        changed();
    }

private:
    friend struct Stage;
    void enter();
    void exiting();
    void exit();

    Point m_position, m_shift, m_anchor;
    Size m_size;
    float m_scaleX = 1, m_scaleY = 1, m_rotation = 0;
    Color m_color;
    int m_opacity = 255;
    int m_z = 0;
    unsigned m_order = 0;
    bool m_visible = true, m_clips = false, m_ignoresAnchor = false;
    bool m_onStage = false;
    mutable bool m_unsorted = false;
    Node* m_parent = nullptr;
    mutable std::vector<Ref<Node>> m_children;
    std::vector<std::shared_ptr<RunningAction>> m_actions;
};

// The nearest T above a node, the node itself included when it is one; T is a class or a plain interface.
template <class T>
T* above(Node* node)
{
    for (; node; node = node->parent())
        if (T* found = dynamic_cast<T*>(node)) return found;
    return nullptr;
}

// A node as large as the screen, whose position is its lower left corner. Once its touch is switched on it
// claims what reaches it, and lets it through to those behind unless told to swallow.
class Layer : public Node
{
public:
    Layer();
    bool touchBegan(const Touch&) override { return true; }
    bool hit(Point) const override { return true; }
    void setTouchEnabled(bool enabled, int priority = 0, bool swallows = false)
    {
        touch.enabled = enabled;
        touch.priority = priority;
        touch.swallows = swallows;
    }
};

// What the director shows: one at a time, the others waiting in a stack.
class Scene : public Node
{
public:
    Scene();
};

// A rectangle of one colour.
class ColorLayer : public Layer
{
public:
    explicit ColorLayer(Color color = {0, 0, 0}, int opacity = 255);
    void draw(Painter&, const Transform&, float opacity) override;
};
