#include "guild/GuildWindow.h"

#include "guild/data/ZR_GuildDataManager.h"

#include "core/ZR_Audio.h"
#include "ui/message/ZR_Message.h"

#include "engine/Utf8.h"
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
    std::u32string text = characters(field.text());
    std::erase(text, U'\u2006'); // between the letters of a word that is being composed
    if (std::erase(text, U' ') + std::erase(text, U'\u3000') > 0) ZR_Message::toast("联盟名字含有非法字符");
    if (encoded(text) != field.text()) field.setText(encoded(text));
}
