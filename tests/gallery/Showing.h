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
    // `eachFrame` is called after each tenth of a second, from the opening on.
    explicit Showing(const Exhibit& exhibit, std::function<void()> eachFrame = {});
    ~Showing();
    Showing(const Showing&) = delete;

    void pass(float seconds);
    void moveAway() { m_server.misbehave(localserver::Misbehaviour::Far); } // the server's answers are late

    std::deque<std::string> complaints() const { return m_server.complaints(); } // the server's

private:
    void settle();
    void hearAll();

    TestFolder m_folder; // so that no window finds what nonsense has left behind for the one before
    localserver::Server m_server;
    std::function<void()> m_eachFrame;
};
