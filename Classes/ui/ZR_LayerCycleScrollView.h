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
    float speed = 0.1f;             // seconds that a turn takes
    float restingTurn = 0.2f; // of a page that a finger must have pulled when it rests before it lets go

    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch&) override;

private:
    void turn(int step);
    void endTurn(); // at once, when one is under way
    void place();   // the page in view and its neighbours
    void springBack();
    bool hasNeighbour(int side) const;
    int wrapped(int index) const { return m_count > 0 ? (index % m_count + m_count) % m_count : 0; }
    float pageWidth() const;

    int m_count = 0, m_index = 0;
    MakePage m_makePage;
    Ref<Node> m_container;
    std::map<int, Ref<Node>> m_pages; // by place: -1 left, 0 in view, 1 right
    int m_finger = -1;
    bool m_dragging = false;
    double m_movedAt = 0;
};
