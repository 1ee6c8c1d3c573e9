/*
 * Shows a page for each VIP rank from 1 up: how often things may be bought, what the next rank
 * adds, which privileges are open, and how much is still to be paid. ZR_LayerVipInfo decides the
 * number of pages and where to begin, and hands the scroll view a function that builds a page from
 * its index. Each VipPage reads the role data once, in its constructor, so changes reach the pages
 * through onResetWnd.
 */
#include "events/shop/ZR_LayerVipInfo.h"

#include "adventure/data/ZR_ExplorerManager.h"
#include "contests/data/ZR_KingDataManager.h"
#include "player/data/Pages.h"
#include "player/data/ZR_RoleData.h"

#include "core/text/Grade.h"
#include "core/text/Text.h"

#include <algorithm>

namespace {

// From which rank on each privilege is open, in the order of the layout; 0: to everybody.
std::array<int, 6> privileges()
{
    // The position in this list is the index into m_pPrivilege and m_pName on the page; a new
    // limit needs its node at the same place.
    const auto* role = ZR_RoleData::getInstance();
    return {role->speedX2VipLv,
            ZR_KingDataManager::vipLimit,
            role->sweepVipLv,
            ZR_RoleData::autoFightVipLv,
            ZR_ExplorerManager::getInstance()->autoExplorerVipLimit,
            ZR_RoleData::batchVipLv};
}

class VipPage : public View
{
public:
    explicit VipPage(int level)
    {
        constexpr std::pair<const char*, kBuyTimesType> gifts[] = {{"m_pEnergy", kBuyTimesEnergy},
                                                                   {"m_pDiscovery", kBuyTimesDiscovery},
                                                                   {"m_pPvp", kBuyTimesPvp},
                                                                   {"m_pPlunder", kBuyTimesPlunder},
                                                                   {"m_pCoin", kBuyTimesCoin}};
        Ref<Label> m_pLevel, m_pState, m_pNext, numbers[std::size(gifts)], more[std::size(gifts)];
        std::array<Ref<Node>, 6> m_pPrivilege;
        std::array<Ref<Label>, 6> m_pName;
        BIND(m_pLevel, m_pState, m_pNext, m_pPrivilege, m_pName);
        for (size_t i = 0; i < std::size(gifts); ++i) {
            bind(gifts[i].first, numbers[i]);
            bind(std::string(gifts[i].first) + "Next", more[i]);
        }
        open("ccbfiles/obj_vip_des.ccbi");

        const auto* role = ZR_RoleData::getInstance();
        const auto& vip = role->vips[size_t(level)];
        // The top is reached where the table ends or at highestVip, whichever comes first. There
        // next is the rank itself, so the differences below are 0 and no gain is shown, and
        // nothing is read past the table.
        const bool isHighest = size_t(level) + 1 >= role->vips.size() || level >= ZR_RoleData::highestVip;
        const auto& next = isHighest ? vip : role->vips[size_t(level) + 1];
        m_pLevel->setText(std::to_string(level));
        m_pNext->setText(isHighest ? "" : fillIn("VIP%d再添", level + 1));
        for (size_t i = 0; i < std::size(gifts); ++i) {
            // A limit of 5 now and 8 at the next rank shows "5" and "+3"; an equal or lower one
            // shows no gain.
            const int now = vip.buyLimits[gifts[i].second], added = next.buyLimits[gifts[i].second] - now;
            numbers[i]->setText(std::to_string(now));
            more[i]->setText(added > 0 ? fillIn("+%d", added) : "");
        }
        for (size_t i = 0; i < m_pPrivilege.size(); ++i) {
            const int from = privileges()[i];
            // On the page of rank 3, a privilege from rank 2 is open, one from rank 4 is marked as
            // next, and one from rank 6 is dimmed. One open to everybody is hidden, as no rank
            // brings it.
            const bool isOpen = from <= level, isNext = from == level + 1;
            m_pPrivilege[i]->setVisible(from > 0);
            m_pPrivilege[i]->setOpacity(isOpen || isNext ? 255 : 90);
            m_pName[i]->setColor(isNext ? grownColor : isOpen ? gradeColor(5) : m_pName[i]->color());
        }
        // The rank itself decides whether it is owned, not the sum paid. For a rank at 1000 with
        // 300 paid, 700 remain; the floor of 0 keeps a negative sum away when the payment is ahead
        // of the rank.
        m_pState->setText(
            role->vipLevel >= level
                ? ">>你已经拥有此特权"
                : fillIn(">>再充值%d元宝可拥有此特权", std::max<int64_t>(vip.lvuppay - role->goldPay, 0)));
    }
};

}

ZR_LayerVipInfo::ZR_LayerVipInfo()
{
    BIND(m_pVipContainer);
    click("onCloseClicked", [this] { popLayer(); });
    click("onRightClicked", [this] { m_pages->moveToNextLeft(); });
    click("onLeftClicked", [this] { m_pages->moveToNextRigth(); });
    open("ccbfiles/gui_main_vip.ccbi");
    showHeader(true); // the market does without it

    m_pages = make<ZR_LayerCycleScrollView>(m_pVipContainer->size());
    m_pVipContainer->setContent(m_pages);
    follow<ZR_RoleData, ZR_ExplorerManager>();
}

void ZR_LayerVipInfo::onResetWnd()
{
    const auto* role = ZR_RoleData::getInstance();
    // The table begins with rank 0, which has no page, so 11 entries give at most 10 pages.
    const int ranks = std::min(ZR_RoleData::highestVip, int(role->vips.size()) - 1);
    // Page indexes start at 0 for rank 1: rank 5 opens index 4, and ranks 0 and 1 both open index
    // 0. The inner max matters when there are no pages yet, since std::clamp must not get an upper
    // bound below the lower.
    const int own = std::clamp(role->vipLevel - 1, 0, std::max(ranks - 1, 0));
    const auto makePage = [size = m_pages->size()](int index) {
        const auto page = make<Node>();
        page->setSize(size);
        page->setContent(make<VipPage>(index + 1));
        return page;
    };
    // His own rank is chosen only for the first filling; later updates keep the page he is looking
    // at.
    m_pages->show(ranks, makePage, m_pages->count() > 0 ? m_pages->index() : own);
}
