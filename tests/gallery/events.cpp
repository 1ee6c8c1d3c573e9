/*
 * Opens the pages of the events window, in their usual state or after a change to the data behind
 * them. eventPage makes an exhibit that opens the main scene at the events, works out the page's
 * index and switches to it. when wraps such an exhibit so that a change runs first: some changes
 * write straight into a manager, others register a handler that writes its values once the server
 * answers.
 */
#include "Gallery.h"

#include "engine/Log.h"

#include "events/ZR_LayerAllEvent.h"
#include "events/data/ZR_FireCrackerManager.h"
#include "events/data/ZR_KingTreasuresEventManager.h"
#include "player/data/Purchases.h"
#include "player/home/ZR_SceneMain.h"

#include <ranges>

// A page of the events: one of the game's own by its button, or the server's activity of this number.
static Exhibit eventPage(const char* name, std::string_view button, int activity = 0,
                         const char* player = "lord60", std::vector<std::string> taps = {})
{
    // button is a string_view kept until the exhibit is opened, so it must point at text that
    // lasts, such as the literals below.
    const auto open = [button, activity] {
        const auto main = onPage(page::events)();
        // A page without an isOn test counts as on. The index below is a place among the pages
        // that are on, not in the full list.
        auto shown = eventPages() | std::views::filter([](auto& page) { return !page.isOn || page.isOn(); });
        const auto page = std::ranges::find(shown, button, &EventPage::button);
        if (page == shown.end() && activity == 0) logError("{} isn't on", button);
        // When the button matches no page, the distance is the number of pages shown, and the
        // activities count on from there: with 8 pages shown, activity 5 gives 8 + 4 = 12.
        // Activities 0 and 1 both add nothing.
        const int index = int(std::ranges::distance(shown.begin(), page)) + std::max(activity - 1, 0);
        auto* window = dynamic_cast<ZR_SceneMain&>(*main).getSubLayer();
        // A cast to a reference throws std::bad_cast if another window is showing, so a wrong page
        // can't go unnoticed.
        dynamic_cast<ZR_LayerAllEvent&>(*window).changeSubLayer(index);
        return main;
    };
    return {name, open, player, {}, std::move(taps)};
}

// A page as it looks when things stand differently.
static Exhibit when(const std::function<void()>& change, Exhibit page)
{
    // The old opener is copied into the closure before page.open is replaced, so the new one calls
    // the former and not itself. The change runs at each opening, not when the table is built.
    page.open = [change, open = page.open] {
        change();
        return open();
    };
    return page;
}

static void endFirecrackers()
{
    auto* event = ZR_FireCrackerManager::getInstance();
    // Runs when the answer comes, not now, so the start time it copies is the one known by then.
    // The buffer is left unread.
    const auto isOver = [event](SerBuffer&) { event->rewardTime = event->startTime; };
    registerResponseObject(13102, event, isOver); // whatever the server says when the page asks
}
static void searchOn()
{
    auto* house = ZR_KingTreasuresEventManager::getInstance();
    house->freeTimes = 0;
    house->boxProgress = 3;
    house->chests[0].isOpened = true;
    house->self.score = 37;
}
static void crowdRanking()
{
    auto* house = ZR_KingTreasuresEventManager::getInstance();
    registerResponseObject(13017, house, [house](SerBuffer&) {
        // A name of twelve characters and an amount of 128,000,000 show how the rows cope with
        // long texts. The player and the first leader get the same entry.
        house->self = {1,
                       "诸葛孔明卧龙岗上散淡之人",
                       128'000,
                       {{1, 21100, 128'000'000}, {1, 802, 12}, {1, 21101, 9999}}};
        house->leaders[0] = house->self;
    });
}
static void endSearching() { ZR_KingTreasuresEventManager::getInstance()->stopTime = 1; }
static void reign()
{
    auto& court = ZR_MoneyEevntManager::getInstance()->court;
    court.isEmperor = true;
    court.signDay = 5;
}
static void useUpPurchases()
{
    // Takes the limit itself rather than a number, so the purchases are used up whatever the limit
    // is at that moment.
    ZR_RoleData::getInstance()->coinPurchase.buyTimes = getNowBuyLimit(kBuyTimesCoin);
}

static const Exhibits events{
    eventPage("ZR_LayerAllEvent", "obj_event_btn_2", 0, "lord12"),
    eventPage("ZR_LayerEventKingTreasure", "obj_event_btn_6"),
    eventPage("ZR_LayerEventKingTreasure chest", "obj_event_btn_6", 0, "lord60", {"15"}),
    when(crowdRanking,
         eventPage("ZR_LayerEventKingTreasure ranks", "obj_event_btn_6", 0, "lord60", {"排行"})),
    eventPage("ZR_LayerEventKingTreasure running", "obj_event_btn_6", 0, "lord60", {"免费探宝"}),
    when(searchOn, eventPage("ZR_LayerEventKingTreasure paid", "obj_event_btn_6")),
    when(endSearching, eventPage("ZR_LayerEventKingTreasure rewards", "obj_event_btn_6")),
    eventPage("ActivityPage present", "", 1),
    eventPage("ActivityPage paid", "", 2),
    eventPage("ActivityPage exchange", "", 5),
    eventPage("ActivityPage iron", "", 6),
    eventPage("ZR_LayerEventRecoveryEnergy", "obj_event_btn_3"),
    eventPage("ZR_LayerEventChangeCoin", "obj_event_btn_4"),
    when(useUpPurchases, eventPage("ZR_LayerEventChangeCoin used up", "obj_event_btn_4")),
    eventPage("ZR_LayerEventEmperor", "obj_event_btn_5"),
    when(reign, eventPage("ZR_LayerEventEmperor reigning", "obj_event_btn_5")),
    eventPage("ZR_LayerOldUserReturn", "obj_event_btn_11"),
    eventPage("ZR_LayerLevelMatch", "obj_event_btn_9"),
    eventPage("ZR_MainLayerFireCracker", "obj_event_btn_12"),
    eventPage("ZR_MainLayerFireCracker one", "obj_event_btn_12", 0, "lord60", {"点 燃"}),
    eventPage("ZR_LayerBlessTenTimes", "obj_event_btn_12", 0, "lord60", {"连放十次"}),
    eventPage("ZR_LayerFireCrackerRank", "obj_event_btn_12", 0, "lord60", {"排行"}),
    eventPage("ZR_LayerFireCrackerRuleDetail", "obj_event_btn_12", 0, "lord60", {"规则"}),
    when(endFirecrackers, eventPage("ZR_MainLayerFireCracker rewards", "obj_event_btn_12")),
    eventPage("ZR_MainLayerGiftMoney", "obj_event_btn_13"),
    eventPage("ZR_LayerEventMonthCard", "obj_event_btn_10", 0, "lord12"),
    eventPage("ZR_LayerEventMonthCard bought", "obj_event_btn_10", 0, "lord60", {"购买", "确定"}),
};
