/*
 * Reads the tables for aides, works out what each aide adds, and sends the requests that open
 * places, lock boxes and drill. The ZR_TeamData constructor calls hearOfAides, which fills the
 * tables that the lookups rest on. Accepted answers write boxes straight into aides, except for a
 * batch drill: its sets wait in batch until cs_ger_select_refresh_info keeps one. Requests count
 * places from 1, while readSets hands out positions from 0 that index aides directly.
 */
#include "team/data/ZR_TeamData.h"

#include "core/text/Tables.h"
#include "core/text/Text.h"
#include "events/data/ZR_TaskManager.h"
#include "generals/data/ZR_GerManager.h"
#include "team/data/Messages.h"

#include <algorithm>

// The half of the lineup that helps from behind: six places, what was rolled for them, and the drills that roll anew.

const LiBoxTemlete* LiBox::templete() const { return ZR_TeamData::getInstance()->getLiBoxTemleteByID(id); }

std::string LiBox::ofWhom() const
{
    // Meant for the Special box, whose value is a kind of general, as isActive shows. An unknown
    // kind gives an empty text.
    const auto* kind = ZR_GerManager::getInstance()->getGerTempleteByID(uint16_t(value()));
    return kind ? fillIn(getText(10000368), kind->gerName) : "";
}

// The bonus is in hundredths of a percent: 1850 becomes +18.5%.
std::string percentText(int bonus) { return fillIn("+%.1f%%", bonus / 100.0); }

// No count comes before the boxes: as many are read as LiBoxes holds, in the order of LiBox::Kind.
// A lock byte other than 1 means open.
LiBoxes readBoxes(SerBuffer& reply)
{
    LiBoxes boxes;
    for (auto& box : boxes) {
        box.id = reply.u16();
        box.locked = reply.u8() == 1;
    }
    return boxes;
}

// An aide is active when the Special box of his place names his own kind.
bool LieutenantData::isActive() const { return ger && boxes[LiBox::Special].value() == ger->gerTypeID; }

int LieutenantData::getFighterChange() const
{
    return ger ? ZR_TeamData::getInstance()->getFightPowerToAddByFightPower(ger->gerFightPower) : 0;
}

int LieutenantData::bonus(LiBox::Kind kind) const
{
    // The box and the aide's own power add up: 1800 from the box and 250 for his power give 2050.
    // Without a general, or with a box id that no table row has, even the share for power is lost.
    return ger && boxes[kind].templete() ? boxes[kind].value() + getFighterChange() : 0;
}

int LieutenantData::locks() const { return int(std::ranges::count(boxes, true, &LiBox::locked)); }

void ZR_TeamData::hearOfAides()
{
    eachRow("xml/item/LiBoxTemlete.xml", [this](Row row) {
        // If an id comes twice, the first row stays.
        m_boxes.try_emplace(uint16_t(row.number("liid")),
                            LiBoxTemlete{std::string(row["name"]), std::string(row["icon"]),
                                         int(row.number("star")), int(row.number("value"))});
    });
    eachRow("xml/item/ger_assistant.xml", [this](Row row) {
        // The table counts places from 1, like the server; rows for other places are skipped.
        auto* aide = aideAt(int(row.number("index")));
        if (!aide) return;
        aide->lockLevel = int(row.number("level"));
        aide->reputation = int(row.number("reputation"));
    });
    eachRow("xml/item/ger_assistant_lock.xml", [this](Row row) {
        const auto locks = size_t(row.number("pos"));
        if (locks < m_costs.size())
            m_costs[locks] = {uint16_t(row.number("costtype")), int(row.number("costnum")),
                              int(row.number("gold"))};
    });
    eachRow("xml/ger_fightNum_to_buff.xml",
            [this](Row row) { m_bonusFrom[int(row.number("fightpower"))] = int(row.number("toadd")); });

    on(message::aideBoxes, &ZR_TeamData::sc_ger_lieu_info_list);
    on(message::aideTies, &ZR_TeamData::sc_ger_lieu_tie_info);
    // The server's count replaces freeTimes, and so corrects what the drills have taken off here
    // in the meantime.
    on(message::freeDrills, keep(freeTimes, &SerBuffer::u16));
    on(newDay, &ZR_TeamData::cs_ger_lieu_refresh_freetimes);
}

