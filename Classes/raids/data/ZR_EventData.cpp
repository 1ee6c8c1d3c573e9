/*
 * Holds the state of one raid; the RaidKind given at construction supplies the messages, texts and
 * map that set one apart from another. Methods beginning with cs_ send requests, those with sc_
 * take in what the server tells. sc_open and sc_init_state set the whole state, the sync messages
 * adjust single values, and sc_end closes the raid. Where a message is checked with ok(), it is
 * read into a local first, so a broken one changes nothing. The last report is also kept in a
 * file.
 */
#include "raids/data/ZR_EventData.h"

#include "battle/data/Battle.h"
#include "core/net/Refusal.h"
#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/files/Xml.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_ServerList.h"
#include "raids/data/ZR_EventManager.h"

#include <fmt/format.h>

// The store of both raids asks for them: its followers hear of the answers.
static void ask(const Request& request, float patience, Heard answered = {})
{
    ask(ZR_EventManager::getInstance(), request, patience, std::move(answered));
}

ZR_EventHarm ZR_EventHarm::read(SerBuffer& reply)
{
    // Braces evaluate from left to right, so the name is read before the harm, as the message has
    // them. Arguments in parentheses would not promise that order.
    ZR_EventHarm harm{reply.text(), reply.u32()};
    if (harm.name.empty()) harm.name = "未知";
    return harm;
}

ZR_EventData::ZR_EventData(const RaidKind& kind) : kind(kind) { loadRank(); }

// ---- The report of the raid before. A file keeps it, so that the server can spare its answer.

std::string ZR_EventData::reportFile() const
{
    // Server and raid both go into the name: server 5 and raid 2 give 5servereventrank2.xml, so
    // the reports don't overwrite each other.
    return fmt::format("{}{}servereventrank{}.xml", files::writablePath(),
                       ZR_ServerList::getInstance()->nowServerID, kind.id);
}

void ZR_EventData::loadRank()
{
    const auto file = XmlDocument::load(reportFile());
    const Xml root = file.root();
    const auto head = root.attributes();
    // Checks the names and the order of the first two attributes, so saveRank must go on writing
    // serverid first. A file that is missing, foreign or of another server leaves the report
    // empty.
    if (head.size() < 2 || head[0].first != "serverid" || head[1].first != "cursavedinfoid") return;
    if (root.number("serverid") != ZR_ServerList::getInstance()->nowServerID) return;

    m_curSaveInfoID = int(root.number("cursavedinfoid"));
    const Xml report = root.first();
    lastReport.bossLevel = int(report.number("bosslevel"));
    lastReport.seconds = uint32_t(report.number("intervalsec"));
    lastReport.bossMaxHp = uint32_t(report.number("bossmaxhp"));
    for (const Xml each : report) {
        const std::string name(each["username"]);
        if (each.name() == "rank") lastReport.harms.push_back({name, uint32_t(each.number("harm"))});
        if (each.name() == "lucky") lastReport.luckyRoles.push_back(name);
    }
}

void ZR_EventData::saveRank() const
{
    std::string text =
        fmt::format("<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n"
                    "<Dungeon serverid=\"{}\" cursavedinfoid=\"{}\" >\n"
                    "\t<report bosslevel=\"{}\" \n\t\t\tintervalsec=\"{}\" \n\t\t\tbossmaxhp=\"{}\" >\n",
                    ZR_ServerList::getInstance()->nowServerID, m_curSaveInfoID, lastReport.bossLevel,
                    lastReport.seconds, lastReport.bossMaxHp);
    // Names may hold signs such as & or < that would break the file, so they are escaped here.
    for (const auto& [name, harm] : lastReport.harms)
        text += fmt::format("\t\t\t    <rank username=\"{}\" harm=\"{}\" />\n", escaped(name), harm);
    for (const auto& name : lastReport.luckyRoles)
        text += fmt::format("\t\t\t    <lucky username=\"{}\" />\n", escaped(name));
    files::write(reportFile(), text + "\t</report>\n</Dungeon>\n");
}

