#include "guild/GuildWindow.h"

#include "guild/data/ZR_GuildDataManager.h"

#include "core/ZR_Audio.h"
#include "ui/message/ZR_Message.h"

#include "engine/nodes/EditBox.h"

GuildWindow::GuildWindow() { follow<ZR_RoleData, ZR_GuildDataManager>(); }

void GuildWindow::onResetWnd()
{
    if (ZR_RoleData::getInstance()->clan > 0) return showGuild();
    const auto leave = [this] { popLayer(); };
    after(0, leave, "leave"); // not in the middle of a redraw
}

void GuildWindow::onEnter()
{
    ZR_LayerWindow::onEnter();
    ZR_Audio::getInstance()->playMusic(ZR_Audio::Guild);
}

void dropBlanks(EditBox& field)
{
    constexpr std::string_view sixPerEm = "\u2006"; // between the letters of a word that is being composed
    std::string text = field.text();
    for (size_t at; (at = text.find(sixPerEm)) != std::string::npos;) text.erase(at, sixPerEm.size());
    if (std::erase(text, ' ') > 0) ZR_Message::toast("联盟名字含有非法字符");
    if (text != field.text()) field.setText(text);
}
