#include "generals/ZR_LayerShowPic.h"

#include "generals/data/ZR_DataShowPic.h"
#include "generals/data/ZR_GerManager.h"
#include "generals/widgets/ZR_LayerGeneralinfo.h"
#include "items/data/ItemManager.h"
#include "items/widgets/ZR_LayerItemDetail.h"

#include "core/Grade.h"

#include "engine/List.h"

#include <algorithm>

namespace {

constexpr int tabsOfPage = 4, generalTabs = 4, firstTreasureTab = 8;

struct Entry {
    ZR_DataShowPic::Kind kind;
    uint16_t id;
    std::string name, icon;
    int star;
};

class Cell : public View
{
public:
    explicit Cell(const Entry& entry)
    {
        Ref<Sprite> ItemIcon, IconFrame;
        Ref<Label> name;
        Ref<Node> invalid;
        bind("ItemIcon", ItemIcon);
        bind("IconFrame", IconFrame);
        bind("name", name);
        bind("invalid", invalid);
        click("onDetailClicked", [kind = entry.kind, id = entry.id] {
            if (kind == ZR_DataShowPic::Generals)
                showGeneralKind(id);
            else
                showItemKind(id);
        });
        open("ccbfiles/obj_handbook_icon.ccbi");
        if (failed()) return;
        ItemIcon->setPicture(entry.icon);
        if (const auto* frames = ZR_GerManager::getInstance()->getChangeVale(entry.star))
            IconFrame->setPicture(frames->cardFrame1);
        name->setText(entry.name);
        name->setColor(gradeColor(entry.star));
        invalid->setVisible(!ZR_DataShowPic::getInstance()->isGathered(entry.kind, entry.id));
    }
};

std::vector<Entry> entriesOf(int tab)
{
    const auto* book = ZR_DataShowPic::getInstance();
    const std::vector<uint16_t>* lists[] = {&book->gerWei,     &book->gerShu,      &book->gerWu,
                                            &book->gerQun,     &book->equipWeapon, &book->equipDefence,
                                            &book->equipHorse, &book->equipHead};
    std::vector<Entry> entries;
    for (uint16_t id : tab < firstTreasureTab ? *lists[tab] : book->equipTreasure) {
        if (tab < generalTabs) {
            if (const auto* general = ZR_GerManager::getInstance()->getGerTempleteByID(id))
                entries.push_back(
                    {ZR_DataShowPic::Generals, id, general->gerName, general->gerFace, general->gerStar});
        } else if (const auto* item = ItemManager::getInstance()->getItemTempleteByID(id)) {
            if (tab < firstTreasureTab || item->star == tab - firstTreasureTab + 2)
                entries.push_back({ZR_DataShowPic::Items, id, item->name, item->icon, item->star});
        }
    }
    return entries;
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
    m_pContainer->show(entriesOf(m_tab), [](auto& entry, int) { return make<Cell>(entry); });
}
