#pragma once

#include "battle/data/Battle.h"
#include "core/Store.h"

#include <map>

// One of the gods of war.
struct ZR_GodData {
    std::string name;
    std::array<uint16_t, 2> drops{}; // items
    uint16_t icon = 0;               // the general as whom he appears
    std::string figure = {};         // and the picture of him as a god
};

// Duels with the gods: one of the lord's generals goes alone. Some a day are free, more cost gold.
class ZR_GodDataManager : public Store<ZR_GodDataManager>
{
public:
    ZR_GodDataManager();

    std::map<int, uint16_t> places; // on the board, as column and row: 23; and who is there
    const ZR_GodData* getGodDataByDungeonID(uint16_t id) const; // null when there is none

    struct {
        int freeTimes = 0, payTimes = 0; // left today
        int gerPos = 0; // whom the server has been told to let fight, by his place in the lineup
        int eachPayPrice = 0;
        int times() const { return freeTimes + payTimes; }
    } duels;

    int fighter() const; // whose place in the lineup is marked, from 1; 0: nobody is there
    void cs_role_challengegod_info();
    void cs_select_ger(int place, std::function<void()> then = {});
    void cs_challenge(uint16_t god);
    void cs_challenge_ten(uint16_t god);

private:
    void challenge(const Request& challenge, Heard answered);
    void useTimes(int times);
    void sc_role_update_challengegodtimes(SerBuffer& reply);

    std::map<uint16_t, ZR_GodData> m_gods;
};
