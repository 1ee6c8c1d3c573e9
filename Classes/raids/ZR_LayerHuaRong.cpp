/*
 * Draws the entrance from ZR_EventData2 and asks for fresh state as soon as it is built. The
 * answer huarongRoad then decides whether this layer stays or gives way to ZR_NodeHuaRong.
 * m_ridesOut remembers that the player has asked to ride, which the message alone doesn't tell.
 */
#include "raids/ZR_LayerHuaRong.h"

#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "player/data/Pages.h"
#include "raids/HuaRongRank.h"
#include "raids/ZR_LayerHuarongReward.h"
#include "raids/ZR_NodeHuaRong.h"
#include "raids/data/Messages.h"
#include "raids/data/ZR_EventData2.h"
#include "ui/Countdown.h"
#include "ui/Over.h"

#include <algorithm>

static auto& huarong() { return *ZR_EventData2::getInstance(); }

namespace {

class ZR_LayerHuaRongDetail : public ZR_LayerWindow
{
public:
    ZR_LayerHuaRongDetail()
    {
        click("onDetailCloseClick", [this] { popLayer(); });
        open("ccbfiles/gui_huarong_des.ccbi");
    }
};

}

ZR_LayerHuaRong::ZR_LayerHuaRong()
{
    BIND(m_pNodeActive, m_pNotActive, m_pNormal, m_pTimeStart, m_pNowRank, m_pNowTotalDamage, m_pClass,
         m_pNext, m_pNextGoOn);
    for (size_t i = 0; i < m_stars.size(); ++i) bind("star" + std::to_string(i), m_stars[i]);
    click("onBattleClick", [this] { rideOut(); });
    click("onDetailClick", [this] { openOver(make<ZR_LayerHuaRongDetail>()); });
    click("onRankClick", [] { showOver(make<HuaRongRank>()); });
    click("onCloseClick", [] { goTo(page::challenges); });
    // A lost run keeps him here and may still offer its card, but a ride he has just asked for
    // leads to the road even if isLost is set.
    on(message::huarongRoad, [this] {
        if (!huarong().isLost || m_ridesOut) return replaceLayer(make<ZR_NodeHuaRong>());
        if (huarong().isHaveSyccReward) ZR_LayerHuarongReward::offer();
    });
    follow<ZR_EventData2>();
    open("ccbfiles/gui_main_huarong.ccbi");

    if (huarong().curDungeonNum == 0) huarong().isOver = false; // old news to him, who wasn't there
    huarong().cs_hron_info(15);
}

void ZR_LayerHuaRong::rideOut()
{
    // A run under way needs no question to the server, the road opens at once.
    if (huarong().curDungeonNum > 0) return replaceLayer(make<ZR_NodeHuaRong>());
    m_ridesOut = true;
    huarong().cs_hron_info_on();
}

void ZR_LayerHuaRong::onResetWnd()
{
    const auto& road = huarong();
    const bool isOpen = road.beginTime <= SocketClient::getInstance()->getServerTime(),
               isOnRoad = road.curDungeonNum > 0;
    m_pNodeActive->setVisible(isOpen);
    m_pNotActive->setVisible(!isOpen);
    // Despite its name the label shows how many rides are left.
    m_pNowTotalDamage->setText(std::to_string(road.challengeTimes));
    m_pNowRank->setText(fillIn("%d关", road.bestScore));
    static constexpr const char* classes[] = {"", "一星组", "二星组", "三星组", "四星组"};
    for (int i = 0; i < 4; ++i) m_stars[size_t(i)]->setVisible(i < road.star);
    // The clamp keeps the index within the five names. With 3 stars, nodes 0 to 2 are lit and the
    // third group is named.
    m_pClass->setText(classes[std::clamp(road.star, 0, 4)]);
    for (const auto& button : {m_pNext, m_pNextGoOn}) button->setEnabled(road.challengeTimes > 0);
    m_pNormal->setVisible(!isOnRoad);
    m_pNextGoOn->setVisible(isOnRoad);
    if (!isOpen) {
        countDown(m_pTimeStart.get(), road.beginTime);
        // The opening time is captured, so a timer set for a time that has since changed does
        // nothing when it fires.
        whenOver(this, road.beginTime, [begins = road.beginTime] {
            if (huarong().beginTime == begins) huarong().cs_hron_info(); // until he knows more
        });
    }
    // Once he has closed the report of his run, the state is asked for anew.
    tellEndOfRun([] { huarong().cs_hron_info(); });
}
