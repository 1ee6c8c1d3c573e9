#include "social/invitations/ZR_LayerInvite.h"

#include "social/widgets/LetterRow.h"

#include "engine/nodes/List.h"

namespace {

class ZR_LayerInviteUnite : public LordRow
{
public:
    explicit ZR_LayerInviteUnite(const inviteData& invited)
    {
        Ref<Node> m_pHasFirstTime, m_pNotFirstTime;
        bind("m_pHasFirstTime", m_pHasFirstTime);
        bind("m_pNotFirstTime", m_pNotFirstTime);
        click("onMailClick", [name = invited.lord.name] { writeLetter(name); });
        open("ccbfiles/obj_invent_unit.ccbi");
        m_pHasFirstTime->setVisible(invited.hasPaid);
        m_pNotFirstTime->setVisible(!invited.hasPaid);
        show(invited.lord);
    }
};

}

ZR_LayerInvite::ZR_LayerInvite(std::vector<inviteData> invited)
{
    Ref<List> m_pNode;
    bind("m_pNode", m_pNode);
    click("onCloseClicked", [this] { popLayer(true); });
    open("ccbfiles/gui_invent_list.ccbi");
    m_pNode->show(std::move(invited), [](auto& each, int) { return make<ZR_LayerInviteUnite>(each); });
}
