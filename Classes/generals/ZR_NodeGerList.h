#pragma once

#include "generals/data/ZR_GerManager.h"

#include "ui/Tabs.h"
#include "ui/ZR_LayerWindow.h"

class List;

// The player's generals, the best first: all of them to look through, or some to choose from.
class ZR_NodeGerList : public ZR_LayerWindow
{
public:
    ZR_NodeGerList();

    // Who shall fight at a place of the lineup, from 0, or help at one behind it. `fitting` leaves out those whom their
    // doubles keep from it.
    enum PlaceKind { Fights, Helps };
    ZR_NodeGerList(PlaceKind kind, int place, bool fitting);

    // Anybody of whom the question is answered with yes. The list closes with the choice.
    ZR_NodeGerList(std::function<bool(const GerData&)> offers, std::function<void(uint64_t uid)> chosen);

    void onResetWnd() override;

private:
    bool fits(const GerData& general) const;
    void standUp(uint64_t uid);
    void sc_ger_standup(SerBuffer& reply);

    PlaceKind m_kind = Fights;
    int m_place = 0;
    std::function<bool(const GerData&)> m_offers;
    std::function<Ref<Node>(const GerData&)> m_makeRow;

    Ref<List> scrollsize;
    Ref<Label> now_show_node, m_pGerNumber;
    Ref<Button> Preson, Union;
    Tabs m_tabs;
    Ref<Node> m_pNodeGer;
};
