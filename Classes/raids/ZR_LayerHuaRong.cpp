#include "raids/ZR_LayerHuaRong.h"

#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "player/data/Pages.h"
#include "raids/HuaRongRank.h"
#include "raids/ZR_LayerHuarongReward.h"
#include "raids/ZR_NodeHuaRong.h"
#include "raids/data/ZR_EventManager.h"
#include "ui/Countdown.h"
#include "ui/Over.h"
#include "ui/message/ZR_Message.h"

namespace {

class ZR_LayerHuaRongDetail : public ZR_LayerWindow
{
public:
    ZR_LayerHuaRongDetail()
    {
        click("onDetailCloseClick", [this] { popLayer(true); });
        open("ccbfiles/gui_huarong_des.ccbi");
    }
};

}

ZR_LayerHuaRong::ZR_LayerHuaRong()
{
    bind("m_pNodeActive", m_pNodeActive);
    bind("m_pNotActive", m_pNotActive);
    bind("m_pNormal", m_pNormal);
    bind("m_pTimeStart", m_pTimeStart);
    bind("m_pNowRank", m_pNowRank);
    bind("m_pNowTotalDamage", m_pNowTotalDamage);
    bind("m_pNext", m_pNext);
    bind("m_pNextGoOn", m_pNextGoOn);
    for (size_t i = 0; i < m_stars.size(); ++i) bind("star" + std::to_string(i), m_stars[i]);
    click("onBattleClick", [this] { rideOut(); });
    click("onDetailClick", [this] { pushLayer(make<ZR_LayerHuaRongDetail>(), false); });
    click("onRankClick", [] { showOver(make<HuaRongRank>()); });
    click("onCloseClick", [] { goTo(page::challenges); });
    on(11305, [this](SerBuffer&) {
        const auto& road = ZR_EventManager::getInstance()->huarong;
        if (!road.isLost || m_ridesOut) return replaceLayer(make<ZR_NodeHuaRong>());
        if (road.isHaveSyccReward) ZR_LayerHuarongReward::offer();
    });
    follow<ZR_EventManager>();
    open("ccbfiles/gui_main_huarong.ccbi");

    auto* raids = ZR_EventManager::getInstance();
    if (raids->huarong.curDungeonNum == 0) raids->huarong.isOver = false; // old news to him, who wasn't there
    ZR_Message::wait(15);
    raids->huarong.cs_hron_info();
}

void ZR_LayerHuaRong::rideOut()
{
    if (ZR_EventManager::getInstance()->huarong.curDungeonNum > 0)
        return replaceLayer(make<ZR_NodeHuaRong>());
    m_ridesOut = true;
    ZR_EventManager::getInstance()->huarong.cs_hron_info_on();
}

void ZR_LayerHuaRong::onResetWnd()
{
    auto* raids = ZR_EventManager::getInstance();
    auto& road = raids->huarong;
    const bool isOpen = road.beginTime <= SocketClient::getInstance()->getServerTime(),
               isOnRoad = road.curDungeonNum > 0;
    m_pNodeActive->setVisible(isOpen);
    m_pNotActive->setVisible(!isOpen);
    m_pNowTotalDamage->setText(std::to_string(road.challengeTimes));
    m_pNowRank->setText(fillIn("%d关", road.bestScore));
    for (int i = 0; i < 4; ++i) m_stars[size_t(i)]->setVisible(i < road.star);
    for (const auto& button : {m_pNext, m_pNextGoOn}) button->setEnabled(road.challengeTimes > 0);
    m_pNormal->setVisible(!isOnRoad);
    m_pNextGoOn->setVisible(isOnRoad);
    if (!isOpen) {
        countDown(m_pTimeStart.get(), road.beginTime);
        whenOver(this, road.beginTime, [raids, begins = road.beginTime] {
            if (raids->huarong.beginTime == begins) raids->huarong.cs_hron_info(); // until he knows more
        });
    }
    tellEndOfRun([] { ZR_EventManager::getInstance()->huarong.cs_hron_info(); });
    arrange();
}
