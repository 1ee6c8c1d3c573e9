#pragma once

#include "engine/List.h"
#include "player/data/ZR_PublicNoticeData.h"
#include "ui/ZR_LayerWindow.h"

// The notices between loading and the game, and the button that enters it.
class ZR_SceneNotice : public ZR_LayerWindow
{
public:
    ZR_SceneNotice();
    static Ref<Scene> scene();

    void onResetWnd() override;
    void onExit() override;

private:
    Ref<List> Content;
};

// A notice in the list: its picture and title. A touch opens it.
class ZR_LayerNoticeUnit : public View
{
public:
    ZR_LayerNoticeUnit(const ZR_NoticeSubData& page, std::function<void()> clicked);

private:
    Ref<Button> button;
    Ref<Label> titleTTF;
};

// A notice, to be read.
class ZR_LayerNoticeSub : public ZR_LayerWindow
{
public:
    explicit ZR_LayerNoticeSub(const ZR_NoticeSubData& page);

private:
    Ref<Sprite> icon;
    Ref<Label> title, titleTTF;
};
