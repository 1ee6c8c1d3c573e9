/*
 * Runs the board of recruiting cards: shuffle turns the open deal down and lets the player draw, a
 * draw turns his card and then the others, and a new deal is turned in. Buttons send requests
 * through ZR_CallGeneralData, and the messages that follow start the animations. Turning goes
 * through turn, while setMoving keeps the board deaf to touches. A movement broken off ends in
 * dirty, so that onResetWnd sets the board from the store.
 */
#include "generals/ZR_CallGeneralMainView.h"

#include "generals/ZR_CallGeneralCard.h"
#include "generals/data/Messages.h"
#include "items/data/ItemManager.h"
#include "player/data/ZR_RoleData.h"
#include "player/widgets/Price.h"

#include "core/Dice.h"
#include "core/text/Text.h"
#include "core/text/ZR_GameInfo.h"

#include "engine/nodes/Button.h"

using Deal = ZR_CallGeneralData;

ZR_CallGeneralMainView::ZR_CallGeneralMainView(bool tellsPrizes) : m_tellsPrizes(tellsPrizes)
{
    bind("place", m_places);
    BIND(Description, CallGeneralCardNum, OpenAllCost, RefreshFree, RefreshOrGiveUpCost, RefreshPrice, Start,
         Resume, Refresh, Openall);
    click("onClickStart", [this] { shuffle(); });
    click("onClickRefresh", [] { Deal::getInstance()->cs_card_refresh(); });
    click("onClickOpenall", [] { Deal::getInstance()->cs_card_onekey(); });
    on(&ZR_CallGeneralMainView::showDrawn);
    onYes(message::dealCards, &ZR_CallGeneralMainView::showNewCards);
    on<AllCardsDrawn>([this](const AllCardsDrawn& drawn) { openAll(untold(drawn.prizes)); });
    open("ccbfiles/obj_event_shop1.ccbi");
    // This comes after open, because the places are bound from the layout.
    for (size_t place = 0; place < m_cards.size(); ++place) {
        m_cards[place] = make<ZR_CallGeneralCard>(place);
        m_places[place]->add(m_cards[place]);
    }
    // What he can pay, and may, changes also while cards turn, and they aren't to be disturbed.
    followResponseObjects(this, {ItemManager::getInstance(), ZR_RoleData::getInstance()},
                          [this] { showPrices(); });
    followResponseObjects(this, {Deal::getInstance()}, [this] {
        // A reset would set cards straight that are still turning. What is passed over here is
        // caught up by the dirty that ends the movements.
        if (!touch.deaf) dirty();
    });
}

// Cards may have been drawn while it was away.
void ZR_CallGeneralMainView::onEnter()
{
    dirty();
    ZR_LayerWindow::onEnter();
}

void ZR_CallGeneralMainView::onResetWnd()
{
    const auto* deal = Deal::getInstance();
    for (size_t place = 0; place < m_cards.size(); ++place) {
        m_cards[place]->show();
        // Backs show while drawing goes on, and then on the cards not yet taken.
        m_cards[place]->setFront(!deal->canCallGeneral || deal->cards[place].isTaked);
    }
    // The order matters: during a draw, showPrices puts the price in place of the description that
    // showButtons has set.
    showButtons();
    showPrices();
}

void ZR_CallGeneralMainView::showButtons()
{
    const auto* deal = Deal::getInstance();
    const auto state = deal->queryCurrentCallGeneralState();
    Start->setVisible(state == Deal::New);
    Resume->setVisible(state == Deal::Open);
    Refresh->setTitle(state == Deal::New ? "换一批" : state == Deal::AllTaken ? "重新发牌" : "放弃重来");
    Description->setText(ZR_GameInfo::GetDescription("callgeneral_state_des.xml", uint16_t(state)));
}

// What so many tokens cost: those that the player has, and gold for the rest.
static std::string priceOf(int number, const char* byTokens, const char* byBoth, const char* byGold)
{
    // With 5 needed, 2 tokens and a costRatio of 20, gold is 3 × 20 = 60. With enough tokens it is
    // 0 or less and isn't used.
    const int tokens = Deal::tokens(), gold = (number - tokens) * Deal::queryCallGeneralCost(0).costRatio;
    if (tokens >= number) return fillIn(byTokens, number);
    return tokens > 0 ? fillIn(byBoth, tokens, gold) : fillIn(byGold, gold);
}

