/*
 * Shows the first of the manager's stars with its gift for one general and its price, and requests
 * a roll of it. The answer comes as StarRolled and starts a short show. Until that ends,
 * onResetWnd() holds back, so the new gift appears only as the signs come to rest. m_turn, thrown
 * anew for each show, arranges the signs in the redraw that follows.
 */
#include "generals/ZR_LayerStarGer.h"

#include "generals/data/GerLook.h"
#include "generals/data/ZR_StarGerManager.h"
#include "generals/widgets/ZR_NodeGer.h"
#include "items/data/ItemManager.h"
#include "player/data/Pages.h"
#include "player/data/ZR_RoleData.h"

#include "core/Dice.h"
#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "ui/ZR_LayerCommonHelp.h"
#include "ui/message/ZR_Message.h"

ZR_LayerStarGer::ZR_LayerStarGer(uint64_t uid) : m_uid(uid)
{
    BIND(m_pNodeIcon, m_pGerName, m_pStarNum, m_pCostDetail, m_pCostReDetail, m_pGetStarName,
         m_pGetStarAttri);
    bind("sum", m_sums);
    BIND(m_pSpriteBack, m_pIcon);
    click("onBtClicked", [this] { onBtClicked(); });
    click("onDetailClicked", [this] {
        pushLayer(
            make<ZR_LayerCommonHelp>("xml/spuerstar_help_content.xml", "ccbfiles/gui_superstar_help.ccbi"));
    });
    click("onCloseClick", [this] { popLayer(); });
    on<StarRolled>([this](const StarRolled& rolled) {
        if (rolled.uid == m_uid && onStage()) showRoll();
    });
    follow<ZR_GerManager, ZR_StarGerManager, ItemManager, ZR_RoleData>();
    open("ccbfiles/gui_main_superstar.ccbi");
    showHeader(true); // the page that has led here does without it
    // The layout's own pictures are kept before showGift() puts others in their place; their order
    // here is what its index relies on.
    for (size_t i = 0; i < m_signs.size(); ++i) m_signs[i] = m_pIcon[i]->picture();
    play("noactive");
}

void ZR_LayerStarGer::onResetWnd()
{
    constexpr uint16_t starSoul = 21152;
    const GerData* general = ZR_GerManager::getInstance()->getGerDataByUID(m_uid);
    if (!general || m_show) return;
    const GerLook look(*general);
    m_pGerName->setText(look.name(), look.color());
    m_pNodeIcon->setContent(make<ZR_NodeGer>(look));
    m_pStarNum->setText(std::to_string(ItemManager::getInstance()->getItemEntityCount(starSoul)));

    const auto& stars = ZR_StarGerManager::getInstance()->stars;
    // front() needs a star to be there, so an empty list only hides the gift.
    if (stars.empty())
        m_pSpriteBack->setVisible(false);
    else
        showGift(stars.front(), general->templete());
}

void ZR_LayerStarGer::showGift(const ZR_GerStarDel& star, const GerTemplete* kind)
{
    const auto& values = star.values;
    // The order must match the ten labels: attack, HP, then values 8 to 11 before values 0 to 3.
    const uint32_t sums[] = {star.addAttack, star.addHp, values[8], values[9], values[10],
                             values[11],     values[0],  values[1], values[2], values[3]};
    for (size_t i = 0; i < m_sums.size(); ++i) m_sums[i]->setText(fillIn("+%d", sums[i]));

    // Each price is checked by itself, so only the one he can't pay is coloured as lacking;
    // onBtClicked() asks for both together.
    for (const auto& [label, price] :
         {std::pair(m_pCostDetail, star.openNeedItem), {m_pCostReDetail, star.openCostRepu}})
        label->setText(std::to_string(price.number),
                       ItemManager::getInstance()->affords({price}) ? Color{} : lackingColor);

    const auto* gift =
        kind ? ZR_StarGerManager::getInstance()->getAttriByPos(kind->superGer, star.openID) : nullptr;
    // Read before it is changed, so that the message comes when the gift disappears and not again
    // with each later redraw.
    const bool wasShown = m_pSpriteBack->visible();
    m_pSpriteBack->setVisible(gift);
    if (!gift) return wasShown ? ZR_Message::toast(getText(50000049)) : void();
    // The type is the offset into the texts: type 2 takes its name from 50000072 and its attribute
    // from 50000062.
    m_pGetStarName->setText(getText(50000070 + gift->type));
    m_pGetStarAttri->setText(fillIn("%s+%d", getText(50000060 + gift->type), gift->value));

    // The sign of what he gets stops in the middle, the two others beside it, as chance will have it.
    const size_t sign = gift->type == 1 ? 0 : gift->type == 2 ? 1 : 2;
    m_pIcon[1]->setPicture(m_signs[sign]);
    // With sign 2, a turn of 1 puts sign 0 on the left and 1 on the right, and a turn of 2 swaps
    // them. The added 3 keeps the unsigned difference from falling below zero, as with sign 0 and
    // turn 2.
    m_pIcon[0]->setPicture(m_signs[(sign + m_turn) % 3]);
    m_pIcon[2]->setPicture(m_signs[(sign + 3 - m_turn) % 3]);
}

void ZR_LayerStarGer::onBtClicked()
{
    const auto& stars = ZR_StarGerManager::getInstance()->stars;
    if (stars.empty()) return ZR_Message::toast(getText(50000049));
    const auto& star = stars.front();
    // Both prices must be affordable before the request goes out for the star that is on show.
    if (!ItemManager::getInstance()->affords({star.openNeedItem, star.openCostRepu}))
        return ZR_Message::toast(getText(50000058));
    ZR_StarGerManager::getInstance()->cs_gerstar_refresh_once(m_uid, star.openID);
}

// What it has become is seen as the signs come to rest.
void ZR_LayerStarGer::showRoll()
{
    const auto rest = [this] {
        m_show = nullptr;
        dirty();
    };
    // This has to be 1 or 2: with 0 all three places would show the same sign.
    m_turn = size_t(dice(2));
    m_show = playShow(rest);
    // The show ends after half a second at the latest. If it was ended before, a second call of
    // rest does no harm: m_show is already empty, and it only asks for one more redraw.
    after(0.5f, rest, "rest");
    play("active", [this](bool finished) {
        if (finished) play("noactive");
    });
}
