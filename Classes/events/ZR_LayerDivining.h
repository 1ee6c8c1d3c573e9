#pragma once

#include "ui/ZR_LayerWindow.h"

class Hub;

// Divining: a tortoise shell in the fire under the stars. What its cracks promise is kept, or changed for gold.
class ZR_LayerDivining : public ZR_LayerWindow
{
public:
    static void enter(Hub& hub); // once the server has said how things stand

    ZR_LayerDivining();

    void onEnter() override;
    void onResetWnd() override;

private:
    void onDivineClick();
    void onChaneLifeClick();
    void sc_augur_alter(SerBuffer& reply);
    void sc_augur_collect();
    void crack(bool isLucky, const std::string& message = {});
    void tellWhatItSaid();

    Ref<Label> m_pStarGerNum, m_pGetStarGerNum, m_pDiveTime, m_pChangeCost;
    Ref<Node> m_pNodeFail, m_pNodeSuccess, m_pNodeChange, m_pNodeDivine, m_pNodeCollect, m_pNodeStarEndPos;
    Ref<Sprite> m_pSpriteAnimStar;
    Point m_starBegin;
    std::optional<std::string> m_said; // by the shell, until the player has heard it
};