LieutenantData* ZR_TeamData::aideAt(int place)
{
    return place >= 1 && place <= int(aides.size()) ? &aides[size_t(place) - 1] : nullptr;
}

const LiBoxTemlete* ZR_TeamData::getLiBoxTemleteByID(uint16_t id) const
{
    const auto found = m_boxes.find(id);
    return found == m_boxes.end() ? nullptr : &found->second;
}

int ZR_TeamData::getFightPowerToAddByFightPower(uint64_t power) const
{
    int bonus = 0;
    // The map runs upwards by power, so the last row not above the general's power wins. With rows
    // 1000 to 50 and 5000 to 120, a power of 3000 gives 50, and 900 gives 0.
    for (const auto& [from, toAdd] : m_bonusFrom)
        if (uint64_t(from) <= power) bonus = toAdd;
    return bonus;
}

ZR_TeamData::AidBonus ZR_TeamData::getAidBonus() const
{
    AidBonus bonus;
    // An aide's share for power goes into both sums, once with his attack box and once with his HP
    // box.
    for (const auto& aide : aides) {
        bonus.attack += aide.bonus(LiBox::Attack);
        bonus.hp += aide.bonus(LiBox::HP);
    }
    return bonus;
}

bool ZR_TeamData::getUp4StarIsLocked(int place) const
{
    constexpr int precious = 1800;
    // Here the place counts from 0, unlike in the requests; -1, which getRefreshGerIndex gives
    // when nothing waits, is simply false.
    if (place < 0 || place >= int(aides.size())) return false;
    const auto& boxes = aides[size_t(place)].boxes;
    // 1800 is 18%, and exactly 1800 counts as precious. A locked box isn't at stake. The Special
    // box is left out, since its value is a kind and no bonus.
    const auto isAtStake = [](const LiBox& box) { return !box.locked && box.value() >= precious; };
    return isAtStake(boxes[LiBox::Attack]) || isAtStake(boxes[LiBox::HP]);
}

LiLockCost ZR_TeamData::getCostByLockNum(int locks) const
{
    // More locks than the table knows cost as much as its last entry.
    return m_costs[size_t(std::clamp(locks, 0, int(m_costs.size()) - 1))];
}

void ZR_TeamData::cs_ger_lieu_pos_list() { Request(message::aides).send(); }
void ZR_TeamData::cs_ger_lieu_info_list() { Request(message::aideBoxes).send(); }
void ZR_TeamData::cs_ger_lieu_tie_info() { Request(message::aideTies).send(); }
void ZR_TeamData::cs_ger_lieu_refresh_freetimes() { Request(message::freeDrills).send(); }

// Boxes for places, each with its number.
static std::vector<p_ger_lieu_info> readSets(SerBuffer& reply)
{
    auto sets = reply.list(reply.u16(), [](SerBuffer& reply) {
        const int place = reply.u8();
        return p_ger_lieu_info{place - 1, readBoxes(reply)};
    });
    // Number 1 has become 0 by now. Whatever falls outside 0 to 5 goes, so callers can index aides
    // with pos without a test.
    std::erase_if(sets, [](const auto& set) { return set.pos < 0 || set.pos >= 6; });
    return sets;
}

void ZR_TeamData::sc_ger_lieu_info_list(SerBuffer& reply)
{
    // Two lists follow each other: first the boxes in force, then the sets of a batch still
    // waiting. An empty second list clears batch.
    for (const auto& set : readSets(reply)) aides[size_t(set.pos)].boxes = set.boxes;
    batch = readSets(reply);
}

