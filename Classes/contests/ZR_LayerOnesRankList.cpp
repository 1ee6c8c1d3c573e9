/*
 * Fills the window once, as it is built, from the names that ZR_OnesData holds at that moment; one
 * flag picks both the title and the heading.
 */
#include "contests/ZR_LayerOnesRankList.h"

#include "contests/data/ZR_OnesData.h"
#include "contests/widgets/NameRows.h"

#include "engine/nodes/List.h"

ZR_LayerOnesRankList::ZR_LayerOnesRankList()
{
    Ref<Label> m_pListName;
    Ref<List> m_pNode;
    BIND(m_pListName, m_pNode);
    click("onCloseClick", [this] { popLayer(); });
    open("ccbfiles/gui_kingsever_in.ccbi");
    const auto& [isSky, lords] = ZR_OnesData::getInstance()->names;
    m_pListName->setText(isSky ? "天榜名单" : "地榜名单");
    showNames(*m_pNode, {{isSky ? "进入天榜的主公" : "进入地榜的主公", lords}});
}
