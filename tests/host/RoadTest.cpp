#include "Java.h"

#include "core/OCandCppHelper.h"
#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "engine/files/Files.h"
#include "localserver/Server.h"
#include "tests/Screen.h"
#include "tests/TestFolder.h"

#include <gtest/gtest.h>
#include <jni.h>

namespace {

// Taps one text after the other, as each comes to the screen, and ends the game at the last.
class Player : public Object
{
public:
    explicit Player(std::vector<std::string> road) : m_road(std::move(road))
    {
        scheduler::every(this, "look", 0.3f, [this](float) { look(); });
    }
    const std::string& lookedFor() const { return m_road[m_at]; }
    bool arrived() const { return m_at + 1 == m_road.size() && m_isThere; }

private:
    void look()
    {
        Scene* scene = director::runningScene();
        const bool listens = scene && touches::enabled() && !director::isSwitching();
        Label* found = listens ? findText(*scene, lookedFor()) : nullptr;
        if (!found || !touches::reach(*found, middleOf(*found))) return;
        m_isThere = true;
        if (arrived()) return director::stop();
        m_isThere = false;
        ++m_at;
        tapOn(*found);
    }

    const std::vector<std::string> m_road;
    size_t m_at = 0;
    bool m_isThere = false;
};

}

// The application as it is started on a desktop, but for the screen: from Java's main to the home of a lord, who pays
// for more gold.
TEST(Road, LeadsFromTheApplicationsStartToAPayment)
{
    TestFolder folder;
    localserver::Server server;
    server.refuseStrangers();
    server.start();
    const auto ports = server.ports();
    for (auto& [name, port] : {std::pair("GAME_LOGIN_SERVICE", ports.login),
                               {"GAME_VERSION_SERVICE", ports.version},
                               {"GAME_DOWNLOAD_SERVICE", ports.download}})
        setenv(name, ("127.0.0.1:" + std::to_string(port)).c_str(), 1);
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);

    JNIEnv* java = startJava();
    ASSERT_TRUE(java);
    // An earlier test may have started it, and then it knows the environment of that time alone.
    const jclass system = java->FindClass("java/lang/System");
    java->CallStaticObjectMethod(
        system,
        java->GetStaticMethodID(system, "setProperty",
                                "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;"),
        java->NewStringUTF("GAME_LOGIN_SERVICE"), java->NewStringUTF(getenv("GAME_LOGIN_SERVICE")));
    const jclass application = java->FindClass("com/dravolt/common/ProjectZR");
    const jmethodID main = java->GetStaticMethodID(application, "main", "([Ljava/lang/String;)V");
    const auto player =
        make<Player>(std::vector<std::string>{"区", "官渡之战", "进入游戏", "公 告", "进入游戏",
                                              "麾 下 六 将", "商店", "充值", "100元宝", "¥", "充值成功！"});
    scheduler::after(240, director::stop); // however busy the machine is
    java->CallStaticVoidMethod(application, main, nullptr);

    EXPECT_FALSE(java->ExceptionCheck());
    EXPECT_TRUE(player->arrived()) << "\"" << player->lookedFor() << "\" didn't come";
    EXPECT_EQ(server.complaints(), std::deque<std::string>());
    const std::string log = files::read(folder.path("zr_log_All.log")).value_or("");
    EXPECT_NE(log.find("phone:"), log.npos);
    EXPECT_EQ(log.find(OCandCppHelper::getUniString()), log.npos) << "anybody could play as his guest";
}
