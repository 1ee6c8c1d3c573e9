/*
 * Puts the login background on screen in a scene of its own, or asks the SDK manager to log out
 * first.
 */
#include "player/ZR_SceneLoginBackground.h"

#include "core/GameApplication.h"
#include "core/OCandCppHelper.h"
#include "core/SocketHeartBit.h"
#include "engine/Director.h"
#include "player/data/ZR_SDKManager.h"

ZR_SceneLoginBackground::ZR_SceneLoginBackground()
{
    bind("m_pLabelVersion", m_pLabelVersion);
    open("ccbfiles/gui_login_main.ccbi");
    if (m_pLabelVersion) m_pLabelVersion->setText(OCandCppHelper::getVervion());
}

void showLogin()
{
    const auto scene = make<Scene>();
    scene->add(make<ZR_SceneLoginBackground>());
    // Scenes stacked above the root go first, so that none of them is left beneath the login.
    director::popToRootScene();
    director::replaceScene(scene);
}

void backToLogin() { ZR_SDKManager::getInstance()->goLogout(); }

// The login service has to let the player in anew.
void reenterGame() { showLogin(); }
