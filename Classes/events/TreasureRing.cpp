/*
 * Plays the searches of the treasure house as a light running round sixteen places. searchNext
 * takes one search from the manager into m_found; runTo and runOn move the light step by step, and
 * stopAt goes on to the next find or to endSearch, which tells the finds, rests and calls
 * searchNext again. While m_found holds anything a search is being shown, and the board and
 * further searches wait. skip breaks this off and tells at once what is left.
 */
#include "events/TreasureRing.h"

#include "core/Dice.h"
#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "items/widgets/Reward.h"
#include "player/data/ZR_RoleData.h"
#include "ui/message/ZR_Message.h"
#include "ui/message/ZR_MessageList.h"

#include "engine/nodes/Action.h"
#include "engine/nodes/Sprite.h"
#include "engine/nodes/View.h"

// A place, and what lies there.
class CPropBox : public View
{
public:
    explicit CPropBox(int place)
    {
        bind("box1", m_box1);
        bind("num", m_num);
        bind("m_pJewel", m_jewel);
        bind("m_pJewelIcon", m_jewelIcon);
        bind("normal_box", m_normal);
        bind("special_box", m_special);
        bind("BlinkEffectNode", m_blink);
        bind("changePropEffectNode", m_sparks);
        click("onCheckClicked", [this] {
            if (m_card.state == p_treaHouse_card::Prize) return showRewardKind(m_card.reward);
            ZR_Message::toast("停在此处，另有惊喜！");
        });
        open("ccbfiles/obj_treasurehouse_effect.ccbi");
        // Places 2, 6, 10 and 14, counted from 0.
        const bool isSpecial = place % 4 == 2;
        m_normal->setVisible(!isSpecial);
        m_special->setVisible(isSpecial);
    }

    // A new thing arrives with sparks.
    void show(const p_treaHouse_card& card)
    {
        // The ring shows its board again every quarter of a second; without this the same thing
        // would spark each time.
        if (card.state == m_card.state && card.reward == m_card.reward) return;
        const bool isPrize = card.state == p_treaHouse_card::Prize;
        const bool isDouble = card.state == p_treaHouse_card::Double;
        const bool isJewel = isDouble || card.state == p_treaHouse_card::GreatTreasure;
        const auto icon = isPrize ? rewardIcon(card.reward) : nullptr;
        if (!icon && !isJewel) return; // unknown: the old one stays
        // Read before m_card is overwritten. State 0 means that nothing lay here yet, and the
        // first filling makes no sparks.
        const bool isFirst = m_card.state == 0;
        m_card = card;
        m_box1->setContent(icon);
        m_jewel->setVisible(isJewel);
        m_jewelIcon->setPicture(isDouble ? "ico_skill/ico_kingstore_small.pvr.ccz"
                                         : "ico_skill/ico_kingstore_big.pvr.ccz");
        m_num->setText(isPrize ? getNumChangeShow(card.reward.number) : isDouble ? "×2" : "");
        if (!isFirst) m_sparks->restart();
    }

    void blink(bool on)
    {
        // Played only when it was hidden, so a place found twice in one search doesn't start it
        // over.
        if (on && !m_blink->visible()) play("blink");
        m_blink->setVisible(on);
    }

private:
    p_treaHouse_card m_card;
    Ref<Node> m_box1, m_normal, m_special, m_jewel, m_blink;
    Ref<Sprite> m_jewelIcon;
    Ref<Label> m_num;
    Ref<Particles> m_sparks;
};

namespace {

class Light : public View
{
public:
    Light() { open("ccbfiles/obj_treasurehouse_effect2.ccbi"); }
};

ZR_KingTreasuresEventManager& house() { return *ZR_KingTreasuresEventManager::getInstance(); }

constexpr float restSeconds = 2; // between two searches

}

float secondsAt(int step, int steps, bool rushes)
{
    constexpr float rush = 0.015f;
    constexpr int start = 8, end = 5;
    if (rushes) return rush;
    // With 40 steps the light stays 0.2 seconds at step 0 and 0.04 at step 8, then 0.015, and from
    // step 35 to 39 between 0.09 and 0.37.
    if (step <= start) return 0.2f - 0.02f * float(step);
    if (steps > start && step < steps - end) return rush;
    return float(step - steps + end + 1) * 0.07f + 0.02f;
}

TreasureRing::TreasureRing(const std::array<Ref<Node>, 16>& places, Ref<Particles> sparks)
    : m_places(places), m_sparks(std::move(sparks)), m_light(make<Light>())
{
    for (size_t i = 0; i < m_places.size(); ++i) m_places[i]->setContent(m_boxes[i] = make<CPropBox>(int(i)));
    light(0);
    // The light hangs at place 0 but counts as one before it, so the first step of the first run
    // lands on 0.
    m_lit = -1;
    every("board", 0.25f, [this](float) { showBoard(); }); // an older page may still end its searches
}