void ZR_EventData::cs_last_info()
{
    // Sends the id of the kept report along; an empty answer means that this one still holds.
    ask(Request(kind.messages.lastReport).u32(uint32_t(m_curSaveInfoID)), 30, [this](SerBuffer& reply) {
        if (!reply.hasMore()) return; // the one that is kept is the last one
        // The boss's life is carried over from the old report, because only the won report brings
        // a new one. Harms and lucky names start empty and are likewise filled only there.
        ZR_EventLastReport told{reply.u16(), reply.u32(), lastReport.bossMaxHp, {}, {}};
        if (reply.id() == kind.messages.wonReport) {
            told.bossMaxHp = reply.u32();
            told.harms = reply.list(reply.u16(), ZR_EventHarm::read);
            told.luckyRoles = reply.list(reply.u16(), &SerBuffer::text);
            for (auto& name : told.luckyRoles)
                if (name.empty()) name = kind.nobody;
        }
        // Checked before anything is stored, so a reply that is cut short spoils neither the
        // report nor its file.
        if (!reply.ok()) return;
        lastReport = std::move(told);
        saveRank();
    });
}

// ---- Where it stands.

void ZR_EventData::cs_open_time() const { Request(kind.messages.openTime).send(); }

void ZR_EventData::sc_open_time(SerBuffer& reply)
{
    const auto told = reply.u32();
    if (reply.ok()) beginTime = told;
}

void ZR_EventData::cs_open(float patience) { ask(Request(kind.messages.come), patience); }
void ZR_EventData::cs_close() const { Request(kind.messages.leave).send(); }

// One raid knows nothing of another.
void ZR_EventData::setOnline(bool now)
{
    // exchange returns the former state, so only the step from closed to open clears the lists.
    // Another sc_open during the same raid keeps them.
    if (!std::exchange(isOnline, now) && now) {
        harms.clear();
        ending.reset();
    }
}

void ZR_EventData::sc_open(SerBuffer& reply)
{
    isOpen = reply.u8() == 1;
    setOnline(isOpen);
    maxHp = reply.u32();
    bossLevel = reply.u16();
    isBuffed = reply.u8() == 1;
    buffNum = reply.u16();
    isOfflinePlay = reply.u8() == 1;
    beginTime = reply.u32();
}

// Comes after it, where the raid is being fought.
void ZR_EventData::sc_init_state(SerBuffer& reply)
{
    curHp = reply.u32();
    curHarm = reply.u32();
    // The rank comes as four bytes here but as two in sc_rank_sync, so the two reads must not be
    // made alike.
    curRank = uint16_t(reply.u32());
    rebornTime = reply.u32();
}

void ZR_EventData::sc_hp_sync(SerBuffer& reply) { curHp = reply.u32(); }
void ZR_EventData::sc_rank_sync(SerBuffer& reply) { curRank = reply.u16(); }

void ZR_EventData::sc_harm_broadcast(SerBuffer& reply)
{
    // The hits are handed on and not stored. The pointer tells listeners which raid they belong
    // to.
    ZR_EventManager::say(RaidHits{this, reply.list(reply.u16(), ZR_EventHarm::read)});
}

void ZR_EventData::cs_cur_info()
{
    ask(Request(kind.messages.currentStanding), 30, [this](SerBuffer& reply) {
        const bool isNew = reply.id() == kind.messages.standing;
        // Any other answer has no list, and the harms known so far stay.
        if (isNew) harms = reply.list(reply.u16(), ZR_EventHarm::read);
    });
}

// ---- What makes the lord's army stronger.

void ZR_EventData::cs_buff(uint8_t drum)
{
    static constexpr Refusal why[] = {{2, "资源不足"}, {3, "已经擂过鼓"}};
    ask(Request(kind.messages.drum).u8(drum), 15, [this, drum](SerBuffer& reply) {
        // Stands before the result in the reply, so it has to be read before accepted() looks for
        // the code.
        reply.u8(); // which drum
        if (!accepted(reply, why, {.boxTitle = "失败"})) return;
        isBuffed = true;
        // Before the raid the new number is worked out here: drum 1 adds 1, drum 2 adds 5 and any
        // other 30, so 4 becomes 9 with drum 2.
        if (!isOpen) buffNum += drum == 1 ? 1 : drum == 2 ? 5 : 30; // else the server says how much it is now
    });
}

