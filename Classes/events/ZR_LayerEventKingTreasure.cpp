#include "events/ZR_LayerEventKingTreasure.h"

#include "events/EventRanks.h"
#include "events/ZR_LayerKingBoxInfo.h"

#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "items/widgets/Reward.h"
#include "items/widgets/ZR_NodeItem.h"
#include "player/data/ZR_RoleData.h"
#include "ui/Countdown.h"
#include "ui/message/ZR_Message.h"
#include "ui/message/ZR_MessageList.h"

#include <random>

// A place of the ring.
class CPropBox : public View
{
public:
    explicit CPropBox(int place)
    {
        bind("box1", m_box1);
        bind("num", m_num);
        bind("normal_box", m_normal);
        bind("special_box", m_special);
        bind("BlinkEffectNode", m_blink);
        bind("changePropEffectNode", m_sparks);
        click("onCheckClicked", [this] {
            if (m_card.state == p_treaHouse_card::Prize) showRewardKind(m_card.reward);
        });
        open("ccbfiles/obj_treasurehouse_effect.ccbi");
        const bool isSpecial = place % 4 == 2;
        m_normal->setVisible(!isSpecial);
        m_special->setVisible(isSpecial);
    }

    // A new thing arrives with sparks.
    void show(const p_treaHouse_card& card)
    {
        if (card.state == m_card.state && card.reward == m_card.reward) return;
        const auto icon = iconOf(card);
        if (!icon) return; // unknown: the old one stays
        const bool isFirst = m_card.state == 0;
        m_card = card;
        m_box1->setContent(icon);
        m_num->setText(card.state == p_treaHouse_card::Prize ? getNumChangeShow(card.reward.number) : "");
        if (!isFirst) m_sparks->restart();
    }

    void blink(bool on)
    {
        if (on && !m_blink->visible()) play("blink");
        m_blink->setVisible(on);
    }

    static Ref<Node> iconOf(const p_treaHouse_card& card)
    {
        switch (card.state) {
        case p_treaHouse_card::Prize: return rewardIcon(card.reward);
        case p_treaHouse_card::GreatTreasure:
            return make<ZR_NodeItem>("ico_skill/ico_kingstore_big.pvr.ccz", 5, true);
        case p_treaHouse_card::Double:
            return make<ZR_NodeItem>("ico_skill/ico_kingstore_small.pvr.ccz", 4, true);
        default: return nullptr;
        }
    }

private:
    p_treaHouse_card m_card;
    Ref<Node> m_box1, m_normal, m_special, m_blink;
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

constexpr int places = 16;
constexpr float restSeconds = 2; // between two searches

}

float secondsAt(int step, int steps, bool rushes)
{
    constexpr float rush = 0.015f;
    constexpr int start = 8, end = 5;
    if (rushes) return rush;
    if (step <= start) return 0.2f - 0.02f * float(step);
    if (steps > start && step < steps - end) return rush;
    return float(step - steps + end + 1) * 0.07f + 0.02f;
}

