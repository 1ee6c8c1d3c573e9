#pragma once

#include "ui/ZR_LayerWindow.h"

class EditBox;

// A letter to another lord; writeLetter() in LetterRow.h opens it.
class ZR_MailEdit : public ZR_LayerWindow
{
public:
    explicit ZR_MailEdit(std::string_view recipient);

private:
    void send();
    void showRoom(); // for more words

    Ref<EditBox> RoleName, m_pEditBox;
    Ref<Label> m_pRoom;
};
