/*
 * A click on either button sends a request to the ItemManager; the figures move when an ItemRisen
 * event comes back. playLevels turns that event into a queue of levels, and playBlow works it off
 * with one animation per entry. While m_show is set, onResetWnd returns at once, so the old level
 * stays in place until the show counts it up. endShow drops m_show and the queue and marks the
 * window dirty, which lets the item's own figures back in.
 */
#include "items/ZR_LayerItemUpdate.h"

#include "items/data/ItemAttribute.h"
#include "player/data/ZR_RoleData.h"

#include "core/ZR_Audio.h"
#include "core/text/Grade.h"
#include "ui/Lines.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

ZR_LayerItemUpdate::ZR_LayerItemUpdate(uint64_t uid) : ItemWindow(uid)
{
    bind("level", m_level);
    bind("cost", m_cost);
    bind("atrrdes", m_values);
    bind("EffetType", m_icons);
    bind("Enhance", m_once);
    bind("AutoEnhance", m_often);
    bind("n", m_flags);
    BIND(m_pNodeParticle);
    click("onUpdateClick", [this] { onClickEnhance(&ItemManager::cs_item_reinforce); });
    click("onAutoUpdateClick", [this] { onClickEnhance(&ItemManager::cs_item_max_reinforce); });
    on(&ZR_LayerItemUpdate::playLevels);
    follow<ItemManager, ZR_RoleData>();
    openWith("ccbfiles/gui_enhance_itemlevel.ccbi", "PositionSign", "ItemName");
}

void ZR_LayerItemUpdate::onResetWnd()
{
    if (m_show) return;
    const ItemData* item = showCards();
    if (!item) return;

    m_shownLevel = item->itemLevel;
    m_level->setText(std::to_string(m_shownLevel));
    const auto* lord = ZR_RoleData::getInstance();
    // The bool adds 0 or 1: under a lord of level 10 an item of level 9 previews level 10, while
    // one of level 10 is shown with its own level.
    const bool canRise = item->itemLevel < lord->level;
    showLines(m_values,
              attributesRising(*item, *item->templete(), item->itemLevel + canRise, item->itemRank));
    const auto attributes = attributesOf(*item);
    for (size_t i = 0; i < m_icons.size(); ++i) {
        m_icons[i]->setVisible(i < attributes.size());
        if (i < attributes.size()) m_icons[i]->setPicture(attributes[i].icon());
    }

    const auto cost = ItemManager::getInstance()->getEnhanceItemCostByUID(m_uid);
    const bool isAffordable = int64_t{cost} <= lord->coin;
    m_cost->setText(std::to_string(cost), isAffordable ? Color{} : lackingColor);
    m_once->setEnabled(isAffordable);
    m_often->setEnabled(isAffordable);
}

// Both buttons end here and differ only in the member of ItemManager they pass. The level has to
// be checked at the click, since onResetWnd disables the buttons for lack of silver alone.
void ZR_LayerItemUpdate::onClickEnhance(void (ItemManager::*ask)(uint64_t uid))
{
    const ItemData* item = this->item();
    if (!item) return;
    if (item->itemLevel >= ZR_RoleData::getInstance()->level)
        return ZR_Message::toast("装备的等级已经达到当前主公等级。");
    (ItemManager::getInstance()->*ask)(m_uid);
}

// No more than six blows are shown: of many levels each stands for several.
void ZR_LayerItemUpdate::playLevels(const ItemRisen& risen)
{
    if (risen.uid != m_uid || !onStage()) return dirty();
    const size_t steps = risen.levels.size(), blows = std::min<size_t>(steps, 6);
    m_levels.clear();
    // Takes evenly spread levels and ends on the last one: ten levels give the indexes 0, 2, 4, 5,
    // 7 and 9. Up to six are shown one by one, and an empty list skips the loop, so nothing is
    // divided by zero.
    for (size_t blow = 1; blow <= blows; ++blow) m_levels.push_back(risen.levels[steps * blow / blows - 1]);
    // The callback just empties the queue: the next playBlow then finds nothing and ends the show.
    // m_show is set before the first blow because playBlow may end the show at once.
    m_show = playShow([this] { m_levels.clear(); });
    playBlow();
}

void ZR_LayerItemUpdate::playBlow()
{
    if (m_levels.empty()) {
        ZR_Audio::getInstance()->playSound(ZR_Audio::LevelUp);
        return endShow();
    }
    const int from = m_shownLevel, to = m_levels.front();
    m_levels.erase(m_levels.begin());

    // A rise of 1 picks flag 0, a rise of 3 flag 2, and 5 or more flag 4. The clamp also keeps a
    // rise below 1 inside the array.
    const auto flag = size_t(std::clamp(to - from, 1, 5)) - 1;
    for (size_t i = 0; i < m_flags.size(); ++i) m_flags[i]->setVisible(i == flag);
    m_pNodeParticle->setVisible(true);
    // from was copied beforehand, because showLevel overwrites m_shownLevel while the count runs.
    // The wait holds back both the sound and the count, so that they start together.
    m_level->run(wait(0.12f) + call([] { ZR_Audio::getInstance()->playSound(ZR_Audio::Hammer); }) +
                 tween(0.3f, float(from), float(to), [this](Node&, float level) { showLevel(int(level)); }));
    play("EnhanceAnimation", [this](bool finished) { finished ? playBlow() : endShow(); });
}

// What the item gives counts up along with its level.
void ZR_LayerItemUpdate::showLevel(int level)
{
    const ItemData* item = this->item();
    if (!item || !item->templete()) return;
    m_shownLevel = level;
    m_level->setText(std::to_string(level));
    std::vector<std::string> values;
    for (const auto& attribute : attributesOf(*item->templete(), level, item->itemRank))
        values.push_back(attribute.attrConvertToDes());
    showLines(m_values, values);
}

void ZR_LayerItemUpdate::endShow()
{
    // m_show has to be empty before the window is redrawn, or onResetWnd would return early.
    // Stopping the actions keeps a count still running from writing over the final level.
    m_show = nullptr;
    m_levels.clear();
    m_level->stopActions();
    dirty();
}
