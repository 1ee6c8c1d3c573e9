/*
 * Shows the handbook as pages of tabs over the chapters of ZR_DataShowPic. The tabs are numbered
 * through all pages: choosing a page chooses its first tab, and choosing a tab refills the list
 * and scrolls it to the start.
 */
#include "generals/ZR_LayerShowPic.h"

#include "generals/data/ZR_DataShowPic.h"
#include "generals/data/ZR_GerManager.h"
#include "items/widgets/Reward.h"

#include "engine/nodes/List.h"

#include <algorithm>

namespace {

// Three pages of four tabs begin at tabs 0, 4 and 8, so the whole last page is treasures.
constexpr int tabsOfPage = 4, firstTreasureTab = 8;

// Treasures lie in one chapter, and have a tab for each number of stars from two on.
std::vector<RewardTempleteValue> thingsOf(int tab)
{
    // This is a copy, so the erasing below leaves the chapter whole. Tabs from 8 on share chapter
    // 8: tab 10 reads it and keeps what has 10 - 8 + 2 = 4 stars. Things without a name are
    // dropped on every tab.
    auto things = ZR_DataShowPic::getInstance()->chapters[size_t(std::min(tab, firstTreasureTab))];
    std::erase_if(things, [tab](const auto& thing) {
        const RewardLook look(thing);
        return look.name.empty() || (tab >= firstTreasureTab && look.star != tab - firstTreasureTab + 2);
    });
    return things;
}

class ZR_NodeHandBook : public View
{
public:
    explicit ZR_NodeHandBook(const RewardTempleteValue& thing)
    {
        // Local references will do, as they are used only here, once open() has filled them.
        Ref<Sprite> ItemIcon, IconFrame;
        Ref<Label> name;
        Ref<Node> invalid;
        BIND(ItemIcon, IconFrame, name, invalid);
        click("onDetailClicked", [thing] { showRewardKind(thing); });
        open("ccbfiles/obj_handbook_icon.ccbi");

        const RewardLook look(thing);
        ItemIcon->setPicture(look.icon);
        IconFrame->setPicture(ZR_GerManager::getInstance()->getChangeVale(look.star).cardFrame1);
        name->setText(look.name, look.color());
        invalid->setVisible(!ZR_DataShowPic::getInstance()->isGathered(thing));
    }
};

}

ZR_LayerShowPic::ZR_LayerShowPic()
{
    std::array<Ref<Button>, 3> pages;
    std::array<Ref<Button>, 12> tabs;
    bind("page", pages);
    bind("tab", tabs);
    bind("tabsOfPage", m_tabsOfPage);
    BIND(m_pContainer);
    click("onCloseClicked", [this] { popLayer(); });
    open("ccbfiles/gui_main_handbook.ccbi");
    follow<ZR_DataShowPic>();
    m_tabs.set({tabs.begin(), tabs.end()}, [this](int) {
        onResetWnd();
        m_pContainer->scrollToStart();
    });
    m_pages.set({pages.begin(), pages.end()}, [this](int page) { m_tabs.choose(page * tabsOfPage); });
    // The page is set before the tab because a redraw reads both, the page for the row of tabs and
    // the tab for the list.
    m_pages.show(0);
    m_tabs.show(0);
}

void ZR_LayerShowPic::onResetWnd()
{
    for (size_t i = 0; i < m_tabsOfPage.size(); ++i) m_tabsOfPage[i]->setVisible(int(i) == m_pages.chosen());
    m_pContainer->show(thingsOf(m_tabs.chosen()),
                       [](auto& thing, int) { return make<ZR_NodeHandBook>(thing); });
}
