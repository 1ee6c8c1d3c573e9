#include "ui/ZR_LayerCommonHelp.h"

#include "ui/RichBox.h"

#include "engine/files/Xml.h"

ZR_LayerCommonHelp::ZR_LayerCommonHelp(std::string_view table)
{
    bind("m_pNodeDetail", m_pNodeDetail);
    click("onCloseClick", [this] { popLayer(true); });
    open("ccbfiles/gui_common_help.ccbi");

    const std::string text = withTags(XmlDocument::load(table).root()["des"]);
    m_pNodeDetail->setContent(make<RichBox>(m_pNodeDetail->size(), text));
}
