/*
 * Draws what stands at a place of the map: a find with its name, stars and remaining time, or a
 * clearing that is empty or locked. A find looks at the clock once a second and moves by itself
 * from collecting to ready to closed. It doesn't remove itself at the end but has the window
 * around it refreshed, whereupon the map drops it.
 */
#include "adventure/ZR_NodeDungeonCooinate.h"

#include "player/data/Purchases.h"

#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "ui/Countdown.h"
#include "ui/ZR_LayerWindow.h"
#include "ui/message/ZR_Message.h"

ZR_NodeDungeonCooinate::ZR_NodeDungeonCooinate(const ZR_ExplorerData& found, const Sprite* house,
                                               std::function<void()> tapped)
    : m_found(found)
{
    Ref<Label> coordinateName;
    Ref<Sprite> coordinateNumber, m_pSpriteBox;
    std::array<Ref<Node>, 5> m_pStar;
    BIND(coordinateName, coordinateNumber, m_pSpriteBox, m_pStar, m_pNodeCloseTime, m_pNodeEndTime, closeTime,
         closeTime1, timebar, timebar1);
    click("clickGo", std::move(tapped));
    open("ccbfiles/obj_dungeon_coordinate.ccbi");

    coordinateName->setText(found.name);
    coordinateNumber->setPicture(found.icon);
    // A shop takes on the picture of the house it replaces, which the map hides meanwhile.
    if (house) m_pSpriteBox->setPicture(house->picture());
    for (int i = 0; i < int(m_pStar.size()); ++i)
        m_pStar[i]->setVisible(!house && i < found.chapterrate); // a house bears its sign there
    every("clock", 1, [this](float) { tick(); });
}

// Time has passed while the lord was elsewhere.
void ZR_NodeDungeonCooinate::onEnter()
{
    View::onEnter();
    tick();
}

void ZR_NodeDungeonCooinate::appear(bool isNews)
{
    play(isNews ? "found" : "notactive", [this](bool) {
        // The entrance and the yield can finish in either order. Whichever is later starts
        // "ready": this callback if the yield was there first, otherwise showReady. So the one
        // animation never cuts off the other.
        m_hasAppeared = true;
        if (m_isReady) play("ready");
    });
}

void ZR_NodeDungeonCooinate::tick()
{
    if (m_found.isClosed()) {
        // Stopped before the window is told, else it would be refreshed every second until this
        // node is gone.
        stop("clock");
        if (auto* window = above<ZR_LayerWindow>(this)) window->dirty(); // which takes it away
        return;
    }
    const bool isCollecting = m_found.isCollecting();
    if (m_found.hasYield() && !isCollecting) showReady();
    // A closeTime of 0 means that there is no end to show. Otherwise it is shown only for what has
    // a yield or can be given up.
    const bool tellsClose = m_found.closeTime != 0 && (m_found.hasYield() || m_found.canGiveUp);
    m_pNodeEndTime->setVisible(isCollecting);
    m_pNodeCloseTime->setVisible(!isCollecting && tellsClose);

    const auto show = [](Label& label, ProgressBar& bar, int64_t from, int64_t until) {
        const int64_t left = until - SocketClient::getInstance()->getServerTime();
        label.setText(clockText(left));
        // From 100 until 200, at a server time of 150, 50 seconds are left and the bar stands at
        // 50 percent. The lower bound of 1 prevents a division by zero when both times are the
        // same.
        bar.setPercent(100.f * float(left) / float(std::max<int64_t>(until - from, 1)));
    };
    if (isCollecting)
        show(*closeTime1, *timebar1, m_found.foundTime, m_found.collectEndTime);
    else
        show(*closeTime, *timebar, std::max(m_found.foundTime, m_found.collectEndTime), m_found.closeTime);
}

void ZR_NodeDungeonCooinate::showReady()
{
    // tick() comes here every second once the yield is ready; only the first call may open the
    // layout, or they would pile up.
    if (std::exchange(m_isReady, true)) return;
    open(m_found.type == ZR_ExplorerData::Levy ? "ccbfiles/obj_chapter_state_1.ccbi"
                                               : "ccbfiles/obj_chapter_state_2.ccbi");
    if (m_hasAppeared) play("ready");
}

static void offerPlace()
{
    ZR_Message::box({.title = " ", .yes = "解锁", .no = "取消", .then = cs_explore_free, .asks = [] {
                         return fillIn("解锁一个新的奇遇空位，需要消耗%d元宝。主公您是否决定要开启这个空位",
                                       getExplorFreeNeedMonney());
                     }});
}

namespace {

class Clearing : public View
{
public:
    explicit Clearing(bool isLocked)
    {
        // Only a locked clearing takes taps, and they offer to unlock it.
        if (isLocked) click("clickActive", offerPlace);
        open(isLocked ? "ccbfiles/obj_dungeon_coordinate_2.ccbi" : "ccbfiles/obj_dungeon_coordinate_1.ccbi");
        play("active");
    }
};

}

Ref<Node> emptyPlace() { return make<Clearing>(false); }
Ref<Node> lockedPlace() { return make<Clearing>(true); }
