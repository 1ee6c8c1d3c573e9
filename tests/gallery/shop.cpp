/*
 * Shows the shop pages, single shop cards and the drawing of ten. Whole pages come from onPage,
 * while cards are made by hand and set as the content of a plain Layer. The drawing is stopped at
 * different moments of its animation by stepping frames before the closure returns.
 */
#include "Gallery.h"

#include "events/shop/ZR_LayerRewardTen.h"
#include "events/shop/ZR_NodeShopBoxUnit.h"
#include "events/shop/ZR_ShopSubItem.h"

#include "engine/Director.h"

// So many seconds after ten were called.
static std::function<Ref<Node>()> drawing(std::vector<RewardTempleteValue> rewards, float seconds)
{
    return [rewards, seconds]() -> Ref<Node> {
        director::runningScene()->add(make<ZR_LayerRewardTen>(rewards));
        // Steps of 0.05 up to the given time: 0 runs no frame and shows the very start, 3.7 runs
        // about 74 and 7 about 140.
        for (float time = 0; time < seconds; time += 0.05f) director::frame(0.05f, false);
        return nullptr;
    };
}

// The villages' notice has a card too, though the turntable leaves it out.
static Ref<Node> villages()
{
    // Replaces the whole list of boxes with one. Its id must be the one given to the card below,
    // which finds its prices by that id.
    ZR_ShopManager::getInstance()->boxes = {{.id = 24001, .cost1 = 20, .cost10 = 200}};
    const auto card = make<ZR_NodeShopBoxUnit>(24001);
    card->show();
    const auto board = make<Layer>();
    board->setContent(card);
    return board;
}

// No counter of the market is broad enough for these.
static Ref<Node> goodsAsCard()
{
    const auto counter = make<Layer>();
    // The pointer is dereferenced in the next line, so goods 11 must exist in the shop data.
    const auto* horse = ZR_ShopManager::getInstance()->getShopGoodsItemByID(11);
    counter->setContent(make<ZR_ShopSubItem>(uint16_t(1), *horse, ZR_ShopSubItem::Card));
    return counter;
}

static constexpr auto item = RewardTempleteValue::Item, general = RewardTempleteValue::General;

// Has to stand above the table: objects of one source are initialised in order, and drawing copies
// this list while the table is being built.
static const std::vector<RewardTempleteValue> ten{
    {general, 18, 1}, {general, 13, 1}, {general, 8, 1},  {general, 46, 1}, {general, 52, 1},
    {general, 87, 1}, {general, 3, 1},  {general, 22, 1}, {general, 67, 1}, {general, 78, 1}};

static const Exhibits shop{
    {"ZR_LayerShopBox", onPage(page::boxes)},
    {"ZR_LayerShopBox returned", onPage(page::boxes), "lord60"},
    {"ZR_NodeShopBoxUnit", villages},
    {"ZR_CallGeneralMainView shop", onPage(page::recruiting)},
    {"ZR_ShopIngots", onPage(page::ingots)},
    {"ZR_ShopPoints", onPage(page::points)},
    {"ZR_ShopSubItem", goodsAsCard},
    {"ZR_ShopPay", onPage(page::charge)},
    {"ZR_ShopPay first", onPage(page::charge), "newcomer"},
    {"ZR_LayerVipInfo", onPage(page::charge), "lord60", {}, {"VIP特权"}},
    {"ZR_LayerRewardTen", drawing(ten, 0)},
    {"ZR_LayerRewardTen rare", drawing(ten, 3.7f)},
    {"ZR_LayerRewardTen done", drawing(ten, 7)},
    {"ZR_LayerRewardTen things", drawing({{general, 18, 1}, {item, 21100, 5000}, {item, 121, 1}}, 7)},
};
