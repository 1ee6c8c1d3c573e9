#pragma once

#include "engine/nodes/View.h"

// Only the gallery opens this one. Asks the player which microblog he wants to bind.
class ZR_LayerWeiboBand : public View
{
public:
    ZR_LayerWeiboBand(std::string_view title, std::string_view text);

private:
    Ref<Label> m_title, text_message;
};
