/*
 * Fills the common part of a row from a Lord and keeps a copy of him, so that a later tap on his
 * face can ask the server for his lineup. The constructor only binds names and the tap; the
 * derived row must open its layout before it calls show().
 */
#include "player/widgets/LordRow.h"

#include "core/text/Text.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_TitleManager.h"
#include "social/friends/data/ZR_FriendManager.h"
#include "team/data/ZR_TeamData.h"
#include "ui/message/ZR_Message.h"

LordRow::LordRow()
{
    BIND(roleIcon, roleName, roleLevel, roleMark, fightPower, roleNote, nodeFriend, nodeEnemy, nodePower);
    click("onLordClick", [this] { showLineup(); });
}

Lord LordRow::friendOrNot(Lord lord)
{
    // Only a friend's relation is overwritten; anybody else keeps the one he came with.
    if (ZR_FriendManager::getInstance()->is_friend(lord.uid)) lord.relation = Lord::Friend;
    return lord;
}

// Beside the player's own, so he can't be compared with himself.
void LordRow::showLineup() const
{
    if (m_lord.uid == ZR_RoleData::getInstance()->uid) return ZR_Message::toast("这就是主公您自己。");
    ZR_TeamData::getInstance()->cs_ger_view_other(m_lord.uid, m_lord.server);
}

void LordRow::show(const Lord& lord, std::string_view note, std::string_view mark)
{
    m_lord = lord;
    roleIcon->setPicture(lordFace(lord.title, lord.sex));
    roleName->setText(lord.name);
    roleLevel->setText(fillIn("Lv.%d", lord.level));
    // A level or power of 0 hides its part, as an empty mark or note does, so a caller can leave
    // out what it doesn't know.
    roleLevel->setVisible(lord.level > 0);
    roleMark->setText(mark);
    roleMark->setVisible(!mark.empty());
    fightPower->setText(formatBigNumber(static_cast<long long>(lord.power)));
    nodePower->setVisible(lord.power > 0);
    roleNote->setText(note);
    roleNote->setVisible(!note.empty());
    // With a relation other than these two, both nodes are hidden.
    nodeFriend->setVisible(lord.relation == Lord::Friend);
    nodeEnemy->setVisible(lord.relation == Lord::Enemy);
}
