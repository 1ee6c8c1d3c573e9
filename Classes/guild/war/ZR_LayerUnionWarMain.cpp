/*
 * Draws the battle's map: two sides of camps with their stars, taken from the manager's UinionLeft
 * and UinionRight. A click on a camp goes from its node up to the map's check(), which asks for
 * that fighter's history and opens his window once the answer has come. When BattleTime has
 * passed, the map closes itself through goOn().
 */
#include "guild/war/ZR_LayerUnionWarMain.h"

#include "guild/data/Messages.h"
#include "guild/war/ZR_LayerUnionFightDetail.h"

#include "core/text/Text.h"
#include "player/data/Lord.h"
#include "ui/Countdown.h"
#include "ui/ZR_LayerCommonHelp.h"

namespace {

class ZR_NodeUnionFightUnite : public View
{
public:
    ZR_NodeUnionFightUnite(const ZR_UnionFighter& fighter, bool isOur)
    {
        Ref<Label> m_pName, m_pScore, m_pBeAttaked;
        Ref<Node> m_pTagUnion, m_pTagNormal;
        std::array<Ref<Node>, 3> m_pFight;
        BIND(m_pName, m_pScore, m_pBeAttaked, m_pTagUnion, m_pTagNormal, m_pFight);
        // The id is copied, as the click comes when the reference to the fighter may no longer
        // hold; the manager looks him up by it again.
        click("onFighterClick", [this, id = fighter.RoleId, isOur] {
            if (auto* map = above<ZR_LayerUnionWarMain>(this)) map->check(id, isOur);
        });
        open(isOur ? "ccbfiles/obj_warfare_unit.ccbi" : "ccbfiles/obj_warfare_unit02.ccbi");

        m_pName->setText(shortName(fighter.name, 7));
        m_pScore->setText(fillIn(getText(50000008), fighter.RoleStar));
        m_pBeAttaked->setText(std::to_string(fighter.DefineTimes));
        m_pTagUnion->setVisible(fighter.FamilyTitle != 0);
        m_pTagNormal->setVisible(fighter.FamilyTitle == 0);
        for (int mark = 0; mark < 3; ++mark) m_pFight[size_t(mark)]->setVisible(mark < fighter.AttackTimes);
    }
};

}

ZR_LayerUnionWarMain::ZR_LayerUnionWarMain()
{
    BIND(m_pSelf, m_pOther, m_pUnionName1, m_pStar1, m_pUnionName2, m_pStar2, m_pItemBattle);
    click("onBattleClick", [] {}); // the tab that is open
    click("onDetailClick", [this] {
        pushLayer(make<ZR_LayerCommonHelp>("xml/family_fight_help_content.xml",
                                           "ccbfiles/gui_familyfight_help.ccbi"));
    });
    open("ccbfiles/gui_coalitionlist_warfare02.ccbi");
    m_pItemBattle->setSelected(true);
    whenOver(this, war()->BattleTime, [this] { goOn(); });
}

void ZR_LayerUnionWarMain::check(uint32_t lord, bool isOur)
{
    war()->cs_familyfighte_get_fighter_history(lord, isOur);
    // The window opens on the answer and not on the click, since it draws the fighter and the
    // history that this answer puts into the manager.
    expect(message::fighterHistory, [this] { pushLayer(make<ZR_LayerUnionFightDetail>()); });
}

void ZR_LayerUnionWarMain::showGuild()
{
    const auto &own = war()->UinionLeft, &other = war()->UinionRight;
    m_pUnionName1->setText(unionName(50000045, own.name, own.ServerId));
    m_pUnionName2->setText(unionName(50000045, other.name, other.ServerId));
    m_pStar1->setText(std::to_string(own.Star));
    m_pStar2->setText(std::to_string(other.Star));
    show(own, true, m_pSelf);
    show(other, false, m_pOther);
}

void ZR_LayerUnionWarMain::show(const ZR_FightUnionData& side, bool isOur, Places& places)
{
    // Each side has 15 places. With 12 fighters, places 0 to 11 get a camp and the last three get
    // null, so that no camp of an earlier draw stays. A sixteenth fighter wouldn't be shown, so
    // the manager's sorting decides who is.
    for (size_t i = 0; i < places.size(); ++i)
        places[i]->setContent(
            i < side.fighters.size() ? make<ZR_NodeUnionFightUnite>(side.fighters[i], isOur).get() : nullptr);
}
