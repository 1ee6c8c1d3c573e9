/*
 * Takes the place of the boxes, pages and battles that stores call for, so that their tests need
 * no picture. What is asked for is noted as text in `upstairs::asked`, where a test can compare
 * it. A test lets the server speak through `hear` and answers a box with `press`. The state here
 * is static and shared by all tests in the process, so `StoreTest` clears it when a test ends.
 */
#include "Upstairs.h"

#include "battle/data/Battle.h"
#include "campaign/data/Sweep.h"
#include "core/RewardTempleteValue.h"
#include "core/Store.h"
#include "core/net/SocketHeartBit.h"
#include "core/text/ZR_DescriptionCommonTable.h"
#include "core/text/ZR_TextMgr.h"
#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "engine/files/Files.h"
#include "engine/nodes/View.h"
#include "events/data/ZR_FireCrackerManager.h"
#include "player/data/Pages.h"
#include "team/data/OtherLineup.h"
#include "tests/Nonsense.h"
#include "ui/message/ZR_Message.h"

#include <fmt/core.h>

std::vector<std::string> upstairs::asked;
static Ref<View> openBox;
static std::function<void()> button;

void upstairs::press()
{
    ASSERT_TRUE(button) << "no box is open";
    // What the button does may open another box, which sets `openBox` and `button` anew. So the
    // old box is held and `button` emptied beforehand; otherwise the new box would be removed or
    // lose its button.
    const auto pressed = openBox;
    std::exchange(button, nullptr)();
    pressed->removeFromParent();
}

StoreTest::StoreTest()
{
    director::runScene(make<Scene>());
    frame();
}

StoreTest::~StoreTest()
{
    // The stores go first, while the connection and the scheduler are still there. `asked` is
    // emptied last, so that nothing noted on the way reaches the next test.
    destroyStores();
    SocketClient::destroyInstance();
    clearResponseObjects();
    ZR_Message::removeALLMessage(); // some would come again
    scheduler::reset();
    upstairs::asked.clear();
}

TablesTest::TablesTest()
{
    // Must be added before the texts and descriptions are loaded, as they are looked up through
    // it.
    files::addSearchPath("Resources");
    ZR_TextMgr::sharedZR_TextMgr()->loadText("zh");
    ZR_DescriptionCommonTable::getInstance()->loadConfig();
}

TablesTest::~TablesTest() { files::clearSearchPaths(); }

void StoreTest::frame() { director::frame(1 / 60.f); }

void StoreTest::hear(const Request& reply)
{
    SocketClient::getInstance()->receive(reply.frame());
    frame();
    frame(); // the wheel ends after the news
}

void StoreTest::hearNonsense(const MessageIds& messages)
{
    // The fixed seed gives the same series in each run, so a failure can be repeated. `messages`
    // must not be empty, since its size is the divisor.
    std::mt19937 random(7);
    for (int i = 0; i < 20000; ++i) hear(nonsense(messages[random() % messages.size()], random));
}

template <class... Arguments>
static void ask(fmt::format_string<Arguments...> text, Arguments&&... arguments)
{
    upstairs::asked.push_back(fmt::format(text, std::forward<Arguments>(arguments)...));
}

void backToLogin() { ask("backToLogin"); }
void reenterGame() { ask("reenterGame"); }
void showLogin() { ask("showLogin"); }
void goUpdate() { ask("goUpdate"); }
void leadNewcomer(float) {}
// Notes only how many rewards there are. The callback is dropped uncalled, so whatever should
// follow the rewards doesn't happen here.
void showRewards(std::vector<RewardTempleteValue> rewards, std::string_view, std::function<void()>,
                 RewardManner)
{
    ask("showRewards {}", rewards.size());
}
void playBattle(Battle battle)
{
    if (std::holds_alternative<outcome::Replay>(battle.outcome))
        return ask("playReplay {}, {}: {}", battle.ownName, battle.otherName,
                   battle.isVictory() ? "victory" : "defeat");
    ask("playBattle {} {}", battle.outcome.index(), battle.fight.isWon ? "won" : "lost");
}
void showBlessings(std::vector<std::vector<RewardTempleteValue>> gifts)
{
    ask("showBlessings {}", gifts.size());
}
void showSweep(Sweep sweep) { ask("showSweep {}", sweep.rounds.size()); }
void showTeamCompare(ZR_DataTeamCompare other)
{
    ask("showTeamCompare {} {}", other.name, other.generals.size());
}
void goTo(Page page) { ask("goTo {} {}", page.main, page.sub); }
void showPage(Page page) { ask("showPage {} {}", page.main, page.sub); }

void ZR_Message::removeALLMessage()
{
    if (openBox) openBox->removeFromParent();
    openBox = nullptr;
    button = nullptr;
}

// Weak, so that it doesn't keep the wheel turning itself. Callers who wait at the same time share
// one handle, and the wheel stops when the last of them lets go.
static std::weak_ptr<const void> wheel;
bool upstairs::isWheelTurning() { return !wheel.expired(); }
ZR_Message::Wheel ZR_Message::turnWheel()
{
    const Wheel turning = wheel.expired() ? std::make_shared<int>() : wheel.lock();
    wheel = turning;
    return turning;
}
void ZR_Message::toast(std::string_view text) { ask("toast {}", text); }

View* ZR_Message::box(const Box& box)
{
    // Closes the box before, so at most one is open and `press` knows which is meant. It has to
    // come before `button` is set, because it empties it.
    removeALLMessage();
    ask("box {}|{}", box.title, box.asks ? box.asks() : box.text);
    button = box.then;
    openBox = make<View>();
    director::runningScene()->add(openBox);
    return openBox;
}

View* ZR_Message::box(std::string_view title, std::string_view text, std::function<void()> then)
{
    return box({.title = std::string(title), .text = std::string(text), .then = std::move(then)});
}
