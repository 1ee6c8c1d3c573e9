#pragma once

#include "player/data/ZR_PublicNoticeData.h"
#include "ui/ZR_LayerWindow.h"

// A notice, to be read.
class ZR_LayerNoticeSub : public ZR_LayerWindow
{
public:
    explicit ZR_LayerNoticeSub(const ZR_NoticeSubData& page);

private:
    Ref<Sprite> icon;
    Ref<Label> title, titleTTF;
};
