#pragma once

#include "ui/ZR_LayerWindow.h"

// A help page: a panel with one long text, from a table such as "xml/divine_help_content.xml".
class ZR_LayerCommonHelp : public ZR_LayerWindow
{
public:
    explicit ZR_LayerCommonHelp(std::string_view table);

private:
    Ref<Node> m_pNodeDetail;
};
