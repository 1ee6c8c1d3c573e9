#pragma once

#include "core/Singleton.h"

#include <string>

// The messenger where a player invites his friends. The application's Java part speaks with it.
class ZR_WeChatManager : public Singleton<ZR_WeChatManager>
{
public:
    // Where it is sent, as the messenger numbers it: to one friend, or for all of them to see.
    enum Scene { None = -1, Friend, Friends };

    void sendText(const std::string& text, Scene scene);
    // Sends a picture that says where to find the player.
    void sendTextAndImage(const std::string& inviteCode, Scene scene);

    void onSendSuccess();

private:
    void send(const std::string& method, const std::string& what, Scene scene);

    Scene m_scene = None;
};
