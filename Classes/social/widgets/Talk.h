#pragma once

#include "engine/nodes/Button.h"
#include "engine/nodes/EditBox.h"

// What a line to other players has in common, wherever it is typed.

// Forbidden words become stars, which the player sees as soon as he has typed them.
void mask(EditBox* line);

// Tells him that a line takes no more.
void sayFull();

// The line as it may be sent, without forbidden words. Empty when it can't be: then the player has been told why.
std::string sayable(EditBox* line);

// What is to happen when others have heard the line, however late that is: it is empty, unless he has typed the next one.
std::function<void()> emptyOnceSaid(EditBox* line);

// The button that sends rests for so long, and counts the seconds.
void rest(Button* send, float seconds);
