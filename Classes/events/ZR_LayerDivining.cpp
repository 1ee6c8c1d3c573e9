/*
 * Runs the divining screen from the state in ZR_DiviningData, to which it also sends the player's
 * requests. The answer to a question or a change goes through crack, which hides the buttons and
 * plays the animation; tellWhatItSaid then asks for the state anew, and onResetWnd brings back the
 * buttons that fit it. The words wait in m_said, so that they outlive an animation that was cut
 * off. Keeping an answer goes through collect instead, which ends with the same request.
 */
#include "events/ZR_LayerDivining.h"

#include "events/data/Messages.h"
#include "events/data/ZR_DiviningData.h"
#include "player/data/Pages.h"
#include "player/data/Purchases.h"
#include "player/widgets/Price.h"

#include "core/text/Text.h"
#include "ui/ZR_LayerCommonHelp.h"
#include "ui/message/ZR_Message.h"

#include "engine/nodes/Action.h"

ZR_LayerDivining::ZR_LayerDivining()
{
    BIND(m_pStarGerNum, m_pGetStarGerNum, m_pDiveTime, m_pChangeCost, m_pNodeFail, m_pNodeSuccess,
         m_pNodeChange, m_pNodeDivine, m_pNodeCollect, m_pNodeStarEndPos, m_pSpriteAnimStar, m_pCracks);
    click("onDivineClick", [this] { onDivineClick(); });
    click("onChaneLifeClick", [this] { onChaneLifeClick(); });
    click("onCollectClick", [] { ZR_DiviningData::getInstance()->cs_augur_collect(); });
    click("onDetailClicked", [this] {
        pushLayer(make<ZR_LayerCommonHelp>("xml/divine_help_content.xml", "ccbfiles/gui_divine_help.ccbi"));
    });
    click("onCloseClick", [] { goTo(page::challenges); });
    // Without a known state there is nothing to draw here, so the player is taken back to the
    // challenges.
    on(message::oracle,
       [this] { ZR_DiviningData::getInstance()->isKnown() ? dirty() : goTo(page::challenges); });
    onYes(message::askOracle, [this] { crack(true); });
    on<OracleChanged>([this](const OracleChanged& change) {
        crack(change.isBetter, fillIn(getText(change.isBetter ? 80000043 : 80000044), change.times));
    });
    on(&ZR_LayerDivining::collect);
    // While the shell speaks, nothing else is to change.
    followResponseObjects(this, {ZR_RoleData::getInstance()}, [this] { showPrice(); });
    open("ccbfiles/gui_main_divine.ccbi");
    // Read once open has placed the star, because collect moves it away and needs this place to
    // start the next flight.
    m_starBegin = m_pSpriteAnimStar->position();
    ZR_DiviningData::getInstance()->cs_augur_info();
}

void ZR_LayerDivining::onResetWnd()
{
    const auto* stars = ZR_DiviningData::getInstance();
    m_pNodeDivine->setVisible(stars->isKnown() && !stars->hasAnswer);
    m_pCracks->setVisible(stars->hasAnswer);
    m_pNodeCollect->setVisible(stars->hasAnswer);
    m_pNodeChange->setVisible(stars->hasAnswer && stars->alterTimes < stars->alterTimesLimit);
    m_pGetStarGerNum->setText(std::to_string(stars->starSoul));
    m_pStarGerNum->setText(std::to_string(stars->starSoulTotal));
    // With a limit of 5 and 2 times used this reads (3/5), so it tells what is left.
    m_pDiveTime->setText(
        fillIn("(%d/%d)", stars->augurTimesLimit - stars->augurTimes, stars->augurTimesLimit));
    showPrice();
}

void ZR_LayerDivining::showPrice()
{
    showGoldPrice(*m_pChangeCost, ZR_DiviningData::getInstance()->alterCost);
}

void ZR_LayerDivining::onDivineClick()
{
    auto* stars = ZR_DiviningData::getInstance();
    if (stars->augurTimes >= stars->augurTimesLimit) return ZR_Message::toast(getText(80000042));
    stars->cs_augur_start();
}

void ZR_LayerDivining::onChaneLifeClick()
{
    auto* stars = ZR_DiviningData::getInstance();
    if (ZR_RoleData::getInstance()->allGold() < stars->alterCost) return offerCharge("", getText(80000040));
    stars->cs_augur_alter();
}

// The shell speaks. Meanwhile there is nothing to press but the help.
void ZR_LayerDivining::crack(bool isLucky, const std::string& message)
{
    for (const auto& buttons : {m_pNodeDivine, m_pNodeChange, m_pNodeCollect}) buttons->setVisible(false);
    m_pCracks->setVisible(true);
    m_pNodeSuccess->setVisible(isLucky);
    m_pNodeFail->setVisible(!isLucky);
    m_said = message;
    // When the animation is cut off m_said stays filled, and the next onEnter delivers it.
    play("start", [this](bool finished) {
        if (finished) tellWhatItSaid();
    });
}

void ZR_LayerDivining::tellWhatItSaid()
{
    // No value means that nothing waits. An empty string is a crack without words, which shows no
    // toast but still needs the request for the new state.
    if (!m_said) return;
    ZR_DiviningData::getInstance()->cs_augur_info();
    if (!m_said->empty()) ZR_Message::toast(*m_said);
    m_said.reset();
}

void ZR_LayerDivining::onEnter()
{
    ZR_LayerWindow::onEnter();
    tellWhatItSaid(); // he has read the help meanwhile
}

// A star flies from the shell to those that he has.
void ZR_LayerDivining::collect(const StarSoulKept& kept)
{
    // The count and the buttons change before the server's new state is asked for, so the same
    // answer can't be collected again while the star flies.
    m_pGetStarGerNum->setText("0");
    m_pNodeChange->setVisible(false);
    m_pNodeCollect->setVisible(false);
    // An earlier flight leaves the star at its goal, transparent and hidden, so place, opacity and
    // visibility are all set back.
    m_pSpriteAnimStar->setPosition(m_starBegin);
    m_pSpriteAnimStar->setOpacity(255);
    m_pSpriteAnimStar->setVisible(true);
    // The move takes 0.3 seconds and the fading 0.2 after it. The request for the new state waits
    // for both, so that its redraw follows the flight.
    m_pSpriteAnimStar->run(moveTo(0.3f, m_pNodeStarEndPos->position()) + fadeTo(0.2f, 0) +
                           call(bound(this, [this, kept] {
                               m_pSpriteAnimStar->setVisible(false);
                               ZR_DiviningData::getInstance()->cs_augur_info();
                               ZR_Message::toast(fillIn(getText(80000002), kept.amount));
                           })));
}
