#pragma once

#include "core/net/Listener.h"

#include "engine/nodes/Node.h"
#include "ui/message/ZR_Message.h"

// Turns an accepted login into a loaded game: forgets the player before, asks for everything of this one, and opens the
// notices when enough has come. Lies invisibly over the screen it was started from; after a lost connection it logs in
// again first.
class ZR_SceneLoading : public Layer, public Listener<ZR_SceneLoading>
{
public:
    ZR_SceneLoading();

private:
    void logInAgain();
    void initData();
    void count() { ++m_replies; }
    void tick();
    void enterGame();

    ZR_Message::Wheel m_wheel = ZR_Message::turnWheel(); // over all, until he is in the game
    int m_replies = 0;
    float m_waited = 0;
};

// Every question that the game asks at the start; the stores hear the answers.
void askForEverything();
