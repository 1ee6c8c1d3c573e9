/*
 * Puts boxes, toasts and the waiting wheel on the running scene, and shows nothing while there is
 * none. Boxes and the wheel are found again by tag, toasts by type. While a box is unanswered,
 * later ones are added hidden under a second tag, until showNextBox() gives one of them the first
 * tag. The wheel turns as long as somebody holds a handle from turnWheel().
 */
#include "ui/message/ZR_Message.h"

#include "ui/message/ZR_MessageBox.h"

#include "engine/Director.h"
#include "engine/Scheduler.h"

#include <algorithm>
#include <ranges>

namespace {

constexpr int kMessageBoxTag = 654321, kMessageLiteTag = 654322, kWaitTag = 654323, kNextBoxTag = 654324;
constexpr int boxZ = 20000; // in front of whatever has asked

Node* shown(int tag)
{
    Scene* scene = director::runningScene();
    return scene ? scene->child(tag) : nullptr;
}

void show(Ref<View> box, int tag = -1)
{
    if (Scene* scene = director::runningScene()) scene->add(box, boxZ, tag);
}

}

void ZR_Message::removeALLMessage()
{
    // Waiting boxes go too, while toasts, the wheel and the input box stay.
    for (const int tag : {kMessageBoxTag, kNextBoxTag})
        if (Scene* scene = director::runningScene()) scene->removeChildren(tag);
}

namespace {

// Keeps the wheel on the scene that is seen, as long as somebody waits.
class Axle : public Object
{
public:
    Axle()
    {
        scheduler::everyFrame(this, "turn", [this](float) { turn(); });
    }
    ~Axle() override
    {
        if (m_wheel) m_wheel->removeFromParent();
    }
    void turn()
    {
        // Ends here as long as the running scene has the wheel. After a change of scene the lookup
        // fails, and the new scene gets a wheel of its own.
        if (shown(kWaitTag)) return;
        if (m_wheel) m_wheel->removeFromParent(); // from the scene before, to which he may come back
        const auto wheel = make<ZR_MessageBox3>();
        m_wheel = wheel.get();
        show(wheel, kWaitTag);
    }

private:
    Weak<ZR_MessageBox3> m_wheel;
};
// Weak, so that this variable doesn't keep the wheel turning once the last handle has gone.
Weak<Axle> axle;

}

ZR_Message::Wheel ZR_Message::turnWheel()
{
    // Those who wait at the same time share one Axle. Its turn() is called at once, so the wheel
    // doesn't have to wait for the next frame.
    const Ref<Axle> turning = axle ? Ref<Axle>(axle.get()) : make<Axle>();
    axle = turning.get();
    turning->turn();
    return std::make_shared<const Ref<Axle>>(turning);
}

void ZR_Message::putWheelBelow(int z)
{
    if (Node* wheel = shown(kWaitTag)) wheel->setZ(z - 1);
}

// Those that haven't been read yet move up.
void ZR_Message::toast(std::string_view text)
{
    Scene* scene = director::runningScene();
    if (!scene) return;
    // Copied before the new toast is added, so the loop doesn't meet that one and can remove
    // others while it runs.
    const auto before = std::vector(scene->children());
    const auto next = make<ZR_MessageBox4>(text);
    show(next, kMessageLiteTag);
    next->stepAside(touches::lastStart());
    const ZR_MessageBox4* below = next.get();
    for (const auto& child : std::views::reverse(before)) {
        auto* toast = dynamic_cast<ZR_MessageBox4*>(child.get());
        if (!toast) continue;
        // A repeated text replaces its earlier toast instead of standing there twice.
        if (toast->isRead || toast->text() == text) {
            toast->removeFromParent();
        } else {
            // Toasts only move up, and only as far as needed: above one at 0 with height 50, a
            // toast at 20 goes to 54, but one at 80 stays.
            toast->setPosition(0, std::max(toast->position().y, below->position().y + below->height() + 4));
            below = toast;
        }
    }
}

void ZR_Message::removeReadToast()
{
    Scene* scene = director::runningScene();
    if (!scene) return;
    for (const auto& child : std::vector(scene->children()))
        if (auto* toast = dynamic_cast<ZR_MessageBox4*>(child.get()); toast && toast->isRead)
            toast->removeFromParent();
}

View* ZR_Message::box(const Box& box)
{
    const auto* open = dynamic_cast<ZR_MessageBox2*>(shown(kMessageBoxTag));
    const bool waits = open && !open->isAnswered;
    // An answered box may still be on the scene; it goes now, so that the tag belongs to the new
    // one alone.
    if (open && !waits) shown(kMessageBoxTag)->removeFromParent();
    const auto next = make<ZR_MessageBox2>(box);
    next->setVisible(!waits);
    show(next, waits ? kNextBoxTag : kMessageBoxTag);
    return next;
}

void showNextBox()
{
    Node* next = shown(kNextBoxTag);
    if (!next || shown(kMessageBoxTag)) return;
    // From here on box() finds this one as the open box and lets later ones wait behind it.
    next->tag = kMessageBoxTag;
    next->setVisible(true);
}

View* ZR_Message::box(std::string_view title, std::string_view text, std::function<void()> then)
{
    return box({.title = std::string(title), .text = std::string(text), .then = std::move(then)});
}

void ZR_Message::edit(std::string_view title, std::string_view placeholder, std::string_view yes,
                      std::function<void(const std::string&)> then)
{
    show(make<ZR_MessageBox5>(title, placeholder, yes, std::move(then)));
}
