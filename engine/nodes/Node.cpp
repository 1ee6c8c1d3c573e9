/*
 * Keeps the tree of nodes, tells them when they come onto the stage and leave it, and places, hits
 * and draws them. A parent holds references to its children, and a child has a plain pointer back.
 * Adding to a node on the stage sends enter() down the new branch; removing sends exiting()
 * through all of it and then exit(), before the link is cut. The hooks may change the tree
 * meanwhile, so these walks hold the node, copy the list of children and check each child's state
 * again. Drawing goes down from parent to child with the transform and opacity gathered so far.
 */
#include "engine/nodes/Node.h"

#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/Scheduler.h"
#include "engine/drawing/Painter.h"
#include "engine/nodes/Stage.h"

#include <charconv>
#include <deque>
#include <numbers>

bool Stage::untouched = false, Stage::seen = false;
// Holds a reference to what has been removed, so a node can be taken out from within one of its
// own calls.
std::vector<Ref<Node>> Stage::removed;

namespace {

// Rises with each add() and breaks ties in z: of two children with the same z, the one added later
// is drawn on top.
unsigned arrivals = 0;

struct Painted {
    Weak<Node> node;
    std::function<void()> function;
};
std::deque<Painted> paintedCalls; // stays in place when one of them adds another

}

Color Color::parse(std::string_view text)
{
    if (text.starts_with('#')) text.remove_prefix(1);
    unsigned value = 0xffffff;
    // On failure from_chars leaves the value as it is, so a text without hex digits gives white.
    // Short ones fill from the right: "#ff" is {0, 0, 255}.
    std::from_chars(text.data(), text.data() + text.size(), value, 16);
    return {uint8_t(value >> 16), uint8_t(value >> 8), uint8_t(value)};
}

void Stage::runBeforeDraw()
{
    // Goes by index and asks for the size each time, so a call added by another runs in the same
    // pass. Entries of dead nodes are erased only after the loop.
    for (size_t i = 0; i < paintedCalls.size(); ++i) {
        const Ref<Node> node(paintedCalls[i].node.get());
        if (node && node->onStage()) paintedCalls[i].function();
    }
    std::erase_if(paintedCalls, [](auto& call) { return !call.node; });
}

Node::Node() { asleep = true; }

Node::~Node()
{
    // A child may live on through somebody else's reference and must not point to a parent that is
    // gone.
    for (const auto& child : m_children) child->m_parent = nullptr;
}

void Node::changed() { Stage::untouched = Stage::seen = false; }

const std::vector<Ref<Node>>& Node::children() const
{
    // Sorted only when somebody asks; until then m_children may be out of order, so code that
    // depends on the drawing order has to come through here.
    if (std::exchange(m_unsorted, false))
        std::ranges::sort(m_children, {}, [](auto& child) { return std::pair(child->m_z, child->m_order); });
    return m_children;
}

void Node::setZ(int z)
{
    if (m_z == z) return;
    m_z = z;
    if (m_parent) m_parent->m_unsorted = true;
    changed();
}

Node* Node::child(int wanted) const
{
    for (const auto& child : children())
        if (child->tag == wanted) return child;
    return nullptr;
}

void Node::add(Ref<Node> child)
{
    if (!child || child == this) return;
    // From one place on the stage to another it never leaves it: a finger keeps what it drags.
    const bool stays = m_onStage && child->m_onStage && child->scene() == scene();
    // Within one scene the child only changes lists, without onExit() or onEnter(). Otherwise it
    // leaves properly, but its actions and scheduled calls go on, as cleanup is false.
    if (stays)
        std::erase(child->m_parent->m_children, child);
    else
        child->removeFromParent(false);
    child->m_parent = this;
    child->m_order = ++arrivals;
    // An equal z needs no sorting, since the newcomer has the highest order number.
    m_unsorted |= !m_children.empty() && m_children.back()->m_z > child->m_z;
    m_children.push_back(child);
    changed();
    // Comes last, so that onEnter() already finds the parent and the scene.
    if (m_onStage && !stays) child->enter();
}

