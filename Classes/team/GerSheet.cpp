/*
 * Shows a general's name, strength, destinies and worn items, and animates only what has changed
 * on the same general. showGeneral must run before showWorn, because it sets m_isSame, which
 * decides whether numbers count up and new icons shrink into place, or everything appears at once.
 * Each number and each place remembers what it last showed, so that a redraw without changes
 * leaves a running animation alone.
 */
#include "team/GerSheet.h"

#include "generals/data/GerLook.h"
#include "generals/data/ZR_DestinyManager.h"
#include "items/data/ItemData.h"
#include "items/widgets/ZR_NodeItem.h"

#include "core/text/Grade.h"
#include "core/text/Text.h"

#include <cmath>

GerSheet::GerSheet()
{
    BIND(m_pGerName, m_pLevel);
    bind("m_pAttack", m_attack.label);
    bind("m_pLife", m_life.label);
    bind("m_pFightPower", m_power.label);
    bind("destinyName", m_destinies);
    for (size_t i = 0; i < 4; ++i) {
        const auto n = std::to_string(i + 1);
        // Equipment takes indices 0 to 3 and treasures 4 to 7, which showWorn reaches as places 1
        // to 8.
        Place &weapon = m_places[i], &treasure = m_places[i + 4];
        bind("item" + n, weapon.icon);
        bind("itemName" + n, weapon.name);
        bind("mark_item" + n, weapon.mark);
        bind("baoitem" + n, treasure.icon);
        bind("baoitem" + n + "name", treasure.name);
        bind("mark_baoitem" + n, treasure.mark);
    }
    bind("m_pNodeLimit", m_limits);
}

void GerSheet::showGeneral(const GerData& general)
{
    m_isSame = std::exchange(m_uid, general.gerID) == general.gerID;
    const GerLook look(general);
    m_pGerName->setText(look.name(), look.color());
    m_pLevel->setText(std::to_string(general.gerLevel));
    count(m_attack, general.gerAttack);
    count(m_life, general.gerHpMax);
    count(m_power, general.gerFightPower);
}

void GerSheet::count(Number& number, uint64_t value)
{
    // Counting starts from the last target, not from what the label has reached: if 200 is
    // followed by 260 halfway through, the label goes on from 200.
    const auto from = double(std::exchange(number.shown, value)), to = double(value);
    if (m_isSame && from == to) return; // it may still be counting
    number.label->stopActions();
    if (!m_isSame) return number.label->setText(std::to_string(value));
    // The tween runs over the share of the way from 0 to 1, and the value is worked out in double,
    // since a float can't hold every whole number above 16777216.
    number.label->run(tween(0.4f, 0, 1, [from, to](Node& label, float way) {
        static_cast<Label&>(label).setText(std::to_string(std::llround(from + (to - from) * way)));
    }));
}

void GerSheet::showDestinies(const GerData& general,
                             const std::function<DestinyState(const ZR_DestinyData&)>& state)
{
    const GerTemplete* kind = general.templete();
    for (size_t i = 0; i < m_destinies.size(); ++i) {
        const auto* destiny =
            kind ? ZR_DestinyManager::getInstance()->getDestinyDataByID(kind->destinyIDs[i]) : nullptr;
        m_destinies[i]->setVisible(destiny != nullptr);
        if (destiny)
            m_destinies[i]->setText(fillIn("[%s]", destiny->destinyName),
                                    destinyColors[size_t(state(*destiny))]);
    }
}

void GerSheet::showWorn(int place, const ItemData* item)
{
    static constexpr const char* names[] = {"武器", "防具", "坐骑", "头盔"};
    Place& worn = m_places[size_t(place - 1)];
    const ItemTemplete* kind = item ? item->templete() : nullptr;
    worn.mark->setVisible(!kind);
    if (!kind) {
        // Forgotten, so that the same item is drawn again when it is put back on.
        worn.shown.reset();
        worn.icon->setContent(nullptr);
        return worn.name->setText(place <= 4 ? names[place - 1] : "宝物", {255, 255, 255});
    }
    const std::array<uint64_t, 3> now{item->itemUID, item->itemLevel, item->itemRank};
    // A change of item, level or rank makes a new icon; with all three equal the old one stays.
    if (std::exchange(worn.shown, now) == now) return; // it may still be settling
    worn.name->setText(kind->name, gradeColor(item->grade()));
    const auto icon = make<ZR_NodeItem>(*item, true);
    icon->setAnchor({0.5f, 0.5f});
    worn.icon->setContent(icon);
    if (!m_isSame) return;
    icon->setScale(1.5f);
    icon->run(scaleTo(0.2f, 1));
}

void GerSheet::showLimits(int level)
{
    // A lord of level 27 has the marks for 20 and 25 hidden and those for 30 and 35 shown.
    for (size_t i = 0; i < m_limits.size(); ++i) m_limits[i]->setVisible(level < treasuresFrom[i]);
}