void ZR_TeamData::sc_ger_lieu_tie_info(SerBuffer& reply)
{
    reply.each(reply.u16(), [this](SerBuffer& reply) {
        // Only ever opens: places that aren't named keep the state they had.
        if (auto* aide = aideAt(reply.u8())) aide->isUnlocked = true;
    });
}

void ZR_TeamData::cs_ger_lieu_untie(int place)
{
    static constexpr Refusal why[] = {{2, 10000288}, {3, 10000685}, {4, 10000030}};
    ask(Request(message::openAidePlace).u8(uint8_t(place)), patience, [this](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        for (const auto& set : readSets(reply)) {
            auto& aide = aides[size_t(set.pos)];
            aide.boxes = set.boxes;
            aide.isUnlocked = true;
            aide.ger = nullptr;
        }
    });
}

void ZR_TeamData::cs_ger_lieu_lock_clo(int place, LiBox::Kind kind)
{
    setLock(message::lockBox, place, kind, true);
}
void ZR_TeamData::cs_ger_lieu_unlock_clo(int place, LiBox::Kind kind)
{
    setLock(message::unlockBox, place, kind, false);
}

void ZR_TeamData::setLock(const Question& question, int place, LiBox::Kind kind, bool locked)
{
    static constexpr Refusal notLocked[] = {{2, 10000686}, {3, 10000687}, {4, 10000688}, {5, 10000689}},
                             notUnlocked[] = {{2, 10000690}, {3, 10000687}, {4, 10000030}};
    // The kind goes out counted from 1, but indexes the boxes from 0.
    ask(Request(question).u8(uint8_t(place)).u8(uint8_t(kind + 1)), patience, [=, this](SerBuffer& reply) {
        // The two tables differ in length and so in type, which is why the choice is between two
        // calls and not between two tables.
        const bool isDone = locked ? accepted(reply, notLocked) : accepted(reply, notUnlocked);
        if (auto* aide = aideAt(place); aide && isDone) aide->boxes[kind].locked = locked;
    });
}

// He waits until he can see what the next one costs.
void ZR_TeamData::cs_ger_lieu_refresh_clo(int place, Drill drill)
{
    static constexpr Refusal why[] = {{2, 10000487}, {3, 10000685}, {4, 10000390}};
    ask(Request(message::drillAide).u8(uint8_t(drill)).u8(uint8_t(place)), patience,
        [this, drill](SerBuffer& reply) {
            // Has to be taken off before accepted looks at the result behind it.
            reply.u8(); // the kind of drill
            if (!accepted(reply, why)) return;
            const auto sets = readSets(reply);
            // A batch leaves the place's boxes as they are and replaces any sets that waited; a
            // single drill takes effect at once.
            if (drill == Drill::Batch)
                batch = sets;
            else
                for (const auto& set : sets) aides[size_t(set.pos)].boxes = set.boxes;
            freeTimes = std::max(0, freeTimes - 1);
            ZR_TaskManager::getInstance()->addTime(kTaskLieuRefresh);
            // Said after the boxes and freeTimes have changed, so that listeners find the new
            // state.
            say(Drilled{drill});
            ask(Request(message::freeDrills), patience);
        });
}

void ZR_TeamData::cs_ger_select_refresh_info(int set)
{
    static constexpr Refusal why[] = {{1, 10000485}, {2, 10000486}, {3, 10000487}};
    ask(Request(message::keepDrill).u8(uint8_t(set)), patience, [this](SerBuffer& reply) {
        // In this answer 0 means yes and 1 is already a refusal, unlike the other tables here,
        // which start at 2.
        if (!accepted(reply, why, {.yes = 0})) return;
        auto* aide = aideAt(reply.u8());
        const LiBoxes boxes = readBoxes(reply);
        if (aide && reply.ok()) aide->boxes = boxes;
        // The kept set is in force now and the others are forfeited, so nothing waits any more.
        batch.clear();
        freeTimes = std::max(0, freeTimes - 1);
    });
}
