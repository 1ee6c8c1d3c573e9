#pragma once

#include "engine/nodes/Node.h"

// A window onto a larger container that the finger drags. Its lower left corner stands at its position.
// The offset is the container's position: 0 when the lower left corners meet.
class ScrollView : public Node
{
public:
    ScrollView();

    Node* container() const { return m_container; }
    Size contentSize() const { return m_container->size(); }
    void setContentSize(Size size) { m_container->setSize(size); }
    // Nodes of any height as the content, one below the other.
    void show(const std::vector<Ref<Node>>& parts, float gap = 0);
    void setDirection(Direction direction) { m_direction = direction; }
    Direction direction() const { return m_direction; }
    bool bounces = true;

    Point offset() const { return m_container->position(); }
    // As it is; the player's own moves stay within the limits.
    void setOffset(Point offset, float seconds = 0);
    Point lowestOffset() const;  // the upper (right) edges meet
    Point highestOffset() const; // the lower (left) edges meet
    Point limited(Point offset) const;
    void scrollToStart();             // upper edge, left edge
    Edges softEdges() const override; // of a column: where there is more

    bool dragging() const { return m_finger >= 0; }
    bool hasMoved() const { return m_moved; } // the finger that is down
    Point pulled() const { return m_pulled; } // how far the player has moved it in all
    bool isGliding() const override;

    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch& touch) override;
    void onExit() override;

private:
    void measure(float seconds);
    void glide(float seconds);
    void moveBy(Point distance);
    void pullTo(Point there);

    Ref<Node> m_container = make<Node>();
    Direction m_direction = Direction::Vertical;
    int m_finger = -1;
    Point m_fingerAt, m_pulled;
    bool m_moved = false;
    Point m_step, m_speed; // since the last frame; in a sixtieth of a second
    int m_restingFrames = 0;
};