ZR_LayerEventKingTreasure::ZR_LayerEventKingTreasure()
{
    bind("FreeNode", FreeNode);
    bind("HonoreeNode", HonoreeNode);
    bind("ExpendNode", ExpendNode);
    bind("pass_node", pass_node);
    bind("currentRank", currentRank);
    bind("SearchValue", SearchValue);
    bind("stopTime", stopTime);
    bind("refresh_needCoin", refresh_needCoin);
    bind("oneTime_needGold", oneTime_needGold);
    bind("tenTimes_needGold", tenTimes_needGold);
    bind("free_times", free_times);
    bind("m_pParticle", m_pParticle);
    bind("rank_bar", rank_bar);
    bind("reward_get", reward_get);
    bind("prograss_bar", prograss_bar);
    bind("box", m_boxes);
    bind("opennode", opennode);
    bind("closenode", closenode);
    bind("openbox", openbox);
    bind("closebox", closebox);
    bind("openedbox", openedbox);
    for (size_t i = 0; i < boxvalue.size(); ++i) {
        const std::string number = std::to_string(i + 1);
        bind("box" + number + "value", boxvalue[i]);
        click("onTreasureBox" + number + "Clicked", [this, i] { openChest(i); });
    }
    for (const char* button : {"onFreeTimesClicked", "onSearchOneTimeClicked"})
        click(button, [] { house().cs_treaHouse_explore_one(); });
    click("onSearchTenTimesClicked", [] { house().cs_treaHouse_explore_ten(); });
    click("onRefreshCliecked", [] { house().cs_treaHouse_refresh(); });
    click("onGetRewardClicked", [] { house().cs_treaHouse_get_rank_Reward(); });
    click("onRankBarClicked", [this] { showRanks(); });
    click("onPassAnimationClick", [this] { skip(); });
    onYes({13007, 13010}, [this](SerBuffer&) { searchNext(); });
    onYes(13014, [](SerBuffer&) { showRewards(house().chests[house().askedChest].prize); });
    onYes(13019, [](SerBuffer&) { showRewards(house().rankPrize); });
    follow<ZR_KingTreasuresEventManager>();
    open("ccbfiles/obj_event_storehouse.ccbi");

    while (!house().searches.empty()) house().takeSearch(); // of a page that has gone
    for (int i = 0; i < places; ++i) m_boxes[i]->setContent(m_cards[i] = make<CPropBox>(i));
    m_light = make<Light>();
    light(0);
    m_lit = -1;
}

void ZR_LayerEventKingTreasure::onResetWnd()
{
    if (!isSearching())
        for (const auto& card : house().board)
            if (card.pos > 0) m_cards[card.place()]->show(card);
    currentRank->setText(house().self.rank > 0 ? std::to_string(house().self.rank) : "200开外");
    SearchValue->setText(std::to_string(house().self.score));
    showButtons();
    showChests();
    showClock();
    arrange();
}

void ZR_LayerEventKingTreasure::showButtons()
{
    const bool isOver = house().getRewardStage(), isFree = house().freeTimes > 0;
    HonoreeNode->setVisible(isOver && !isSearching());
    pass_node->setVisible(isSearching());
    FreeNode->setVisible(!isOver && !isSearching() && isFree);
    ExpendNode->setVisible(!isOver && !isSearching() && !isFree);
    rank_bar->setEnabled(!isSearching());
    reward_get->setEnabled(!house().isPrizeTaken);
    free_times->setText(fill("%d次", house().freeTimes));
    refresh_needCoin->setText(std::to_string(house().refreshNeedCoin));
    oneTime_needGold->setText(std::to_string(house().oneTimeNeedGold));
    tenTimes_needGold->setText(std::to_string(house().oneTimeNeedGold * 10));
}

void ZR_LayerEventKingTreasure::showChests()
{
    const size_t reached = house().boxProgress;
    prograss_bar->setPercent(house().progress());
    for (size_t i = 0; i < opennode.size(); ++i) {
        opennode[i]->setVisible(i <= reached);
        closenode[i]->setVisible(i > reached);
    }
    for (size_t i = 0; i < openbox.size(); ++i) {
        const auto& chest = house().chests[i];
        openbox[i]->setVisible(i < reached);
        closebox[i]->setVisible(i >= reached);
        openedbox[i]->setVisible(chest.isOpened);
        boxvalue[i]->setText(chest.score > 0 ? std::to_string(chest.score) : "");
    }
}

void ZR_LayerEventKingTreasure::showClock()
{
    if (!house().getRewardStage())
        countDown(
            stopTime, house().stopTime, [this] { dirty(); }, "探宝时间:%02d天%02d时%02d分%02d秒");
    else
        countDown(stopTime, house().endTime, {}, "领奖时间:%02d天%02d时%02d分%02d秒");
}

void ZR_LayerEventKingTreasure::openChest(size_t chest)
{
    if (house().chests[chest].isOpened) return ZR_Message::toast("已领取");
    scene()->add(make<ZR_LayerKingBoxInfo>(chest), 3);
}

void ZR_LayerEventKingTreasure::showRanks()
{
    once(13017, [this](SerBuffer& reply) {
        if (reply.u8() != 1) return;
        scene()->add(make<EventRanks>("ccbfiles/gui_main_Kingstorehouse.ccbi", house().leaders, house().self),
                     3);
    });
    house().cs_treaHouse_get_rankInfo();
}

