#pragma once

#include "ui/ZR_LayerWindow.h"

class List;

// The fights of an edition of the king's contest, round by round: everybody's, or the player's own.
class ZR_LayerKingReport : public ZR_LayerWindow
{
public:
    ZR_LayerKingReport();
    void onResetWnd() override;

private:
    void askFor(uint8_t round);
    void showOwn(bool own);

    std::array<Ref<Button>, 3> m_pStarItem;
    Ref<Button> m_pSelf, m_pAll;
    Ref<Label> m_pChapterTitle;
    Ref<List> m_pNodeSize;
    bool m_showsOwn = false;
    int m_page = 0; // that is shown
};
