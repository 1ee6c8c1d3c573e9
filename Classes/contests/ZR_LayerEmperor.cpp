/*
 * Draws the eight lords of the contest, the champion, the player's bet and the games being fought,
 * all read from the shared ZR_EmperorDataManager. Clicks don't change the picture themselves: they
 * send a request, and expect() waits for the matching message before a window for bets, replays or
 * an offer is pushed. The constructor clears the live games before it enters the contest, so that
 * what the server then tells starts from an empty list. Each redraw goes through onResetWnd, which
 * also sets the next moment at which the server is asked again.
 */
#include "contests/ZR_LayerEmperor.h"

#include "contests/ZR_LayerEmperorBet.h"
#include "contests/ZR_LayerEmperorGuess.h"
#include "contests/ZR_LayerEmperorReplay.h"
#include "contests/data/Messages.h"
#include "contests/widgets/FightRow.h"
#include "contests/widgets/LordHead.h"
#include "core/net/Messages.h"
#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "player/data/Pages.h"
#include "ui/Countdown.h"
#include "ui/ZR_LayerCommonHelp.h"

#include "engine/nodes/List.h"

static auto* contest() { return ZR_EmperorDataManager::getInstance(); }

ZR_LayerEmperor::ZR_LayerEmperor()
    : BracketWindow([this](int place) { watch(place); }, [this](int place) { bet(place); })
{
    BIND(m_pRound, m_pTimeCount, m_pNodeLive, m_pNodeGoing, m_pNodeClose);
    click("onDetailClick", [this] {
        pushLayer(make<ZR_LayerCommonHelp>("xml/kingup_help_content.xml", "ccbfiles/gui_kingup_help.ccbi"));
    });
    click("onBetResultClick", [this] {
        contest()->cs_emperor_get_bet_info();
        expect(message::emperorBets, [this] {
            if (!contest()->bets.empty()) pushLayer(make<ZR_LayerEmperorGuess>());
        });
    });
    click("onCloseLiveClick", [this] {
        contest()->closeLive();
        dirty();
    });

    on(message::enterEmperor, [] {
        if (contest()->isClosed) goTo(page::challenges);
    });
    on(message::beat, [this] { showBetPlaces(); }); // the day and hour say who can be bet on
    on(newDay, [] { contest()->cs_emperor_enter(); });
    follow<ZR_EmperorDataManager>();
    open("ccbfiles/gui_main_kingup.ccbi");
    contest()->live.clear();       // nobody has told him the end of games that he has left
    contest()->cs_emperor_enter(); // from now on the server tells of each game
}

void ZR_LayerEmperor::watch(int place)
{
    contest()->cs_emperor_replay(place);
    expect(message::emperorFights, [this] {
        if (!contest()->replays.empty()) pushLayer(make<ZR_LayerEmperorReplay>());
    });
}

// The answer lands in contest()->offer, which the bet window copies when it is made, so the window
// may only be made after the message has come. A place of zero means there is nothing to bet on,
// and no window opens.
void ZR_LayerEmperor::bet(int place)
{
    contest()->cs_emperor_bet_info(place);
    expect(message::emperorBetPlace, [this] {
        if (contest()->offer.place) openOver(make<ZR_LayerEmperorBet>());
    });
}

void ZR_LayerEmperor::onResetWnd()
{
    const auto& emperor = *contest();
    const bool isOver = emperor.stage >= ZR_EmperorDataManager::Over;
    std::vector<Place> places;
    for (const auto& lord : emperor.lords) {
        const bool isChampion = isOver && lord.uid == emperor.emperorID;
        // Turns the round a lord has reached into steps on the bracket: round 1 gives 0, round 2
        // gives 1, round 3 gives 2, and anything outside is clamped to 0..2. Step 3 is kept for
        // the emperor, and only once the stage is Over, because emperorID alone does not prove
        // that this contest has ended.
        places.push_back({lordHead(lord), isChampion ? 3 : std::clamp(lord.roundNum - 1, 0, 2)});
    }
    showEight(places);

    const auto* champion = emperor.lord(emperor.emperorID);
    showChampion(champion ? lordHead(*champion, true) : nullptr, champion ? champion->name : "");
    // As long as he can still bet, no favourite is looked up and the name stays empty. Afterwards
    // the name is also empty if betRoleID matches none of the lords.
    const auto* chosen = emperor.canBet() ? nullptr : emperor.lord(emperor.betRoleID);
    showFavourite(chosen ? chosen->name : "", emperor.betMoney);
    showReplays(emperor.lords.empty() ? 0 : emperor.lastReplay());
    showTime();
    showLive();
}

