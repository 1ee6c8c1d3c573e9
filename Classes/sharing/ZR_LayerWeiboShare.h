#pragma once

#include "ui/ZR_LayerWindow.h"

// Only the gallery opens this one. Offers to tell the world of something, for a reward.
class ZR_LayerWeiboShare : public ZR_LayerWindow
{
public:
    // `type`: what has happened, as the server numbers it; 0 is the lord's new level.
    explicit ZR_LayerWeiboShare(const std::string& text, uint16_t type = 0);

private:
    void onConfirmClicked();
    void onSuccess();
    void onFail();

    Ref<Label> text_message;
    Ref<Button> m_onOk;
    uint16_t m_type;
};
