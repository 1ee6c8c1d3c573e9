#pragma once

#include "social/mail/data/ZR_MailData.h"

#include "ui/ZR_LayerWindow.h"

class List;

// The reports of past fights on a page of their own. The ladder and the robberies show them behind a tab instead, so only
// the gallery opens it.
class ZR_MailList : public ZR_LayerWindow
{
public:
    explicit ZR_MailList(kmMailsTable table);
    void onResetWnd() override;

private:
    kmMailsTable m_table;
    Ref<List> layout;
};
