/*
 * Shows both teams after a replay, each fighter as a small card that is marked if he fell. The
 * names and buttons are queued and the layout opened first, because the two lists must be there
 * before the cards can go into them. Who stands is taken from the summary, all else from the
 * battle.
 */
#include "battle/ZR_LayerResultRepLay.h"

#include "battle/data/Fighter.h"
#include "engine/nodes/List.h"
#include "generals/data/GerLook.h"

#include <algorithm>

namespace {

class ZR_NodeReplayGerUnite : public View
{
public:
    ZR_NodeReplayGerUnite(const p_fighter& fighter, bool isDead)
    {
        Ref<Sprite> sprite_face, sprite_quality, sprite_elite;
        Ref<Label> name, level;
        Ref<Node> m_pNodeIsDead;
        BIND(sprite_face, sprite_quality, sprite_elite, name, level, m_pNodeIsDead);
        open("ccbfiles/obj_general_unit3.ccbi");

        const GerLook look(fighter.gerTypeID, fighter.rank);
        if (look) sprite_face->setPicture(look.kind->gerFace);
        // Ranks 10 and 20 take the first picture, rank 13 the second.
        sprite_quality->setPicture(fighter.rank % 10 ? "pic_bkg_item_quality_2.png"
                                                     : "pic_bkg_item_quality_1.png");
        sprite_quality->setColor(look.color());
        // The frame is seen only if setPicture reports success.
        sprite_elite->setVisible(sprite_elite->setPicture(look.tierFrame()));
        name->setText(look.name(), look.color());
        level->setVisible(false); // the record doesn't tell it
        m_pNodeIsDead->setVisible(isDead);
    }
};

}

ZR_LayerResultRepLay::ZR_LayerResultRepLay(const Battle& battle, const FightSummary& summary)
    : ZR_LayerResult(battle)
{
    Ref<List> my_pos, enemy_pos;
    BIND(my_pos, enemy_pos);
    show("m_pNodeSuccess", m_isWon);
    show("m_pNodeFailed", !m_isWon);
    text("my_role_name", battle.ownName);
    text("enemy_role_name", battle.otherName);
    click("onReplayClicked", [this] { again(); });
    click("onBackClicked", [this] { leave(); });
    present("ccbfiles/gui_result_compareteam3.ccbi", false);

    auto fighters = battle.fight.fighters;
    // Orders both armies by distance from zero; 2 and -2 may come in either order, as they are
    // parted below.
    std::ranges::sort(fighters, {}, [](auto& fighter) { return std::abs(fighter.position); });
    for (const bool isOwn : {true, false}) {
        auto side = fighters;
        // Positive positions are the player's own: 2 stays on his side, -2 on the other.
        std::erase_if(side, [isOwn](auto& fighter) { return (fighter.position > 0) != isOwn; });
        (isOwn ? my_pos : enemy_pos)->show(side, [alive = summary.isAlive](const p_fighter& fighter, int) {
            return make<ZR_NodeReplayGerUnite>(fighter, !alive[size_t(slotOf(fighter.position))]);
        });
    }
}
