#pragma once

#include "generals/data/GerData.h"

#include "core/RewardTempleteValue.h"
#include "core/Store.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

// What has become of a general, for windows that celebrate it.
struct GeneralFed {
    uint64_t uid;
    int oldLevel;
};
struct GeneralPromoted {
    uint64_t uid;
};

// All generals: the kinds that there are, with what the tables say of frames, tiers and costs, and those that the
// player owns, the lineup first and then the best. Whoever needs one of them asks here, by kind or by uid.
class ZR_GerManager : public Store<ZR_GerManager>
{
public:
    using Generals = std::vector<Ref<GerData>>;

    ZR_GerManager();

    // The player's own.
    const Generals& getGerDataArray() const { return m_generals; } // places in it change with every message
    GerData* getGerDataByUID(uint64_t uid) const;                  // null when he isn't there any more
    bool removeGerByUID(uint64_t uid);
    int getGerNumByType(uint16_t typeID) const; // fresh ones outside the lineup, which an event takes
    void sortGerDataArray();                    // the lineup asks for it after each of its changes
    int64_t calEatExpByUID(uint64_t uid) const; // what he gives the one who devours him
    Generals idleGenerals() const;              // outside the lineup, the weakest first

    void cs_ger_info();
    void cs_ger_eat(uint64_t uid, const Generals& devoured);
    void cs_ger_sell(const Generals& sold);
    void cs_ger_up_rank(uint64_t uid, uint64_t costUID); // 0 = paid with materials
    void cs_ger_dtl(uint64_t uid);                       // his attributes, with what the lineup adds

    // The kinds. Null for one that the table lacks: whoever shows him shows nothing then.
    const GerTemplete* getGerTempleteByID(uint16_t typeID) const;

    // Attack and HP grow with level and quality in the same way.
    static uint32_t calGerAttack(uint32_t base, int level, int quality);
    static uint32_t calGerHP(uint32_t base, int level, int quality)
    {
        return calGerAttack(base, level, quality);
    }

    static constexpr int levelMax = 250, qualityMax = 20;
    int calLevelByExp(uint64_t exp) const;
    uint64_t getExpByLevel(int level) const;           // in all, at which the level ends
    float levelPercent(uint64_t exp, int level) const; // how far he has come in it

    int64_t getRankCostMoeny(int quality, int star) const; // silver that the quality has cost in all
    // What the step into a named tier takes; null for a row that the table lacks.
    const std::vector<RewardTempleteValue>* getRankMaterials(uint16_t costID) const;

    // The named tier of a quality: 0 精英 to 4 极. Between two of them the lower one counts.
    std::optional<size_t> getGerLvIndex(int quality) const;
    const ZR_GerLvNameValue* getGerLvName(int quality) const;
    const std::vector<ZR_GerLvNameValue>& getGerLvNames() const { return m_tiers; }

    // The frames of a grade, also for items; the last ones for all beyond.
    const ZR_GerChangeTempleteValue& getChangeVale(int grade) const;

    // "神关羽(12阶)"
    std::string getGerRealName(uint16_t typeID, int quality) const;

private:
    void sc_ger_info2(SerBuffer& reply);
    void sc_ger_new(SerBuffer& reply);
    void sc_ger_update(SerBuffer& reply);
    void sc_ger_update_exp(SerBuffer& reply);
    void sc_ger_del(SerBuffer& reply);

    void readTables();

    Generals m_generals;

    std::map<uint16_t, GerTemplete> m_templetes;
    std::map<std::pair<int, int>, int64_t> m_rankCosts; // by star and quality
    std::map<uint16_t, std::vector<RewardTempleteValue>> m_rankMaterials;
    std::array<uint64_t, levelMax + 1> m_levelExps{};
    std::vector<ZR_GerChangeTempleteValue> m_grades;
    std::vector<ZR_GerLvNameValue> m_tiers;
};
