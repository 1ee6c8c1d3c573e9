#pragma once

#include "engine/nodes/Label.h"

// The red dot with a number at a button: hidden at 0, "99+" above 99. A window binds both at once, and counts:
//     bind("m_pNodeMailNum", "MailNum", m_mail);
//     m_mail.show(unreadLetters());
struct Badge {
    Ref<Node> dot;
    Ref<Label> number;

    void show(int count) const;
};
