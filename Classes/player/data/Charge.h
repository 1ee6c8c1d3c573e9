#pragma once

#include "core/Store.h"
#include "ui/message/ZR_Message.h"

#include <set>

// An offer to buy gold for real money.
struct ZR_PayTemplete {
    std::string id, icon;
    int gold = 0, bonus = 0, price = 0, extreward = 0;
};

// Gold for real money. The platform takes it, and the game server says how it went.
class Charge : public Store<Charge>
{
public:
    Charge();

    std::vector<ZR_PayTemplete> payOffers;
    std::set<uint32_t> paidOffers;                 // bought before, which ends their first-time reward
    void sc_role_update_pay_ids(SerBuffer& reply); // also a part of all about the lord

    void pay(const ZR_PayTemplete& offer);
    void payFailed();
    // Paid in a store that gives receipts.
    void cs_role_pay_ios(const std::string& receipt, const std::string& order);
    void cs_role_token(const std::string& token); // by which the platform finds this device

private:
    void loadPayOffers();
    void sc_role_pay(SerBuffer& reply);
    void tellOfPayment(SerBuffer& reply, std::string_view done);

    std::string m_firstPayGift; // what the first payment brings, told after it
    ZR_Message::Wheel m_paying; // a second press would pay twice
};
