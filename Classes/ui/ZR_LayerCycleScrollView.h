#pragma once

#include "engine/nodes/Node.h"

#include <map>

// Shows one page of a ring of pages, such as the player's generals; a swipe turns to the next, from the last to the
// first. Only the page in view and its neighbours exist.
class ZR_LayerCycleScrollView : public Node
{
public:
    using MakePage = std::function<Ref<Node>(int index)>; // one that it has made before may stay

    explicit ZR_LayerCycleScrollView(Size view);

    // A page that is on its way comes to rest first.
    void show(int count, MakePage makePage, int index = 0);
    void moveNodeByIndex(int index); // at once
    void turnTo(int index);          // whatever lies between
    void moveToNextLeft() { turn(1); }
    void moveToNextRigth() { turn(-1); }
    int index() const { return m_index; }
    int count() const { return m_count; }
    Node* page() const; // the one in view

    bool isRing = true;             // otherwise a swipe beyond the first or the last page springs back
    std::function<void()> onTurned; // by a swipe
    Ref<Node> arrows;               // that the layout has beside it: gone while there is only one page
    float speed = 0.1f;             // seconds that a turn takes
    float restingTurn = 0.2f; // of a page that a finger must have pulled when it rests before it lets go

    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch&) override;
    bool isGliding() const override { return m_finger < 0 && moves(); }

private:
    void turn(int step);
    void endTurn();
    void place(); // the page in view and its neighbours
    void stand(std::initializer_list<int> sides);
    bool moves() const;
    void springBack();
    bool hasNeighbour(int side) const;
    int wrapped(int index) const { return m_count > 0 ? (index % m_count + m_count) % m_count : 0; }
    float pageWidth() const;

    int m_count = 0, m_index = 0;
    MakePage m_makePage;
    Ref<Node> m_container;
    std::map<int, Ref<Node>> m_pages; // by place: -1 left, 0 in view, 1 right
    bool m_isOutdated = false;        // they are made anew when they lie still
    float m_goal = 0;                 // where the container comes to rest
    int m_finger = -1;
    bool m_dragging = false;
    double m_movedAt = 0;
};
