/*
 * Lets a general devour others and plays his rise in level. The places are filled by hand through
 * a list that shares m_meal, or by the automatic choice; eat() then sends the meal. The answer
 * arrives as GeneralFed in showLevels(), which empties the meal and starts the show. While m_show
 * is set, onResetWnd() does nothing, and endShow() brings the window back to the true state.
 */
#include "generals/ZR_LayerGerUpdate.h"

#include "generals/ZR_NodeUpdateGerList.h"
#include "generals/widgets/ZR_NodeGer.h"
#include "player/data/ZR_RoleData.h"

#include "core/ZR_Audio.h"
#include "core/text/Text.h"
#include "ui/LevelBar.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

ZR_LayerGerUpdate::ZR_LayerGerUpdate(uint64_t uid, GerCarousel::Who who)
    : GerWindow(uid, who), m_meal(make<GerMeal>())
{
    BIND(m_pTextNextExp, m_pTextExp);
    std::array<Ref<Node>, 8> places;
    bind("place", places);
    bind("m_pRankParticle", parLevelUp);
    click("onUpdateClick", [this] { onUpdateClick(); });
    click("onAutoUpdateClick", [this] { onAutoUpdateClick(); });
    on(&ZR_LayerGerUpdate::showLevels);
    follow<ZR_GerManager, ZR_RoleData>();
    open("ccbfiles/gui_enhance_gerlevel.ccbi");
    // The bound nodes are there only once the layout is open, so the offering places are made
    // after it.
    m_places = offeringPlaces(places, [this](size_t place) { onPlaceClicked(place); });
    addCards();
}

void ZR_LayerGerUpdate::onResetWnd()
{
    // A redraw now would overwrite the level and the bar that are still counting up; endShow()
    // asks for one later.
    if (m_show) return;
    // Comes before showCards(), whose question already reads the meal.
    m_meal->forgetLost();
    const GerData* general = showCards([this](auto& each) { return m_meal->contains(each.gerID); });
    if (!general) return;

    showName(*general);
    m_pExpBar->setPercent(ZR_GerManager::getInstance()->levelPercent(general->gerExp, general->gerLevel));
    showNeed(*general);
    showMeal(*general);
}

void ZR_LayerGerUpdate::showNeed(const GerData& general)
{
    // The difference is unsigned. With 1200 experience and a level that ends at 1000, the maximum
    // makes it 0 instead of a huge number.
    const uint64_t levelEnd =
        std::max(ZR_GerManager::getInstance()->getExpByLevel(general.gerLevel), general.gerExp);
    m_pTextNextExp->setText(fillIn("下级需要经验：%s", formatBigNumber(levelEnd - general.gerExp)));
}

void ZR_LayerGerUpdate::showMeal(const GerData& general)
{
    for (size_t i = 0; i < m_places.size(); ++i) {
        const auto* food = ZR_GerManager::getInstance()->getGerDataByUID(m_meal->places[i]);
        m_places[i]->show(food ? make<ZR_NodeGer>(*food) : nullptr);
    }
    const int64_t exp = m_meal->exp();
    m_pTextExp->setText(fillIn("可获取经验：%s", formatBigNumber(exp)));

    // No general may surpass his lord; who has done so learns nothing.
    const int learnt = ZR_GerManager::getInstance()->calLevelByExp(general.gerExp + uint64_t(exp));
    // The lord's level caps what is learnt, but the general's own level is the floor. With a lord
    // of 30, a learnt 35 gives 30; if the general is already 33, he stays at 33. An empty meal
    // gives 0 here, and so his present level.
    const int level = exp > 0 ? std::min(learnt, ZR_RoleData::getInstance()->level) : 0;
    showStrength(general, std::max(level, general.gerLevel), general.gerQuality);
}

