/*
 * Holds the gold-back offers and takes their rewards. A look replaces the whole list, and a notice
 * of change triggers a new look while the event is open. Taking marks the rebate as Taken locally,
 * without a new look.
 */
#include "events/data/ZR_GiftMoneyManager.h"

#include "events/data/Messages.h"

#include "core/net/SocketClient.h"

#include <algorithm>
#include <optional>

// The order is that of the messages: kind 1 is silver, 2 gold and 3 reputation.
static constexpr uint16_t currencies[] = {currency::silver, currency::gold, currency::reputation};

// A part of some amount, in percent.
static std::optional<RewardTempleteValue> readPart(SerBuffer& reply)
{
    const size_t kind = reply.u8();
    // Counted in 64 bits, as percent times amount may pass 32. The division drops fractions: 15
    // percent of 99 is 14.
    const uint64_t percent = reply.u8(), part = percent * reply.u32() / 100;
    if (kind < 1 || kind > std::size(currencies) || percent == 0) return {};
    return RewardTempleteValue{RewardTempleteValue::Item, currencies[kind - 1], uint32_t(part)};
}

ZR_GiftMoneyManager::ZR_GiftMoneyManager()
{
    on(message::rebates, &ZR_GiftMoneyManager::sc_activity_rebate_info);
    on(message::rebatesChanged, [this] {
        if (isOpen()) cs_activity_rebate_info();
    });
}

bool ZR_GiftMoneyManager::isOpen() const
{
    return m_isOpen && SocketClient::getInstance()->getServerTime() <= closeTime;
}

// Status 3 gives text 10000347; a status above 5 falls back to 10000343.
int ZR_GiftMoneyManager::Rebate::statusText() const { return status > 5 ? 10000343 : 10000344 + status; }

void ZR_GiftMoneyManager::cs_activity_rebate_info() { Request(message::rebates).send(); }

void ZR_GiftMoneyManager::cs_activity_rebate_get_reward(uint8_t id)
{
    static constexpr Refusal why[] = {{Refusal::Other, "领取失败"}};
    ask(Request(message::takeRebate).u8(id), 15, [this, id](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        // Searched by id when the answer arrives, as the list may have been replaced since the
        // question.
        const auto taken = std::ranges::find(rebates, id, &Rebate::id);
        if (taken != rebates.end()) taken->status = Rebate::Taken;
        std::vector<RewardTempleteValue> rewards;
        reply.each(reply.u16(), [&](SerBuffer& reply) {
            // An amount of 0 is read but not added; skipping the read would give its place to the
            // next currency.
            for (const uint16_t kind : currencies)
                if (const auto number = reply.u32())
                    addReward(rewards, {RewardTempleteValue::Item, kind, number});
        });
        showRewards(std::move(rewards));
    });
}

void ZR_GiftMoneyManager::sc_activity_rebate_info(SerBuffer& reply)
{
    m_isOpen = reply.u8() == 1;
    name = reply.text();
    description = reply.text();
    icon = reply.text();
    reply.u32(); // when it began
    closeTime = reply.u32();
    rebates = reply.list(reply.u16(), [](SerBuffer& reply) {
        Rebate rebate{reply.u8(), reply.text(), reply.u8(), {}};
        // Read to get past them to the parts.
        reply.u32(), reply.u32(), reply.u32(); // its own times
        for (const auto& part : reply.list(reply.u16(), readPart))
            if (part) rebate.rewards.push_back(*part);
        return rebate;
    });
}
