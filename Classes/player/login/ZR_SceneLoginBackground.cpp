/*
 * Shows the picture behind the login windows and decides what lies over it. The constructor queues
 * the version check; unless that was already made, an HTTP question goes out, and its answer or a
 * timeout ends in hearVersion. From there either the update box opens or enterVersionLayer puts
 * the resource check or the login window on top. The setting "ischeckedupdate" and the flag
 * firstLoginShown outlive the scene and let a later visit skip what is done; goUpdate clears both.
 */
#include "player/login/ZR_SceneLoginBackground.h"

#include "core/GameApplication.h"
#include "core/OCandCppHelper.h"
#include "core/net/SocketClient.h"
#include "core/net/SocketHeartBit.h"
#include "core/text/Text.h"
#include "engine/Director.h"
#include "engine/Numbers.h"
#include "engine/files/Json.h"
#include "engine/files/Settings.h"
#include "player/data/ZR_SDKManager.h"
#include "player/login/ZR_LayerFirstLogin.h"
#include "player/login/ZR_LayerVersionCheck.h"

static constexpr int forcedUpdate = 1, optionalUpdate = 2;

// Cuts at the dots if there are any, else takes each character as a number: "1.10.4" gives 1, 10,
// 4 and "104" gives 1, 0, 4.
static std::vector<int64_t> numbersOf(std::string_view version)
{
    std::vector<int64_t> numbers;
    const bool hasDots = version.find('.') != version.npos;
    while (!version.empty()) {
        const auto number = version.substr(0, hasDots ? version.find('.') : 1);
        // hasDots counts as 1 and takes the dot along. The last number has no dot behind it, and
        // min keeps the cut within what is left.
        version.remove_prefix(std::min(version.size(), number.size() + hasDots));
        numbers.push_back(toInteger(number));
    }
    return numbers;
}

// A shorter one says nothing about the rest.
bool isNewer(std::string_view version, std::string_view than)
{
    const auto theirs = numbersOf(version), ours = numbersOf(than);
    // The first difference decides, compared as numbers: "1.10" comes after "1.9". For "1.10.4"
    // against "1.10" ours ends before any difference, so the answer is false.
    const auto [their, our] = std::ranges::mismatch(theirs, ours);
    return their != theirs.end() && our != ours.end() && *their > *our;
}

ZR_SceneLoginBackground::ZR_SceneLoginBackground()
{
    SocketClient::destroyInstance();
    BIND(m_pLabelVersion);
    open("ccbfiles/gui_login_main.ccbi");
    play("Default Timeline");

    const std::string version = OCandCppHelper::getVervion();
    m_pLabelVersion->setText(version.empty() ? "" : 'v' + version);
    // Put off until the constructor is done, because the check may open another window over this
    // one at once.
    run(call([this] { sendMainVersionCheck(); }));
}

Ref<Scene> ZR_SceneLoginBackground::makeScene()
{
    const auto scene = make<Scene>();
    scene->add(make<ZR_SceneLoginBackground>());
    return scene;
}

void ZR_SceneLoginBackground::sendMainVersionCheck()
{
    if (ZR_SDKManager::getInstance()->firstLoginShown || settings::getBool("ischeckedupdate"))
        return enterVersionLayer();

    constexpr float patience = 15; // for a service that takes the question and says nothing
    // Silence for 15 seconds ends in hearVersion with an empty answer, so the player isn't held at
    // the wheel.
    after(
        patience, [this] { hearVersion({}); }, "version");
    m_wheel = ZR_Message::turnWheel();
    const auto service = settings::service("GAME_VERSION_SERVICE", "127.0.0.1:11000");
    const auto question = "/upchk?pkg_name=" + http::escape(OCandCppHelper::getProjectName()) +
                          "&proj_id=" + http::escape(OCandCppHelper::getProjectID());
    http::get(service + question, this, [this](auto& answer) { hearVersion(answer); });
}

void ZR_SceneLoginBackground::hearVersion(const http::Answer& answer)
{
    // Answer and timer race; the first to come calls off the other, so that one question is heard
    // once.
    http::cancel(this);
    stop("version");
    m_wheel = nullptr;
    // Set even when the service failed: the question isn't repeated until goUpdate clears the
    // mark.
    settings::set("ischeckedupdate", true);
    if (answer.code != 200) ZR_Message::toast(getText(10000002));

    // Anything but a 200 is parsed as empty text, which carries no update type, and so leads on to
    // enterVersionLayer. A failing service doesn't bar the login.
    const auto reply = json::parse(answer.code == 200 ? answer.body : "");
    const auto type = json::number(reply, "type");
    m_updateLink = json::text(reply, "url");
    const bool isUpdate = type == forcedUpdate || type == optionalUpdate;
    if (isUpdate && isNewer(json::text(reply, "version"), OCandCppHelper::getVervion()))
        showUpdate(type == forcedUpdate);
    else
        enterVersionLayer();
}

// Stays until the player has updated, or doesn't want to and needn't.
void ZR_SceneLoginBackground::showUpdate(bool isForced)
{
    ZR_Message::box({.title = getText(10000001),
                     .text = getText(10000004),
                     .yes = getText(10000001),
                     .no = isForced ? "" : getText(10000003),
                     .then = bound(this,
                                   [this, isForced] {
                                       OCandCppHelper::goUpdate(m_updateLink);
                                       showUpdate(isForced);
                                   }),
                     .otherwise = bound(this, [this] { enterVersionLayer(); })});
}

// The resources are brought up to date once in each run, before anybody can log in.
void ZR_SceneLoginBackground::enterVersionLayer()
{
    if (ZR_SDKManager::getInstance()->firstLoginShown)
        openOver(make<ZR_LayerFirstLogin>());
    else
        openOver(make<ZR_LayerVersionCheck>());
}

void showLogin() { director::runScene(ZR_SceneLoginBackground::makeScene()); }

void backToLogin() { ZR_SDKManager::getInstance()->goLogout(); }

void goUpdate()
{
    // Both marks must be cleared before goGame, else sendMainVersionCheck would skip the question
    // and enterVersionLayer the resource check.
    settings::set("ischeckedupdate", false);
    ZR_SDKManager::getInstance()->firstLoginShown = false;
    GameApplication::goGame();
}
