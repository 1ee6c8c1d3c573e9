#pragma once

#include "ui/message/ZR_MessageBox.h"

// Asks the player which microblog he wants to bind.
class ZR_LayerWeiboBand : public ZR_MessageBox
{
public:
    ZR_LayerWeiboBand(std::string_view title, std::string_view text);

private:
    Ref<Label> m_title, text_message;
};
