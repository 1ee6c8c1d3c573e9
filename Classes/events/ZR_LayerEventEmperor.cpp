/*
 * Shows five days of court visits as seals, with a chest beside them. Visitor and emperor see
 * different nodes and seals, but their buttons send the same sign-up request. The window follows
 * ZR_MoneyEevntManager, whose changes redraw the seals through onResetWnd, while a CourtVisited
 * message opens the box that lists the gifts.
 */
#include "events/ZR_LayerEventEmperor.h"

#include "events/data/ZR_MoneyEevntManager.h"

#include "core/text/Text.h"
#include "items/widgets/Reward.h"
#include "ui/message/ZR_Message.h"

namespace {

class Seal : public View
{
public:
    Seal(bool isEmperor, bool isNew)
    {
        open(isEmperor ? "ccbfiles/obj_king_ev2.ccbi" : "ccbfiles/obj_king_ev1.ccbi");
        if (isNew) play("Default Timeline");
    }
};

class Chest : public View
{
public:
    explicit Chest(const char* state)
    {
        click("clickActive", [] { ZR_MoneyEevntManager::getInstance()->cs_activity_sign_get_reward(); });
        open("ccbfiles/obj_kingup_box.ccbi");
        play(state);
    }
};

}

// Starting from the current day lets the seals of earlier visits lie still when the window opens.
ZR_LayerEventEmperor::ZR_LayerEventEmperor() : m_stamped(ZR_MoneyEevntManager::getInstance()->court.signDay)
{
    for (size_t i = 0; i < m_pNode.size(); ++i) bind("m_pNode" + std::to_string(i), m_pNode[i]);
    BIND(m_pNodeBox, m_pNodeNormal, m_pNodeEmperor, m_pBt, m_pRoleName);
    for (const char* button : {"onBegClick", "onGetRewardClick"})
        click(button, [] { ZR_MoneyEevntManager::getInstance()->cs_activity_sign_up(); });
    follow<ZR_MoneyEevntManager>();
    on(&ZR_LayerEventEmperor::tellGifts);
    open("ccbfiles/obj_event_king1.ccbi");
}

void ZR_LayerEventEmperor::onResetWnd()
{
    const auto* events = ZR_MoneyEevntManager::getInstance();
    const auto& court = events->court;
    m_pNodeNormal->setVisible(!court.isEmperor);
    m_pNodeEmperor->setVisible(court.isEmperor);
    for (const auto& button : m_pBt) button->setEnabled(!court.isSign);
    m_pRoleName->setText(events->emperorName);
    for (int i = 0; i < int(m_pNode.size()); ++i) {
        const bool isSealed = i < court.signDay;
        // With m_stamped 2 and signDay 3, places 0 and 1 get a resting seal, place 2 one that
        // plays its animation, and places 3 and 4 stay empty.
        m_pNode[i]->setContent(isSealed ? make<Seal>(court.isEmperor, i >= m_stamped) : nullptr);
    }
    // Set after the loop, which compares with the old value. Without it each later redraw would
    // play the newest seal again.
    m_stamped = court.signDay;
    m_pNodeBox->setContent(make<Chest>(court.signDay < 5 ? "wait" : court.isGetBox ? "closed" : "open"));
}

void ZR_LayerEventEmperor::tellGifts(const CourtVisited& visit)
{
    std::string gifts;
    for (const auto& gift : visit.gifts) {
        const RewardLook look(gift);
        // A nameless gift is skipped before the separator is added, so the list shows no gap.
        if (look.name.empty()) continue;
        gifts += (gifts.empty() ? "" : "、") + look.text();
    }
    const bool isEmperor = ZR_MoneyEevntManager::getInstance()->court.isEmperor;
    ZR_Message::box(isEmperor ? "上朝" : "觐见",
                    fillIn(isEmperor ? "陛下你勤政爱民获得：%s。\n连续上朝5天将会获得开启宝箱机会"
                                     : "觐见皇帝时，受到皇帝打赏：%s。\n连续觐见5天将会获得开启宝箱机会",
                           gifts));
}