void Node::add(Ref<Node> child, int z)
{
    // Set before the child is added, because add() compares z to see whether the list needs
    // sorting.
    if (child) child->setZ(z);
    add(std::move(child));
}

void Node::add(Ref<Node> child, int z, int tag)
{
    if (child) child->tag = tag;
    add(std::move(child), z);
}

void Node::removeFromParent(bool cleanup)
{
    if (!m_parent) return;
    Stage::removed.push_back(this);
    const Node* parent = m_parent;
    if (m_onStage) {
        // The whole branch hears onExiting() while all of it is still on the stage; exit() then
        // takes the nodes off one by one.
        exiting();
        exit();
    }
    if (m_parent != parent || m_onStage) return; // its onExit() has put it elsewhere
    if (cleanup) this->cleanup();
    std::erase(m_parent->m_children, this);
    m_parent = nullptr;
    changed();
}

void Node::removeAllChildren(bool cleanup)
{
    const auto children = m_children;
    for (const auto& child : children) child->removeFromParent(cleanup);
}

void Node::removeChildren(int tag, bool cleanup)
{
    const auto children = m_children;
    for (const auto& child : children)
        if (child->tag == tag) child->removeFromParent(cleanup);
}

void Node::setContent(Ref<Node> child)
{
    removeAllChildren();
    if (!child) return;
    const Rect box = child->box();
    // In a node 100 wide, a child whose box starts at 10 and is 40 wide moves by 30 - 10 = 20 and
    // then covers 30 to 70.
    child->setPosition(child->position() + Point{(m_size.width - box.width) / 2 - box.x,
                                                 (m_size.height - box.height) / 2 - box.y});
    add(child);
}

void Node::exchangeChildren(Node* one, Node* other)
{
    if (!one || !other || one->m_parent != this || other->m_parent != this)
        return logError("Only children of one node can change places");
    // z and order together are the sorting key, so swapping both swaps the places in drawing
    // exactly.
    std::swap(one->m_z, other->m_z);
    std::swap(one->m_order, other->m_order);
    m_unsorted = true;
    changed();
}

void Node::cleanup()
{
    scheduler::stopAll(this);
    stopActions();
    touches::leave(*this);
    const auto children = m_children;
    for (const auto& child : children) child->cleanup();
}

Scene* Node::scene() const
{
    for (auto* node = const_cast<Node*>(this); node; node = node->m_parent)
        if (auto* scene = dynamic_cast<Scene*>(node)) return scene;
    return nullptr;
}

void Node::enter()
{
    const Ref<Node> alive(this);
    m_onStage = true;
    asleep = m_parent && m_parent->asleep; // a scene that is about to go
    onEnter();
    // Read after onEnter(). Children added there have entered through add() already, and the loop
    // passes over them.
    const auto children = this->children();
    for (const auto& child : children)
        if (m_onStage && child->m_parent == this && !child->m_onStage) child->enter();
}

void Node::exiting()
{
    const Ref<Node> alive(this);
    onExiting();
    const auto children = m_children;
    for (const auto& child : children)
        if (child->m_onStage) child->exiting();
}

void Node::exit()
{
    const Ref<Node> alive(this);
    // Cleared before onExit(), so a node that removes itself there doesn't exit twice, and
    // children added there don't enter.
    m_onStage = false;
    asleep = true;
    touches::leave(*this);
    onExit();
    const auto children = m_children;
    for (const auto& child : children)
        if (child->m_onStage) child->exit();
}

void Node::standIn(const Rect& place)
{
    // Only the position changes, not the size. With an anchor in the middle, the place {10, 20,
    // 100, 40} gives the position (60, 40).
    const Point anchor = m_ignoresAnchor ? Point{} : m_anchor;
    setPosition(place.x + anchor.x * place.width, place.y + anchor.y * place.height);
}

