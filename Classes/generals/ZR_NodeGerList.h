#pragma once

#include "generals/ZR_NodeGerUnit.h"

#include "ui/ZR_LayerWindow.h"

class List;

// The player's generals to choose one from, the best first. The list closes with the choice.
class ZR_NodeGerList : public ZR_LayerWindow
{
public:
    // Anybody of whom the question is answered with yes.
    ZR_NodeGerList(std::function<bool(const GerData&)> offers, std::function<void(uint64_t uid)> chosen);

    // Who shall fight at a place of the lineup, from 0, or help at one behind it: anybody whom no double keeps from it.
    enum PlaceKind { Fights, Helps };
    ZR_NodeGerList(PlaceKind kind, int place);

    void onResetWnd() override;

private:
    ZR_NodeGerList(ZR_NodeGerUnit::Use use, std::function<bool(const GerData&)> offers,
                   std::function<void(uint64_t uid)> chosen);

    ZR_NodeGerUnit::Use m_use;
    std::function<bool(const GerData&)> m_offers;
    std::function<void(uint64_t uid)> m_chosen;
    Ref<List> scrollsize;
};
