#pragma once

#include "ui/ZR_LayerWindow.h"

// A help page: a panel with one long text, from a table such as "xml/divine_help_content.xml".
class ZR_LayerCommonHelp : public ZR_LayerWindow
{
public:
    // A layout of its own is a <HelpWindow>.
    explicit ZR_LayerCommonHelp(std::string_view table,
                                std::string_view layout = "ccbfiles/gui_common_help.ccbi");

private:
    Ref<Node> m_pNodeDetail;
};
