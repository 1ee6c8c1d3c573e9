/*
 * Shows the general widgets: help, pager, turntable, message lines, rich text and a goods icon.
 * Pager and turntable are filled with the same four general cards. Widgets that don't place
 * themselves go through inTheMiddle, while the message lines come from a static call and leave no
 * node to return.
 */
#include "Gallery.h"

#include "engine/Director.h"
#include "generals/widgets/ZR_NodeGerCard.h"
#include "items/widgets/ZR_GoodsIcon.h"
#include "ui/RichBox.h"
#include "ui/ZR_LayerCireCleChange.h"
#include "ui/ZR_LayerCommonHelp.h"
#include "ui/ZR_LayerCycleScrollView.h"
#include "ui/message/ZR_MessageList.h"

namespace {

constexpr uint16_t guanYu = 4, zhangFei = 8, lvBu = 87, sunQuan = 3;
// The order gives the card indices 0 to 3 used below.
constexpr std::array kinds{guanYu, zhangFei, lvBu, sunQuan};

// Splits the space left over on the design stage into halves: a node 300 wide on a stage of 640
// gets x = 170. The node must already have its final size.
Ref<Node> inTheMiddle(const Ref<Node>& node)
{
    const Size stage = director::designSize(), size = node->size();
    node->setPosition((stage.width - size.width) / 2, (stage.height - size.height) / 2);
    return node;
}

Ref<Node> card(int index) { return make<ZR_NodeGerCard>(GerLook(kinds[size_t(index)], 2)); }

Ref<Node> help()
{
    return make<ZR_LayerCommonHelp>("xml/divine_help_content.xml", "ccbfiles/gui_divine_help.ccbi");
}

Ref<Node> pager()
{
    const auto pager = make<ZR_LayerCycleScrollView>(card(0)->size());
    // The pager gets the function and not finished cards, so it can ask for a card by index; the
    // count keeps it within kinds.
    pager->show(kinds.size(), card, 1);
    return inTheMiddle(pager);
}

Ref<Node> turntable()
{
    std::vector<Ref<Node>> cards;
    // Unlike the pager, the turntable wants its cards ready made.
    for (int i = 0; i < int(kinds.size()); ++i) cards.push_back(card(i));
    return inTheMiddle(make<ZR_LayerCireCleChange>(Size{300, 220}, cards));
}

Ref<Node> lines()
{
    ZR_MessageList::showMessageDetail({{"恭喜主公您获得了:", "银两*5000", {242, 182, 60}},
                                       {"恭喜主公您获得了:", "赤兔马*1", {197, 138, 232}},
                                       {"恭喜主公您获得了:", "体力丹*3", {125, 180, 238}}});
    return nullptr;
}

Ref<Node> moreLinesThanRoom()
{
    const ZR_MessageList::Line line{"恭喜主公您获得了:", "银两*5000", {242, 182, 60}};
    // Fourteen equal lines, more than fit at once, with a short time of 0.05 passed along so that
    // they follow each other quickly.
    ZR_MessageList::showMessageDetail(std::vector(14, line), 0.05f);
    return nullptr;
}

const Exhibits ui{
    {"ZR_LayerCommonHelp", help},
    {"ZR_LayerCycleScrollView", pager},
    {"ZR_LayerCireCleChange", turntable},
    {"ZR_MessageList", lines},
    {"ZR_MessageList many", moreLinesThanRoom},
    {"RichBox document",
     [] {
         // The literals join into one string. The second `prop` tag is split over two of them, so
         // the blank at the end of the middle one is part of the tag.
         return inTheMiddle(RichBox::initWithString("$LockWidth$=240^$IsLockHeight$=false^$RowSpace$=6^"
                                                    "$Text$=<prop FFF2B63C-20-brush-1-1>桃園三結義/n<prop "
                                                    "FFFDECCB-14>不求同年同月同日生，只愿同年同月同日死。"));
     }},
    {"ZR_GoodsIcon", [] { return inTheMiddle(make<ZR_GoodsIcon>(uint16_t(801))); }},
};

}
