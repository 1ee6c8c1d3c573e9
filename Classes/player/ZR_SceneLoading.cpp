#include "player/data/ZR_ServerList.h"
#include "ui/message/ZR_Message.h"

void startLoading() { ZR_Message::wait(600); }
