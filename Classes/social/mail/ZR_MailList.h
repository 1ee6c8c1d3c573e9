#pragma once

#include "social/mail/data/ZR_MailData.h"

#include "ui/ZR_LayerWindow.h"

class List;

// Only the gallery opens this one. The reports of past fights on a page of their own: the ladder and the robberies show
// them behind a tab instead.
class ZR_MailList : public ZR_LayerWindow
{
public:
    explicit ZR_MailList(kmMailsTable table);
    void onResetWnd() override;

private:
    kmMailsTable m_table;
    Ref<List> layout;
};