// ---- A search as it is seen

void ZR_LayerEventKingTreasure::searchNext()
{
    if (isSearching()) return; // it waits for its turn
    m_found = house().takeSearch();
    m_next = 0;
    if (isSearching()) runTo(m_found.front());
    dirty();
}

// Two or three times round, and on to the place.
void ZR_LayerEventKingTreasure::runTo(const p_treaHouse_card& card)
{
    static std::minstd_rand chance(std::random_device{}());
    const int rounds = 2 + int(chance() % 2);
    runOn(0, int(card.place()) - m_lit + places * rounds);
}

void ZR_LayerEventKingTreasure::runOn(int step, int steps)
{
    if (step == steps) return stopAt(m_found[m_next]);
    light((m_lit + 1) % places);
    run(wait(secondsAt(step, steps, m_next > 0)) + call([this, step, steps] { runOn(step + 1, steps); }));
}

void ZR_LayerEventKingTreasure::stopAt(const p_treaHouse_card& card)
{
    if (++m_next == m_found.size()) return endSearch();
    m_cards[card.place()]->blink(true);
    runTo(m_found[m_next]);
}

void ZR_LayerEventKingTreasure::endSearch()
{
    for (const auto& card : m_found) flyAway(card);
    tellFound(m_found);
    run(wait(restSeconds) + call([this] {
            for (const auto& card : m_cards) card->blink(false);
            m_found.clear();
            searchNext();
        }));
}

void ZR_LayerEventKingTreasure::skip()
{
    if (!isSearching()) return;
    stopActions();
    auto found = std::exchange(m_found, {});
    if (m_next == found.size()) found.clear(); // it has been told already
    while (!house().searches.empty()) std::ranges::move(house().takeSearch(), std::back_inserter(found));
    for (const auto& card : m_cards) card->blink(false);
    if (!found.empty()) light(int(found.back().place()));
    tellFound(found);
    dirty();
}

void ZR_LayerEventKingTreasure::light(int place)
{
    m_light->removeFromParent();
    m_boxes[size_t(place)]->add(m_light);
    m_lit = place;
}

void ZR_LayerEventKingTreasure::flyAway(const p_treaHouse_card& card)
{
    if (card.state == p_treaHouse_card::Double) {
        m_pParticle->restart();
        ZR_Message::toast("下次您将获得双倍奖励");
    }
    const auto prize = card.state == p_treaHouse_card::Prize ? CPropBox::iconOf(card) : nullptr;
    if (!prize) return;
    prize->setPosition(ownPoint(m_boxes[card.place()]->worldPoint({0, 0})));
    add(prize, 1);
    prize->run(moveTo(1.5f, {40, 40}) + removeSelf());
}

// Each kind of thing in one line.
void ZR_LayerEventKingTreasure::tellFound(const std::vector<p_treaHouse_card>& found)
{
    std::vector<RewardTempleteValue> prizes;
    std::vector<ZR_MessageList::Line> lines;
    constexpr const char* title = "恭喜主公获得:";
    for (const auto& card : found) {
        m_cards[card.place()]->show(house().board[card.place()]);
        const int times = std::exchange(m_times, card.state == p_treaHouse_card::Double ? 2 : 1);
        if (card.state != p_treaHouse_card::Prize) {
            const bool isGreat = card.state == p_treaHouse_card::GreatTreasure;
            lines.push_back({title, getText(isGreat ? 10000075 : 10000076), gradeColor(5)});
            continue;
        }
        const auto known = std::ranges::find_if(prizes, [&](auto& prize) {
            return prize.type == card.reward.type && prize.valueID == card.reward.valueID;
        });
        auto& prize = known == prizes.end() ? prizes.emplace_back(card.reward) : *known;
        prize.number = (known == prizes.end() ? 0 : prize.number) + card.reward.number * uint32_t(times);
    }
    for (const auto& prize : prizes) {
        const RewardLook look(prize);
        if (!look.name.empty()) lines.push_back({title, look.text(), look.color()});
    }
    ZR_MessageList::showMessageDetail(lines);
}
