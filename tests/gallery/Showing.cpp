/*
 * Brings gallery exhibits to life on a stage without a screen, one player and one local server at
 * a time, all in one thread. Static Exhibits objects add their entries to a common list while the
 * program starts; openStage has to run before a Showing is made. The constructor fills the stores,
 * opens the window and works through the taps, and the destructor takes the shared singletons down
 * again. The server's answers come in only while hearAll or pass polls it, so these two alternate
 * with everything that asks.
 */
#include "Showing.h"

#include "core/Store.h"
#include "core/net/Connection.h"
#include "core/net/SocketClient.h"
#include "core/net/SocketHeartBit.h"
#include "core/text/ZR_TextMgr.h"
#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/Scheduler.h"
#include "engine/files/Files.h"
#include "engine/layout/Layout.h"
#include "engine/nodes/Sprite.h"
#include "localserver/Files.h"
#include "player/home/ZR_SceneMain.h"
#include "player/login/ZR_SceneLoading.h"
#include "tests/Noon.h"
#include "tests/Screen.h"

#include <fmt/format.h>

Exhibits::Exhibits(std::initializer_list<Exhibit> exhibits, std::source_location file)
{
    for (const auto& exhibit : exhibits) {
        all().push_back(exhibit);
        // The feature is the source file's name without folder and ending: a path of
        // tests/gallery/chat.cpp gives "chat".
        all().back().feature = std::filesystem::path(file.file_name()).stem();
    }
}

std::vector<Exhibit>& Exhibits::all()
{
    // Made on the first call, because lists in other files register while statics are set up, in
    // no fixed order between files.
    static std::vector<Exhibit> exhibits;
    return exhibits;
}

void hear(const Request& message) { SocketClient::getInstance()->receive(message.frame()); }

std::function<Ref<Node>()> onPage(Page page)
{
    // The page is built when the exhibit opens, not when it is listed: at that time there are
    // neither stores nor a stage.
    return [page] {
        const auto main = make<ZR_SceneMain>();
        main->tag = ZR_SceneMain::kTag;
        main->enterLayer(page.main, page.sub);
        return main;
    };
}

Ref<Node> layoutFile(std::string_view name)
{
    // Enough of an owner to read a layout: members are ignored, and buttons get a click that does
    // nothing. It lives only until the root is returned.
    struct : layout::Owner {
        void assignMember(std::string_view, Node&) override {}
        Button::Clicked resolveSelector(std::string_view) override
        {
            return [](Button&) {};
        }
    } owner;
    return layout::read(name, &owner).root;
}

void openStage(Size stage)
{
    files::addSearchPath("Resources/");
    files::addSearchPath("build/resources/");
    ZR_TextMgr::sharedZR_TextMgr()->loadText("zh");
    Connection::quietAtFirst = std::chrono::milliseconds(0);
    // The window is opened in pixels, the layout goes on in points: at a scale of 2, a stage of
    // 320 by 480 gets 640 by 960.
    const Size pixels{stage.width * director::contentScale, stage.height * director::contentScale};
    if (!director::open("gallery", int(pixels.width), int(pixels.height), true)) exit(1);
    director::setDesignSize(stage);
}

static localserver::Options playing(const std::string& player)
{
    auto options = atNoon();
    options.player = player;
    return options;
}

Showing::Showing(const Exhibit& exhibit, std::function<void()> eachFrame, bool isLong)
    : m_server(playing(exhibit.player)), m_eachFrame(std::move(eachFrame))
{
    if (isLong) m_server.run(localserver::readFile("tests/gallery/long.txt"));
    const auto scene = make<Scene>();
    const auto back = make<Sprite>("back.png");
    back->setPosition(scene->size().width / 2, scene->size().height / 2);
    scene->add(back, -1);
    director::runScene(scene);
    director::frame(0, false);
    buildStores();

    hearAll(); // the time, by which the stores measure what they are told
    askForEverything();
    hearAll();
    // What the exhibit prepares may ask the server, so the answers are heard before the window
    // opens.
    if (exhibit.load) exhibit.load();
    hearAll();
    // Null where the exhibit has put its window into the scene itself.
    if (const auto window = exhibit.open()) scene->add(window);
    settle();
    // Each tap settles before the next text is searched for, since that may stand in a window
    // which the tap has opened.
    for (const auto& text : exhibit.taps) {
        if (const Label* label = findText(*scene, text))
            tapOn(*label);
        else if (!isLong) // where all lords are that strong, a raid is over before anything can be tapped
            logError("there is no \"{}\" to tap", text);
        settle();
    }
}

void Showing::settle()
{
    director::frame(0, false);
    hearAll();
    pass(0.5f);
    hearAll();  // what it has asked while it opened
    pass(0.5f); // openings are over then, toasts not yet
}

void Showing::moveAway(localserver::Misbehaviour how)
{
    m_server.misbehave(how);
    m_isFar = true;
}

void Showing::pass(float seconds)
{
    const int frames = m_eachFrame ? 6 : 1; // a film is exact
    // Steps of a tenth. Stopping at 0.05 keeps a rounding rest from adding one, so 0.5 makes five
    // steps. With a callback six frames share each step, and only the sixth passes true.
    for (; seconds > 0.05f; seconds -= 0.1f) {
        m_server.poll(m_isFar ? 1 : 0);
        for (int i = 0; i < frames; ++i)
            director::frame(0.1f / float(frames), i + 1 == frames && m_eachFrame);
        if (m_eachFrame) m_eachFrame();
    }
}

Showing::~Showing()
{
    // The scene is replaced before the stores go, for its windows may still use them. The server
    // and the folder are members and outlive this body.
    director::runScene(make<Scene>());
    director::frame(0, false);
    destroyStores();
    SocketClient::destroyInstance();
    clearResponseObjects();
    scheduler::reset();
    touches::reset();
}

// Hears the server's answer to a beat, after all that it has said before.
class Ear : public Object, public Listener<Ear>
{
public:
    Ear()
    {
        on(10014, [this](SerBuffer&) { hears = true; });
    }
    bool hears = false;
};

// The server answers in order: when it has answered a beat and nothing was asked since the one before, all is said.
void Showing::hearAll()
{
    // Windows of the login have ended the connection before.
    SocketClient::getInstance()->setAddress(fmt::format("127.0.0.1:{}", m_server.ports().game));
    // The limit holds for all beats together; after it the caller goes on with what has been
    // heard.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
    // No count equals this, so at least two beats are sent. Request counts of 12, 15 and 15 take
    // three.
    size_t answered = SIZE_MAX;
    for (bool askedMore = true; askedMore;) {
        const auto ear = make<Ear>();
        SocketClient::getInstance()->heartBit().cs_account_heart();
        while (!ear->hears) {
            if (std::chrono::steady_clock::now() > end) return logError("the server doesn't answer");
            m_server.poll(1);
            scheduler::runPosted();
            // The step is 0, so that waiting here moves no time in the game.
            scheduler::step(0);
        }
        const size_t now = m_server.requests().size();
        askedMore = std::exchange(answered, now) != now;
    }
}