TreasureRing::~TreasureRing()
{
    // skip works on the manager, so without one there is nothing more to tell.
    if (!ZR_KingTreasuresEventManager::isAlive()) return;
    onChange = [] {}; // the page goes, too
    skip();
}

void TreasureRing::showBoard()
{
    if (isSearching()) return; // what is found lies there until the light has come
    for (const auto& card : house().board)
        if (card.pos > 0) m_boxes[card.place()]->show(card);
}

void TreasureRing::searchNext()
{
    if (isSearching()) return; // it waits for its turn
    m_found = house().takeSearch();
    m_next = 0;
    if (isSearching()) runTo(m_found.front());
    onChange();
}

// Two or three times round, and on to the place.
void TreasureRing::runTo(const p_treaHouse_card& card)
{
    const int rounds = 1 + dice(2);
    // From place 5 to place 2 in two rounds this makes 2 - 5 + 32 = 29 steps, and (5 + 29) % 16 is
    // 2 again.
    runOn(0, int(card.place()) - m_lit + int(m_places.size()) * rounds);
}

void TreasureRing::runOn(int step, int steps)
{
    if (step == steps) return stopAt(m_found[m_next]);
    light((m_lit + 1) % int(m_places.size()));
    // Each step queues the next one as an action, so stopping the actions ends the run.
    run(wait(secondsAt(step, steps, m_next > 0)) + call([this, step, steps] { runOn(step + 1, steps); }));
}

void TreasureRing::stopAt(const p_treaHouse_card& card)
{
    // Counted up before the test: once m_next equals the size, all finds have had their turn, and
    // skip relies on that.
    if (++m_next == m_found.size()) return endSearch();
    m_boxes[card.place()]->blink(true);
    runTo(m_found[m_next]);
}

void TreasureRing::endSearch()
{
    for (const auto& card : m_found) flyAway(card);
    tellFound(m_found);
    // m_found stays filled during the rest, which holds back the next search. It must be empty
    // before searchNext, which would otherwise return at once.
    run(wait(restSeconds) + call([this] {
            for (const auto& card : m_boxes) card->blink(false);
            m_found.clear();
            searchNext();
        }));
}

void TreasureRing::skip()
{
    if (!isSearching()) return;
    // This has to come first: a step still waiting would read m_found, which is emptied next.
    stopActions();
    auto found = std::exchange(m_found, {});
    if (m_next == found.size()) found.clear(); // it has been told already
    while (!house().searches.empty()) std::ranges::move(house().takeSearch(), std::back_inserter(found));
    for (const auto& card : m_boxes) card->blink(false);
    if (!found.empty()) light(int(found.back().place()));
    tellFound(found);
    onChange();
}

void TreasureRing::light(int place)
{
    m_light->removeFromParent();
    m_places[size_t(place)]->add(m_light);
    m_lit = place;
}

void TreasureRing::flyAway(const p_treaHouse_card& card)
{
    if (card.state == p_treaHouse_card::Double) {
        m_sparks->restart();
        ZR_Message::toast("下次您将获得双倍奖励");
    }
    const auto prize = card.state == p_treaHouse_card::Prize ? rewardIcon(card.reward) : nullptr;
    if (!prize) return;
    // The prize is added to the ring, not to the place, so its starting point is converted to the
    // ring's own coordinates.
    prize->setPosition(ownPoint(m_places[card.place()]->worldPoint({0, 0})));
    add(prize, 1);
    prize->run(moveTo(1.5f, {40, 40}) + removeSelf());
}

// Each kind of thing in one line.
void TreasureRing::tellFound(const std::vector<p_treaHouse_card>& found)
{
    constexpr const char* title = "恭喜主公获得:";
    std::vector<ZR_MessageList::Line> lines;
    std::vector<RewardTempleteValue> prizes;
    for (const auto& card : found) {
        m_boxes[card.place()]->show(house().board[card.place()]);
        // Takes the factor left by the find before and sets the one for the next: a Double and
        // then a prize of 50 tell 100, and the factor is 1 again. It is kept in the manager, so a
        // Double that ends one search counts for the next. Each find may therefore pass here only
        // once.
        const auto times = std::exchange(house().nextTimes, card.state == p_treaHouse_card::Double ? 2u : 1u);
        if (card.state == p_treaHouse_card::Prize)
            addReward(prizes, {card.reward.type, card.reward.valueID, card.reward.number * times});
        else
            lines.push_back({title,
                             getText(card.state == p_treaHouse_card::GreatTreasure ? 10000075 : 10000076),
                             gradeColor(5)});
    }
    for (const auto& prize : prizes)
        if (const RewardLook look(prize); !look.name.empty())
            lines.push_back({title, look.text(), look.color()});
    ZR_MessageList::showMessageDetail(lines);
}
