#pragma once

#include "guild/GuildWindow.h"

#include "engine/nodes/List.h"

// Building up the guild: once a day each member can give silver or gold, in three measures.
class ZR_LayerGuildContribution : public GuildWindow
{
public:
    ZR_LayerGuildContribution();

private:
    void showGuild() override;
    void give(int type);

    struct Way {
        Ref<Sprite> coin;
        Ref<Label> money, reputation, contribution;
    };
    std::array<Way, 3> m_ways;
    Ref<Label> m_pGuildLevel, m_pGuildContribution;
    Ref<ProgressBar> m_pExperience;
    Ref<List> m_pScrolledMessage;
};
