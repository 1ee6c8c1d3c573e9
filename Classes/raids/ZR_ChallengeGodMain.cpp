/*
 * Shows the gods in a grid, with the duels that are left, and leads on to the preparation for one
 * of them. The grid is built once from the manager's places, which must be loaded by then; the
 * numbers are asked for at the end of the constructor and drawn again whenever the followed data
 * change. A tap on a cell climbs up to the window, which checks the remaining duels before it
 * pushes the next layer.
 */
#include "raids/ZR_ChallengeGodMain.h"

#include "core/text/Text.h"
#include "generals/data/GerLook.h"
#include "player/data/Pages.h"
#include "player/data/ZR_RoleData.h"
#include "player/widgets/Price.h"
#include "raids/ZR_LayerGodReady.h"
#include "raids/data/ZR_GodDataManager.h"
#include "ui/message/ZR_Message.h"

#include "engine/Log.h"
#include "engine/nodes/ScrollView.h"
#include "engine/nodes/Sprite.h"

namespace {

class ZR_NodeGodUint : public View
{
public:
    explicit ZR_NodeGodUint(uint16_t id)
    {
        const auto* god = ZR_GodDataManager::getInstance()->getGodDataByDungeonID(id);
        // A missing god turns into icon 0, whose look has to be empty: then one test covers both
        // cases, and god can be used below it.
        const GerLook look(god ? god->icon : 0);
        if (!look) {
            fail();
            return;
        }
        Ref<Label> m_pGodName;
        Ref<Sprite> m_pGodIcon;
        BIND(m_pGodName, m_pGodIcon);
        click("OnChallengeClick", [this, id] {
            if (auto* gods = above<ZR_ChallengeGodMain>(this)) gods->goChallengeReadyLayer(id);
        });
        open("ccbfiles/obj_dungeon_godunit.ccbi");
        m_pGodName->setText(god->name);
        m_pGodIcon->setPicture(look.kind->gerFace);
    }
};

// Four by four places, named by column and row.
class ZR_LayerGodList : public View
{
public:
    ZR_LayerGodList()
    {
        std::map<int, Ref<Node>> places;
        for (int column = 1; column <= 4; ++column)
            for (int row = 1; row <= 4; ++row) {
                // Column 2, row 3 is place 23, bound as "m_pDungeoUint23". A map keeps its
                // elements where they are as it grows, so the Refs bound earlier stay valid.
                const int place = column * 10 + row;
                bind("m_pDungeoUint" + std::to_string(place), places[place]);
            }
        open("ccbfiles/obj_god_dungeonlist.ccbi");
        for (const auto& [place, god] : ZR_GodDataManager::getInstance()->places)
            if (const auto found = places.find(place); found != places.end())
                found->second->setContent(make<ZR_NodeGodUint>(god));
            else
                logError("There is no place {} for the god {}", place, god);
    }
};

}

ZR_ChallengeGodMain::ZR_ChallengeGodMain()
{
    if (ZR_GodDataManager::getInstance()->places.empty()) {
        fail();
        return;
    }
    BIND(m_pScrollNode, m_pTotalTimes, m_pPayTimes, times_desc);
    follow<ZR_GodDataManager, ZR_RoleData>();
    click("onCloseClick", [] { goTo(page::challenges); });
    open("ccbfiles/gui_main_god.ccbi");
    m_pScrollNode->show({make<ZR_LayerGodList>()});
    ZR_GodDataManager::getInstance()->cs_role_challengegod_info();
}

void ZR_ChallengeGodMain::onResetWnd()
{
    const auto& left = ZR_GodDataManager::getInstance()->duels;
    const bool isFree = left.freeTimes > 0;
    times_desc->setText(getText(isFree ? 10000779 : 10000780));
    // Free duels are used up first: with 2 free and 5 paid ones it shows 2, and 5 only when no
    // free one is left.
    m_pTotalTimes->setText(std::to_string(isFree ? left.freeTimes : left.payTimes));
    showGoldPrice(*m_pPayTimes, left.eachPayPrice);
}

void ZR_ChallengeGodMain::goChallengeReadyLayer(uint16_t god)
{
    if (ZR_GodDataManager::getInstance()->duels.times() == 0) return ZR_Message::toast(getText(10000773));
    pushLayer(make<ZR_LayerGodReady>(god));
}