void ZR_LayerGerUpdate::onPlaceClicked(size_t place)
{
    // A click on an empty place opens the list, a click on a filled one clears it.
    if (!m_meal->places[place]) return pushLayer(make<ZR_NodeUpdateGerList>(m_meal, m_uid));
    m_meal->places[place] = 0;
    dirty();
}

void ZR_LayerGerUpdate::onUpdateClick()
{
    const GerData* general = this->general();
    if (!general) return ZR_Message::toast("请选择需要升级的武将。");
    const auto food = m_meal->generals();
    if (food.empty()) return ZR_Message::toast("请先选择被吞噬的武将。");
    if (general->gerLevel >= ZR_RoleData::getInstance()->level)
        return ZR_Message::toast("武将等级不能大于主公等级。");

    // From three stars on, a single such card is enough to ask first. A card without a template
    // doesn't count as costly.
    const bool isCostly = std::ranges::any_of(
        food, [](auto& each) { return each->templete() && each->templete()->gerStar > 2; });
    if (!isCostly) return eat();
    ZR_Message::box({.title = "消耗提示",
                     .text = "主公，消耗武将中包含了3星以上的武将，您是否需要继续？",
                     .yes = "继续",
                     .no = "取消",
                     .then = bound(this, [this] { eat(); })});
}

// The meal is read when the request goes out, after the question if there was one, and isn't
// emptied here.
void ZR_LayerGerUpdate::eat() { ZR_GerManager::getInstance()->cs_ger_eat(m_uid, m_meal->generals()); }

void ZR_LayerGerUpdate::onAutoUpdateClick()
{
    const GerData* general = this->general();
    if (!general) return ZR_Message::toast("请选择需要升级的武将。");
    // Asked before fill(), so that its failure can be put down to a lack of suitable generals and
    // not to a lack of room.
    if (m_meal->isFull()) return ZR_Message::toast("无法再添加武将了，最多选择8个");
    if (general->gerLevel >= ZR_RoleData::getInstance()->level)
        return ZR_Message::toast("武将等级不能大于主公等级。");
    if (!m_meal->fill(*general)) ZR_Message::toast("没有未上阵的1，2星武将了");
    dirty();
}

// His strength is new at once; the level counts up. After a no the meal stays as it is.
void ZR_LayerGerUpdate::showLevels(const GeneralFed& fed)
{
    const GerData* general = this->general();
    // News of another general, or news that comes while the window is off the stage, starts no
    // show and leaves the meal alone.
    if (fed.uid != m_uid || !general || !onStage()) return;
    // The loop needs the meal to know which places were filled, so it is cleared only afterwards;
    // showMeal() then draws the empty places and his new strength.
    for (size_t i = 0; i < m_places.size(); ++i)
        if (m_meal->places[i]) m_places[i]->consume();
    m_meal->clear();
    showNeed(*general);
    showMeal(*general);
    // Set back to the old level, from which reached() counts up along with the bar.
    m_pTextLevel->setText(fillIn("等级：%d", fed.oldLevel));

    const int highest = general->gerLevel;
    if (highest > fed.oldLevel) ZR_Audio::getInstance()->playSound(ZR_Audio::LevelUp);
    const auto reached = [this, highest](int level) {
        m_pTextLevel->setText(fillIn("等级：%d", level));
        parLevelUp->restart();
        if (level == highest) play("levelup");
    };
    const float percent = ZR_GerManager::getInstance()->levelPercent(general->gerExp, highest);
    // The show can end by itself or with the bar's last action. Whichever is first, endShow()
    // stops the bar, so what is left of its actions doesn't run.
    m_show = playShow([this] { endShow(); });
    m_pExpBar->run(fillLevels(*m_pExpBar, fed.oldLevel, highest, percent, reached) +
                   call([this] { endShow(); }));
}

void ZR_LayerGerUpdate::endShow()
{
    // Must be empty before the redraw, or onResetWnd() would return at once.
    m_show = nullptr;
    m_pExpBar->stopActions();
    dirty();
}
