/*
 * Builds a frame: two bytes of length, a zero byte, two of message number, then the values in the
 * order of the calls.
 */
#include "core/net/Request.h"

#include "core/net/SocketClient.h"

#include "engine/Log.h"

Request::Request(const Question& question) : question(question)
{
    u16(0); // the length, written last
    u8(0);
    u16(question.id);
}

// Highest byte first: 0x1234 in two bytes becomes 0x12, 0x34.
Request& Request::number(uint64_t value, int bytes)
{
    while (bytes-- > 0) m_frame.push_back(uint8_t(value >> 8 * bytes));
    return *this;
}

Request& Request::text(std::string_view value)
{
    u16(uint16_t(value.size()));
    m_frame.insert(m_frame.end(), value.begin(), value.end());
    return *this;
}

std::vector<uint8_t> Request::frame() const
{
    // Fills in a copy, so more can still be added. The length counts itself: 300 bytes give 1 and
    // 44.
    auto frame = m_frame;
    frame[0] = uint8_t(frame.size() >> 8);
    frame[1] = uint8_t(frame.size());
    return frame;
}

bool Request::send() const
{
    if (m_frame.size() > UINT16_MAX) {
        logError("A request of {} bytes is too long to send", m_frame.size());
        return false;
    }
    if (s_quiet > 0) logError("A redraw sends {}: its answer could call for the next one", question.id);
    return SocketClient::getInstance()->Send(frame());
}
