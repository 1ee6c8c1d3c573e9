/*
 * Lets server, game and player take turns: the waiting functions poll the server and then draw a
 * frame of a chosen length. hearBeat() and hearAnswers() wait until the server has nothing left to
 * say, which costs no game time while it is near; pass() and see() build on them. The taps go
 * through tapOnceReached(), which also notes them in m_way, so that goOnceMore() can repeat the
 * way when an answer stays out. Constructor and destructor set up and take down state that all
 * tests of the process share.
 */
#include "Player.h"

#include "core/Store.h"
#include "core/net/Connection.h"
#include "core/net/Request.h"
#include "core/net/SocketClient.h"
#include "core/net/SocketHeartBit.h"
#include "core/text/ZR_TextMgr.h"
#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/Scheduler.h"
#include "engine/files/Settings.h"
#include "engine/nodes/EditBox.h"
#include "player/data/ZR_SDKManager.h"
#include "player/data/ZR_ServerList.h"
#include "player/home/ZR_SceneMain.h"
#include "player/login/ZR_SceneLoading.h"
#include "tests/Screen.h"
#include "ui/Over.h"
#include "ui/message/ZR_MessageBox.h"

#include <algorithm>
#include <cmath>

// Hidden nodes are left out with all that is below them. Two labels give ' "a" "b"': the leading
// blank lets the result follow a word in see()'s message.
std::string texts(Node& node)
{
    if (!node.visible()) return "";
    const auto* label = dynamic_cast<Label*>(&node);
    std::string all = label && !label->text().empty() ? " \"" + label->text() + '"' : "";
    for (const auto& child : node.children()) all += texts(*child);
    return all;
}

// A parent comes before its children and hidden branches are skipped; this order is the numbering
// that type() uses.
static void findFields(Node& node, std::vector<EditBox*>& fields)
{
    if (!node.visible()) return;
    if (auto* field = dynamic_cast<EditBox*>(&node)) fields.push_back(field);
    for (const auto& child : node.children()) findFields(*child, fields);
}

