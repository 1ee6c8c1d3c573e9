#pragma once

#include "social/mail/data/ZR_MailData.h"

#include "ui/ZR_LayerWindow.h"

class List;

// A page with the reports of past fights, for the windows of the ladder and of robbing. They ask for what is new:
// cs_hist_get_list.
class ZR_MailList : public ZR_LayerWindow
{
public:
    explicit ZR_MailList(kmMailsTable table);
    void onResetWnd() override;

private:
    kmMailsTable m_table;
    Ref<List> layout;
};
