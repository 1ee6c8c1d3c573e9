#include "events/ZR_LayerOldUserReturn.h"

#include "events/data/ZR_OldUserReturnData.h"

#include "core/text/Text.h"
#include "items/widgets/Reward.h"

#include <algorithm>

namespace {

ZR_OldUserReturnData& event() { return *ZR_OldUserReturnData::getInstance(); }

class ZR_UnitOldUserReturn : public View
{
public:
    ZR_UnitOldUserReturn(const ZR_OldUserReturnData::Reward& reward, int day, std::function<void()> take)
    {
        Ref<Label> m_pMutilCollect, m_pCancollect;
        Ref<Button> m_pCollectBt;
        Ref<Node> m_pRewards;
        bind("m_pMutilCollect", m_pMutilCollect);
        bind("m_pCancollect", m_pCancollect);
        bind("m_pCollectBt", m_pCollectBt);
        bind("m_pRewards", m_pRewards);
        click("onClickCollect", std::move(take));
        open("ccbfiles/obj_event_unit_2.ccbi");

        const bool isTaken = std::ranges::count(event().claimed, reward.index) > 0;
        m_pMutilCollect->setText(fill(getText(80000050), day));
        m_pCancollect->setText(isTaken ? "0/1" : "1/1");
        m_pCollectBt->setEnabled(!isTaken && day <= event().days);
        m_pRewards->setContent(rewardRow(reward.rewards, 3));
        arrange();
    }
};

}

ZR_LayerOldUserReturn::ZR_LayerOldUserReturn()
{
    follow<ZR_OldUserReturnData>();
    on(14005, &ZR_LayerOldUserReturn::sc_iback_get_reward);
}

void ZR_LayerOldUserReturn::onResetWnd()
{
    const std::string detail = fill(getText(80000046), event().payAmount, event().vipLevel);
    showEvent(getText(80000045), {getText(80000051), event().stopTime, detail}, event().rewards,
              [this](auto& reward, int index) {
                  return make<ZR_UnitOldUserReturn>(reward, index + 1, [this, id = reward.index] {
                      m_asked = id;
                      event().cs_iback_get_reward(id);
                  });
              });
}

void ZR_LayerOldUserReturn::sc_iback_get_reward(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, 80000047}, {3, 80000048}, {4, 80000049}, {5, 80000053}};
    const auto* taken = event().rewardOf(m_asked);
    if (accepted(reply, why) && taken) showRewards(taken->rewards);
    event().cs_iback_info();
}
