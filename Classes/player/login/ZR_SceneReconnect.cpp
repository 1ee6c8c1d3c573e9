#include "core/ZR_Audio.h"
#include "core/net/SocketHeartBit.h"
#include "engine/Audio.h"
#include "engine/Director.h"
#include "engine/nodes/View.h"
#include "player/data/ZR_ServerList.h"

// The picture behind a player's way back into the game after his connection was lost.
class ZR_SceneReconnect : public View
{
public:
    ZR_SceneReconnect() { open("ccbfiles/gui_main_loading.ccbi"); }

    static Ref<Scene> makeScene()
    {
        const auto scene = make<Scene>();
        scene->add(make<ZR_SceneReconnect>());
        return scene;
    }
};

void reenterGame()
{
    ZR_Audio::getInstance()->stopBackGround();
    audio::stopAllEffects();
    director::runScene(ZR_SceneReconnect::makeScene());
    startLoading();
}
