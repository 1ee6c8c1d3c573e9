#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

// A message of the game server, read from front to back; numbers are big-endian. Whatever lies past the end
// reads as 0 or "", and so does everything after it: a reader asks ok() once, behind its last field.
class SerBuffer
{
public:
    // Takes a whole frame: u16 length, u8 flag, u16 message id, payload. Reading starts at the payload.
    explicit SerBuffer(std::vector<uint8_t> frame);

    int id() const { return m_id; }
    bool isRefusal = false; // as who reads it finds out; see readResult()

    uint8_t u8() { return uint8_t(number(1)); }
    uint16_t u16() { return uint16_t(number(2)); }
    uint32_t u32() { return uint32_t(number(4)); }
    uint64_t u64() { return number(8); }
    uint64_t amount() { return std::min(number(8), uint64_t{1} << 60); } // small enough to be summed up
    std::string text();

    // Nothing was read past the end.
    bool ok() const { return m_ok; }
    // There is something left to read: for what a message may or may not carry at its end.
    bool hasMore() const { return m_ok && m_position < m_frame.size(); }

    // A counted list: reply.list(reply.u16(), readItem), where readItem(SerBuffer&) returns a record; or plain values:
    // reply.list(reply.u16(), &SerBuffer::u32). The list ends with the data, whatever its count promised, and a record
    // that was cut off is left out.
    template <class Read>
    auto list(uint64_t count, Read read)
    {
        std::vector<std::invoke_result_t<Read&, SerBuffer&>> records;
        each(count, [&](SerBuffer& reply) {
            auto record = std::invoke(read, reply);
            if (reply.ok()) records.push_back(std::move(record));
        });
        return records;
    }

    // The same for records that go elsewhere.
    template <class Read>
    void each(uint64_t count, Read read)
    {
        for (; count > 0 && has(1); --count) read(*this);
    }

private:
    bool has(size_t bytes);
    uint64_t number(size_t bytes);

    std::vector<uint8_t> m_frame;
    size_t m_position = 0;
    bool m_ok = true;
    int m_id = 0;
};
