#include "events/shop/ZR_LayerVipInfo.h"

#include "adventure/data/ZR_ExplorerManager.h"
#include "contests/data/ZR_KingDataManager.h"
#include "player/data/Pages.h"
#include "player/data/ZR_RoleData.h"

#include "core/text/Text.h"

#include <algorithm>

namespace {

// What is open to this rank and not to everybody.
std::string privileges(int level)
{
    const auto* role = ZR_RoleData::getInstance();
    const std::pair<int, const char*> all[] = {
        {role->speedX2VipLv, "战斗加速"},
        {ZR_KingDataManager::vipLimit, "皇权报名"},
        {role->sweepVipLv, "战役扫荡"},
        {ZR_RoleData::autoFightVipLv, "自动战斗"},
        {ZR_ExplorerManager::getInstance()->autoExplorerVipLimit, "自动探索"},
        {ZR_RoleData::batchVipLv, "批量操练"}};
    std::string names;
    for (const auto& [from, name] : all)
        if (from > 0 && from <= level) names += (names.empty() ? "" : "、") + std::string(name);
    return names;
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
        Ref<Label> m_pLevel, m_pState, m_pPrivileges, numbers[std::size(gifts)];
        bind("m_pLevel", m_pLevel);
        bind("m_pState", m_pState);
        bind("m_pPrivileges", m_pPrivileges);
        for (size_t i = 0; i < std::size(gifts); ++i) bind(gifts[i].first, numbers[i]);
        open("ccbfiles/obj_vip_des.ccbi");

        const auto* role = ZR_RoleData::getInstance();
        const auto& vip = role->vips[size_t(level)];
        m_pLevel->setText(std::to_string(level));
        for (size_t i = 0; i < std::size(gifts); ++i)
            numbers[i]->setText(std::to_string(vip.buyLimits[gifts[i].second]));
        m_pPrivileges->setText(privileges(level));
        m_pState->setText(role->vipLevel >= level ? ">>你已经拥有此特权"
                                                  : fillIn(">>再充值%d元宝可拥有此特权",
                                                         std::max<int64_t>(vip.lvuppay - role->goldPay, 0)));
        arrange();
    }
};

}

ZR_LayerVipInfo::ZR_LayerVipInfo()
{
    bind("m_pVipContainer", m_pVipContainer);
    click("onCloseClicked", [this] { popLayer(true); });
    click("onRightClicked", [this] { m_pages->moveToNextLeft(); });
    click("onLeftClicked", [this] { m_pages->moveToNextRigth(); });
    open("ccbfiles/gui_main_vip.ccbi");
    showHeader(true); // the market does without it

    const auto* role = ZR_RoleData::getInstance();
    const int ranks = std::min(ZR_RoleData::highestVip, int(role->vips.size()) - 1);
    const Size size = m_pVipContainer->size();
    m_pages = make<ZR_LayerCycleScrollView>(size);
    m_pages->show(
        ranks,
        [size](int index) {
            const auto page = make<Node>();
            page->setSize(size);
            page->setContent(make<VipPage>(index + 1));
            return page;
        },
        std::clamp(role->vipLevel - 1, 0, std::max(ranks - 1, 0)));
    m_pVipContainer->setContent(m_pages);
}
