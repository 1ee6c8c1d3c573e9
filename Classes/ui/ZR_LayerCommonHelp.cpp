/*
 * Opens a help layout and fills its detail node with the text that the table's root has as "des".
 */
#include "ui/ZR_LayerCommonHelp.h"

#include "ui/RichBox.h"

#include "engine/files/Xml.h"

ZR_LayerCommonHelp::ZR_LayerCommonHelp(std::string_view table, std::string_view layout)
{
    BIND(m_pNodeDetail);
    click("onCloseClick", [this] { popLayer(); });
    open(layout);

    const std::string text = withTags(XmlDocument::load(table).root()["des"]);
    // The node comes from the layout, so its size is known only after open().
    m_pNodeDetail->setContent(make<RichBox>(m_pNodeDetail->size(), text));
}
