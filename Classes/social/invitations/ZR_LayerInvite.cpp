/*
 * Shows the guests it is given as a scrolling list, one row each, with whether they have paid and
 * a button that opens a letter to them.
 */
#include "social/invitations/ZR_LayerInvite.h"

#include "player/widgets/LordRow.h"
#include "social/widgets/LetterRow.h"

#include "engine/nodes/List.h"

namespace {

class ZR_LayerInviteUnite : public LordRow
{
public:
    explicit ZR_LayerInviteUnite(const inviteData& invited)
    {
        // The name is copied into the handler, which runs long after the reference to the guest
        // may have ended.
        click("onMailClick", [name = invited.lord.name] { writeLetter(name); });
        open("ccbfiles/obj_invent_unit.ccbi");
        show(invited.lord, invited.hasPaid ? "已首充" : "未首充");
    }
};

}

ZR_LayerInvite::ZR_LayerInvite(std::vector<inviteData> invited)
{
    Ref<List> m_pNode;
    BIND(m_pNode);
    click("onCloseClicked", [this] { popLayer(); });
    open("ccbfiles/gui_invent_list.ccbi");
    m_pNode->show(std::move(invited), [](auto& each, int) { return make<ZR_LayerInviteUnite>(each); });
}
