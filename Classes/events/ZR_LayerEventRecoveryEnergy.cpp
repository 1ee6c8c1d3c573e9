/*
 * Shows the two meals with their hours and button states, and asks the server for the energy when
 * a button is tapped. The constructor binds the nodes and requests the event's data; onResetWnd()
 * fills the window from energyGifts, whose order the label and button arrays share.
 */
#include "events/ZR_LayerEventRecoveryEnergy.h"

#include "events/data/Messages.h"
#include "events/data/ZR_MoneyEevntManager.h"

#include "core/text/Text.h"
#include "ui/Countdown.h"

ZR_LayerEventRecoveryEnergy::ZR_LayerEventRecoveryEnergy()
{
    auto* events = ZR_MoneyEevntManager::getInstance();
    BIND(m_pRecoveryEnerger, m_pTime);
    bind("m_pBtNoon", m_pBt[0]);
    bind("m_pBtEvening", m_pBt[1]);
    BIND(m_pParticle, m_pNodeTimes);
    for (const char* button : {"onNoonClick", "onEveningClick"})
        click(button, [events] { events->cs_role_get_energy(); });
    onYes(message::eatMeal, [this] { m_pParticle->restart(); });
    follow<ZR_MoneyEevntManager>();
    open("ccbfiles/obj_event_en1.ccbi");

    // A meal's state moves on with the clock, even when no message comes to cause a redraw.
    every("meals", 10, [this](float) { dirty(); }); // each has its hour
    events->cs_activity_energy();
}

void ZR_LayerEventRecoveryEnergy::onResetWnd()
{
    static constexpr const char* hours[] = {"中午:%s～%s点", "下午:%s～%s点"};
    // Indexed by state(), so the texts must keep the order of that enum's values.
    static constexpr const char* states[] = {"未开始", "领取", "已领取", "已过期"};
    const auto& meals = ZR_MoneyEevntManager::getInstance()->energyGifts;
    m_pRecoveryEnerger->setText(std::to_string(meals[0].whole()));
    m_pNodeTimes->setVisible(meals[0].multiple > 1);
    for (size_t i = 0; i < meals.size(); ++i) {
        m_pTime[i]->setText(
            fillIn(hours[i], dateText("%-H", meals[i].startTime), dateText("%-H", meals[i].enTime)));
        const auto state = meals[i].state();
        m_pBt[i]->setEnabled(state == ZR_MoneyEevntManager::ZR_MoneyEventEnergy::Ready);
        m_pBt[i]->setTitle(states[state]);
    }
}
