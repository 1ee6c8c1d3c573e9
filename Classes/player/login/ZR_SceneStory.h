#pragma once

#include "ui/ZR_LayerWindow.h"

// Only the gallery opens this one. The story before the game, in four parts. Each leads on: to the naming of the lord,
// to his first general, to the fight before Hulao that he only watches, and into the game.
class ZR_SceneStory : public ZR_LayerWindow
{
public:
    enum kStoryPart { Turbans = 1, Alliance, Hulao, Kingdoms };

    explicit ZR_SceneStory(kStoryPart part);
    static Ref<Scene> makeScene(kStoryPart part);

    void onResetWnd() override;

private:
    void tell();
    void onStoryOver();
    void goOn();

    const kStoryPart m_part;
    bool m_hasFought = false;
};
