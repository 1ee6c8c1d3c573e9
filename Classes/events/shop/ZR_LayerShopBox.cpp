/*
 * Puts a card for each drawable box on a turntable and keeps the prices on them current. setUp
 * builds the cards and the turntable from the shop's list; onResetWnd normally only refreshes the
 * cards, and calls setUp again when the list itself has changed. The box last chosen is kept in
 * the settings, so that a rebuild or a later visit starts from it.
 */
#include "events/shop/ZR_LayerShopBox.h"

#include "events/data/ZR_OldUserReturnData.h"
#include "events/shop/ZR_LayerRewardTen.h"
#include "player/data/ZR_RoleData.h"

#include "ui/Countdown.h"
#include "ui/Hail.h"

#include "engine/files/Settings.h"

#include <algorithm>

static constexpr const char* lastBox = "LastBuyGerIndex"; // the setting: he finds it in front again

ZR_LayerShopBox::ZR_LayerShopBox()
{
    BIND(scrollsize);
    click("onLeftClicked", [this] { m_turntable->goto_prev(); });
    click("onRightClicked", [this] { m_turntable->goto_next(); });
    on<Recruited>([](const Recruited& welcome) {
        // Several rewards get the great show, a single one the plain window. The list is copied
        // into the function, which may run after the message is gone.
        if (welcome.rewards.size() > 1)
            hail([rewards = welcome.rewards] { return make<ZR_LayerRewardTen>(rewards); });
        else if (!welcome.rewards.empty())
            showRewards(welcome.rewards, "招募成功");
    });
    follow<ZR_ShopManager, ZR_OldUserReturnData, ZR_RoleData>();
    open("ccbfiles/gui_main_shop_4.ccbi");
    // The turntable takes its size from scrollsize, which is there only once the layout is open.
    setUp();
    play("open");
    ZR_ShopManager::getInstance()->cs_box_shop_info();
}

// The villages' notice lies in the bag alone, and what the server may add later has no card yet.
static std::vector<uint16_t> boxesWithCards()
{
    constexpr int notice = 24001, lastCard = 24004;
    std::vector<uint16_t> boxes;
    for (const auto& box : ZR_ShopManager::getInstance()->boxesOnShow())
        if (box.id > notice && box.id <= lastCard) boxes.push_back(box.id);
    return boxes;
}

void ZR_LayerShopBox::setUp()
{
    const auto boxes = boxesWithCards();
    const auto last = std::ranges::find(boxes, settings::getInt(lastBox));
    m_cards.clear();
    for (const uint16_t box : boxes) m_cards.push_back(make<ZR_NodeShopBoxUnit>(box));
    // With boxes 24002 to 24004 and 24003 remembered, the turntable starts at index 1; a box no
    // longer on show means index 0.
    m_turntable = make<ZR_LayerCireCleChange>(scrollsize->size(),
                                              std::vector<Ref<Node>>(m_cards.begin(), m_cards.end()),
                                              last == boxes.end() ? 0 : int(last - boxes.begin()));
    m_turntable->onChosen = [](Node& card) {
        settings::set(lastBox, int(dynamic_cast<ZR_NodeShopBoxUnit&>(card).box()));
    };
    scrollsize->setContent(m_turntable);
}

void ZR_LayerShopBox::onResetWnd()
{
    // Ids and their order are compared, so a mere change of price doesn't rebuild the turntable
    // under the lord's finger.
    if (!std::ranges::equal(boxesWithCards(), m_cards, {}, {}, [](auto& card) { return card->box(); }))
        setUp();
    for (const auto& card : m_cards) card->show();
    // The wait is set anew at each redraw, because the next discount to end may be another by
    // then.
    whenOver(this, ZR_ShopManager::getInstance()->nextDiscountEnd(), [this] {
        ZR_ShopManager::getInstance()->cs_box_shop_info();
        dirty(); // until its answer comes, nobody knows the price
    });
}
