/*
 * Remembers other lords by their id, so that windows can look them up without asking again. A
 * request is sent only for an unknown id or when forced, and its reply overwrites the entry. Facts
 * from elsewhere are merged in more gently.
 */
#include "player/data/OtherLords.h"

#include "player/data/Messages.h"

#include "core/net/SocketClient.h"

p_role_public p_role_public::read(SerBuffer& reply)
{
    p_role_public other;
    other.uid = reply.u32();
    other.name = reply.text();
    other.sex = reply.u8();
    // This byte isn't used but must be read, or the fields after it would shift.
    reply.u8();
    other.title = reply.u8();
    other.standing = reply.u64();
    other.lastOffline = reply.u32();
    other.online = reply.u8() == 1;
    return other;
}

OtherLords::OtherLords()
{
    on(message::otherLord, [this](SerBuffer& reply) {
        const auto other = p_role_public::read(reply);
        // A reply cut short would leave a half-filled lord, so it isn't stored.
        if (reply.ok()) m_others[other.uid] = other;
    });
}

void OtherLords::cs_role_public(uint32_t roleId, bool force)
{
    if (force || !m_others.contains(roleId)) Request(message::otherLord).u32(roleId).send();
}

const p_role_public* OtherLords::get_other_public_info(uint32_t roleId) const
{
    const auto known = m_others.find(roleId);
    return known == m_others.end() ? nullptr : &known->second;
}

void OtherLords::update_other_info(const p_role_public& other)
{
    m_others.try_emplace(other.uid, other);
    changed();
}

void OtherLords::update_other_online(uint32_t roleId, bool online)
{
    const auto known = m_others.find(roleId);
    if (known == m_others.end()) return;
    known->second.online = online;
    // Zero while he is online, otherwise the moment at which the news came.
    known->second.lastOffline = online ? 0 : SocketClient::getInstance()->getServerTime();
    changed();
}
