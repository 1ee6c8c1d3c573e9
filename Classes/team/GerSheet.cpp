#include "team/GerSheet.h"

#include "generals/data/GerLook.h"
#include "generals/data/ZR_DestinyManager.h"
#include "items/data/ItemData.h"
#include "items/widgets/ZR_NodeItem.h"

#include "core/text/Grade.h"
#include "core/text/Text.h"

GerSheet::GerSheet()
{
    bind("m_pGerName", m_pGerName);
    bind("m_pLevel", m_pLevel);
    bind("m_pAttack", m_pAttack);
    bind("m_pLife", m_pLife);
    bind("m_pFightPower", m_pFightPower);
    bind("destinyName", m_destinies);
    for (size_t i = 0; i < 4; ++i) {
        const auto n = std::to_string(i + 1);
        Place &weapon = m_places[i], &treasure = m_places[i + 4];
        bind("item" + n, weapon.icon), bind("itemName" + n, weapon.name), bind("mark_item" + n, weapon.mark);
        bind("baoitem" + n, treasure.icon), bind("baoitem" + n + "name", treasure.name);
        bind("mark_baoitem" + n, treasure.mark);
    }
    bind("m_pNodeLimit", m_limits);
}

void GerSheet::showGeneral(const GerData& general)
{
    const GerLook look(general);
    m_pGerName->setText(look.name(), look.color());
    m_pLevel->setText(std::to_string(general.gerLevel));
    m_pAttack->setText(std::to_string(general.gerAttack));
    m_pLife->setText(std::to_string(general.gerHpMax));
    m_pFightPower->setText(std::to_string(general.gerFightPower));
}

void GerSheet::showDestinies(const GerData& general, const std::function<int(const ZR_DestinyData&)>& state)
{
    const GerTemplete* kind = general.templete();
    for (size_t i = 0; i < m_destinies.size(); ++i) {
        const auto* destiny =
            kind ? ZR_DestinyManager::getInstance()->getDestinyDataByID(kind->destinyIDs[i]) : nullptr;
        m_destinies[i]->setVisible(destiny != nullptr);
        if (destiny)
            m_destinies[i]->setText(fill("[%s]", destiny->destinyName),
                                    destinyColors[static_cast<size_t>(state(*destiny))]);
    }
}

void GerSheet::showWorn(int place, const ItemData* item)
{
    static constexpr const char* names[] = {"武器", "防具", "坐骑", "头盔"};
    const Place& worn = m_places[static_cast<size_t>(place - 1)];
    const ItemTemplete* kind = item ? item->templete() : nullptr;
    worn.mark->setVisible(!kind);
    worn.icon->setContent(kind ? make<ZR_NodeItem>(*item, true) : nullptr);
    if (kind)
        worn.name->setText(kind->name, gradeColor(item->grade()));
    else
        worn.name->setText(place <= 4 ? names[place - 1] : "宝物", {255, 255, 255});
}

void GerSheet::showLimits(int level)
{
    for (size_t i = 0; i < m_limits.size(); ++i) m_limits[i]->setVisible(level < treasuresFrom[i]);
}
