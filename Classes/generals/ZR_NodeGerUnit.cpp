/*
 * Draws one general as a row and offers the buttons that fit its use. Of four groups of buttons at
 * most one is visible. In Browse the buttons open windows from the list the row lies in; in the
 * other uses a press goes through choose() to m_pressed.
 */
#include "generals/ZR_NodeGerUnit.h"

#include "generals/ZR_LayerGerEnhance.h"
#include "generals/ZR_LayerGerUpdate.h"
#include "generals/data/GerLook.h"
#include "generals/widgets/ZR_LayerGeneralinfo.h"
#include "generals/widgets/ZR_NodeGer.h"
#include "team/data/ZR_TeamData.h"

#include "core/text/Text.h"
#include "ui/Stars.h"

ZR_NodeGerUnit::ZR_NodeGerUnit(const GerData& general, Use use, std::function<void(ZR_NodeGerUnit&)> pressed)
    : m_uid(general.gerID), m_use(use), m_pressed(std::move(pressed))
{
    BIND(m_pHead, node_icon, level_name, text_level, text_attack, text_hp);
    bind("star", m_stars);
    BIND(sprite_country, sprite_inbattle, onSoldSelect2);
    // Use is the index into m_uses, so a new use needs its own group here and a larger array.
    bind("m_pNodeNomal", m_uses[Browse]);
    bind("m_pNodeChange", m_uses[Change]);
    bind("m_pNodeChooseNone", m_uses[Choose]);
    bind("m_pNodeChoose", m_uses[Mark]);

    click("onGerClick", [this] { showGeneral(m_uid); });
    click("onUpdateClick", [this] { lead(make<ZR_LayerGerUpdate>(m_uid, GerCarousel::Everybody)); });
    click("onEnhanceClick", [this] { lead(make<ZR_LayerGerEnhance>(m_uid, GerCarousel::Everybody)); });
    // One handler serves all three buttons, since their groups are never visible together.
    for (const char* button : {"onChangeClick", "onChooseNoneClick", "onChooseClick"})
        click(button, [this] { choose(); });

    open("ccbfiles/obj_general_unit.ccbi");
    show(general);
}

void ZR_NodeGerUnit::choose()
{
    // choose() can also be called from outside without a button. The hidden group then stops it,
    // as for a general in the team under Change.
    if (m_pressed && m_uses[m_use]->visible()) m_pressed(*this);
}

void ZR_NodeGerUnit::lead(const Ref<ZR_LayerWindow>& window)
{
    // A row that lies in no window opens nothing.
    if (auto* list = above<ZR_LayerWindow>(this)) list->pushLayer(window);
}

void ZR_NodeGerUnit::show(const GerData& general)
{
    GerLook look(general);
    level_name->setText(look.name(), look.color());
    text_level->setText(fillIn("Lv.%d", general.gerLevel));
    text_attack->setText(fillIn("攻 %d", general.gerAttack));
    text_hp->setText(fillIn("血 %d", general.gerHpMax));

    sprite_country->setPicture(look.country());
    look.level = 0; // stands beside his name
    node_icon->add(make<ZR_NodeGer>(look));
    // Off in Choose and Mark, unless setIsHeadCanClick() turns it on later.
    m_pHead->setEnabled(m_use == Browse || m_use == Change);

    showStars(m_stars, look.stars(), look.redStars());

    const bool inTeam = ZR_TeamData::getInstance()->checkInTeam(&general);
    sprite_inbattle->setVisible(inTeam);
    // Under Change, a general who is in the team gets no group at all. The loop relies on Browse
    // being the first use and Mark the last.
    for (int i = Browse; i <= Mark; ++i)
        m_uses[size_t(i)]->setVisible(i == m_use && !(m_use == Change && inTeam));
}
