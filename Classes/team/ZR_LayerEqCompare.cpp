#include "team/ZR_LayerEqCompare.h"

#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "generals/data/ZR_DestinyManager.h"
#include "generals/widgets/ZR_NodeGerCard.h"
#include "items/widgets/ZR_NodeItem.h"
#include "ui/Stars.h"
#include "ui/ZR_LayerCycleScrollView.h"

#include "engine/nodes/List.h"

namespace {

class Portrait : public View
{
public:
    Portrait(const GerLook& general, bool isChosen, std::function<void()> touched)
    {
        bind("sprite_face", sprite_face);
        bind("sprite_quality", sprite_quality);
        bind("m_pElite", m_pElite);
        bind("m_pNodeSelect", m_pNodeSelect);
        bind("m_pNodeMainGer", m_pNodeMainGer);
        bind("m_pNodeLiGer", m_pNodeLiGer);
        click("onIconClick", std::move(touched));
        open("ccbfiles/obj_gerportrait_skipper.ccbi");
        sprite_face->setPicture(general.kind->gerFace);
        sprite_quality->setPicture(general.frames().cardFrame1);
        m_pElite->setVisible(m_pElite->setPicture(general.tierFrame()));
        m_pNodeSelect->setVisible(isChosen);
        m_pNodeMainGer->setVisible(false);
        m_pNodeLiGer->setVisible(false);
    }

private:
    Ref<Sprite> sprite_face, sprite_quality, m_pElite;
    Ref<Node> m_pNodeSelect, m_pNodeMainGer, m_pNodeLiGer;
};

class ZR_LayerEqOther : public View
{
public:
    ZR_LayerEqOther(const LineupDetail& lineup, const LineupDetail::Place& place)
    {
        bind("gerCard", gerCard);
        bind("m_pGerName", m_pGerName);
        bind("m_pLevel", m_pLevel);
        bind("m_pAttack", m_pAttack);
        bind("m_pLife", m_pLife);
        bind("m_pFightPower", m_pFightPower);
        bind("star", m_stars);
        bind("destinyName", m_destinies);
        bind("m_pAidAddAtk", m_pAidAddAtk);
        bind("m_pAidAddHp", m_pAidAddHp);
        for (size_t i = 0; i < 4; ++i) {
            const auto n = std::to_string(i + 1);
            bind("item" + n, m_icons[i]), bind("itemName" + n, m_names[i]), bind("mark_item" + n, m_marks[i]);
            bind("baoitem" + n, m_icons[i + 4]), bind("baoitem" + n + "name", m_names[i + 4]);
            bind("mark_baoitem" + n, m_marks[i + 4]);
            bind(std::string("m_pNodeLimit") + limits[i].member, m_limits[i]);
        }
        open("ccbfiles/gui_equip_gerneral3.ccbi");

        showGeneral(*place.ger);
        showDestinies(lineup, place);
        for (size_t i = 0; i < place.items.size(); ++i) showItem(i, place.items[i]);
        for (size_t i = 0; i < m_limits.size(); ++i) m_limits[i]->setVisible(lineup.level < limits[i].level);
        m_pAidAddAtk->setText(fill("(+%.1f%%)", lineup.aidAttack / 100.0));
        m_pAidAddHp->setText(fill("(+%.1f%%)", lineup.aidHp / 100.0));
        arrange();
    }

private:
    // From which level of the lord a treasure's place is open.
    struct Limit {
        const char* member;
        int level;
    };
    static constexpr Limit limits[] = {{"30", 20}, {"35", 25}, {"40", 30}, {"45", 35}};

    void showGeneral(const GerData& general)
    {
        const GerLook look(general);
        gerCard->setContent(make<ZR_NodeGerCard>(look));
        m_pGerName->setText(look.name(), look.color());
        m_pLevel->setText(std::to_string(general.gerLevel));
        m_pAttack->setText(std::to_string(general.gerAttack));
        m_pLife->setText(std::to_string(general.gerHpMax));
        m_pFightPower->setText(std::to_string(general.gerFightPower));
        showStars(m_stars, look.stars());
        for (int i = look.stars() - look.redStars(); i < look.stars(); ++i)
            m_stars[static_cast<size_t>(i)]->setColor({255, 0, 0});
    }

