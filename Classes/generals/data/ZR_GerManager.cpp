/*
 * Owns the list of the player's generals and keeps it in line with the server. Feeding, selling
 * and promoting change it only after the server's yes, and their handlers look generals up again
 * by id, since one may have gone while the answer was on its way. Full lists, new generals and
 * updates sort it anew, lineup and strongest first, and other code reads it backwards to get the
 * weakest.
 */
#include "generals/data/ZR_GerManager.h"

#include "events/data/ZR_TaskManager.h"
#include "generals/data/Messages.h"
#include "generals/data/RankUp.h"
#include "items/data/ItemManager.h"
#include "team/data/ZR_TeamData.h"

#include <algorithm>

ZR_GerManager::ZR_GerManager()
{
    readTables();

    on(message::generals, &ZR_GerManager::sc_ger_info2);
    on(message::newGeneral, &ZR_GerManager::sc_ger_new);
    on(message::generalChanged, &ZR_GerManager::sc_ger_update);
    on(message::generalExperience, &ZR_GerManager::sc_ger_update_exp);
    on(message::generalsGone, &ZR_GerManager::sc_ger_del);
}

// The pointer is only borrowed. Whoever needs the general beyond a possible removal should hold a
// Ref, or keep the id and ask again.
GerData* ZR_GerManager::getGerDataByUID(uint64_t uid) const
{
    const auto found = std::ranges::find(m_generals, uid, &GerData::gerID);
    return found == m_generals.end() ? nullptr : found->get();
}

bool ZR_GerManager::removeGerByUID(uint64_t uid)
{
    const auto found = std::ranges::find(m_generals, uid, &GerData::gerID);
    if (found == m_generals.end()) return false;
    m_generals.erase(found);
    return true;
}

int ZR_GerManager::getGerNumByType(uint16_t typeID) const
{
    return int(std::ranges::count_if(m_generals, [typeID](const auto& general) {
        return general->gerTypeID == typeID && general->gerLevel <= 9 && general->gerQuality == 0 &&
               !ZR_TeamData::getInstance()->checkInTeam(general);
    }));
}

int64_t ZR_GerManager::calEatExpByUID(uint64_t uid) const
{
    // Entry 0 is there only so that the stars can serve as index; the check below lets through 1
    // to 5 alone.
    static constexpr int byStars[] = {0, 10, 20, 50, 100, 200};
    const GerData* general = getGerDataByUID(uid);
    const GerTemplete* kind = general ? general->templete() : nullptr;
    if (!kind || kind->gerStar < 1 || kind->gerStar > 5) return 0;
    // Half of what he has learnt and a fixed part for his stars: 1001 experience at three stars
    // give 500.5 + 50, cut to 550.
    return int64_t(double(general->gerExp) * 0.5 + byStars[kind->gerStar]);
}

namespace {

// What a general's place in all lists depends on.
struct Standing {
    // Gathered once for each general before sorting, so that the many comparisons needn't ask team
    // and table again.
    Ref<GerData> general;
    bool inTeam, isKnown;
    int grade, level, typeID;

    // Members are set in the order of their declaration, so `isKnown` must stay ahead of `grade`,
    // which uses it. Ten points for a star let quality outweigh stars: three stars at quality 12
    // make 42 and go before four stars at quality 1 with 41.
    explicit Standing(const Ref<GerData>& general)
        : general(general), inTeam(ZR_TeamData::getInstance()->checkInTeam(general)),
          isKnown(general->templete()),
          grade(isKnown ? general->templete()->gerStar * 10 + general->gerQuality : 0),
          level(general->gerLevel), typeID(general->gerTypeID)
    {}

    bool goesBefore(const Standing& other) const
    {
        if (inTeam != other.inTeam) return inTeam;
        // False both ways round: an unknown kind ties with everybody on his side of the lineup,
        // even with two who don't tie with each other.
        if (!isKnown || !other.isKnown) return false;
        if (grade != other.grade) return grade > other.grade;
        if (level != other.level) return level > other.level;
        return typeID < other.typeID;
    }
};

}

// By hand, since unknown kinds don't fit into any order: std::sort would go astray.
void ZR_GerManager::sortGerDataArray()
{
    std::vector<Standing> standings(m_generals.begin(), m_generals.end());
    for (size_t i = 0; i < standings.size(); ++i)
        for (size_t j = i + 1; j < standings.size(); ++j)
            if (standings[j].goesBefore(standings[i])) std::swap(standings[i], standings[j]);
    std::ranges::transform(standings, m_generals.begin(), &Standing::general);
    changed();
}

ZR_GerManager::Generals ZR_GerManager::idleGenerals() const
{
    // Read from the back, the sorted list gives the weakest first, and spareCardFor() relies on
    // that.
    Generals idle(m_generals.rbegin(), m_generals.rend());
    std::erase_if(idle, [](auto& each) { return ZR_TeamData::getInstance()->checkInTeam(each); });
    return idle;
}

void ZR_GerManager::cs_ger_info() { Request(message::generals).send(); }

