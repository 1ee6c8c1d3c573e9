#pragma once

#include <utility>

// Only tests use this one. A line of whatever derives from node_socket. The links are the nodes' own, so that joining
// takes no memory; they belong to who has put them in.
struct node_socket {
    node_socket* next = nullptr;
};

struct queue {
    node_socket *head = nullptr, *tail = nullptr;
};

inline void queue_put(queue& line, node_socket& node)
{
    node.next = nullptr;
    (line.tail ? line.tail->next : line.head) = &node;
    line.tail = &node;
}

// Null when nobody waits.
inline node_socket* queue_get(queue& line)
{
    node_socket* first = line.head;
    if (first) line.head = std::exchange(first->next, nullptr);
    if (!line.head) line.tail = nullptr;
    return first;
}