    void showDestinies(const LineupDetail& lineup, const LineupDetail::Place& place)
    {
        const auto& ids = place.ger->templete()->destinyIDs;
        for (size_t i = 0; i < m_destinies.size(); ++i) {
            const auto* destiny = ZR_DestinyManager::getInstance()->getDestinyDataByID(ids[i]);
            m_destinies[i]->setVisible(destiny);
            if (destiny)
                m_destinies[i]->setText(fill("[%s]", destiny->destinyName),
                                        destinyColors[static_cast<size_t>(lineup.stateOf(*destiny, place))]);
        }
    }

    void showItem(size_t slot, const Ref<ItemData>& item)
    {
        const ItemTemplete* kind = item ? item->templete() : nullptr;
        if (!kind) return; // the layout says what could be there
        m_marks[slot]->setVisible(false);
        m_icons[slot]->setContent(make<ZR_NodeItem>(*item, true));
        m_names[slot]->setText(kind->name, gradeColor(item->grade()));
    }

    Ref<Node> gerCard;
    Ref<Label> m_pGerName, m_pLevel, m_pAttack, m_pLife, m_pFightPower, m_pAidAddAtk, m_pAidAddHp;
    std::array<Ref<Sprite>, 7> m_stars;
    std::array<Ref<Label>, 5> m_destinies;
    std::array<Ref<Node>, 8> m_icons, m_marks;
    std::array<Ref<Label>, 8> m_names;
    std::array<Ref<Node>, 4> m_limits;
};

}

ZR_LayerEqCompare::ZR_LayerEqCompare(LineupDetail lineup, int index) : m_lineup(std::move(lineup))
{
    bind("text_tile", text_tile);
    bind("m_pScoller", m_pScoller);
    bind("m_pNodeScroller", m_pNodeScroller);
    bind("m_pSpLeft", m_pSpLeft);
    bind("m_pSpRight", m_pSpRight);
    click("onBackClicked", [this] { popLayer(true); });
    open("ccbfiles/gui_result_compareteam2.ccbi");

    m_pages = make<ZR_LayerCycleScrollView>(m_pScoller->size());
    m_pages->isRing = false;
    m_pages->onTurned = [this] { showPortraits(); };
    m_pages->show(
        static_cast<int>(m_lineup.places.size()),
        [this](int place) {
            const auto page = make<Node>();
            page->setSize(m_pages->size());
            page->setContent(make<ZR_LayerEqOther>(m_lineup, m_lineup.places[static_cast<size_t>(place)]));
            return page;
        },
        index);
    m_pScoller->add(m_pages);
}

void ZR_LayerEqCompare::onResetWnd()
{
    text_tile->setText(m_lineup.name);
    for (const auto& arrow : {m_pSpLeft, m_pSpRight}) arrow->setVisible(m_lineup.places.size() > 4);
    arrange();
    showPortraits();
}

void ZR_LayerEqCompare::moveToIndex(int index)
{
    m_pages->turnTo(index);
    showPortraits();
}

// Four are in sight, with the one whose page is shown among them.
void ZR_LayerEqCompare::showPortraits()
{
    const Size cell{m_pNodeScroller->size().width / 4, m_pNodeScroller->size().height};
    m_pNodeScroller->show(m_lineup.places, [this, cell](const auto& place, int index) {
        const auto row = make<Node>();
        row->setSize(cell);
        row->setContent(
            make<Portrait>(*place.ger, index == m_pages->index(), [this, index] { moveToIndex(index); }));
        return row;
    });
    const float x = static_cast<float>(1 - m_pages->index()) * cell.width;
    m_pNodeScroller->setOffset(m_pNodeScroller->limited({x, 0}), 0.1f);
}
