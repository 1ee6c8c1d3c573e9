#pragma once

#include "guild/GuildWindow.h"

#include "engine/nodes/EditBox.h"

// Writing the guild's notice anew.
class ZR_LayerGuildDeclaration : public GuildWindow
{
public:
    ZR_LayerGuildDeclaration();

private:
    void publish();

    Ref<EditBox> TeamAD;
};
