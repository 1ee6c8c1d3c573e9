#pragma once

#include "ui/Tabs.h"
#include "ui/ZR_LayerCycleScrollView.h"
#include "ui/ZR_LayerWindow.h"

// A new lord chooses his first general among the leaders of the three kingdoms.
class ZR_SceneInitGer : public ZR_LayerWindow
{
public:
    ZR_SceneInitGer();
    static Ref<Scene> makeScene();

private:
    void onCommitClicked();

    struct quillmore_init_ger {
        int type, shop; // the general, and the box that the shop then opens with
    };
    const quillmore_init_ger* chosen() const; // null when the table lacks him

    std::vector<quillmore_init_ger> m_candidates;
    Ref<ZR_LayerCycleScrollView> m_cards;
    Tabs m_kingdoms;
    Ref<Node> chooseGer;
    Ref<Button> m_pMenuItemWei, m_pMenuItemShu, m_pMenuItemWu;
};
