#pragma once

#include "core/Store.h"

// What windows hear of it.
struct OracleChanged { // what the stars promise now, against before
    bool isBetter;
    double times;
};
struct StarSoulKept {
    int amount;
};

// What the stars have told the lord today: each answer promises star soul, which he keeps, or changes for gold.
class ZR_DiviningData : public Store<ZR_DiviningData>
{
public:
    ZR_DiviningData();

    int augurTimesLimit = 0, augurTimes = 0; // answers, today
    bool isKnown() const { return augurTimesLimit > 0; }
    bool hasAnswer = false;                  // it waits to be kept
    int alterTimesLimit = 0, alterTimes = 0; // changes of it
    int alterCost = 0;                       // in gold
    int starSoul = 0, starSoulTotal = 0;     // of the answer, and his own

    void cs_augur_info();
    void cs_augur_start();
    void cs_augur_alter();
    void cs_augur_collect();

private:
    void askStars(const Request& question, Heard answered = {});
    void sc_augur_info(SerBuffer& reply);
};
