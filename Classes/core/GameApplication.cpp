#include "core/GameApplication.h"

#include "core/LogSystem.h"
#include "core/OCandCppHelper.h"
#include "core/Store.h"
#include "core/ZR_Audio.h"
#include "core/net/SocketClient.h"
#include "core/net/SocketHeartBit.h"
#include "core/text/ZR_TextMgr.h"
#include "core/update/VersionManager.h"
#include "engine/Audio.h"
#include "engine/Director.h"
#include "engine/Notifications.h"
#include "engine/Scheduler.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/nodes/View.h"
#include "ui/message/ZR_Message.h"

#include <fstream>
#include <sstream>

namespace {

constexpr int longAbsence = 300; // seconds, after which the server has forgotten the connection

void addResources(const std::string& folder)
{
    files::addSearchPath(folder + "/resources-iphonehd");
    files::addSearchPath(folder);
}

// Downloads hide what the game was shipped with.
void findResources()
{
    addResources(files::writablePath() + "Res");
    std::istringstream folders(settings::configured("GAME_RESOURCES", "Resources:build/resources"));
    for (std::string folder; std::getline(folders, folder, ':');) addResources(folder);
}

struct FirstPicture : View {
    FirstPicture() { open("ccbfiles/gui_login_main.ccbi"); }
};

// Two games would spoil each other's files.
bool sayThatOneRuns(int width, int height)
{
    logError("There is already a game that uses {}", files::writablePath());
    if (!director::open("三国", width, height)) return false;
    findResources();
    scheduler::reset(); // the intro has asked for the login
    director::setDesignSize(GameApplication::designSize(director::frameSize()));
    director::runScene(make<Scene>());
    director::runningScene()->add(make<FirstPicture>());
    ZR_Message::box("", "游戏已经在运行了。", director::stop);
    director::run();
    return true;
}

// As its maker calls it.
std::string deviceModel()
{
    std::string model = "desktop"; // of which not every one tells
    std::getline(std::ifstream("/sys/class/dmi/id/product_name"), model);
    return model;
}

// Who has something to keep listens for "event_save".
void save()
{
    notifications::post("event_save");
    settings::flush();
}

}

bool GameApplication::run(int width, int height)
{
    if (!files::claimWritablePath()) return sayThatOneRuns(width, height);
    const LogSystem log;
    if (!director::open("三国", width, height)) return false;
    applicationDidFinishLaunching();
    director::run();
    destroyStores();
    SocketClient::destroyInstance();
    scheduler::reset(); // while it can: what its timers hold may tell of gains, which takes another timer
    return true;
}

void GameApplication::applicationDidFinishLaunching()
{
    logInfo("phone:{}, {} MB, version {}", deviceModel(), OCandCppHelper::getMem(),
            OCandCppHelper::getVervion());
    findResources();
    VersionManager::settle();
    ZR_TextMgr::sharedZR_TextMgr()->loadText("zh");
    settings::set("isGameInitOver", false);
    settings::set("ischeckedupdate", false);

    Button::playSound = [](std::string_view sound) { ZR_Audio::getInstance()->playClick(sound); };
    director::events() = {.background = [this] { applicationDidEnterBackground(); },
                          .foreground = [this] { applicationWillEnterForeground(); },
                          .contextLost = [] { notifications::post("event_come_to_foreground"); },
                          .ending = save};
    director::setDesignSize(designSize(director::frameSize()));
    director::runScene(make<Scene>()); // until the intro is over
}

void GameApplication::goGame()
{
    showLogin();
    ZR_Audio::getInstance()->playMainMusic();
}

void GameApplication::applicationDidEnterBackground()
{
    m_leftAt = scheduler::realTime();
    audio::pauseMusic();
    audio::pauseAllEffects();
    EnterBackGroud();
    save();
}

void GameApplication::applicationWillEnterForeground()
{
    EnterFront();
    if (ZR_Audio::getInstance()->getBackGroundOpen()) audio::resumeMusic();
    if (ZR_Audio::getInstance()->getEffectsoundOpen()) audio::resumeAllEffects();

    const bool wasLong = scheduler::realTime() - m_leftAt > longAbsence;
    auto* client = SocketClient::getInstance();
    if (!wasLong || client->stage != SocketClient::Stage::Playing) return;
    // What has come meanwhile is heard first. The heartbeat's turn is later: it would ask him to connect.
    constexpr int beforeHeartBit = -1;
    const auto beginAnew = [client, until = scheduler::realTime() + 0.5,
                            wheel = ZR_Message::turnWheel()](float) {
        if (!client->isLost() && scheduler::realTime() < until) return;
        scheduler::stop(client, "return");
        client->heartBit().cs_autoconnect();
    };
    scheduler::everyFrame(client, "return", beginAnew, beforeHeartBit);
    beginAnew(0);
}

Size GameApplication::designSize(Size window)
{
    const float shape = window.width / window.height;
    if (window.width > 640 && shape >= 0.75f && shape < 0.76f) return {384, 512}; // tablets
    return {320, shape < 0.57f ? 568.0f : 480.0f}; // a window may be a few pixels wider than 9:16
}
