#include "generals/ZR_LayerGerEnhanceSpecial.h"

#include "generals/ZR_LayerGerEnhance.h"
#include "generals/data/RankUp.h"
#include "generals/widgets/ZR_NodeGerCard.h"
#include "items/data/ItemManager.h"
#include "items/widgets/ZR_NodeItem.h"

#include "core/Grade.h"
#include "core/Text.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

ZR_LayerGerEnhanceSpecial::ZR_LayerGerEnhanceSpecial(uint64_t uid, GerCarousel::Who who)
    : GerRankWindow(uid, who)
{
    bind("m_pCard", m_pCard);
    bind("m_pTextLevel", m_pTextLevel);
    for (size_t i = 0; i < m_slots.size(); ++i) {
        const std::string number = std::to_string(i + 1);
        bind("slot" + number, m_slots[i].place);
        bind("m_pCostIcon" + number, m_slots[i].icon);
        bind("nodeCover" + number, m_slots[i].cover);
        bind("m_pTextCostName" + number, m_slots[i].name);
    }
    bind("m_pNodeTier", m_pNodeTier);
    bind("m_pNodeRank", m_pNodeRank);
    bind("m_pNodeRankMaxTip", m_pNodeRankMaxTip);
    click("onTierClicked", [this] { onTierClicked(); });
    click("onRankClicked", [this] { replaceLayer(make<ZR_LayerGerEnhance>(m_uid, m_who)); });
    click("onCloseClicked", [this] { close(); });
    open("ccbfiles/gui_enhance_gerrank2.ccbi");
}

void ZR_LayerGerEnhanceSpecial::onResetWnd()
{
    const GerData* general = this->general();
    if (!general) return close();

    const RankStep step = nextRankStep(*general);
    const int quality = step == RankStep::None ? general->gerQuality : general->gerQuality + 1;
    showGeneral(*general, quality, general->gerLevel);
    m_pTextLevel->setText(general->gerQuality > 18 ? "达到最大阶"
                                                   : fill("进阶:%d->%d", general->gerQuality, quality));
    m_pCard->removeAllChildren();
    const auto card = make<ZR_NodeGerCard>(*general);
    card->setPosition((m_pCard->size().width - card->size().width) / 2,
                      (m_pCard->size().height - card->size().height) / 2);
    m_pCard->add(card);

    m_pNodeTier->setVisible(step == RankStep::ByMaterials);
    m_pNodeRank->setVisible(step == RankStep::ByCard);
    m_pNodeRankMaxTip->setVisible(step == RankStep::None);

    const auto* price = step == RankStep::ByMaterials ? materialsFor(*general) : nullptr;
    for (size_t i = 0; i < m_slots.size(); ++i) {
        const bool isUsed = price && i < price->materials.size();
        m_slots[i].place->setVisible(isUsed);
        if (isUsed) showMaterial(m_slots[i], price->materials[i]);
    }
    arrange();
}

void ZR_LayerGerEnhanceSpecial::showMaterial(const Slot& slot,
                                             const ZR_GerQualityCostSpecialTemplete::Material& material)
{
    const auto* items = ItemManager::getInstance();
    const ItemTemplete* kind = items->getItemTempleteByID(material.itemTypeID);
    const bool isMissing = items->getOwned(material.itemTypeID) < material.num;
    slot.icon->removeAllChildren();
    slot.icon->add(make<ZR_NodeItem>(material.itemTypeID, true));
    slot.name->setText(fill("%s*%d", kind ? kind->name : "", material.num));
    slot.name->setColor(isMissing ? lackingColor : gradeColor(kind ? kind->star : 1));
    slot.cover->setVisible(isMissing);
}

void ZR_LayerGerEnhanceSpecial::onTierClicked()
{
    const auto lacks = [](const Slot& slot) { return slot.place->visible() && slot.cover->visible(); };
    if (std::ranges::any_of(m_slots, lacks)) return ZR_Message::toast("材料不足。");
    ZR_Message::wait(15);
    ZR_GerManager::getInstance()->cs_ger_up_rank(m_uid, 0);
}