void ZR_EventData::sc_buff_sync(SerBuffer& reply) { buffNum = reply.u16(); }

void ZR_EventData::cs_offline_play()
{
    // Sends the state that is wanted, the opposite of the present one, but takes over what the
    // server answers.
    ask(Request(kind.messages.callOthers).u8(!isOfflinePlay), 30, [this](SerBuffer& reply) {
        const Refusal why[] = {{2, 10000287}, {3, kind.noHelp}, {4, 10000112}, {5, 10000030}};
        if (accepted(reply, why, {.boxTitle = 10000162})) isOfflinePlay = reply.u8() == 1;
    });
}

// ---- The lord's fights.

bool ZR_EventData::isRested() const { return rebornTime <= SocketClient::getInstance()->getServerTime(); }

bool ZR_EventData::canAutoFight() const
{
    return ZR_RoleData::getInstance()->vipLevel >= ZR_RoleData::autoFightVipLv;
}

static constexpr std::string_view beaten = "主公，疯狂的%s已经被击败了";

static std::string settingOf(const RaidKind& kind) { return "auto" + std::string(kind.layouts); }
// The setting counts only while his VIP level allows it. If the level isn't reached, the stored
// value stays but has no effect.
bool ZR_EventData::isAutoFight() const { return canAutoFight() && settings::getBool(settingOf(kind)); }
void ZR_EventData::setAutoFight(bool on) const { settings::set(settingOf(kind), on); }

void ZR_EventData::cs_fight(float patience)
{
    ask(Request(kind.messages.fight), patience, [this](SerBuffer& reply) { hearFight(reply); });
}

void ZR_EventData::hearFight(SerBuffer& reply)
{
    // The table of refusals takes pointers into these strings, so they must be named locals that
    // outlive it, and the table can't be static as elsewhere.
    const std::string isBeaten = fillIn(beaten, kind.foe) + "。";
    const std::string isOver = fillIn("主公，攻打%s的战斗已经结束了。", kind.place);
    const Refusal why[] = {{2, "等待复活中"},
                           {3, isBeaten.c_str(), "挑战失败"},
                           {4, isOver.c_str(), "挑战失败"},
                           {5, "你当前处于离线参与中"},
                           {6, "未知错误"}};
    if (!accepted(reply, why, {.boxTitle = "失败"})) return;
    reply.u16();
    constexpr std::string_view onlyBosses = "111111"; // in whichever place one stands
    auto fight = sc_fight::read(reply, onlyBosses);
    // A fight that can't be read is told with the text of code 6, and neither the waiting time nor
    // the task count changes.
    if (!fight) return tell(6, why, "失败");

    rebornTime = reply.u32();
    outcome::Raid raid;
    raid.coin = int(reply.u32());
    raid.reputation = int(reply.u32());
    // Tells the battle's outcome whether the next fight should follow by itself.
    raid.goesOn = isAutoFight();
    ZR_TaskManager::getInstance()->addTime(kind.task);
    playBattle({.fight = std::move(*fight), .outcome = raid, .map = kind.map});
    cs_open(); // so that all is right when he comes back
}

void ZR_EventData::cs_reborn()
{
    if (isRested()) return; // by itself, or he has just paid for it
    ask(Request(kind.messages.wakeUp), 30, [this](SerBuffer& reply) {
        const std::string isBeaten = fillIn(beaten, kind.foe);
        const Refusal why[] = {{2, "资源不足"}, {3, isBeaten.c_str()}};
        // 0 lies before any server time, so isRested() holds at once.
        if (accepted(reply, why)) rebornTime = 0;
    });
}

void ZR_EventData::sc_end(SerBuffer& reply)
{
    Ending told{.isKilled = reply.u8() == 1};
    // The amounts are in the message only when the foe was killed; otherwise they keep their
    // defaults.
    if (told.isKilled) {
        told.harm = reply.u64();
        told.coin = reply.u32();
        told.reputation = reply.u32();
    }
    if (!reply.ok()) return;
    ending = told;
    rebornTime = 0;
    // Going offline clears nothing, so the ending and the harms can still be shown until the next
    // raid opens.
    setOnline(false);
}
