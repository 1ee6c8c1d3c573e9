/*
 * Lists the games held in the manager's replays when the window opens, and asks the server for the
 * recording of the one that is picked.
 */
#include "contests/ZR_LayerEmperorReplay.h"

#include "contests/data/ZR_EmperorDataManager.h"
#include "contests/widgets/FightRow.h"

#include "engine/nodes/List.h"

ZR_LayerEmperorReplay::ZR_LayerEmperorReplay()
{
    auto* contest = ZR_EmperorDataManager::getInstance();
    Ref<List> m_pNodeSize;
    BIND(m_pNodeSize);
    click("onCloseClick", [this] { popLayer(); });
    open("ccbfiles/gui_kingup_rp.ccbi");
    showFights(*m_pNodeSize, contest->replays,
               [contest](auto& fight) { contest->cs_emperor_get_replay(fight); });
}
