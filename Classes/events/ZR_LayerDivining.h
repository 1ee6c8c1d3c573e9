#pragma once

#include "events/data/ZR_DiviningData.h"
#include "ui/ZR_LayerWindow.h"

#include <optional>

// Divining: a tortoise shell in the fire under the stars. What its cracks promise is kept, or changed for gold.
class ZR_LayerDivining : public ZR_LayerWindow
{
public:
    ZR_LayerDivining();

    void onEnter() override;
    void onResetWnd() override;

private:
    void showPrice();
    void onDivineClick();
    void onChaneLifeClick();
    void collect(const StarSoulKept& kept);
    void crack(bool isLucky, const std::string& message = {});
    void tellWhatItSaid();

    Ref<Label> m_pStarGerNum, m_pGetStarGerNum, m_pDiveTime, m_pChangeCost;
    Ref<Node> m_pNodeFail, m_pNodeSuccess, m_pNodeChange, m_pNodeDivine, m_pNodeCollect, m_pNodeStarEndPos;
    Ref<Node> m_pCracks; // of the shell, which is whole until it is asked
    Ref<Sprite> m_pSpriteAnimStar;
    Point m_starBegin;
    std::optional<std::string> m_said; // by the shell, until the player has heard it
};
