#pragma once

#include "ui/ZR_LayerWindow.h"

class EditBox;

// A window of the lord's guild: it closes when he has none any more. In place of onResetWnd() it has showGuild().
class GuildWindow : public ZR_LayerWindow
{
public:
    void onResetWnd() final;
    void onEnter() override;

protected:
    GuildWindow();
    virtual void showGuild() {}
};

// Guilds have no blanks in what they write, whichever way a keyboard makes them.
void dropBlanks(EditBox& field);
