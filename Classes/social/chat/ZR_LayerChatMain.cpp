#include "social/chat/ZR_LayerChatMain.h"

#include "player/data/ZR_TutorialManager.h"
#include "social/chat/ZR_LayerChatList.h"

#include "engine/Director.h"

#include <optional>

// Where the player has dragged it, also for the next main scene.
static std::optional<Point> chosenPlace;

// Whether a box on the page has darkened everything around it.
static bool isDimmed(const Node& node)
{
    constexpr int dim = 150; // in shared.ccbi
    if (!node.visible()) return false;
    return node.tag == dim ||
           std::ranges::any_of(node.children(), [](auto& child) { return isDimmed(*child); });
}

ZR_LayerChatMain::ZR_LayerChatMain()
{
    BIND(m_pSprite);
    on<ZR_ChatData>([this](const ZR_ChatData&) {
        const bool isRead = scene() && scene()->child(ZR_LayerChatList::kTag);
        if (!isRead && !std::exchange(m_hasNews, true)) dirty();
    });
    open("ccbfiles/obj_chat_btn.ccbi");
    touch.enabled = touch.swallows = true;
    constexpr float fromTop = 145; // where nothing stands at the edge of the lord's hall
    const Point free{m_pSprite->size().width / 2, director::designSize().height - fromTop};
    setPosition(chosenPlace.value_or(free));
    // While a window still dissolves; in every frame it would cost as much as drawing the page.
    every("step aside", 0.05f,
          [this](float) { setVisible(!ZR_TutorialManager::getInstance()->step() && !isDimmed(*scene())); });
}

// It glows again and again until he has a look.
void ZR_LayerChatMain::onResetWnd()
{
    if (!m_hasNews) return play("noactive");
    play("active", [this](bool finished) {
        if (finished) dirty();
    });
}

// A finger is wider than the button, which has its middle where the node stands.
bool ZR_LayerChatMain::hit(Point world) const
{
    constexpr float margin = 8;
    const Point away = ownPoint(world);
    return std::abs(away.x) < m_pSprite->size().width / 2 + margin &&
           std::abs(away.y) < m_pSprite->size().height / 2 + margin;
}

bool ZR_LayerChatMain::touchBegan(const Touch&)
{
    m_isDragged = false;
    return true;
}

void ZR_LayerChatMain::touchMoved(const Touch& touch)
{
    m_isDragged |= touch.isDrag();
    if (m_isDragged) setPosition(position() + touch.position - touch.previous);
}

void ZR_LayerChatMain::touchEnded(const Touch&)
{
    slideToEdge();
    if (m_isDragged) return;
    m_hasNews = false;
    dirty();
    openChat(ZR_ChatData::World);
}

void ZR_LayerChatMain::touchCancelled(const Touch&) { slideToEdge(); }

void ZR_LayerChatMain::slideToEdge()
{
    const Size stage = director::designSize(),
               half{m_pSprite->size().width / 2, m_pSprite->size().height / 2};
    const Point from = position();
    Point to{std::clamp(from.x, half.width, stage.width - half.width),
             std::clamp(from.y, half.height, stage.height - half.height)};
    const std::pair<float, Point> edges[] = {{from.x, {half.width, to.y}},
                                             {stage.width - from.x, {stage.width - half.width, to.y}},
                                             {from.y, {to.x, half.height}},
                                             {stage.height - from.y, {to.x, stage.height - half.height}}};
    chosenPlace = std::ranges::min_element(edges, {}, &std::pair<float, Point>::first)->second;
    run(moveTo(0.1f, *chosenPlace));
}