void ZR_CallGeneralMainView::showPrices()
{
    const auto* deal = Deal::getInstance();
    CallGeneralCardNum->setText(std::to_string(Deal::tokens()));
    if (deal->canCallGeneral)
        Description->setText(priceOf(Deal::queryCallGeneralCost(0).num, "本次抽取需要消耗神兵符%d个。",
                                     "本次抽取需要消耗神兵符%d个+元宝%d", "本次抽取需要消耗元宝%d。"));
    const auto* row = ZR_GameInfo::GetConfigCommon("callgeneral_openall_viplevel.xml", 1);
    // Without a row, the level asked for is 0.
    const bool mayOpenAll = ZR_RoleData::getInstance()->vipLevel >= (row ? row->toInt("levellimit") : 0);
    Openall->setVisible(deal->canCallGeneral && mayOpenAll);
    OpenAllCost->setVisible(Openall->visible());
    OpenAllCost->setText(priceOf(deal->queryAllCallGeneralNumber(), "一键全开消耗神兵符%d个",
                                 "一键全开消耗神兵符%d个+元宝%d", "一键全开消耗元宝%d"));
    const int price = deal->refreshCost();
    RefreshFree->setVisible(price == 0);
    RefreshOrGiveUpCost->setVisible(price > 0);
    showGoldPrice(*RefreshPrice, price);
}

// Cards that turn or mix aren't to be disturbed. He may go to another page.
void ZR_CallGeneralMainView::setMoving(bool moves)
{
    if (moves) touches::cancelAll(); // a finger may be on another card
    m_moving += moves ? 1 : -1;      // a late answer turns more of them
    // Movements can overlap, so they are counted: of two under way, the first to end leaves 1, and
    // the board stays deaf until the second has ended too.
    touch.deaf = m_moving > 0;
}

// Turns some of the cards together. `then` comes when all lie still, at once when there are none, and never when the
// board has left the stage meanwhile.
void ZR_CallGeneralMainView::turn(const std::function<bool(size_t)>& which, bool toFront,
                                  std::function<void()> then)
{
    // Off the stage nothing is animated and `then` is dropped; the reset puts the cards as the
    // store has them.
    if (!onStage()) return dirty();
    setMoving(true);
    struct Turning {
        // The count starts with one for turn itself, given back by the call after the loop.
        // Without it, a card that reports at once could end the count before the others have
        // started. With two cards it goes up to 3, then down to 0.
        int cards = 1;
        bool allFinished = true;
    };
    // Shared, so that all copies of lies count down the same number.
    const auto turning = std::make_shared<Turning>();
    const auto lies = [this, turning, then = std::move(then)](bool finished) {
        turning->allFinished &= finished;
        if (--turning->cards > 0) return;
        // Released before `then`, which may begin a movement of its own.
        setMoving(false);
        if (turning->allFinished)
            then();
        else
            dirty();
    };
    for (size_t place = 0; place < m_cards.size(); ++place) {
        if (!which(place)) continue;
        ++turning->cards;
        m_cards[place]->turn(toFront, lies);
    }
    lies(true);
}

void ZR_CallGeneralMainView::shuffle()
{
    const auto isLeft = [](size_t place) { return !Deal::getInstance()->cards[place].isTaked; };
    turn(isLeft, false, [this] {
        // The turning has just given up its hold, so the mixing takes another.
        setMoving(true);
        play("changecard" + std::to_string(dice(4)), [this](bool finished) {
            setMoving(false);
            // Drawing is opened here in the store, without a request. If the mixing was broken
            // off, it stays as it was.
            if (finished) Deal::getInstance()->canCallGeneral = true;
            dirty();
        });
    });
}

void ZR_CallGeneralMainView::showDrawn(const CardDrawn& card)
{
    const size_t drawn = card.place;
    // The prize is brought up to date before the card begins to turn.
    m_cards[drawn]->show();
    turn([drawn](size_t place) { return place == drawn; }, true,
         [this, drawn, prizes = untold(card.prizes)] {
             // Cleared once the card lies open. A turn broken off doesn't come here, and leaves
             // the prizes untold.
             prizes->clear();
             const auto& card = Deal::getInstance()->cards[drawn];
             // The store is asked again, because it may have changed during the turn; a card that
             // is no longer taken isn't announced.
             if (!m_tellsPrizes || !card.isTaked) return openAll();
             const bool isGeneral = card.prize.type == RewardTempleteValue::General;
             showRewards({card.prize}, isGeneral ? "招募成功" : "获得奖励",
                         bound(this, [this] { openAll(); }));
         });
}

// Now it can be seen what lay under the others.
void ZR_CallGeneralMainView::openAll(const Untold& drawn)
{
    for (const auto& card : m_cards) card->show();
    // Cards that are already open, such as the one just drawn, stay as they are.
    turn([this](size_t place) { return !m_cards[place]->isFront(); }, true,
         [this, drawn] {
             drawn->clear();
             dirty();
         });
}

void ZR_CallGeneralMainView::showNewCards()
{
    // The old cards go down first, so that the new prizes are put in unseen, and then all come up
    // together. With none open, the second step begins at once.
    turn([this](size_t place) { return m_cards[place]->isFront(); }, false,
         [this] {
             for (const auto& card : m_cards) card->show();
             turn([](size_t) { return true; }, true, [this] { dirty(); });
         });
}
