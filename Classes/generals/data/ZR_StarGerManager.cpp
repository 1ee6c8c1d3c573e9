#include "generals/data/ZR_StarGerManager.h"

#include "generals/data/ZR_GerManager.h"

#include "core/text/Tables.h"
#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

static constexpr int firstStar = 1;

ZR_StarGerManager::ZR_StarGerManager()
{
    for (const char* file : {"xml/ger_superstar.xml", "xml/ger_superstar2.xml"})
        eachRow(file, [this](Row row) {
            const auto [table, isNew] = m_tables.try_emplace(static_cast<uint16_t>(row.number("openid")));
            if (!isNew) return;
            for (Row star : row)
                table->second.try_emplace(static_cast<uint32_t>(star.number("pos")),
                                          ZR_GerstarAttri{static_cast<int>(star.number("type")),
                                                          static_cast<int>(star.number("value"))});
        });

    on(13802, &ZR_StarGerManager::sc_gerstar_info);
    on(13805, [this](SerBuffer& reply) { gerRank = reply.u8(); });
    on(13807, &ZR_StarGerManager::sc_gerstar_openone);
    on(13809, &ZR_StarGerManager::sc_gerstar_refresh_once);
    on(13811, &ZR_StarGerManager::sc_gerstar_active);
}

const ZR_GerstarAttri* ZR_StarGerManager::getAttriByPos(const std::array<uint16_t, 2>& tables,
                                                        uint32_t star) const
{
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

void ZR_StarGerManager::ask(uint64_t uid, std::function<void()> known)
{
    m_asked = uid;
    m_known = std::move(known);
    awaitStars();
    cs_gerstar_info(uid);
}

void ZR_StarGerManager::awaitStars()
{
    ZR_Message::wait(15, [this] { m_known = nullptr; });
}

void ZR_StarGerManager::cs_gerstar_info(uint64_t uid) { Request(13801).u64(uid).send(); }

void ZR_StarGerManager::cs_gerstar_openone(int star, uint64_t uid)
{
    Request(13806).u8(static_cast<uint8_t>(star)).u64(uid).send();
}

void ZR_StarGerManager::cs_gerstar_refresh_once(uint64_t uid, uint32_t openID)
{
    constexpr uint8_t once = 1;
    m_rolled = uid;
    Request(13808).u8(once).u64(uid).u32(openID).sendAndWait(15);
}

void ZR_StarGerManager::cs_gerstar_active(int star, uint64_t uid)
{
    Request(13810).u8(static_cast<uint8_t>(star)).u64(uid).send();
}

ZR_GerStarDel ZR_GerStarDel::read(SerBuffer& reply)
{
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

void ZR_StarGerManager::readStars(SerBuffer& reply) { stars = reply.list(reply.u16(), ZR_GerStarDel::read); }

// Takes the wait box away; a refusal has its text right behind the first one.
static bool isDone(SerBuffer& reply)
{
    constexpr int texts = 50000050;
    ZR_Message::removeWait();
    const int result = reply.u8();
    if (result != 1) ZR_Message::toast(getText(texts + result + (reply.id() == 13809 && result > 5)));
    return result == 1;
}

void ZR_StarGerManager::sc_gerstar_info(SerBuffer& reply)
{
    openNum = reply.u8();
    readStars(reply);
    if (!m_known) return;
    if (openNum == 0) return cs_gerstar_openone(firstStar, m_asked);
    ZR_Message::removeWait();
    std::exchange(m_known, nullptr)();
}

void ZR_StarGerManager::sc_gerstar_openone(SerBuffer& reply)
{
    if (!isDone(reply)) return static_cast<void>(m_known = nullptr);
    openNum = reply.u8();
    readStars(reply);
    if (!m_known) return;
    awaitStars();
    cs_gerstar_active(firstStar, m_asked);
}

void ZR_StarGerManager::sc_gerstar_refresh_once(SerBuffer& reply)
{
    if (!isDone(reply)) return;
    if (GerData* general = ZR_GerManager::getInstance()->getGerDataByUID(m_rolled))
        general->attributeList.clear();
    const auto star = ZR_GerStarDel::read(reply);
    if (reply.ok()) stars = {star};
}

void ZR_StarGerManager::sc_gerstar_active(SerBuffer& reply)
{
    if (!isDone(reply)) return static_cast<void>(m_known = nullptr);
    readStars(reply);
    if (m_known) std::exchange(m_known, nullptr)();
}
