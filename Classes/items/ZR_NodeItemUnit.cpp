/*
 * Fills one list row for an item and ties its buttons to what can be done there. The constructor
 * names the nodes, sets the click handlers, opens the layout, and then lets show() and
 * showButtons() fill it. Of the item the row keeps only the uid, so a click looks it up again or
 * hands the uid to the next window. Wear, Choose and Mark go through choose() to the callback
 * instead.
 */
#include "items/ZR_NodeItemUnit.h"

#include "events/shop/data/ZR_ShopManager.h"
#include "generals/data/GerLook.h"
#include "items/ZR_LayerItemEnhance.h"
#include "items/ZR_LayerItemForge.h"
#include "items/ZR_LayerItemUpdate.h"
#include "items/ZR_LayerItemUseMore.h"
#include "items/ZR_LayerTreasureEnhance.h"
#include "items/data/ItemAttribute.h"
#include "items/widgets/ZR_LayerItemDetail.h"
#include "items/widgets/ZR_NodeItem.h"
#include "player/data/Pages.h"
#include "player/data/Purchases.h"

#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "ui/Stars.h"

ZR_NodeItemUnit::ZR_NodeItemUnit(const ItemData& item, Use use, std::function<void(ZR_NodeItemUnit&)> pressed)
    : m_uid(item.itemUID), m_pressed(std::move(pressed))
{
    BIND(PositionSign, sheen, name);
    bind("star", m_stars);
    BIND(beEquip, Exp, Description);
    for (size_t i = 0; i < m_icons.size(); ++i) {
        const std::string place = "EffetType" + std::to_string(i + 1);
        bind(place, m_icons[i]);
        bind(place + "Des", m_values[i]);
    }
    // `use` is the index, so the names stand in the order of the enum: both treasure uses take
    // "normal2", Mark takes "sale". A new use needs its entry at the same place.
    static constexpr std::array buttons{"normal1", "normal2", "normal2", "open", "change", "choose", "sale"};
    bind(buttons[use], m_button);
    BIND(m_pEnhanceNode, m_pForgeNode, rob, isChecked);

    click("onDetailClicked", [this] {
        if (const ItemData* item = ItemManager::getInstance()->getItemDataByUID(m_uid)) showItem(*item);
    });
    leadTo<ZR_LayerItemUpdate>("onLevelUpClicked");
    leadTo<ZR_LayerItemEnhance>("onEnhanceClicked");
    leadTo<ZR_LayerItemForge>("onForgeClicked");
    leadTo<ZR_LayerTreasureEnhance>("onEnhance2Clicked");
    click("onRob", [] { goTo(page::robbery); });
    click("onOpenClicked", [this] { unpack(); });
    for (const char* button : {"onChangeClicked", "onChooseClicked", "onSaleClicked"})
        click(button, [this] { choose(); });

    open("ccbfiles/obj_item_unit.ccbi");
    show(item);
    showButtons(item, use);
}

void ZR_NodeItemUnit::choose()
{
    if (m_pressed) m_pressed(*this);
}

template <class Window>
void ZR_NodeItemUnit::leadTo(std::string_view button)
{
    // The window is sought at the click, as the row has no parent yet while it is being built.
    // Outside a ZR_LayerWindow the button does nothing.
    click(button, [this] {
        if (auto* list = above<ZR_LayerWindow>(this)) list->pushLayer(make<Window>(m_uid));
    });
}

void ZR_NodeItemUnit::show(const ItemData& item)
{
    PositionSign->setContent(make<ZR_NodeItem>(item));
    name->setText(item.realName(), gradeColor(item.grade()));
    sheen->setColor(gradeColor(item.grade()));
    const ItemTemplete* kind = item.templete();
    showStars(m_stars, item.grade(), item.redStars());

    const GerData* wearer = ZR_GerManager::getInstance()->getGerDataByUID(item.itemGerID);
    beEquip->setVisible(wearer != nullptr);
    if (wearer) beEquip->setText(fillIn("%s装备", GerLook(*wearer).name()));

    const auto attributes = attributesOf(item);
    // There are four places, whatever the number of attributes: with two, places 0 and 1 are
    // filled and 2 and 3 hidden; a fifth isn't shown.
    for (size_t i = 0; i < m_icons.size(); ++i) {
        const bool isKnown = i < attributes.size();
        m_icons[i]->setVisible(isKnown);
        m_values[i]->setVisible(isKnown);
        if (!isKnown) continue;
        m_icons[i]->setPicture(attributes[i].icon());
        m_values[i]->setText(attributes[i].attrConvertToDesValue());
    }

    Exp->setVisible(kind && kind->kind() == ItemKind::Treasure);
    Exp->setText("经验：" + item.progress().text());
    Description->setVisible(kind && kind->kind() == ItemKind::Other);
    if (kind) Description->setText(kind->desc);
}

void ZR_NodeItemUnit::showButtons(const ItemData& item, Use use)
{
    const ItemTemplete* kind = item.templete();
    const bool canBeOpened = kind && (kind->isBox() || kind->isPill());
    m_button->setVisible(use != Other || canBeOpened);
    auto* open = use == Other ? dynamic_cast<Button*>(m_button.get()) : nullptr;
    if (open && canBeOpened && kind->isPill()) open->setTitle("使用");

    // From rank 9 on, an item whose kind has a newItemID offers forging in place of enhancing.
    const bool canBeForged = kind && kind->newItemID && item.itemRank > 8;
    m_pForgeNode->setVisible(canBeForged);
    m_pEnhanceNode->setVisible(!canBeForged);
    rob->setVisible(use == Treasure);
    // The visibility of the mark is itself the state that isMarked() reads, so it is set here
    // whatever the layout says.
    setMarked(false);
}

// Of many boxes he is asked how many it shall be.
void ZR_NodeItemUnit::unpack()
{
    constexpr int few = 4;
    const ItemData* item = ItemManager::getInstance()->getItemDataByUID(m_uid);
    if (!item || !item->templete() || item->itemNumber == 0) return;
    if (item->templete()->isPill()) return goUsePill(item->itemID);
    // What isn't a pill is taken for a box, since for Other showButtons() shows the button for
    // these two alone. Four boxes go out straight away, five open the window.
    if (item->itemNumber <= few) return ZR_ShopManager::getInstance()->cs_box_item(item->itemID);
    if (auto* list = above<ZR_LayerWindow>(this)) list->openOver(make<ZR_LayerItemUseMore>(item->itemID));
}
