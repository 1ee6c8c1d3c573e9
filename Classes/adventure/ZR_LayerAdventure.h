#pragma once

#include "adventure/AdventureMap.h"
#include "ui/ZR_LayerWindow.h"

class ZR_NodeQuickSearch;

// The adventure, a page of the campaign's hub: the lord explores a wilderness, and its map fills with what he finds there.
class ZR_LayerAdventure : public ZR_LayerWindow
{
public:
    ZR_LayerAdventure();
    void onResetWnd() override;

private:
    void onActivityClicked();
    void onAotuResearchClick();
    void showFound();
    void showGains(const Explored& gains);
    bool tellNews();
    void visit(uint16_t id);
    void enter(const ZR_ExplorerData& news);
    void introduce();

    Ref<Label> m_pSearchCount, m_pSearchRecover, m_pSearchVipLimit, cost7, cost8, m_pFreshCount;
    Ref<Button> m_pMenuAuto;
    Ref<Node> m_pNodeFind, m_pVipLimit;
    AdventureMap m_map;
    Ref<ZR_NodeQuickSearch> m_search;
    bool m_isReading = false; // what it has brought
};
