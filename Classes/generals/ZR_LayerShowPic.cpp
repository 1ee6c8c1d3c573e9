#include "generals/ZR_LayerShowPic.h"

#include "generals/data/ZR_DataShowPic.h"
#include "generals/data/ZR_GerManager.h"
#include "items/widgets/Reward.h"

#include "engine/List.h"

namespace {

constexpr int tabsOfPage = 4, generalTabs = 4, firstTreasureTab = 8;

class Cell : public View
{
public:
    explicit Cell(const RewardTempleteValue& thing)
    {
        Ref<Sprite> ItemIcon, IconFrame;
        Ref<Label> name;
        Ref<Node> invalid;
        bind("ItemIcon", ItemIcon);
        bind("IconFrame", IconFrame);
        bind("name", name);
        bind("invalid", invalid);
        click("onDetailClicked", [thing] { showRewardKind(thing); });
        open("ccbfiles/obj_handbook_icon.ccbi");

        const RewardLook look(thing);
        ItemIcon->setPicture(look.icon);
        IconFrame->setPicture(ZR_GerManager::getInstance()->getChangeVale(look.star).cardFrame1);
        name->setText(look.name);
        name->setColor(look.color());
        const bool isGeneral = thing.type == RewardTempleteValue::General;
        invalid->setVisible(!ZR_DataShowPic::getInstance()->isGathered(
            isGeneral ? ZR_DataShowPic::Generals : ZR_DataShowPic::Items, thing.valueID));
    }
};

std::vector<RewardTempleteValue> thingsOf(int tab)
{
    const auto* book = ZR_DataShowPic::getInstance();
    const std::vector<uint16_t>* lists[] = {&book->gerWei,        &book->gerShu,        &book->gerWu,
                                            &book->gerQun,        &book->equipWeapon,   &book->equipDefence,
                                            &book->equipHorse,    &book->equipHead,     &book->equipTreasure,
                                            &book->equipTreasure, &book->equipTreasure, &book->equipTreasure};
    std::vector<RewardTempleteValue> things;
    for (uint16_t id : *lists[tab])
        things.push_back({tab < generalTabs ? RewardTempleteValue::General : RewardTempleteValue::Item, id});
    std::erase_if(things, [tab](const auto& thing) {
        const RewardLook look(thing);
        const int stars = tab - firstTreasureTab + 2; // of this tab's treasures
        return look.name.empty() || (tab >= firstTreasureTab && look.star != stars);
    });
    return things;
}

}

ZR_LayerShowPic::ZR_LayerShowPic()
{
    static constexpr const char* pages[] = {"btGer", "btEquip", "btTreasure"};
    static constexpr const char* tabs[] = {"btGerWei",      "btGerShu",       "btGerWu",      "btGerQun",
                                           "btEquipWeapon", "btEquipDefence", "btEquipHorse", "btEquipHead",
                                           "btTreasure2",   "btTreasure3",    "btTreasure4",  "btTreasure5"};
    std::vector<Ref<Button>> pageButtons(std::size(pages)), tabButtons(std::size(tabs));
    for (size_t i = 0; i < std::size(pages); ++i) bind(pages[i], pageButtons[i]);
    for (size_t i = 0; i < std::size(tabs); ++i) bind(tabs[i], tabButtons[i]);
    bind("pageGer", m_tabRows[0]);
    bind("pageEquip", m_tabRows[1]);
    bind("pageTreasure", m_tabRows[2]);
    bind("m_pContainer", m_pContainer);
    click("onCloseClicked", [this] { popLayer(true); });
    open("ccbfiles/gui_main_handbook.ccbi");
    m_pages.set(pageButtons, [this](int page) {
        if (page != m_tab / tabsOfPage) choose(page * tabsOfPage);
    });
    m_tabs.set(tabButtons, [this](int tab) {
        if (tab != m_tab) choose(tab);
    });
}

void ZR_LayerShowPic::choose(int tab)
{
    m_tab = tab;
    m_pContainer->scrollToStart();
    dirty();
}

void ZR_LayerShowPic::onResetWnd()
{
    const int page = m_tab / tabsOfPage;
    m_pages.show(page);
    m_tabs.show(m_tab);
    for (int i = 0; i < 3; ++i) m_tabRows[static_cast<size_t>(i)]->setVisible(i == page);
    arrange();
    m_pContainer->show(thingsOf(m_tab), [](auto& thing, int) { return make<Cell>(thing); });
}