PlayerTest::PlayerTest()
{
    const auto ports = server.ports();
    for (auto& [name, port] : {std::pair("GAME_LOGIN_SERVICE", ports.login),
                               {"GAME_VERSION_SERVICE", ports.version},
                               {"GAME_DOWNLOAD_SERVICE", ports.download}})
        setenv(name, ("127.0.0.1:" + std::to_string(port)).c_str(), 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Connection::quietAtFirst = std::chrono::milliseconds(0);
    // The listener holds this, so the destructor has to remove it before the object goes.
    listenToLog([this](LogLevel level, std::string_view line) {
        if (level == LogLevel::Error) complaints.emplace_back(line);
    });
    files::addSearchPath("Resources");
    files::addSearchPath("build/resources");
    ZR_TextMgr::sharedZR_TextMgr()->loadText("zh");
    settings::set("ischeckedupdate", false);
    director::setDesignSize({320, 568});
    director::runScene(make<Scene>());
    director::frame(0);
}

PlayerTest::~PlayerTest()
{
    listenToLog({});
    // Compared with an empty list instead of asking for its size, so that a failure prints the
    // complaints. A test that provokes one has to take it out first.
    EXPECT_EQ(complaints, std::vector<std::string>());
    EXPECT_EQ(server.complaints(), std::deque<std::string>());
    // The last page goes before the stores and singletons whose data it may still show.
    director::runScene(make<Scene>());
    director::frame(0);
    destroyStores();
    ZR_SDKManager::destroyInstance();
    ZR_ServerList::destroyInstance();
    SocketClient::destroyInstance();
    clearResponseObjects();
    scheduler::reset();
    touches::reset();
    files::clearSearchPaths();
}

void PlayerTest::moveAway(localserver::Misbehaviour how)
{
    server.misbehave(how);
    m_isForgetful = how == localserver::Misbehaviour::Silent || how == localserver::Misbehaviour::Tardy;
}

void PlayerTest::logIn(const std::string& world)
{
    server.refuseStrangers();
    see("进入游戏", Match::Whole); // the login's button, and not what is said about an update
    ZR_SDKManager::getInstance()->login("session");
    tap("区");
    tap(world);
    // The loop below polls without drawing a frame, so no game time runs while the connection is
    // made.
    tap("进入游戏");
    while (SocketClient::getInstance()->isConnecting()) server.poll(1); // however busy the machine is
}

void PlayerTest::comeHome()
{
    see("公 告");
    tap("进入游戏");
    see("麾 下 六 将");
}

void PlayerTest::connect()
{
    SocketClient::getInstance()->setAddress("127.0.0.1:" + std::to_string(server.ports().game));
}

void PlayerTest::startAtHome()
{
    connect();
    // The stores must exist before anything is asked, for the answers are put into them.
    buildStores();
    SocketClient::getInstance()->heartBit().cs_account_heart();
    while (!SocketClient::getInstance()->getServerTime()) { // by which the stores measure what they are told
        server.poll(1);
        director::frame(isFar() ? 1 / 60.f : 0);
    }
    askForEverything();
    // Once for the answers that the hall shows when it is built, and below once more for what the
    // hall itself asks.
    hearAnswers();
    director::runScene(ZR_SceneMain::makeScene());
    hearAnswers();
    see("麾 下 六 将");
}

// The server answers in order: when it has answered a beat, it has answered all that was asked before.
void PlayerTest::hearBeat()
{
    const auto isConnected = [] {
        return SocketClient::isAlive() && SocketClient::getInstance()->isConnected();
    };
    // Without a connection no beat would ever be answered. That is the usual case in the login
    // window.
    if (!isConnected()) return;
    const auto ear = make<Node>();
    bool isAnswered = false;
    registerResponseObject(10014, ear, [&](SerBuffer&) { isAnswered = true; });
    Request(10013).send();
    // Measured by the real clock, because frames of length 0 don't move the game's. After a
    // minute, or when the connection breaks, it returns without a complaint.
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (!isAnswered && isConnected() && std::chrono::steady_clock::now() < end) {
        server.poll(1);
        director::frame(isFar() ? 1 / 60.f : 0);
    }
}

// What is heard may lead to the next question, which has reached the server by the second beat.
void PlayerTest::hearAnswers()
{
    if (isFar()) return;
    // The two numbers start unequal so that the body runs at least once. If 5 requests become 7
    // during the beats, another round follows; with 7 before and after, all is answered.
    for (size_t asked = 0, before = 1; asked != before;) {
        before = server.requests().size();
        hearBeat();
        hearBeat();
        asked = server.requests().size();
    }
}

void PlayerTest::pass(float seconds)
{
    // Time is rounded up to steps of 0.1 s: pass(0.25f) draws three frames. pass(0) would only
    // hear the answers.
    for (hearAnswers(); seconds > 0; seconds -= 0.1f) {
        server.poll(isFar() ? 1 : 0);
        director::frame(0.1f);
        hearAnswers();
    }
}

void PlayerTest::live(float seconds)
{
    // live(27) draws 1620 frames, live(1 / 60.f) exactly one. Nothing here waits for answers, so
    // the game's own time limits can strike.
    for (long frames = std::lround(seconds * 60); frames > 0; --frames) {
        server.poll(1);
        director::frame(1 / 60.f);
    }
}

bool PlayerTest::isShown(const std::string& text, Match match)
{
    return findText(*director::runningScene(), text, match);
}

void PlayerTest::begin(const Page& page)
{
    m_way.clear();
    m_begin = page;
    goTo(page);
}

void PlayerTest::goOnceMore()
{
    goTo(*m_begin);
    // The old way is taken out first because tapOnceReached() adds each tap to m_way again.
    // Walking over m_way itself while it grows would invalidate the loop, and the new entries make
    // a third try possible.
    for (const auto& find : std::exchange(m_way, {})) {
        for (int i = 0; i < 30 && !find(); ++i) pass(0.1f);
        tapOnceReached(find); // what has been done can't be found any more
    }
}

// A wheel turns, or something is told over the page.
static bool isSomethingGoingOn()
{
    const auto& all = director::runningScene()->children();
    return std::ranges::any_of(
        all, [](auto& child) { return child->tag == overTag || dynamic_cast<ZR_MessageBox3*>(child.get()); });
}

Label* PlayerTest::see(const std::string& text, Match match)
{
    if (!isShown(text, match)) hearAnswers();
    const float longest = m_isForgetful ? 240 : 62; // seconds, but only of the game
    for (float waited = 0, idle = 0; waited < longest && !isShown(text, match);) {
        // Fine steps for the first two seconds catch what is shown briefly; later steps of 0.1 s
        // keep a long wait cheap.
        const float step = waited < 2 ? 1 / 60.f : 0.1f;
        server.poll(1);
        director::frame(step);
        waited += step;
        // Counts only time in which nothing is going on: a wheel or a message sets it back to 0.
        // After five seconds of silence a forgetful server is given up, but only if begin() has
        // set a page to return to and the main scene runs.
        idle = isSomethingGoingOn() ? 0 : idle + step;
        if (idle < 5 || !m_isForgetful || !m_begin || !ZR_SceneMain::running()) continue;
        goOnceMore();
        idle = 0;
    }
    Label* label = findText(*director::runningScene(), text, match);
    if (!label)
        ADD_FAILURE() << "\"" << text << "\" doesn't come; there is" << texts(*director::runningScene());
    // Null after a failure, so a caller who uses the label directly relies on its coming.
    return label;
}

// What says just that goes before what also says it, such as the news.
void PlayerTest::tap(const std::string& text, Match match)
{
    see(text, match);
    // Captured by value, since the function stays in m_way long after this call.
    tapOnceReached([text, match] {
        Label* exact = findText(*director::runningScene(), text, Match::Whole);
        return exact ? exact : findText(*director::runningScene(), text, match);
    });
}

void PlayerTest::tapIn(const std::string& row, const std::string& button)
{
    see(row);
    const auto find = [row, button]() -> Label* {
        // Climbs from the text to its parents and searches all below each of them, so the first
        // hit is the button that shares the closest ancestor with the text.
        for (Node* node = findText(*director::runningScene(), row); node; node = node->parent())
            if (Label* found = findText(*node, button)) return found;
        return nullptr;
    };
    EXPECT_TRUE(find()) << "\"" << row << "\" has no \"" << button << '"';
    tapOnceReached(find);
}

void PlayerTest::hearOut(const std::string& words)
{
    for (see(words); isShown(words);) tap(words);
}

// Whoever aims at a row waits until its list has come to rest: a touch that stops it presses nothing.
static bool isMoving(const Node* node)
{
    while (node && !node->isGliding()) node = node->parent();
    // A label moves when any ancestor glides, since the list and not its row does so. Past the
    // root, node is null and the label is at rest.
    return node;
}

void PlayerTest::tapOnceReached(const std::function<Label*()>& find)
{
    m_way.push_back(find);
    // Looked up anew after each wait, because the frames may have destroyed the label. isReached
    // refers to the variable and therefore sees the new one. The loop gives up waiting after 100
    // rounds of 0.1 s and taps all the same.
    const Label* label = find();
    const auto isReached = [&] {
        return touches::enabled() && !isMoving(label) && touches::reach(*label, middleOf(*label));
    };
    // A window still opens, or a request is on its way, perhaps to a service that answers on a thread of its own.
    for (int i = 0; i < 100 && label && !isReached(); ++i) {
        server.poll(1);
        pass(0.1f);
        label = find();
    }
    // No complaint here: goOnceMore() counts on it when a step of the way is gone, and tap() and
    // tapIn() have already reported a missing text.
    if (!label) return;
    keyboard::close();
    tapOn(*label);
    pass(0.1f);
}

void PlayerTest::type(size_t field, const std::string& text)
{
    std::vector<EditBox*> fields;
    findFields(*director::runningScene(), fields);
    ASSERT_LT(field, fields.size());
    // Typing goes to the field whose keyboard is open. What stood there is erased first, so the
    // text replaces it.
    fields[field]->openKeyboard();
    while (!fields[field]->text().empty()) keyboard::erase();
    keyboard::type(text);
}