Transform Node::toParent() const
{
    Transform own{m_scaleX, 0, 0, m_scaleY, m_position.x + m_shift.x, m_position.y + m_shift.y};
    if (m_rotation != 0) {
        // The sign makes a positive rotation turn clockwise, with y pointing up.
        const float angle = -m_rotation * std::numbers::pi_v<float> / 180;
        const float cosine = std::cos(angle), sine = std::sin(angle);
        own.a = cosine * m_scaleX;
        own.b = sine * m_scaleX;
        own.c = -sine * m_scaleY;
        own.d = cosine * m_scaleY;
    }
    const Point anchor{m_anchor.x * m_size.width, m_anchor.y * m_size.height};
    // Puts the anchor, not the corner, on the position: 100 wide, anchored in the middle and
    // scaled by 2, at x = 200 the node starts at 100.
    const Point shift = own.distance(anchor);
    own.x -= shift.x;
    own.y -= shift.y;
    // Adds the anchor back unscaled: at scale 1 the corner lies on the position, while scaling and
    // turning still go about the anchor.
    if (m_ignoresAnchor) {
        own.x += anchor.x;
        own.y += anchor.y;
    }
    return own;
}

Transform Node::toWorld() const
{
    Transform world = toParent();
    for (const Node* node = m_parent; node; node = node->m_parent) world = node->toParent() * world;
    return world;
}

bool Node::hit(Point world) const
{
    return Rect{0, 0, m_size.width, m_size.height}.contains(ownPoint(world));
}

bool Node::isReached(Point world) const
{
    // The node itself is checked along with its ancestors. Node::hit tests the plain rectangle
    // that clips, past any override, and the last line asks the node's own hit().
    for (const Node* node = this; node; node = node->m_parent)
        if (!node->m_visible || (node->m_clips && !node->Node::hit(world))) return false;
    return hit(world);
}

void Node::everyFrame(std::string_view name, std::function<void(float)> tick, int priority)
{
    scheduler::everyFrame(this, name, std::move(tick), priority);
}
void Node::every(std::string_view name, float seconds, std::function<void(float)> tick)
{
    scheduler::every(this, name, seconds, std::move(tick));
}
void Node::after(float seconds, std::function<void()> then, std::string_view name)
{
    scheduler::once(this, name, seconds, [then = std::move(then)](float) { then(); });
}
void Node::stop(std::string_view name) { scheduler::stop(this, name); }

// Stays registered as long as the node lives and runs in each pass that finds it on the stage, so
// a second call adds a second function.
void Node::beforeDraw(std::function<void()> function) { paintedCalls.push_back({this, std::move(function)}); }

void Node::visit(Painter& painter, const Transform& parent, float opacity)
{
    // Multiplies down the tree, so a node without opacity hides its whole branch.
    opacity *= m_opacity / 255.f;
    if (!m_visible || opacity <= 0) return;
    const Transform world = parent * toParent();
    if (m_clips) {
        const Edges soft = softEdges();
        painter.pushClip(world.around(m_size), {.top = soft.top * world.d, .bottom = soft.bottom * world.d});
    }
    // Nothing can show through an empty clip, but the pop below must still run to match the push.
    if (!painter.clip().empty()) {
        // Children with a negative z lie behind what the node draws itself, the others in front.
        // This is the live list, so draw() must not add or remove children.
        const auto& all = children();
        size_t next = 0;
        while (next < all.size() && all[next]->m_z < 0) all[next++]->visit(painter, world, opacity);
        draw(painter, world, opacity);
        while (next < all.size()) all[next++]->visit(painter, world, opacity);
    }
    if (m_clips) painter.popClip();
}

Layer::Layer()
{
    setSize(director::designSize());
    setAnchor({0.5f, 0.5f});
    // The corner stands at the position, while scaling still goes about the middle.
    setIgnoresAnchor(true);
}

Scene::Scene() { setSize(director::designSize()); }

ColorLayer::ColorLayer(Color color, int opacity)
{
    setColor(color);
    setOpacity(opacity);
}

void ColorLayer::draw(Painter& painter, const Transform& world, float opacity)
{
    // The opacity handed in already contains the layer's own, multiplied in by visit().
    painter.fill(world, {0, 0, size().width, size().height}, color(), opacity);
}
