#include "generals/ZR_LayerGerEnhanceSpecial.h"

#include "generals/ZR_LayerGerEnhance.h"
#include "generals/data/RankUp.h"
#include "generals/widgets/ZR_NodeGerCard.h"
#include "items/data/ItemManager.h"
#include "items/widgets/Reward.h"
#include "items/widgets/ZR_LayerItemDetail.h"
#include "items/widgets/ZR_NodeItem.h"

#include "core/Grade.h"
#include "core/Text.h"
#include "ui/message/ZR_Message.h"

ZR_LayerGerEnhanceSpecial::ZR_LayerGerEnhanceSpecial(uint64_t uid, GerCarousel::Who who)
    : GerRankWindow(uid, who)
{
    bind("slot", m_slots);
    bind("m_pCostIcon", m_pCostIcon);
    bind("nodeCover", nodeCover);
    bind("m_pTextCostName", m_pTextCostName);
    for (size_t i = 0; i < m_slots.size(); ++i)
        click("onDetailClick" + std::to_string(i + 1), [this, i] { showItemKind(m_materials[i]); });
    click("onTierClicked", [this] { onTierClicked(); });
    click("onRankClicked", [this] { replaceLayer(make<ZR_LayerGerEnhance>(m_uid, m_who)); });
    open("ccbfiles/gui_enhance_gerrank2.ccbi");
}

void ZR_LayerGerEnhanceSpecial::onResetWnd()
{
    const GerData* general = this->general();
    if (!general) return close();

    const bool canRise = nextRankStep(*general) != RankStep::None;
    const int quality = general->gerQuality + canRise;
    showGeneral(*general, quality, general->gerLevel);
    m_pTextLevel->setText(general->gerQuality > 18 ? "达到最大阶"
                                                   : fill("进阶:%d->%d", general->gerQuality, quality));
    m_pCard->setContent(make<ZR_NodeGerCard>(*general));

    m_lacksMaterials = false;
    const auto* price = materialsFor(*general);
    for (size_t i = 0; i < m_slots.size(); ++i) {
        const bool isUsed = price && i < price->materials.size();
        m_slots[i]->setVisible(isUsed);
        if (isUsed) showMaterial(i, price->materials[i]);
    }
    arrange();
}

void ZR_LayerGerEnhanceSpecial::showMaterial(size_t slot,
                                             const ZR_GerQualityCostSpecialTemplete::Material& material)
{
    const bool isMissing = ItemManager::getInstance()->getOwned(material.itemTypeID) < material.num;
    const RewardLook look({RewardTempleteValue::Item, material.itemTypeID, material.num});
    m_materials[slot] = material.itemTypeID;
    m_pCostIcon[slot]->setContent(make<ZR_NodeItem>(material.itemTypeID, true));
    m_pTextCostName[slot]->setText(look.text());
    m_pTextCostName[slot]->setColor(isMissing ? lackingColor : look.color());
    nodeCover[slot]->setVisible(isMissing);
    m_lacksMaterials |= isMissing;
}

void ZR_LayerGerEnhanceSpecial::onTierClicked()
{
    if (m_lacksMaterials) return ZR_Message::toast("材料不足。");
    ZR_Message::wait(15);
    ZR_GerManager::getInstance()->cs_ger_up_rank(m_uid, 0);
}