void ZR_GerManager::cs_ger_eat(uint64_t uid, const Generals& devoured)
{
    const GerData* eater = getGerDataByUID(uid);
    if (!eater) return;
    Request request(message::feedGeneral);
    request.u64(uid).u16(uint16_t(devoured.size()));
    for (const auto& general : devoured) request.u64(general->gerID);
    // The copied list of references keeps the devoured alive until the answer. The old level is
    // noted now, because an update may raise it before the handler runs.
    ask(request, 60, [this, uid, oldLevel = eater->gerLevel, devoured](SerBuffer& reply) {
        static constexpr int failed = 10000322, notice = 10000162;
        static constexpr Refusal why[] = {
            {2, 10000323, failed},
            {3, 10000324, failed},
            {4, 10000325, failed},
            {5, 10000326, failed},
            {6, 10000104, failed},
            {8, 50000104, notice},
            {Refusal::Other, 50000103, notice},
        };
        if (!accepted(reply, why)) return;
        ZR_TaskManager::getInstance()->addTime(kTaskGerEat);
        // Goes by id, so it does no harm if sc_ger_del has already removed one of them.
        for (const auto& general : devoured) removeGerByUID(general->gerID);
        say(GeneralFed{uid, oldLevel});
    });
}

void ZR_GerManager::cs_ger_sell(const Generals& sold)
{
    Request request(message::dismissGenerals);
    request.u16(uint16_t(sold.size()));
    for (const auto& general : sold) request.u64(general->gerID);
    ask(request, 60, [this, sold](SerBuffer& reply) {
        static constexpr Refusal why[] = {
            {2, 50000101}, {3, 50000102}, {4, 50000103}, {5, 50000104}, {Refusal::Other, 50000103}};
        if (!accepted(reply, why, {.boxTitle = 10000162})) return;
        for (const auto& general : sold) removeGerByUID(general->gerID);
        say(ThingsSold{readRewardList(reply)});
    });
}

// His new rank is told after the yes. Until then he has the one that was promised, so that nobody pays for it twice.
void ZR_GerManager::cs_ger_up_rank(uint64_t uid, uint64_t costUID)
{
    const GerData *general = getGerDataByUID(uid), *cost = getGerDataByUID(costUID);
    // A costUID of 0 means that no card is given; one that is named but no longer there stops the
    // request.
    if (!general || (costUID && !cost)) return;
    // Worked out now, while the card still exists: quality 3 with a card of 2 promises 6, if no
    // tier lies between. If his quality has changed by the time of the yes, the newer value stays.
    const auto promised = [old = general->gerQuality, next = RankUp(*general, cost)](GerData& general) {
        if (general.gerQuality != old) return;
        general.gerQuality = next.quality;
        general.gerLevel = next.level;
    };
    ask(Request(message::promoteGeneral).u64(uid).u64(costUID), 15, [=, this](SerBuffer& reply) {
        static constexpr Refusal why[] = {
            {2, 10000327},
            {3, 10000328},
            {4, 10000329},
            {5, 10000330},
            {6, 10000331},
            {8, 10000332},
            {9, "升品失败，不能跨阶升品"},
            {10, 50000104, 10000162},
            {Refusal::Other, 10000334},
        };
        if (!accepted(reply, why, {.boxTitle = ""})) return;
        removeGerByUID(costUID);
        if (GerData* general = getGerDataByUID(uid)) {
            promised(*general);
            // These values belong to his old rank; an empty list means that they aren't known.
            general->attributeList.clear();
        }
        say(GeneralPromoted{uid});
    });
}

void ZR_GerManager::cs_ger_dtl(uint64_t uid)
{
    ask(Request(message::generalDetails).u64(uid), 15, [this, uid](SerBuffer& reply) {
        // The reply has bare numbers without types, so their position in this list alone tells
        // which attribute each one is.
        static constexpr int order[] = {11, 12, 7, 8, 9, 10, 13, 14, 15, 16, 3, 4, 5, 6};
        GerData* general = getGerDataByUID(uid);
        reply.u64(); // who it is
        if (!general) return;
        general->attributeList.clear();
        // The cast brings back the sign: 65535 becomes -1.
        for (int type : order) general->attributeList.push_back({type, float(int16_t(reply.u16())), {}});
    });
}

// All generals, in pages; the first one begins anew.
void ZR_GerManager::sc_ger_info2(SerBuffer& reply)
{
    const int pages = reply.u8(), page = reply.u8();
    if (pages < page) return;
    if (page == 1) m_generals.clear();
    for (auto& general : reply.list(reply.u16(), GerData::read)) m_generals.push_back(std::move(general));
    // Sorted after each page, so the list is in order even while others are still to come.
    sortGerDataArray();
}

void ZR_GerManager::sc_ger_new(SerBuffer& reply)
{
    const auto general = GerData::read(reply);
    // read() returns an object even when the reply fails, so this check keeps a half-filled
    // general out of the list.
    if (!reply.ok()) return;
    m_generals.push_back(general);
    sortGerDataArray();
}

void ZR_GerManager::sc_ger_update(SerBuffer& reply)
{
    GerData* general = getGerDataByUID(reply.u64());
    if (!general) return;
    general->attributeList.clear();
    // No type follows the id in this message, so the state is read at once, unlike in
    // GerData::read.
    general->readState(reply);
    sortGerDataArray();
}

void ZR_GerManager::sc_ger_update_exp(SerBuffer& reply)
{
    GerData* general = getGerDataByUID(reply.u64());
    const uint64_t exp = reply.amount();
    // Needs no sorting, as experience plays no part in Standing.
    if (general && reply.ok()) general->gerExp = exp;
}

void ZR_GerManager::sc_ger_del(SerBuffer& reply)
{
    // Removal leaves the others in order, and ids that aren't in the list are passed over.
    reply.each(reply.u16(), [this](SerBuffer& reply) { removeGerByUID(reply.u64()); });
}
