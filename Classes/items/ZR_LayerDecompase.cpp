/*
 * Collects generals and items in six places and sells them for rewards. The offerings are one
 * object shared with ZR_LayerGerSell, so what is ticked there turns up here at the next refresh. A
 * click on the button goes through OnClickedDecompose to send_decompase, which sends up to two
 * requests. Each ThingsSold that comes back reaches burn, which adds its rewards to m_gains, and
 * show_get_things tells them a moment later.
 */
#include "items/ZR_LayerDecompase.h"

#include "generals/widgets/ZR_NodeGer.h"
#include "items/widgets/Reward.h"
#include "items/widgets/ZR_NodeItem.h"
#include "player/data/ZR_RoleData.h"

#include "core/ZR_Audio.h"
#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"
#include "ui/message/ZR_MessageList.h"

#include <algorithm>

ZR_LayerDecompase::ZR_LayerDecompase(ZR_LayerGerSell::Page page)
    : m_page(page), m_offerings(make<Offerings>())
{
    std::array<Ref<Node>, 6> places;
    bind("place", places);
    BIND(parLevelUp, m_pTTFZG, m_pTTFSW);
    click("OnPutGers", [this] { put(m_offerings->fillWithGenerals(), "没有可分解的武将。"); });
    click("OnPutItems", [this] { put(m_offerings->fillWithItems(), "没有可分解的装备。"); });
    click("OnClickedDecompose", [this] { OnClickedDecompose(); });
    click("onCloseClick", [this] { popLayer(); });
    on(&ZR_LayerDecompase::burn);
    open("ccbfiles/gui_enhance_decompose.ccbi");
    m_places = offeringPlaces(places, [this](size_t place) { onPlaceClicked(place); });
    follow<ZR_RoleData, ZR_GerManager, ItemManager>();
}

// An offer holds only a uid, so the thing is looked up again each time. Null means that neither a
// general nor an item is found, either because the place is empty or because its thing has gone.
// burn tells the two apart by checking the place first.
static Ref<Node> pictureOf(const ZR_SaleData& offered)
{
    if (const auto* general = ZR_GerManager::getInstance()->getGerDataByUID(offered.general))
        return make<ZR_NodeGer>(*general);
    if (const auto* item = ItemManager::getInstance()->getItemDataByUID(offered.item))
        return make<ZR_NodeItem>(*item);
    return nullptr;
}

void ZR_LayerDecompase::onResetWnd()
{
    // Comes before the drawing, so that the places show the offerings as they stand after it.
    m_offerings->forgetLost();
    for (size_t i = 0; i < m_places.size(); ++i) m_places[i]->show(pictureOf(m_offerings->places[i]));
    const auto* role = ZR_RoleData::getInstance();
    m_pTTFZG->setText(formatBigNumber(role->getCurrency(kmCurrency_WarMerit)));
    m_pTTFSW->setText(formatBigNumber(role->reputation));
}

// A filled place is emptied by the click, and an empty one opens the list to choose from.
void ZR_LayerDecompase::onPlaceClicked(size_t place)
{
    if (!m_offerings->places[place]) return pushLayer(make<ZR_LayerGerSell>(m_offerings, m_page));
    m_offerings->places[place] = {};
    dirty();
}

// Nothing new has two causes: the furnace is full, or there is nothing of this sort to put in. The
// full furnace is named first, and the caller's text serves for the other.
void ZR_LayerDecompase::put(bool isAnyNew, std::string_view none)
{
    if (!isAnyNew) ZR_Message::toast(m_offerings->isFull() ? "炉中已满，请先分解。" : none);
    dirty();
}

// What he may regret is asked about first.
void ZR_LayerDecompase::OnClickedDecompose()
{
    if (m_offerings->things().empty()) return ZR_Message::toast("未选择装备和道具分解。");
    // A grade of 3 burns without a question, and 4 is the first that asks. Items are measured by
    // the star of their template, and those without one are passed over here.
    const bool rareGeneral =
        std::ranges::any_of(m_offerings->generals(), [](auto& each) { return GerLook(*each).grade() > 3; });
    const bool rareItem = std::ranges::any_of(
        m_offerings->items(), [](auto& each) { return each->templete() && each->templete()->star > 3; });
    if (!rareGeneral && !rareItem) return send_decompase();
    // With a general of grade 4 and items of 3 stars at most, rareItem is false and the text names
    // the generals. With both rare it names both, and with only a rare item the last word is
    // chosen.
    const char* what = !rareItem ? "武将" : rareGeneral ? "武将和道具" : "道具";
    ZR_Message::box({.title = "提示",
                     .text = fillIn("分解的%s里含有3星以上品质，是否继续分解？", what),
                     .yes = std::string(getText(10000014)),
                     .no = "取消",
                     .then = bound(this, [this] { send_decompase(); })});
}

void ZR_LayerDecompase::send_decompase()
{
    // Both lists are taken before either request goes out, so the second doesn't depend on what
    // the first call does to the offerings. An empty list sends nothing.
    const auto items = m_offerings->items();
    const auto generals = m_offerings->generals();
    if (!items.empty()) ItemManager::getInstance()->cs_item_sell(items);
    if (!generals.empty()) ZR_GerManager::getInstance()->cs_ger_sell(generals);
}

// Generals and equipment are taken apart one after the other, and what they bring is told together.
void ZR_LayerDecompase::burn(const ThingsSold& sold)
{
    // A place that still holds an offer whose thing can't be found is one that has burnt. If
    // generals are gone but the items offered with them are still there, only the places of the
    // generals are consumed now.
    for (size_t i = 0; i < m_places.size(); ++i)
        if (m_offerings->places[i] && !pictureOf(m_offerings->places[i])) m_places[i]->consume();
    parLevelUp->restart();
    ZR_Audio::getInstance()->playSound(ZR_Audio::Reward);
    play("par1");
    for (const auto& gain : sold.rewards) addReward(*m_gains, gain);
    // The wait lets a second answer that comes within 0.2 seconds add its rewards to the same list
    // before it is read.
    after(
        0.2f, [this] { show_get_things(); }, "gains");
}

void ZR_LayerDecompase::show_get_things()
{
    std::vector<ZR_MessageList::Line> lines;
    // The exchange leaves m_gains empty, so no reward is told twice. A reward without a name gets
    // no line.
    for (const auto& gain : std::exchange(*m_gains, {}))
        if (const RewardLook look(gain); !look.name.empty())
            lines.push_back({"恭喜主公您获得了：", look.text(), gradeColor(4)});
    ZR_MessageList::showMessageDetail(lines, 0.1f);
}
