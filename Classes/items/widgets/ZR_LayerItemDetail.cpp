#include "items/widgets/ZR_LayerItemDetail.h"

#include "items/data/ItemManager.h"
#include "items/widgets/ZR_ItemCard.h"

#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "core/text/ZR_GameInfo.h"
#include "ui/Stars.h"

#include "engine/Director.h"

#include <algorithm>

// Attack and HP first; only so many as there is room for.
static std::vector<std::string> attributesOf(const ItemTemplete& kind)
{
    std::vector<std::string> lines;
    for (const auto& [type, value] : kind.attributes) {
        const std::string& name =
            ZR_GameInfo::GetConfigValue("itematrribute.xml", static_cast<uint16_t>(type), "Name");
        const float first = kind.getAtrribute(type, 1, 0);
        const bool isShare = type == 13 || type == 14; // in hundredths of a percent
        if (!name.empty() && first != 0)
            lines.push_back(isShare ? fill("%s : %.2f%%", name, first / 100)
                                    : fill("%s : %.0f", name, first));
    }
    return lines;
}

ZR_LayerItemDetail::ZR_LayerItemDetail(const ItemTemplete& kind)
{
    bind("m_pGerName", m_pGerName);
    bind("m_pdiscribe", m_pdiscribe);
    bind("gerCard", gerCard);
    bind("star", m_stars);
    bind("attribute", m_attributes);
    click("onCloseClick", [this] { popLayer(false); });
    open("ccbfiles/gui_item_information.ccbi");

    m_pGerName->setText(kind.name, gradeColor(kind.star));
    gerCard->setContent(make<ZR_ItemCard>(kind.itemID));
    showStars(m_stars, kind.star);
    const auto lines = attributesOf(kind);
    for (size_t i = 0; i < m_attributes.size(); ++i)
        m_attributes[i]->setText(i < lines.size() ? lines[i] : "");
    std::string description = kind.desc;
    std::ranges::replace(description, '\r', '\n');
    m_pdiscribe->setText(description);
    arrange();
}

void showItemKind(uint16_t itemID)
{
    constexpr int z = 4, tag = 100887000; // the main scene takes it away when the page changes
    const auto* kind = ItemManager::getInstance()->getItemTempleteByID(itemID);
    if (Scene* scene = director::runningScene(); scene && kind)
        scene->add(make<ZR_LayerItemDetail>(*kind), z, tag);
}
