#pragma once

#include "ui/ZR_LayerWindow.h"

// What can be done about a lord who has spoken in the chat.
class ZR_LayerChatBoard : public ZR_LayerWindow
{
public:
    ZR_LayerChatBoard(std::string_view name, uint32_t roleID);
};
