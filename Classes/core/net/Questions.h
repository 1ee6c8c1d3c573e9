#pragma once

#include "core/net/Listener.h"
#include "core/net/Request.h"
#include "ui/message/ZR_Message.h"

// A question that is on its way to the server, with all that belongs to it.
struct OpenQuestion {
    explicit OpenQuestion(const Request& request) : request(request) {}

    const Request request;
    Weak<Object> asker;
    Heard answered;
    std::function<void()> givenUp;
    std::vector<std::function<void()>> leadsTo; // what the player waits for
    ZR_Message::Wheel wheel;                    // while he does
    bool isSent = false;                        // else it is held up by others
    bool isOutdated = false;                    // it has looked at what he has left since
    double sentAt = 0, patienceEnds = 0;

    bool isWaitedFor() const { return wheel != nullptr; }
    bool isLate() const { return patienceEnds > 0 && !isWaitedFor(); } // he does something else by now
    void stopWaiting();
};

// The questions that haven't been answered yet.
namespace questions {

using Open = std::shared_ptr<OpenQuestion>;

Open takeAnswered(int message);                         // the one that this message answers, or null
void afterAnswer(const Open& question, bool isRefusal); // all have heard it
void look();                                            // each frame: whose time is over?
void forget();                                          // their connection has ended
void outdateLooks(); // he has left something live: who comes back asks anew how it stands

// What follows from the answer to the one that has just been asked, unless that is a refusal or the player has stopped
// waiting: for a store. A window says expect().
void leadOn(const Question& question, std::function<void()> then);

// Whether the player has stopped waiting for the answer that is being heard. It is true all the same, but leads him
// nowhere.
bool isTooLate();

}
