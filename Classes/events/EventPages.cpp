/*
 * Lists the game's own events for the hub as a constant table of texts and function pointers. The
 * small functions above it question each event's manager at the moment of the call, so the table
 * holds no state that could grow old. From a row the hub learns whether the event is on, how to
 * open its page, what to ask the server and what to do when the page is seen.
 */
#include "events/EventPages.h"

#include "events/ZR_LayerEventChangeCoin.h"
#include "events/ZR_LayerEventEmperor.h"
#include "events/ZR_LayerEventKingTreasure.h"
#include "events/ZR_LayerEventMonthCard.h"
#include "events/ZR_LayerEventRecoveryEnergy.h"
#include "events/ZR_LayerLevelMatch.h"
#include "events/ZR_LayerOldUserReturn.h"
#include "events/ZR_MainLayerFireCracker.h"
#include "events/ZR_MainLayerGiftMoney.h"

#include "events/data/ZR_FireCrackerManager.h"
#include "events/data/ZR_GiftMoneyManager.h"
#include "events/data/ZR_LevelMatchManager.h"
#include "events/data/ZR_MoneyEevntManager.h"
#include "events/data/ZR_OldUserReturnData.h"
#include "generals/ZR_CallGeneralMainView.h"
#include "player/data/MonthCard.h"
#include "player/data/Pages.h"
#include "player/data/Purchases.h"

namespace {

// Gives each window class a plain function of one and the same type, which the table can point to.
template <class Window>
Ref<ZR_LayerWindow> open()
{
    return make<Window>();
}

// The recruiting board.
class CallGeneralPage : public ZR_LayerWindow
{
public:
    CallGeneralPage()
    {
        Ref<Node> m_pBoard;
        BIND(m_pBoard);
        ZR_LayerWindow::open("ccbfiles/obj_event_general.ccbi");
        m_pBoard->setContent(make<ZR_CallGeneralMainView>(true));
    }
};

ZR_MoneyEevntManager& events() { return *ZR_MoneyEevntManager::getInstance(); }

bool isCourtHeld()
{
    return events().court.isHasEmperor && ZR_RoleData::getInstance()->isOpen(Feature::Emperor);
}
int mealWaits() { return events().mealWaits() ? EventPage::Something : 0; }
void lookAtMeals() { events().lookAtMeals(); }
bool isWelcomed() { return ZR_OldUserReturnData::getInstance()->isOpen(); }
int welcomeWaits() { return ZR_OldUserReturnData::getInstance()->canGetMore() ? EventPage::Something : 0; }
bool isRaceOn() { return ZR_LevelMatchManager::getInstance()->isOn(); }
bool areFirecrackersOn() { return ZR_FireCrackerManager::getInstance()->isOpen(); }
// Serves the table both as ask and as look: it is sent when the hub opens while the event is off,
// and again whenever the page is lit.
void askForRebates() { ZR_GiftMoneyManager::getInstance()->cs_activity_rebate_info(); }
bool isRebateOn() { return ZR_GiftMoneyManager::getInstance()->isOpen(); }
template <class Event>
EventPage::Title titleOf()
{
    return {Event::getInstance()->icon, Event::getInstance()->name};
}
// The days are checked first: without them the answer is -2, whatever gifts are noted. With days
// it is -1 while gifts are left, and otherwise 0.
int cardWaits()
{
    const auto& card = MonthCard::getInstance()->terms;
    if (card.days == 0) return EventPage::Offer;
    return card.giftsLeft > 0 ? EventPage::Something : 0;
}
int exchangesLeft() { return purchasesLeft(kBuyTimesCoin); }

bool isHouseOpen() { return ZR_KingTreasuresEventManager::getInstance()->getIsOpen(); }
// Before the reward stage this is a number, the free searches; in that stage it is only a mark.
// Rank 3 with the prize not yet taken gives -1, rank 0 or a taken prize gives 0.
int searchesOrPrizeWait()
{
    const auto* house = ZR_KingTreasuresEventManager::getInstance();
    if (!house->getRewardStage()) return house->freeTimes;
    return house->self.rank > 0 && !house->isPrizeTaken ? EventPage::Something : 0;
}

// A row with ask needs isOn as well, since the hub calls isOn there without looking whether it is
// set. Some rows must stay without isOn: they are always listed, so the hub's list is never empty,
// and the hub reads its current entry without checking.
constexpr EventPage pages[] = {
    {.button = "obj_event_btn_11",
     .open = open<ZR_LayerOldUserReturn>,
     .sub = page::returning.sub,
     .isOn = isWelcomed,
     .waiting = welcomeWaits},
    {.button = "obj_event_btn_6",
     .open = open<ZR_LayerEventKingTreasure>,
     .isOn = isHouseOpen,
     .ask = [] { ZR_KingTreasuresEventManager::getInstance()->cs_treaHouse_is_open(); },
     .waiting = searchesOrPrizeWait},
    {.button = "obj_event_btn_12",
     .open = open<ZR_MainLayerFireCracker>,
     .isOn = areFirecrackersOn,
     .ask = [] { ZR_FireCrackerManager::getInstance()->cs_firecracker_open(); },
     .title = titleOf<ZR_FireCrackerManager>},
    {.button = "obj_event_btn_9",
     .open = open<ZR_LayerLevelMatch>,
     .isOn = isRaceOn,
     .ask = [] { ZR_LevelMatchManager::getInstance()->cs_activity_levelRank_open(); }},
    {.button = "obj_event_btn_5", .open = open<ZR_LayerEventEmperor>, .isOn = isCourtHeld},
    {.button = "obj_event_btn_2", .open = open<CallGeneralPage>},
    {.button = "obj_event_btn_3",
     .open = open<ZR_LayerEventRecoveryEnergy>,
     .waiting = mealWaits,
     .look = lookAtMeals},
    {.button = "obj_event_btn_4",
     .open = open<ZR_LayerEventChangeCoin>,
     .sub = page::coinExchange.sub,
     .waiting = exchangesLeft},
    {.button = "obj_event_btn_13",
     .open = open<ZR_MainLayerGiftMoney>,
     .isOn = isRebateOn,
     .ask = askForRebates,
     .look = askForRebates, // he may have spent gold meanwhile
     .title = titleOf<ZR_GiftMoneyManager>},
    {.button = "obj_event_btn_10",
     .open = open<ZR_LayerEventMonthCard>,
     .sub = page::monthCard.sub,
     .waiting = cardWaits},
};

}

// The hub keeps pointers to these rows and tells pages apart by them, so the rows must stay where
// they are, as they do in a static table.
std::span<const EventPage> eventPages() { return pages; }
