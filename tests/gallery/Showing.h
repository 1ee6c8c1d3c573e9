#pragma once

#include "Gallery.h"

#include "localserver/Server.h"
#include "tests/TestFolder.h"

class Scene;

// A stage of this size without a screen, two pixels a point, and the game's texts and pictures.
void openStage(Size stage);

// A window of the gallery as the player has it before him, its openings over. The player's game runs against a server
// of its own, all in this thread: no waiting, and every time the same.
class Showing
{
public:
    // `eachFrame` is called after each tenth of a second, from the opening on. `isLong`: as long.txt makes names and sums.
    explicit Showing(const Exhibit& exhibit, std::function<void()> eachFrame = {}, bool isLong = false);
    ~Showing();
    Showing(const Showing&) = delete;

    void pass(float seconds);
    void hearAll(); // what is on its way
    // The server's answers are late.
    void moveAway(localserver::Misbehaviour how = localserver::Misbehaviour::Far);

    std::deque<std::string> complaints() const { return m_server.complaints(); } // the server's
    const localserver::Server& server() const { return m_server; }

private:
    void settle();

    TestFolder m_folder; // so that no window finds what nonsense has left behind for the one before
    localserver::Server m_server;
    std::function<void()> m_eachFrame;
    bool m_isFar = false;
};
