#pragma once

#include "engine/files/Http.h"
#include "ui/ZR_LayerWindow.h"
#include "ui/message/ZR_Message.h"

// The first picture of the game: its name on the ink landscape, behind every window of the login. Once in each run it
// asks whether there is a newer version of the game.
class ZR_SceneLoginBackground : public ZR_LayerWindow
{
public:
    ZR_SceneLoginBackground();
    static Ref<Scene> makeScene();

private:
    void sendMainVersionCheck();
    void hearVersion(const http::Answer& answer);
    void showUpdate(bool isForced);
    void enterVersionLayer();

    Ref<Label> m_pLabelVersion;
    std::string m_updateLink;
    ZR_Message::Wheel m_wheel; // while the service is asked
};

// Whether a version ("1.10.4", or "104" where each has one digit) comes after another.
bool isNewer(std::string_view version, std::string_view than);
