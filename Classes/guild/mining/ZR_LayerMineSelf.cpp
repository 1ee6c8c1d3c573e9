/*
 * Shows the lord's own mine with its yield and its guard, and offers other kinds to move to. All
 * state is in the store's self, DigFinishTime and DigTimes; the clicks send requests there, and
 * onResetWnd paints the result through showOffers and showGuard. A move to a mine with fewer stars
 * passes through a question first. The sign of GuardID steers both the guard's button and his
 * picture.
 */
#include "guild/mining/ZR_LayerMineSelf.h"

#include "guild/data/Messages.h"
#include "guild/mining/ZR_LayerMineFriendList.h"
#include "guild/mining/data/ZR_MiningDataManager.h"
#include "player/data/ZR_RoleData.h"
#include "player/widgets/Price.h"

#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "ui/Countdown.h"
#include "ui/message/ZR_Message.h"

static ZR_MiningDataManager* store() { return ZR_MiningDataManager::getInstance(); }

constexpr int byChance = 0; // no kind has this number

ZR_LayerMineSelf::ZR_LayerMineSelf()
{
    BIND(m_pMine, m_pOffer, m_pKind, m_pLabelMineName, m_pLabelCost, m_pBtnBuy, m_pNodeHasMine,
         m_pNodeHighLight);
    bind("m_pStar_", m_pStar);
    BIND(m_pLabelCurMineName, m_pLabelCurMineTime, m_pLabelCurMineCoin, m_pLabelCurMineRate, m_pLabelRefresh,
         m_pRefreshCoin, m_pBtnStartDig, m_pBtnRefresh, m_pBtnGuard, m_pNodeDigging, m_pSpriteAdd,
         m_pCancelInvite, m_pRoleIcon);
    // The tag is the number of the kind on offer, which showOffers writes to the button.
    click("onBtnBuyClick", [this](Button& button) { moveTo(button.tag); });
    click("onRefreshBtnClick", [this] { moveTo(byChance); });
    click("onStartDigBtnClick", [] { store()->cs_mine_dig(); });
    click("onBtnGuadClick", [this] { askGuard(); });
    click("onCloseClick", [this] { popLayer(); });
    open("ccbfiles/gui_main_mining02.ccbi");
    follow<ZR_MiningDataManager, ZR_RoleData>();
}

// The stars of a kind of mine; of one that comes by chance, on average.
static float starsOf(int kind)
{
    // byChance is not in the table, so it falls through to the average: kinds with 1 to 6 stars
    // give 3.5. The divisor is at least 1, which keeps an empty table from dividing by zero.
    const auto& kinds = store()->GetMineTempleteMap();
    if (const auto known = kinds.find(kind); known != kinds.end()) return float(known->second.Star);
    int all = 0;
    for (const auto& [id, each] : kinds) all += each.Star;
    return float(all) / float(std::max<size_t>(kinds.size(), 1));
}

// Moves at once if the present kind is unknown or the new one has at least as many stars;
// otherwise he is asked first. With an average of 3.5, leaving a mine of 3 stars to chance needs
// no question, while leaving one of 4 does.
void ZR_LayerMineSelf::moveTo(int kind)
{
    const int own = store()->self.MineTypeID;
    const auto move = [kind] { kind == byChance ? store()->cs_mine_refresh() : store()->cs_mine_buy(kind); };
    if (!store()->GetMineTemplete(own) || starsOf(kind) >= starsOf(own)) return move();
    // The question was about the mine he had when the box opened. If a reply has changed it since,
    // the comparison starts over with the present one instead of giving that up unasked.
    const auto moveFrom = bound(this, [this, kind, own, move] {
        store()->self.MineTypeID == own ? move() : moveTo(kind); // he has another one since
    });
    ZR_Message::box(
        {.title = getText(80000036),
         .text = kind == byChance ? "刷新得来的矿山，星级多半比现在的低，是否仍要更换？" : getText(80000037),
         .yes = getText(80000038),
         .no = getText(80000039),
         .then = moveFrom});
}

// GuardID is 0 without a guard, the guard's id once he has agreed, and the negated id of the
// invited lord while he has yet to answer.
void ZR_LayerMineSelf::askGuard()
{
    if (store()->self.GuardID > 0) return; // he stays until the mine is worked out
    if (store()->self.GuardID < 0) return store()->cs_mine_cancel_invite();
    // The list is opened by the reply, so it has its partners from the start.
    store()->cs_mine_partners();
    expect(message::possibleGuards, [this] { pushLayer(make<ZR_LayerMineFriendList>()); });
}

