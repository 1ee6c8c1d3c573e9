/*
 * Shows a general's step into the next tier with the materials it takes, and requests it on a
 * click. Redraw and click each look him up anew and close the window if he is gone.
 */
#include "generals/ZR_LayerGerEnhanceSpecial.h"

#include "generals/ZR_LayerGerEnhance.h"
#include "generals/data/RankUp.h"
#include "generals/widgets/ZR_NodeGerCard.h"
#include "items/data/ItemManager.h"
#include "items/widgets/Reward.h"

#include "ui/Lines.h"
#include "ui/message/ZR_Message.h"

ZR_LayerGerEnhanceSpecial::ZR_LayerGerEnhanceSpecial(uint64_t uid, GerCarousel::Who who)
    : GerRankWindow(uid, who)
{
    BIND(m_pMaterials);
    click("onTierClicked", [this] { onTierClicked(); });
    click("onRankClicked", [this] { replaceLayer(make<ZR_LayerGerEnhance>(m_uid, m_who)); });
    open("ccbfiles/gui_enhance_gerrank2.ccbi");
}

void ZR_LayerGerEnhanceSpecial::onResetWnd()
{
    const GerData* general = this->general();
    if (!general) return close();

    const bool canRise = nextRankStep(*general) != RankStep::None;
    // The bool counts as 1 or 0: quality 7 becomes 8 if a step is left, and else stays 7.
    const int quality = general->gerQuality + canRise;
    showRise(*general, quality, general->gerLevel);
    showLine(*m_pTextLevel,
             general->gerQuality > 18 ? "达到最大阶" : rise("进阶", general->gerQuality, quality));
    m_pCard->setContent(make<ZR_NodeGerCard>(*general, besideItsName));
    const auto& materials = materialsFor(*general);
    m_pMaterials->setVisible(!materials.empty());
    arrange();
    const auto price = priceRow(materials);
    // The row is only ever shrunk: 200 high in a space of 100 gives 0.5, 50 high stays at 1. The
    // inner max keeps an empty row from dividing by zero.
    price->setScale(std::min(1.f, m_pMaterials->size().height / std::max(1.f, price->size().height)));
    m_pMaterials->setContent(price);
}

void ZR_LayerGerEnhanceSpecial::onTierClicked()
{
    const GerData* general = this->general();
    if (!general) return close();
    if (!ItemManager::getInstance()->affords(materialsFor(*general))) return ZR_Message::toast("材料不足。");
    // The 0 stands where ZR_LayerGerEnhance sends the card to devour.
    ZR_GerManager::getInstance()->cs_ger_up_rank(m_uid, 0);
}
