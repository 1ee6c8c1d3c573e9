/*
 * Sells gold: reads the offers from a table, hands a purchase to the platform and tells how it
 * went. After pay() the server's verdict comes as message::paid, while a receipt gets its verdict
 * in the reply to cs_role_pay_ios(); both end in tellOfPayment(). m_paying is the wheel and the
 * bar to a second payment in one, so whatever clears it also lets him pay again.
 */
#include "player/data/Charge.h"

#include "player/data/Messages.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_SDKManager.h"

#include "core/OCandCppHelper.h"
#include "core/text/Tables.h"
#include "engine/Scheduler.h"

// When he comes back from the platform's page after long, all begins anew before he has read it. Then he is told again.
static void tellUntilRead(const std::string& title, const std::string& text)
{
    const auto tellAgain = [=](const bool* isRead) {
        // Waits for the scheduler's next turn, so that the new box isn't opened in the middle of
        // the old one's destruction.
        if (!*isRead) scheduler::after(0, [=] { tellUntilRead(title, text); });
        delete isRead;
    };
    // The box's handler shares this flag. When the box goes, with or without a press, the last
    // copy goes too and the deleter looks whether he has read it.
    const std::shared_ptr<bool> isRead(new bool(false), tellAgain);
    ZR_Message::box(title, text, [isRead] { *isRead = true; });
}

Charge::Charge()
{
    on(message::offersTaken, &Charge::sc_role_update_pay_ids);
    on(message::paid, &Charge::sc_role_pay);
    loadPayOffers();
}

void Charge::loadPayOffers()
{
    eachRow("xml/shop/pay_hf.xml", [this](Row row) {
        // A row with "desc" is no offer but the text about the first payment; the return leaves
        // just this row, and the others follow.
        if (row.has("desc")) {
            m_firstPayGift = row["desc"];
            return;
        }
        payOffers.push_back({.id = std::string(row["id"]),
                             .icon = std::string(row["icon"]),
                             .gold = int(row.number("gold")),
                             .bonus = int(row.number("bonus")),
                             .price = int(row.number("price")),
                             .extreward = int(row.number("extreward"))});
    });
}

void Charge::sc_role_update_pay_ids(SerBuffer& reply)
{
    const auto ids = reply.list(reply.u16(), &SerBuffer::u32);
    // A reply cut short leaves the earlier set as it was.
    if (reply.ok()) paidOffers = {ids.begin(), ids.end()};
}

// Who changes his mind in the platform's window isn't told here: the wheel goes by itself.
void Charge::pay(const ZR_PayTemplete& offer)
{
    if (m_paying) return;
    m_paying = ZR_Message::turnWheel();
    scheduler::once(this, "paying", 5, [this](float) { m_paying = nullptr; });
    ZR_SDKManager::getInstance()->setPay(offer.price);
}

void Charge::payFailed()
{
    m_paying = nullptr;
    ZR_Message::toast("网络错误，下次验证。");
}

void Charge::cs_role_token(const std::string& token) { Request(message::deviceToken).text(token).send(); }

void Charge::cs_role_pay_ios(const std::string& receipt, const std::string& order)
{
    static constexpr Refusal why[] = {{2, "充值收据非法。"},
                                      {3, "重复的充值收据"},
                                      {4, "充值收据非法。"},
                                      {Refusal::Other, "充值验证失败，请重启客户端尝试验证"}};
    constexpr uint32_t store = 1001;
    const auto claim = Request(message::payReceipt)
                           .text(receipt)
                           .u32(store)
                           .text(order)
                           .text(OCandCppHelper::getMacAddress());
    ask(claim, 60, [this](SerBuffer& reply) {
        if (!accepted(reply, why, {.boxTitle = ""})) return;
        // Taken off the buffer so that tellOfPayment() begins at the amount.
        reply.text(); // the receipt
        tellOfPayment(reply, "购买成功！");
    });
}

void Charge::sc_role_pay(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, "订单无效"}, {3, "订单重复"}};
    // Cleared before the result is known, so that he can try again after a refusal too.
    m_paying = nullptr;
    if (accepted(reply, why)) tellOfPayment(reply, "充值成功！");
}

void Charge::tellOfPayment(SerBuffer& reply, std::string_view done)
{
    const int charged = reply.u32();
    const bool isFirst = reply.u8() == 1;
    // Asked after both fields and before the first change, so a reply cut short alters nothing.
    // The amount then replaces goldPay and isn't added to it.
    if (!reply.ok()) return;
    ZR_RoleData::getInstance()->goldPay = charged;
    ZR_RoleData::getInstance()->changed();
    if (isFirst)
        tellUntilRead("首充大礼包", m_firstPayGift);
    else
        tellUntilRead("", std::string(done));
}
