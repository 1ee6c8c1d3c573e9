/*
 * Answers each jump with a toast that the feature isn't open yet, whatever the two numbers are.
 */
#include "player/data/ZR_RoleData.h"
#include "ui/message/ZR_Message.h"

void goTo(int, int) { ZR_Message::toast("主公，此功能尚未开放"); }
