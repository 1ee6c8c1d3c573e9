#pragma once

#include "ui/ZR_LayerWindow.h"

class RichBox;

// A help page: a panel with one long text. Data tables write its tags with braces, since angle brackets can't stand in
// an attribute: "{prop FFFFFF00-16}规则".
class ZR_LayerCommonHelp : public ZR_LayerWindow
{
public:
    explicit ZR_LayerCommonHelp(std::string text);

private:
    Ref<Node> m_pNodeDetail;
};

// The text of a help table such as "xml/divine_help_content.xml".
std::string helpText(std::string_view table);
