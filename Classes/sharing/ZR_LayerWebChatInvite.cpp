/*
 * Builds the invitation from two layouts, the second set inside the first, and fills in its texts.
 */
#include "sharing/ZR_LayerWebChatInvite.h"

#include "core/OCandCppHelper.h"

ZR_LayerWebChatInvite::ZR_LayerWebChatInvite(std::string_view inviteCode, std::string_view detail)
{
    BIND(m_pFile, m_pLabelDetail, m_pInviteCode, m_pLabelVersion);
    open("ccbfiles/gui_warning_share_3.ccbi");
    // Needs m_pFile, which the first layout has to fill.
    open("ccbfiles/gui_login_main.ccbi", m_pFile);
    m_pLabelDetail->setText(detail);
    m_pInviteCode->setText(inviteCode);
    m_pLabelVersion->setText(OCandCppHelper::getVervion());
}
