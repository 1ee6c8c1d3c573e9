/*
 * Lists the exhibits for the way into the game: the version check, accounts, servers, the story
 * and the making of a role. Windows that belong over the login go through overLogin, and updating
 * first freezes a version check in a given state. Exhibits that need servers run logIn beforehand,
 * while the one before the login destroys the server list instead.
 */
#include "Gallery.h"

#include "engine/files/Http.h"
#include "engine/files/Json.h"
#include "player/login/ZR_LayerAccoutManager.h"
#include "player/login/ZR_LayerFirstLogin.h"
#include "player/login/ZR_LayerVersionCheck.h"
#include "player/login/ZR_SceneInitGer.h"
#include "player/login/ZR_SceneLogin.h"
#include "player/login/ZR_SceneLoginBackground.h"
#include "player/login/ZR_SceneRegist.h"
#include "player/login/ZR_SceneRoleCreate.h"
#include "player/login/ZR_SceneServerList.h"
#include "player/login/ZR_SceneStart.h"
#include "player/login/ZR_SceneStory.h"

static void logIn()
{
    // The raw string keeps \n as two characters, and the JSON parser turns them into the line
    // breaks between servers. A real line break inside server_list would not be valid JSON. The
    // comma within the longest name is a full-width one, so it doesn't count as the comma between
    // fields.
    ZR_ServerList::getInstance()->initList(json::parse(R"({
        "accid": 1001, "login_ticket": "ticket", "login_history": "3,1",
        "server_list": "2,桃园结义,1,h,1\n1,官渡之战,2,h,1\n3,赤壁之战,3,h,1\n2,群雄逐鹿中原，天下谁主沉浮,1128,h,1"})"));
}

static Ref<Node> overLogin(const Ref<ZR_LayerWindow>& window)
{
    const auto background = make<ZR_SceneLoginBackground>();
    // Stops the background's actions before the window opens, so that whatever openOver starts is
    // left running.
    background->stopActions();
    background->openOver(window);
    return background;
}

static Ref<Node> updating(VersionManager::VersionStatus status)
{
    const auto window = make<ZR_LayerVersionCheck>();
    // The download is cancelled before the state is written, since a late answer could otherwise
    // change the status or the sizes. The request is known by the address of the update object.
    http::cancel(&window->update());
    window->update().status = status;
    window->update().totalSize = 12'000'000;
    // Shows the update at about 62 percent, 7.4 of 12 million.
    window->update().completeSize = 7'400'000;
    return overLogin(window);
}

static const Exhibits login{
    {"ZR_LayerVersionCheck", [] { return updating(VersionManager::VersionStatus::Downloading); }},
    {"ZR_LayerVersionCheck question", [] { return updating(VersionManager::VersionStatus::FileListReady); }},
    {"ZR_LayerVersionCheck failed", [] { return updating(VersionManager::VersionStatus::NetworkError); }},
    {"ZR_LayerFirstLogin", [] { return overLogin(make<ZR_LayerFirstLogin>()); }, "lord12", logIn},
    {"ZR_LayerFirstLogin with long names",
     [] {
         const auto window = make<ZR_LayerFirstLogin>();
         // The account name is 20 characters long, and server 1128 is the one with the longest
         // name in logIn, so both texts are tried for width.
         accounts::remember({"wang_xiaoming_198765", "digest"});
         window->setServerID(1128);
         return overLogin(window);
     },
     "lord12", logIn},
    {"ZR_LayerFirstLogin before the login",
     [] {
         // The server list is shared, so one that an earlier exhibit filled would still be there
         // without this.
         ZR_ServerList::destroyInstance();
         return overLogin(make<ZR_LayerFirstLogin>());
     }},
    {"ZR_SceneServerList", [] { return overLogin(make<ZR_SceneServerList>()); }, "lord12", logIn},
    {"ZR_LayerAccoutManager", [] { return overLogin(make<ZR_LayerAccoutManager>()); }},
    {"ZR_LayerAccoutManager register",
     [] { return overLogin(make<ZR_LayerAccoutManager>(ZR_LayerAccoutManager::Register)); }},
    {"ZR_LayerAccoutManager password",
     [] { return overLogin(make<ZR_LayerAccoutManager>(ZR_LayerAccoutManager::ChangePassword)); }},
    {"ZR_SceneRegist", [] { return make<ZR_SceneRegist>(); }},
    {"ZR_SceneRegist without a platform", [] { return make<ZR_SceneRegist>(false); }},
    {"ZR_SceneLogin", [] { return make<ZR_SceneLogin>(); }},
    {"ZR_SceneStart", [] { return make<ZR_SceneStart>(); }},
    {"ZR_SceneStory 1", [] { return make<ZR_SceneStory>(ZR_SceneStory::Turbans); }},
    {"ZR_SceneStory 2", [] { return make<ZR_SceneStory>(ZR_SceneStory::Alliance); }},
    {"ZR_SceneStory 3", [] { return make<ZR_SceneStory>(ZR_SceneStory::Hulao); }},
    {"ZR_SceneStory 4", [] { return make<ZR_SceneStory>(ZR_SceneStory::Kingdoms); }},
    {"ZR_SceneRoleCreate", [] { return make<ZR_SceneRoleCreate>(); }, "newcomer"},
    {"ZR_SceneRoleCreate with code",
     [] {
         // The flag is in the shared server list and is set before the scene is made, so the scene
         // can find it from the start.
         ZR_ServerList::getInstance()->isShowCode = true;
         return make<ZR_SceneRoleCreate>();
     },
     "newcomer"},
    {"ZR_SceneInitGer", [] { return make<ZR_SceneInitGer>(); }, "newcomer"},
    {"ZR_SceneReconnect", [] { return layoutFile("ccbfiles/gui_main_loading.ccbi"); }},
};
