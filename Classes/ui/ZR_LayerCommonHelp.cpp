#include "ui/ZR_LayerCommonHelp.h"

#include "ui/RichBox.h"

#include "engine/Xml.h"

ZR_LayerCommonHelp::ZR_LayerCommonHelp(std::string text)
{
    bind("m_pNodeDetail", m_pNodeDetail);
    click("onCloseClick", [this] { popLayer(true); });
    open("ccbfiles/gui_common_help.ccbi");
    if (!m_pNodeDetail) return;

    std::ranges::replace(text, '{', '<');
    std::ranges::replace(text, '}', '>');
    const auto box = make<RichBox>(m_pNodeDetail->size().width, m_pNodeDetail->size().height);
    box->setText(text);
    m_pNodeDetail->add(box);
}

std::string helpText(std::string_view table)
{
    const XmlDocument document = XmlDocument::load(table);
    const Xml root = document.root();
    return std::string(root.has("des") ? root["des"] : root.first()["des"]);
}
