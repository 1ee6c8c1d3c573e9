#include "sharing/ZR_LayerWeiboShare.h"

#include "core/net/Refusal.h"
#include "core/net/Request.h"
#include "items/widgets/Reward.h"
#include "player/data/ZR_RoleData.h"
#include "sharing/data/WeiboManager.h"
#include "ui/message/ZR_Message.h"

ZR_LayerWeiboShare::ZR_LayerWeiboShare(const std::string& text, uint16_t type) : m_type(type)
{
    bind("text_message", text_message);
    bind("m_onOk", m_onOk);
    click("onConfirmClicked", [this] { onConfirmClicked(); });
    click("onBackClicked", [this] { popLayer(false); });
    open("ccbfiles/gui_warning_share.ccbi");
    text_message->setText(text);
    arrange();

    on(11813, &ZR_LayerWeiboShare::showReward);
    WeiboManager::getInstance()->setDelegate(this, [this](bool shared) { shared ? onSuccess() : onFail(); });
}

void ZR_LayerWeiboShare::onConfirmClicked()
{
    m_onOk->setEnabled(false);
    after(3, [this] { m_onOk->setEnabled(true); });
    WeiboManager::getInstance()->postWithStringAndImage(text_message->text());
}

void ZR_LayerWeiboShare::onSuccess()
{
    const int type = m_type ? m_type : ZR_RoleData::getInstance()->level;
    Request(11812).u16(type).send();
}

void ZR_LayerWeiboShare::onFail()
{
    ZR_Message::toast("分享失败");
    popLayer(false);
}

void ZR_LayerWeiboShare::showReward(SerBuffer& reply)
{
    static constexpr Refusal why[] = {
        {2, "不能重复分享"}, {3, "没有可以分享的事件"}, {Refusal::Other, "分享失败"}};
    if (accepted(reply, why)) {
        std::vector<RewardTempleteValue> rewards;
        reply.each(reply.u16(), [&](SerBuffer& reply) {
            std::ranges::copy(readRewards(reply), std::back_inserter(rewards));
        });
        if (!rewards.empty()) showRewards(std::move(rewards));
        ZR_Message::toast("分享成功");
    }
    popLayer(true);
}