// Called on every beat as well as from showTime, because the open places depend on the server's
// clock and can change without any new data. Once the next fight is due, a default Places is
// shown, even if canBet() still holds.
void ZR_LayerEmperor::showBetPlaces()
{
    const auto& emperor = *contest();
    const uint32_t now = SocketClient::getInstance()->getServerTime();
    const bool isOpen = emperor.canBet() && emperor.nextFightTime > now;
    const auto places = isOpen ? emperor.openForBets(now) : ZR_EmperorDataManager::Places();
    showBets(places.first, places.last);
}

// Shows the stage and its clock, and picks when to ask the server again. After the contest that is
// the start of the next one. With no live games it is 15 past the due time, which leaves the
// server room to speak first. With live games that are over it is never, and while they run it is
// unknown, since their end is told by message.
void ZR_LayerEmperor::showTime()
{
    constexpr uint32_t patience = 15;
    // Indexed by the stage. Entry 0 is not read, as stage 0 shows an empty text, and stages from
    // Over on take another text, so each stage below Over needs its entry here.
    constexpr const char* stages[] = {"", "四强赛", "半决赛", "决赛"};
    const auto& emperor = *contest();
    const uint32_t now = SocketClient::getInstance()->getServerTime();
    // The cap keeps next + patience below from going past never, even when the server sends a huge
    // time.
    const auto next = uint32_t(std::min<uint64_t>(emperor.nextFightTime, never - patience));
    const bool isOver = emperor.stage >= ZR_EmperorDataManager::Over, waits = next > now;

    m_pRound->setText(emperor.stage == 0 ? ""
                      : isOver           ? "下一届开始时间"
                                         : fillIn("%s  第%d局", stages[emperor.stage], emperor.game));
    showBetPlaces();

    // The server tells of the games and of their end. Who came too late for them asks how it stands.
    whenOver(this,
             isOver                 ? next
             : emperor.live.empty() ? next + patience
             : emperor.isLiveOver   ? never
                                    : unknown,
             [] { contest()->cs_emperor_enter(); });
    // A game that is already due has nothing left to count, so the clock is stopped before a plain
    // word replaces it; otherwise a running countdown could write over that word.
    if (next > 0 && (waits || isOver))
        return countDown(
            m_pTimeCount, next, [this] { dirty(); }, "%s",
            [](int64_t left) { return daysOrClock(left, "%d天后开启"); });
    stopCountDown(m_pTimeCount);
    m_pTimeCount->setText(isOver ? "待定" : emperor.stage ? "比赛中" : "");
}

void ZR_LayerEmperor::showLive()
{
    const bool isOver = contest()->isLiveOver;
    m_pNodeLive->setVisible(!contest()->live.empty());
    m_pNodeClose->setVisible(isOver);
    // Only the step from running to over starts the delay. Later redraws find m_isLiveOver already
    // set and leave it alone, and a new game resets it to false, so that its own end counts again.
    if (!std::exchange(m_isLiveOver, isOver) && isOver)
        after(
            60,
            [this] {
                // Asked again because a new game may have begun during the delay, and its list
                // must not be closed.
                if (contest()->isLiveOver) contest()->closeLive();
                dirty();
            },
            "live is over");
    showFights(*m_pNodeGoing, contest()->live, [](auto& fight) { contest()->cs_emperor_get_replay(fight); });
}
