#pragma once

#include "localserver/script/Wire.h"

#include <vector>

namespace localserver {

// What a message says. Its lists may grow for months, while a frame holds 64 KB: then only a part of them is told.
class Payload
{
public:
    void add(std::string_view bytes) { m_bytes += bytes; }
    void add(const Type& count, std::vector<std::string> elements);

    // All that one frame holds. A list that is too long keeps its first elements, the oldest, for another message.
    std::string take();
    bool hasMore() const;

    std::vector<std::string> elements; // of the list that is being written

private:
    struct List {
        size_t at; // so many of the bytes stand before it
        Type count;
        std::vector<std::string> elements;
    };
    static std::string newest(List& list, size_t& room);

    std::string m_bytes;
    std::vector<List> m_lists;
};

}
