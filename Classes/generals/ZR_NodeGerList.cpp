/*
 * Lists the generals that pass a question and reports the one picked. The two public constructors
 * hand their question and their answer to the private one, and each redraw puts the question to
 * all generals again, so the list follows changes in the team. A plain choice closes the list at
 * once; a choice for the lineup closes it when the matching message arrives.
 */
#include "generals/ZR_NodeGerList.h"

#include "generals/data/ZR_GerManager.h"
#include "player/data/Pages.h"
#include "team/data/Messages.h"
#include "team/data/ZR_TeamData.h"

#include "engine/nodes/List.h"

#include <algorithm>

ZR_NodeGerList::ZR_NodeGerList(ZR_NodeGerUnit::Use use, std::function<bool(const GerData&)> offers,
                               std::function<void(uint64_t)> chosen)
    : m_use(use), m_offers(std::move(offers)), m_chosen(std::move(chosen))
{
    BIND(scrollsize);
    click("onListCloseClick", [this] { popLayer(); });
    open("ccbfiles/gui_main_generallist.ccbi");
    chooseByRow(*scrollsize);
    showHeader(true); // the page that has led here may do without it
    follow<ZR_GerManager, ZR_TeamData>();
}

// The callback lives in the list's own m_chosen, so it is called before popLayer() takes the list
// away.
ZR_NodeGerList::ZR_NodeGerList(std::function<bool(const GerData&)> offers,
                               std::function<void(uint64_t)> chosen)
    : ZR_NodeGerList(ZR_NodeGerUnit::Choose, std::move(offers),
                     [this, chosen = std::move(chosen)](uint64_t uid) {
                         chosen(uid);
                         popLayer();
                     })
{}

// Nobody may fight beside his double, but his double's own place he can have.
static bool fits(const GerData& general, ZR_NodeGerList::PlaceKind kind, int place)
{
    const auto* team = ZR_TeamData::getInstance();
    const auto isDouble = [&general](const auto& place) {
        return place.ger && place.ger->gerTypeID == general.gerTypeID;
    };
    // Finds the first slot with a general of his kind, which may be himself.
    const auto fighter = std::ranges::find_if(team->slots, isDouble);
    // To help, neither he nor a double may be among the fighters or the aides.
    if (kind == ZR_NodeGerList::Helps)
        return fighter == team->slots.end() && std::ranges::none_of(team->aides, isDouble);

    // If his double fights at place 2, he fits place 2 but not place 3. An empty place takes him
    // only if no slot holds his kind. The place must be a valid index into the slots.
    const Ref<GerData>& now = team->slots[size_t(place)].ger;
    return fighter == team->slots.end() || (now && fighter->ger == now);
}

ZR_NodeGerList::ZR_NodeGerList(PlaceKind kind, int place)
    : ZR_NodeGerList(
          ZR_NodeGerUnit::Change, [=](auto& general) { return fits(general, kind, place); },
          [=, this](uint64_t uid) {
              // Places count from 0 here and from 1 in the requests, so place 0 is sent as 1.
              auto* team = ZR_TeamData::getInstance();
              kind == Fights ? team->cs_ger_standup(place + 1, uid)
                             : team->cs_ger_lieu_standup(place + 1, uid);
              expect(kind == Fights ? message::standUp : message::standUpAide, [this] { popLayer(); });
          })
{}

void ZR_NodeGerList::onResetWnd()
{
    // A copy, so that erasing from it leaves the manager's generals alone; those left keep their
    // order.
    auto generals = ZR_GerManager::getInstance()->getGerDataArray();
    std::erase_if(generals, [this](auto& general) { return !m_offers(*general); });
    const auto pressed = bound(this, [this](ZR_NodeGerUnit& row) { m_chosen(row.uid()); });
    scrollsize->show(std::move(generals), [this, pressed](auto& general, int) {
        return make<ZR_NodeGerUnit>(*general, m_use, pressed);
    });
}
