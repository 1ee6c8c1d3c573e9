/*
 * Holds the star tables, read at construction, and the stars of one general, which replies from
 * the server replace. Every cs_ method sends a request and returns at once; its callback fills the
 * shared owner, stars and openNum later. Replies to info, open and use carry a whole list and go
 * through readStars, while a roll brings a single star.
 */
#include "generals/data/ZR_StarGerManager.h"

#include "generals/data/Messages.h"
#include "generals/data/ZR_GerManager.h"

#include "core/text/Tables.h"

static constexpr float patience = 15;

ZR_StarGerManager::ZR_StarGerManager()
{
    // The order of the files matters: an id that the first one has is skipped in the second.
    for (const char* file : {"xml/ger_superstar.xml", "xml/ger_superstar2.xml"})
        eachRow(file, [this](Row row) {
            const auto [table, isNew] = m_tables.try_emplace(uint16_t(row.number("openid")));
            if (!isNew) return;
            for (Row star : row)
                table->second.try_emplace(
                    uint32_t(star.number("pos")),
                    ZR_GerstarAttri{int(star.number("type")), int(star.number("value"))});
        });

    on(message::starRank, keep(gerRank, &SerBuffer::u8));
}

const ZR_GerstarAttri* ZR_StarGerManager::getAttriByPos(const std::array<uint16_t, 2>& tables,
                                                        uint32_t star) const
{
    // A star with this value counts as absent, so the search goes on in the next table; if that
    // has none either, the result is null.
    constexpr int seeNextTable = -1;
    for (const uint16_t id : tables) {
        const auto table = m_tables.find(id);
        if (table == m_tables.end()) continue;
        const auto attribute = table->second.find(star);
        if (attribute != table->second.end() && attribute->second.value != seeNextTable)
            return &attribute->second;
    }
    return nullptr;
}

ZR_GerStarDel ZR_GerStarDel::read(SerBuffer& reply)
{
    // Fields are taken in the order of the message. Those without a use must still be read, or
    // everything after them would shift.
    ZR_GerStarDel star;
    star.openID = reply.u32();
    reply.u32(); // silver, which nothing takes any more
    star.openCostRepu = {RewardTempleteValue::Item, currency::reputation, reply.u32()};
    const uint16_t item = reply.u16();
    star.openNeedItem = {RewardTempleteValue::Item, item, reply.u16()};
    reply.u16(); // whether it is active, and its place: both follow from its being here
    for (auto& value : star.values) value = reply.u16();
    star.addAttack = reply.u32();
    star.addHp = reply.u32();
    return star;
}

static constexpr Refusal why[] = {{2, 50000052}, {3, 50000053}, {4, 50000054}, {5, 50000055},
                                  {6, 50000056}, {7, 50000057}, {8, 50000058}, {9, 50000059}};
// Rolling has codes of its own: 2 to 5 mean the same as above, but 6 is 50000057 here and 50000056
// there, so the tables can't be shared.
static constexpr Refusal whyNotRolled[] = {{2, 50000052}, {3, 50000053}, {4, 50000054}, {5, 50000055},
                                           {6, 50000057}, {7, 50000058}, {8, 50000059}};

void ZR_StarGerManager::readStars(uint64_t uid, SerBuffer& reply)
{
    // Set together with the list, so that a late reply for another general can't leave his stars
    // under the wrong uid.
    owner = uid;
    stars = reply.list(reply.u16(), ZR_GerStarDel::read);
}

void ZR_StarGerManager::cs_gerstar_info(uint64_t uid)
{
    ask(Request(message::stars).u64(uid), patience, [this, uid](SerBuffer& reply) {
        openNum = reply.u8();
        readStars(uid, reply);
    });
}

void ZR_StarGerManager::cs_gerstar_openone(int star, uint64_t uid)
{
    ask(Request(message::openStar).u8(uint8_t(star)).u64(uid), patience, [this, uid](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        openNum = reply.u8();
        readStars(uid, reply);
    });
}

void ZR_StarGerManager::cs_gerstar_active(int star, uint64_t uid)
{
    // This reply carries no count, so openNum stays as it was.
    ask(Request(message::useStar).u8(uint8_t(star)).u64(uid), patience, [this, uid](SerBuffer& reply) {
        if (accepted(reply, why)) readStars(uid, reply);
    });
}

void ZR_StarGerManager::cs_gerstar_refresh_once(uint64_t uid, uint32_t openID)
{
    constexpr uint8_t once = 1;
    ask(Request(message::rollStar).u8(once).u64(uid).u32(openID), patience, [this, uid](SerBuffer& reply) {
        if (!accepted(reply, whyNotRolled)) return;
        // Emptying the list makes ZR_LayerGeneralInformation ask for the attributes again. The
        // general is looked up only now, as he may have gone while the reply was under way.
        if (GerData* general = ZR_GerManager::getInstance()->getGerDataByUID(uid))
            general->attributeList.clear();
        const auto star = ZR_GerStarDel::read(reply);
        // Another general's stars may have been loaded since the request; those are left alone.
        if (reply.ok() && owner == uid) stars = {star};
        say(StarRolled{uid});
    });
}
