#include "player/widgets/ZR_LayerTutorial.h"

#include "player/data/ZR_TutorialManager.h"
#include "player/widgets/ZR_LayerTutorialDialog.h"

#include "engine/Director.h"
#include "engine/Sight.h"
#include "engine/nodes/ScrollView.h"
#include "ui/Hail.h"

namespace {

constexpr int guideTag = 10086, shadeTag = 10087, guideZ = 25; // below the boxes
constexpr int darkness = 182;                                  // as in the layout

Point middle(const Rect& area) { return {area.x + area.width / 2, area.y + area.height / 2}; }

bool isInReach(const Node& node)
{
    const auto* button = dynamic_cast<const Button*>(&node);
    return (!button || button->enabled()) && touches::isInSight(node, middle(node.worldBox()));
}

bool isScrolledAway(const Node& node)
{
    const auto* scroll = above<ScrollView>(node.parent());
    return scroll && !scroll->hit(middle(node.worldBox()));
}

void scrollTo(const Node& node)
{
    auto* scroll = above<ScrollView>(node.parent());
    const Point center{scroll->size().width / 2, scroll->size().height / 2};
    const Point way = center - scroll->ownPoint(middle(node.worldBox()));
    scroll->setOffset(scroll->limited(scroll->offset() + way));
}

// The first place of this step below a node.
Node* findPlace(Node& node, const ZR_TutorialTemplete& step, bool (*fits)(const Node&))
{
    if (!node.visible()) return nullptr;
    if (node.tutorial == step.tag && fits(node)) return &node;
    for (const auto& child : node.children())
        if (Node* found = findPlace(*child, step, fits)) return found;
    return nullptr;
}

// The page that is open celebrates something, such as a general's new level.
bool isShowOn(const Scene& scene)
{
    for (const auto& child : scene.children()) {
        const auto* window = dynamic_cast<ZR_LayerWindow*>(child.get());
        while (window && (window = window->getSubLayer()))
            if (window->isPlaying()) return true;
    }
    return false;
}

// He has done a step. Its shade lifts slowly, so that the page doesn't flash up before the next one takes over.
void complete()
{
    ZR_TutorialManager::getInstance()->triggerComplete();
    const auto shade = make<ColorLayer>(Color{0, 0, 0}, darkness);
    shade->run(
        tween(0.8f, 0, 1, [](Node& node, float at) { node.setOpacity(int(darkness * (1 - at * at * at))); }) +
        removeSelf());
    director::runningScene()->add(shade, guideZ, shadeTag);
}

Ref<Node> makeGuide(Node& place, const ZR_TutorialTemplete& step)
{
    if (!step.isStory()) return make<ZR_LayerTutorial>(place, step);
    return make<ZR_LayerTutorialDialog>(step.text, true, step.icon, complete);
}

}

// When the next step's page isn't open, because he comes back to the game or the server has refused him something, the
// hand leads there once more: from the last step on the way that is in sight.
void leadNewcomer(float seconds)
{
    constexpr float patience = 1.5f; // a page may be on its way
    static float lost = 0;
    Scene* scene = director::runningScene();
    if (!scene || director::isSwitching() || scene->child(guideTag)) return;
    if (isHailing() || (touches::enabled() && isShowOn(*scene))) return scene->removeChildren(shadeTag);
    if (!touches::enabled()) return;

    auto* tutorial = ZR_TutorialManager::getInstance();
    const auto* step = tutorial->next();
    if (!step) return; // the server knows that he has learnt it all
    Node* place = findPlace(*scene, *step, isInReach);
    if (!place)
        if (const Node* away = findPlace(*scene, *step, isScrolledAway)) return scrollTo(*away);
    const bool isLost = !place;
    while (!place && (step = tutorial->before(*step)))
        if (!step->isStory()) place = findPlace(*scene, *step, isInReach);
    lost = place && isLost ? lost + seconds : 0;
    if (!place || (isLost && lost < patience)) return;

    tutorial->show(step);
    if (const auto guide = makeGuide(*place, *step)) scene->add(guide, guideZ, guideTag);
    scene->removeChildren(shadeTag);
}

