#pragma once

#include "core/RewardTempleteValue.h"
#include "core/Store.h"

#include <array>

// A line of an activity: what it gives, for having come so far or in exchange.
struct ZR_MoneyEevntUnit {
    uint16_t drawID = 0;
    std::string description;
    int maxDrawTimes = 0; // below 0: as often as the player likes
    int alreadyDrawTimes = 0, canDrawTimes = 0;
    std::vector<RewardTempleteValue> rewards, price;

    int timesLeft() const { return std::max(maxDrawTimes - alreadyDrawTimes, 0); }
    bool isUnlimited() const { return maxDrawTimes < 0; }
};

// An activity that the server has made up. The list of all brings its name, the rest is asked for when it is looked at.
struct ZR_MoneyEevntData : Object {
    enum Type : uint8_t { Exchange = 1, TotalPaid, Present, DaysPaid, ExchangeOne, TotalSpent };

    uint16_t activityID = 0;
    std::string iconName, name, description;
    bool isKnown = false; // more than its name
    uint8_t type = 0;
    bool hasEnd = false;
    uint32_t stopTime = 0;  // by the server's clock
    uint32_t typeValue = 0; // how far the player has come: what he has paid or spent, or on how many days
    std::vector<ZR_MoneyEevntUnit> units;

    bool isOver() const;
    ZR_MoneyEevntUnit* getUnitByID(uint16_t drawID);
};

// Windows hear what a greeting at the emperor's court has brought.
struct CourtVisited {
    std::vector<RewardTempleteValue> gifts;
    auto& gains() const { return gifts; }
};

// What the server holds ready for a while: its activities, free meals, and the daily greeting at the emperor's court.
class ZR_MoneyEevntManager : public Store<ZR_MoneyEevntManager>
{
public:
    ZR_MoneyEevntManager();

    std::vector<Ref<ZR_MoneyEevntData>> eventList;
    ZR_MoneyEevntData* getEventDataByActivityID(uint16_t activityID) const;

    // Free energy, at noon and in the evening.
    struct ZR_MoneyEventEnergy {
        uint32_t startTime = 0, enTime = 0; // by the server's clock
        uint8_t energy = 0;
        uint8_t isGet = 0; // 1: it is still there
        uint8_t multiple = 0;
        bool isSeen = false; // the player knows of it

        enum State { Coming, Ready, Taken, Missed };
        State state() const;
        int whole() const { return energy * multiple; }
    };
    std::array<ZR_MoneyEventEnergy, 2> energyGifts;
    bool mealWaits() const; // and he hasn't looked yet
    void lookAtMeals();

    struct ZR_MoneySignEmperor {
        bool isSign = false; // today
        uint8_t signDay = 0; // of five
        bool isGetBox = false, isEmperor = false, isHasEmperor = false;
    } court;
    std::string emperorName; // whom lords greet each day

    void cs_activity_get_list();
    void cs_activity_info(uint16_t activityID);
    void cs_activity_draw(uint16_t activityID, uint16_t drawID);
    void cs_activity_energy();
    void cs_role_get_energy();
    void cs_activity_sign_emperor_info();
    void cs_activity_sign_get_reward();
    void cs_activity_sign_up();

private:
    void sc_activity_get_list(SerBuffer& reply);
    void sc_activity_info(SerBuffer& reply);
    void sc_activity_energy(SerBuffer& reply);
    void sc_activity_sign_emperor_info(SerBuffer& reply);
};
