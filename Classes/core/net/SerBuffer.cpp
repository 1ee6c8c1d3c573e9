/*
 * Takes a frame apart in the order in which Request writes it, the head already in the
 * constructor.
 */
#include "core/net/SerBuffer.h"

SerBuffer::SerBuffer(std::vector<uint8_t> frame) : m_frame(std::move(frame))
{
    u16(); // length
    u8();  // flag, without a meaning
    m_id = u16();
}

bool SerBuffer::has(size_t bytes)
{
    // One failed read spoils all later ones, even those that would fit.
    m_ok = m_ok && bytes <= m_frame.size() - m_position;
    return m_ok;
}

uint64_t SerBuffer::number(size_t bytes)
{
    if (!has(bytes)) return 0;
    uint64_t value = 0;
    while (bytes-- > 0) value = value << 8 | m_frame[m_position++];
    return value;
}

std::string SerBuffer::text()
{
    const size_t length = u16();
    if (!has(length)) return {};
    const std::string bytes(m_frame.begin() + m_position, m_frame.begin() + m_position + length);
    // Skips the full length, although the text ends at its first zero byte.
    m_position += length;
    return bytes.substr(0, bytes.find('\0'));
}
