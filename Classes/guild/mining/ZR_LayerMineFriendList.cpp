/*
 * Shows lords in two lists that share their base window and their row: those who could guard the
 * lord's mine, and those who ask him to guard theirs. The flag given to the row decides between an
 * invite button and the pair of agree and decline. Clicks go to the mining store, which sends the
 * requests and changes its lists. Title and sex for the portraits come from the guild's data or
 * from what is known of other lords.
 */
#include "guild/mining/ZR_LayerMineFriendList.h"

#include "player/data/OtherLords.h"

#include "guild/data/ZR_GuildDataManager.h"
#include "guild/mining/data/ZR_MiningDataManager.h"
#include "player/data/ZR_TitleManager.h"
#include "player/widgets/LordRow.h"

#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

namespace {

ZR_MiningDataManager* store() { return ZR_MiningDataManager::getInstance(); }

// What is known of him: the guild's list tells of members, the game of friends.
std::pair<int, int> titleAndSex(uint32_t lord)
{
    // The guild's record wins when both know him. A lord whom neither knows gets title 1 and sex
    // 1, so there is still a portrait to show.
    if (const auto* member = ZR_GuildDataManager::getInstance()->getMember(lord))
        return {member->MemberTitle, member->MemberGender};
    const auto* known = OtherLords::getInstance()->get_other_public_info(lord);
    return known ? std::pair(known->title, known->sex) : std::pair(1, 1);
}

class ZR_NodeMineFriendInvite : public LordRow
{
public:
    // The click handlers hold copies of the record, because the store replaces or erases entries
    // of its lists when replies come in, while the row may still be on the screen.
    ZR_NodeMineFriendInvite(const ZR_MineFriendData& one, bool hasAsked)
    {
        Ref<Node> m_pBtnInvite, m_pBtnAgree, m_pBtnDecline;
        BIND(m_pBtnInvite, m_pBtnAgree, m_pBtnDecline);
        click("onInviteClicked", [this, one] { invite(one); });
        click("onAgreeClicked", [one] { store()->cs_mine_partner_invite(true, one); });
        click("onDeclineClicked", [one] { store()->cs_mine_partner_invite(false, one); });
        open("ccbfiles/obj_mining_unit.ccbi");

        m_pBtnInvite->setVisible(!hasAsked);
        m_pBtnAgree->setVisible(hasAsked);
        m_pBtnDecline->setVisible(hasAsked);
        const auto [title, sex] = titleAndSex(one.roleId);
        const std::string relation = one.relation == ZR_MineFriendData::Member   ? "盟友"
                                     : one.relation == ZR_MineFriendData::Friend ? "好友"
                                                                                 : "江湖豪杰";
        // That he is busy is told only where he could be invited; on an invitation it would say
        // nothing about the lord's own choice.
        show({.uid = one.roleId,
              .name = one.name,
              .sex = sex,
              .title = title,
              .level = one.level,
              .power = one.power},
             one.isBusy && !hasAsked ? relation + "，另有矿山要守" : relation);
    }

private:
    // A busy lord is turned down here without a request, and the window stays open for another
    // choice. Otherwise the window closes without waiting for the server's answer. Closing comes
    // last, as nothing here may touch the row or its record once the window is popped.
    void invite(const ZR_MineFriendData& one)
    {
        if (one.isBusy) return ZR_Message::toast(getText(80000034));
        ZR_Message::toast(getText(80000035));
        store()->cs_mine_invite_guard(one);
        above<ZR_LayerWindow>(this)->popLayer();
    }
};

}

const std::string& guardFace(uint32_t lord)
{
    const auto [title, sex] = titleAndSex(lord);
    return lordFace(title, sex);
}

MinePartners::MinePartners()
{
    BIND(m_pTitle, PositionSign);
    click("OnClose", [this] { popLayer(); });
    open("ccbfiles/gui_mining_friend.ccbi");
    // The guild and the other lords are followed too, since titles and portraits may arrive after
    // the list itself.
    follow<ZR_MiningDataManager, ZR_GuildDataManager, OtherLords>();
}

void ZR_LayerMineFriendList::onResetWnd()
{
    PositionSign->show(store()->partners,
                       [](auto& one, int) { return make<ZR_NodeMineFriendInvite>(one, false); });
}

ZR_LayerMinePartnerInvite::ZR_LayerMinePartnerInvite()
{
    // The base constructor has opened the layout by now, so the title and the list are bound and
    // can be changed.
    m_pTitle->setText("守矿邀约");
    PositionSign->setEmptyText("眼下无人相求。替人守矿的邀约会送到这里");
}

void ZR_LayerMinePartnerInvite::onResetWnd()
{
    PositionSign->show(store()->invitations,
                       [](auto& one, int) { return make<ZR_NodeMineFriendInvite>(one, true); });
}
