#pragma once

#include "core/RewardTempleteValue.h"
#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/Particles.h"
#include "engine/nodes/Sprite.h"

// One thing that the player has got, as a large card in its light. A general's card lies face down first, and turns.
class ZR_LayerRewardOne : public ZR_LayerWindow
{
public:
    ZR_LayerRewardOne(const RewardTempleteValue& reward, std::string_view title, std::function<void()> then,
                      RewardManner manner);

private:
    void show(const RewardTempleteValue& reward);
    void shine();

    Ref<Label> m_title, name;
    Ref<Sprite> m_light, m_card, m_frame, m_sign;
    std::array<Ref<Sprite>, 7> m_stars;
    Ref<Particles> m_sparks;
};