void ZR_LayerMineSelf::onResetWnd()
{
    const auto& self = store()->self;
    // No flag says that the miners are digging; it follows from the finish time against the
    // server's clock. A time of 0 or one already past means they rest.
    const bool isDigging = store()->DigFinishTime > SocketClient::getInstance()->getServerTime();
    const bool canAct = !isDigging && store()->DigTimes > 0, isAskingGuard = self.GuardID < 0;
    // The store is asked again when the digging ends. An invitation can be answered at a time
    // nobody knows, so it is watched without a known end, and in other cases there is nothing to
    // wait for.
    whenOver(this,
             isDigging       ? store()->DigFinishTime
             : isAskingGuard ? unknown
                             : never,
             [] { store()->cs_mine_look(); });
    // This runs with each repaint, so the animation starts only when digging was not shown before.
    // The check must come ahead of the next line, which changes that very visibility.
    if (isDigging && !m_pNodeDigging->visible()) play("digging");
    m_pNodeDigging->setVisible(isDigging);
    for (const auto& button : {m_pBtnStartDig, m_pBtnRefresh, m_pBtnGuard}) button->setEnabled(canAct);

    const bool isFree = self.FreeRefTimes > 0;
    m_pRefreshCoin->setVisible(!isFree);
    showGoldPrice(*m_pLabelRefresh, isFree ? 0 : self.RefreshCost);
    // Overwrites the price of 0 set just above with the number of free changes left, so it has to
    // come after it.
    if (isFree) m_pLabelRefresh->setText(fillIn(getText(80000012), self.FreeRefTimes));
    const auto* kind = store()->GetMineTemplete(self.MineTypeID);
    if (kind) {
        m_pLabelCurMineName->setText(fillIn(getText(80000006), kind->Name));
        m_pMine->setPicture(kind->Icon);
    }
    for (int star = 0; star < offers; ++star) m_pStar[size_t(star)]->setVisible(kind && star < kind->Star);
    m_pLabelCurMineTime->setText(fillIn(getText(80000007), shortClockText(self.MineLifetime)));
    m_pLabelCurMineCoin->setText(fillIn(getText(80000008), self.BaseRewardCoin));
    m_pLabelCurMineRate->setText(fillIn(getText(80000009), self.PromiseGain));
    showOffers(canAct);
    showGuard();
}

void ZR_LayerMineSelf::showOffers(bool canAct)
{
    const auto& self = store()->self;
    for (size_t i = 0; i < offers; ++i) m_pOffer[i]->setVisible(i < store()->GetMineTempleteMap().size());
    // The i-th price from the server belongs to the i-th kind of the table. Where the server has
    // sent fewer prices, the cost from the table stands in. Kinds beyond the sixth are not shown.
    for (size_t i = 0; const auto& [id, kind] : store()->GetMineTempleteMap()) {
        if (i == offers) break;
        const bool isOwn = id == self.MineTypeID;
        const auto price = i < self.minePrices.size() ? self.minePrices[i] : uint32_t(kind.Cost);
        m_pKind[i]->setPicture(kind.Icon);
        m_pLabelMineName[i]->setText(kind.Name);
        showGoldPrice(*m_pLabelCost[i], price);
        m_pBtnBuy[i]->tag = id;
        // The kind he already has shows a mark in place of the button, so he can't buy it again
        // here.
        m_pBtnBuy[i]->setVisible(!isOwn);
        m_pBtnBuy[i]->setEnabled(canAct);
        m_pNodeHasMine[i]->setVisible(isOwn);
        m_pNodeHighLight[i]->setVisible(isOwn);
        ++i;
    }
}

void ZR_LayerMineSelf::showGuard()
{
    const int guard = store()->self.GuardID;
    m_pSpriteAdd->setVisible(guard == 0);
    m_pCancelInvite->setVisible(guard < 0);
    m_pRoleIcon->setVisible(guard > 0);
    // The id is made unsigned only once it is known to be positive; a negated one would turn into
    // a huge number.
    if (guard > 0) m_pRoleIcon->setPicture(guardFace(uint32_t(guard)));
}
