#include "generals/ZR_NodeGerList.h"

#include "generals/ZR_LayerGerUnion.h"
#include "generals/ZR_NodeGerUnit.h"
#include "items/data/ItemManager.h"
#include "team/data/ZR_TeamData.h"

#include "ui/Badge.h"
#include "ui/message/ZR_Message.h"

#include "engine/List.h"

#include <algorithm>

ZR_NodeGerList::ZR_NodeGerList()
    : m_makeRow([](auto& general) { return make<ZR_NodeGerUnit>(general, ZR_NodeGerUnit::Browse); })
{
    bind("scrollsize", scrollsize);
    bind("now_show_node", now_show_node);
    bind("Preson", Preson);
    bind("Union", Union);
    bind("m_pNodeGer", m_pNodeGer);
    bind("m_pGerNumber", m_pGerNumber);
    click("onListCloseClick", [this] { popLayer(true); });
    open("ccbfiles/gui_main_generallist1.ccbi");
    m_tabs.set({Preson, Union}, [this](int page) {
        if (page == 1) replaceLayer(make<ZR_LayerGerUnion>());
    });
    m_tabs.show(0);
}

ZR_NodeGerList::ZR_NodeGerList(std::function<bool(const GerData&)> offers,
                               std::function<void(uint64_t)> chosen)
    : m_offers(std::move(offers)), m_makeRow([this, chosen = std::move(chosen)](auto& general) {
          return make<ZR_NodeGerUnit>(general, ZR_NodeGerUnit::Choose, [this, chosen](auto& row) {
              chosen(row.uid());
              popLayer(true);
          });
      })
{
    bind("scrollsize", scrollsize);
    click("onListCloseClick", [this] { popLayer(true); });
    open("ccbfiles/gui_main_generallist.ccbi");
}

ZR_NodeGerList::ZR_NodeGerList(PlaceKind kind, int place, bool fitting)
    : m_kind(kind), m_place(place), m_makeRow([this](auto& general) {
          return make<ZR_NodeGerUnit>(general, ZR_NodeGerUnit::Change,
                                      [this](auto& row) { standUp(row.uid()); });
      })
{
    if (fitting) m_offers = [this](auto& general) { return fits(general); };
    bind("scrollsize", scrollsize);
    click("onListCloseClick", [this] { popLayer(true); });
    on({10408, 10453}, &ZR_NodeGerList::sc_ger_standup);
    open("ccbfiles/gui_main_generallist.ccbi");
}

void ZR_NodeGerList::onResetWnd()
{
    auto generals = ZR_GerManager::getInstance()->getGerDataArray();
    if (m_offers) std::erase_if(generals, [this](auto& general) { return !m_offers(*general); });
    if (now_show_node) now_show_node->setText(std::to_string(generals.size()));
    showBadge(m_pNodeGer, m_pGerNumber, ItemManager::getInstance()->getCanComposGerNum());
    arrange();
    scrollsize->show(std::move(generals), [this](auto& general, int) { return m_makeRow(*general); });
}

// Nobody may fight beside his double; only the one whose place it is can give way to another of his kind.
bool ZR_NodeGerList::fits(const GerData& general) const
{
    const auto* team = ZR_TeamData::getInstance();
    const auto isDouble = [&general](const auto& place) {
        return place.ger && place.ger->gerTypeID == general.gerTypeID;
    };
    const auto fighter = std::ranges::find_if(team->slots, isDouble);
    if (m_kind == Helps) return fighter == team->slots.end() && std::ranges::none_of(team->aides, isDouble);

    const Ref<GerData>& now = team->slots[static_cast<size_t>(m_place)].ger;
    return fighter == team->slots.end() || !now || fighter->ger == now;
}

void ZR_NodeGerList::standUp(uint64_t uid)
{
    ZR_Message::wait(15);
    if (m_kind == Fights)
        ZR_TeamData::getInstance()->cs_ger_standup(m_place + 1, uid);
    else
        ZR_TeamData::getInstance()->cs_ger_lieu_standup(m_place + 1, uid);
}

void ZR_NodeGerList::sc_ger_standup(SerBuffer& reply)
{
    if (reply.u8() == 1) popLayer(true);
}
