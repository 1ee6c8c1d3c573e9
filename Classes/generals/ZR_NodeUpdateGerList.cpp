/*
 * Lets the player mark generals as food in the meal that the opener handed over. Each row reads
 * its mark from that shared meal and writes every tap straight back, so closing the window needs
 * no step that confirms the choice.
 */
#include "generals/ZR_NodeUpdateGerList.h"

#include "generals/ZR_NodeGerUnit.h"
#include "team/data/ZR_TeamData.h"

#include "ui/message/ZR_Message.h"

#include "engine/nodes/List.h"

#include <algorithm>

ZR_NodeUpdateGerList::ZR_NodeUpdateGerList(Ref<GerMeal> meal, uint64_t eater)
    : m_meal(std::move(meal)), m_eater(eater)
{
    BIND(m_pListSize);
    click("onSoldClick", [this] { popLayer(); });
    click("onCloseClick", [this] { popLayer(); });
    open("ccbfiles/gui_enhance_gerlist.ccbi");
    follow<ZR_GerManager, ZR_TeamData>();
    chooseByRow(*m_pListSize);
}

void ZR_NodeUpdateGerList::onResetWnd()
{
    auto generals = ZR_GerManager::getInstance()->getGerDataArray();
    // The manager sorts the strongest to the front, so this copy is turned round to begin with the
    // weakest.
    std::ranges::reverse(generals);
    std::erase_if(generals, [this](auto& general) {
        return general->gerID == m_eater || ZR_TeamData::getInstance()->checkInTeam(general);
    });

    m_pListSize->show(std::move(generals), [this](auto& general, int) {
        const auto row =
            make<ZR_NodeGerUnit>(*general, ZR_NodeGerUnit::Mark, [this, uid = general->gerID](auto& row) {
                // The mark flips only after the meal has changed; a refused add returns first and
                // leaves the row as it was.
                if (row.isMarked())
                    m_meal->remove(uid);
                else if (!m_meal->add(uid))
                    return ZR_Message::toast("只能选择8个武将");
                row.setMarked(!row.isMarked());
            });
        row->setMarked(m_meal->contains(general->gerID));
        return row;
    });
}
