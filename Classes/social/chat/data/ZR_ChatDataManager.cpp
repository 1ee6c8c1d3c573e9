/*
 * Keeps the latest lines of both channels, the muted names and the templates for showing a line.
 * Lines arrive in three ways, all through keep(): pushed by the server, as the player's own world
 * line once accepted, or as history asked for once. Muting changes the local names at once and
 * tells the server without waiting. It doesn't remove lines; whoever shows them asks
 * isCheckIsInGAG().
 */
#include "social/chat/data/ZR_ChatDataManager.h"

#include "player/data/ZR_RoleData.h"
#include "social/data/Messages.h"

#include "core/net/SocketClient.h"
#include "core/text/RichText.h"
#include "core/text/Tables.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

static ZR_ChatData readLine(SerBuffer& reply)
{
    // The fields follow one another without names, so this order is the message's format.
    ZR_ChatData line;
    line.channel = reply.u8();
    line.name = reply.text();
    line.text = reply.text();
    line.title = reply.u8();
    line.time = reply.u64();
    line.roleID = reply.u32();
    line.guildJob = reply.u8();
    return line;
}

ZR_ChatDataManager::ZR_ChatDataManager()
{
    eachRow("xml/description/chat_content.xml",
            [this](Row row) { m_templetes.emplace(uint16_t(row.number("cid")), withTags(row["des"])); });
    eachRow("xml/talk_interval.xml", [this](Row row) { m_interval = uint32_t(row.number("limit")); });

    on(message::said, [this](SerBuffer& reply) {
        const ZR_ChatData line = readLine(reply);
        // Only for the world: his own guild lines aren't kept by cs_talk() and must get through
        // here.
        const bool isOwn = line.channel == Channel::World && line.name == ZR_RoleData::getInstance()->name;
        if (!reply.ok() || isOwn) return; // his own was kept when the server took it
        keep(line);
        // A muted speaker's line is kept but not announced.
        if (!isCheckIsInGAG(line.name)) say(line);
    });
    on(message::muted, [this](SerBuffer& reply) {
        for (auto& name : reply.list(reply.u16(), &SerBuffer::text)) m_gagged.push_back(std::move(name));
    });
}

void ZR_ChatDataManager::keep(ZR_ChatData line, bool isHistory)
{
    constexpr size_t most = 50;
    const auto channel = m_lines.find(Channel(line.channel));
    // Drops lines of a channel that isn't in the map, and those without a speaker.
    if (channel == m_lines.end() || line.name.empty()) return;
    auto& lines = channel->second.all;
    const auto isKnown = [&](auto& other) { return other.time == line.time && other.roleID == line.roleID; };
    // History may overlap with lines already pushed; the same time and role count as the same
    // line.
    if (isHistory && std::ranges::any_of(lines, isKnown)) return;
    // New lines go to the end, history to its place by time: with 10, 20 and 30 kept, one of 25
    // lands before 30, and another of 20 after the first.
    const auto place =
        isHistory ? std::ranges::upper_bound(lines, line.time, {}, &ZR_ChatData::time) : lines.end();
    lines.insert(place, std::move(line));
    // One line came in, so dropping one is enough. In a full channel, history older than all the
    // rest is dropped again at once.
    if (lines.size() > most) lines.erase(lines.begin());
}

bool ZR_ChatDataManager::isCheckIsInGAG(const std::string& name) const
{
    return std::ranges::count(m_gagged, name) > 0;
}

std::string ZR_ChatDataManager::getTempleteByID(uint16_t id) const
{
    const auto found = m_templetes.find(id);
    if (found != m_templetes.end()) return found->second;
    return "<prop fffbbe03-12>[%s]<prop ffc3800a-12>[%s]<prop fffbbe03-12>说：<prop ffffffff-12>%s。"
           "<prop ffffffff-12>[%02d:%02d:%02d] ";
}

int ZR_ChatDataManager::secondsToTalk() const
{
    // Signed before subtracting, so a moment that has passed gives 0: 100 less 130 is -30, not a
    // huge number.
    return int(std::max<int64_t>(0, int64_t(m_nextTalk) - SocketClient::getInstance()->getServerTime()));
}

// ---- Talk.

void ZR_ChatDataManager::cs_talk(Channel channel, const std::string& text, std::function<void()> said)
{
    static constexpr Refusal why[] = {
        {2, 10000112}, {3, 10000391}, {4, 10000392}, {5, 10000393}, {6, 10000394}};
    ask(Request(message::talk).u8(channel).text(text), 15, [=, this](SerBuffer& reply) {
        const uint32_t now = SocketClient::getInstance()->getServerTime();
        // Any answer starts the pause, even a refusal: with an interval of 10, one at 500 allows
        // the next line at 510.
        m_nextTalk = now + m_interval;
        if (!accepted(reply, why)) return;
        if (said) said();
        if (channel != Channel::World) return; // the guild's lines come back to all
        const auto* role = ZR_RoleData::getInstance();
        keep({Channel::World, role->name, text, role->title, now, role->uid});
    });
}

void ZR_ChatDataManager::cs_talk_recent_list(Channel channel)
{
    const bool belongsThere = channel == Channel::World || ZR_RoleData::getInstance()->clan > 0;
    // isKnown holds until forget() clears the channel, after which the history is asked for again.
    if (!belongsThere || m_lines.at(channel).isKnown) return;
    ask(Request(message::recentTalk).u8(channel), 3, [=, this](SerBuffer& reply) {
        // Unused, but it must be read to reach the count behind it.
        reply.u8(); // the channel
        // Set by the answer, not by the request, so without an answer a later call asks again.
        m_lines[channel].isKnown = true;
        for (auto& line : reply.list(reply.u16(), readLine)) keep(std::move(line), true);
    });
}

// ---- Those whom he doesn't want to hear. The server answers none of these.

void ZR_ChatDataManager::cs_get_gag_list() { Request(message::muted).send(); }

void ZR_ChatDataManager::cs_gag_one(const std::string& name)
{
    Request(message::mute).text(name).send();
    // Muting the same name twice doesn't list it twice.
    if (!isCheckIsInGAG(name)) m_gagged.push_back(name);
}

void ZR_ChatDataManager::cs_ungag_one(const std::string& name)
{
    Request(message::unmute).text(name).send();
    // A name that isn't muted changes nothing here, though the server is still told.
    if (const auto found = std::ranges::find(m_gagged, name); found != m_gagged.end()) m_gagged.erase(found);
}
