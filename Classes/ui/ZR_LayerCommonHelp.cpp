#include "ui/ZR_LayerCommonHelp.h"

#include "ui/RichBox.h"

#include "engine/Xml.h"

ZR_LayerCommonHelp::ZR_LayerCommonHelp(std::string_view table)
{
    bind("m_pNodeDetail", m_pNodeDetail);
    click("onCloseClick", [this] { popLayer(true); });
    open("ccbfiles/gui_common_help.ccbi");

    std::string text(XmlDocument::load(table).root()["des"]);
    std::ranges::replace(text, '{', '<');
    std::ranges::replace(text, '}', '>');
    const auto box = make<RichBox>(m_pNodeDetail->size().width, m_pNodeDetail->size().height);
    box->setText(text);
    m_pNodeDetail->add(box);
}