ZR_LayerTutorial::ZR_LayerTutorial(Node& target, const ZR_TutorialTemplete& step) : m_target(&target)
{
    bind("shade", m_shade);
    bind("light", m_light);
    bind("ring", m_ring);
    bind("hand", m_hand);
    bind("strip", m_strip);
    bind("words", m_words);
    click("onSkipClicked", [this] {
        ZR_TutorialManager::getInstance()->skipTutorial();
        removeFromParent();
    });
    open("ccbfiles/obj_tutorial_pos.ccbi");
    if (step.canSkip) open("ccbfiles/obj_tutorial_skip.ccbi");

    m_words->setText(step.text);
    m_strip->setVisible(!step.text.empty());
    touch = {.enabled = true, .swallows = true};
    light(target.worldBox());
    beforeDraw([this] { follow(); });
}

// The shade of the step before stays where it is.
void ZR_LayerTutorial::onEnter()
{
    const bool isDark = scene()->child(shadeTag);
    for (const auto& part :
         isDark ? std::vector{m_light, m_ring, m_hand, m_strip} : std::vector{Ref<Node>(this)}) {
        part->setOpacity(0);
        part->run(fadeTo(0.2f, 255));
    }
}

// Its place may move, be covered, or leave with its window: then the hand waits until it is there again.
void ZR_LayerTutorial::follow()
{
    auto* tutorial = ZR_TutorialManager::getInstance();
    const auto* step = tutorial->step();
    if (step && step->tag == m_target->tutorial && isInReach(*m_target)) return light(m_target->worldBox());
    tutorial->show(nullptr);
    removeFromParent();
    leadNewcomer(0);
}

void ZR_LayerTutorial::light(const Rect& target)
{
    constexpr float rim = 5, glow = 14, handLength = 58, handWidth = 48;
    const Size stage = size();
    const Point center = middle(target);
    m_ring->setPosition(center);
    m_ring->setSize({target.width + 2 * rim, target.height + 2 * rim});

    const auto lay = [](Node& node, float left, float bottom, float right, float top) {
        node.setPosition(left, bottom);
        node.setSize({std::max(0.f, right - left), std::max(0.f, top - bottom)});
    };
    const float left = target.x - glow, right = target.right() + glow, bottom = target.y - glow,
                top = target.top() + glow;
    lay(*m_light, left, bottom, right, top);
    lay(*m_shade[0], 0, top, stage.width, stage.height);
    lay(*m_shade[1], 0, 0, stage.width, bottom);
    lay(*m_shade[2], 0, bottom, left, top);
    lay(*m_shade[3], right, bottom, stage.width, top);

    // The hand comes from where there is more room. The words stand on the other side if they can, between the place and
    // the edge of the screen: in its middle is what they speak of.
    constexpr float skip = 38; // the height of the way out, at the top
    const bool fromBelow = center.y > stage.height / 2;
    const float inner = fromBelow ? target.y : target.top(), inward = fromBelow ? -1 : 1;
    const float outer = fromBelow ? target.top() : target.y;
    const float room = fromBelow ? stage.height - skip - outer : outer, words = m_strip->size().height;
    m_hand->setPosition(std::clamp(center.x, handWidth / 2, stage.width - handWidth / 2), inner);
    m_hand->setRotation(fromBelow ? 0 : 180);
    m_strip->setPosition(stage.width / 2, room > words + rim
                                              ? outer - inward * (std::min(glow, room - words) + words / 2)
                                              : inner + inward * (handLength + words / 2));
}

// Every touch ends here; those that hit the place are handed on, once he has seen it.
bool ZR_LayerTutorial::touchBegan(const Touch& touch)
{
    const bool isMeant = m_target->hit(touch.position) && sight::hasNoticed(*m_target, touch.position);
    if (m_finger < 0 && isMeant && m_target->touchBegan(touch)) m_finger = touch.id;
    return true;
}

void ZR_LayerTutorial::touchMoved(const Touch& touch)
{
    if (touch.id == m_finger) m_target->touchMoved(touch);
}

void ZR_LayerTutorial::touchEnded(const Touch& touch)
{
    if (touch.id != m_finger) return;
    m_finger = -1;
    const bool isPressed = m_target->hit(touch.position);
    m_target->touchEnded(touch);
    if (!isPressed) return;
    complete();
    removeFromParent();
}

void ZR_LayerTutorial::touchCancelled(const Touch& touch)
{
    if (touch.id != m_finger) return;
    m_finger = -1;
    m_target->touchCancelled(touch);
}
