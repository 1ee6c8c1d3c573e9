/*
 * Sets two lineups side by side in a scene of its own, the player's from the live data and the
 * other lord's from the data handed in. Both rows are built by the same function, which gives each
 * card the uid of its lord. A touch takes that uid and the general's kind to look(), which asks
 * the server for the whole lineup and opens the detailed window once it arrives.
 */
#include "team/ZR_SceneTeamCompare.h"

#include "team/ZR_LayerEqCompare.h"

#include "core/OCandCppHelper.h"
#include "core/text/Text.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_ServerList.h"

#include "engine/Director.h"
#include "engine/nodes/List.h"

namespace {

class ZR_NodeTeamCompare : public View
{
public:
    ZR_NodeTeamCompare(const GerLook& general, std::function<void()> touched)
    {
        BIND(sprite_face, sprite_quality, sprite_elite);
        bind("name", m_name);
        bind("level", m_level);
        click("onDel1Clicked", std::move(touched));
        open("ccbfiles/obj_general_unit2.ccbi");
        sprite_face->setPicture(general.kind->gerFace);
        sprite_quality->setColor(general.color());
        // Quality 10 is still without the mark; 11 is the first to have it.
        sprite_elite->setVisible(general.quality > 10);
        m_name->setText(general.name(), general.color());
        m_level->setText(fillIn("Lv.%d", general.level));
    }

private:
    Ref<Sprite> sprite_face, sprite_quality, sprite_elite;
    Ref<Label> m_name, m_level;
};

}

// The window gets a scene to itself, so leaving it means popping a scene and not a layer.
void showTeamCompare(ZR_DataTeamCompare other)
{
    const auto scene = make<Scene>();
    scene->add(make<ZR_SceneTeamCompare>(std::move(other)));
    director::pushScene(scene);
}

ZR_SceneTeamCompare::ZR_SceneTeamCompare(ZR_DataTeamCompare other) : m_other(std::move(other))
{
    BIND(my_pos, my_role_name, my_role_level, my_role_power, enemy_pos, enemy_role_name, enemy_level,
         enemy_role_power);
    // The flag lives inside the lambda, hence mutable. The first press finds false and pops; a
    // second finds true and does nothing, where another pop would take away the scene beneath.
    click("onBackClicked", [isLeft = false]() mutable {
        if (!std::exchange(isLeft, true)) OCandCppHelper::wnb_popscene();
    });
    open("ccbfiles/gui_result_compareteam.ccbi");
}

void ZR_SceneTeamCompare::onResetWnd()
{
    const auto* lord = ZR_RoleData::getInstance();
    const auto* team = ZR_TeamData::getInstance();
    my_role_name->setText(nameWithServer(lord->name, true));
    my_role_level->setText(fillIn("Lv.%d", lord->level));
    my_role_power->setText(std::to_string(team->getFightPower()));
    enemy_role_name->setText(nameWithServer(m_other.name, false));
    enemy_level->setText(fillIn("Lv.%d", m_other.level));
    enemy_role_power->setText(std::to_string(m_other.fightPower));

    std::vector<GerLook> own;
    // Empty slots are passed over, and so are generals whom the table lacks, because the card
    // reads from general.kind.
    for (const auto& slot : team->slots)
        if (slot.ger && slot.ger->templete()) own.emplace_back(*slot.ger);
    // Yields a maker of cards for one lord. The kind is copied out at once, since the reference to
    // the general may be gone by the time the card is touched.
    const auto rowOf = [this](uint32_t uid) {
        return [this, uid](const GerLook& general, int) {
            return make<ZR_NodeTeamCompare>(general,
                                            [this, uid, kind = general.kind->gerTypeID] { look(uid, kind); });
        };
    };
    my_pos->show(own, rowOf(lord->uid));
    enemy_pos->show(m_other.generals, rowOf(m_other.roleID));
}

void ZR_SceneTeamCompare::look(uint32_t lord, uint16_t general)
{
    const bool isOwn = lord == ZR_RoleData::getInstance()->uid;
    const auto show = bound(this, [=, this](LineupDetail lineup) {
        // Found by kind, as the card passes on no uid of the general. If the lineup that arrives
        // has no such general, the window opens at index 0.
        const auto chosen =
            std::ranges::find(lineup.places, general, [](const auto& place) { return place.ger->gerTypeID; });
        lineup.name = nameWithServer(lineup.name, isOwn);
        // The index must be worked out before the lineup is moved into the window, because chosen
        // points into it.
        const int index = chosen == lineup.places.end() ? 0 : int(chosen - lineup.places.begin());
        pushLayer(make<ZR_LayerEqCompare>(std::move(lineup), index));
    });
    // For the player's own lineup the server goes as 0, for the other lord's as the one that came
    // with his data.
    ZR_TeamData::getInstance()->cs_ger_view_other_dtl(lord, isOwn ? uint16_t{0} : m_other.server, show);
}

// Lords from different servers say where they are from.
std::string ZR_SceneTeamCompare::nameWithServer(std::string name, bool isOwn) const
{
    const auto* servers = ZR_ServerList::getInstance();
    const auto* server = servers->getServerListByID(isOwn ? servers->nowServerID : m_other.server);
    // Whether a server is added depends on the other lord alone, so both names carry one or
    // neither does, as long as the list knows the servers. "Lord" on "East" becomes "Lord[East]";
    // with m_other.server at 0, or a server not in the list, the bare name stays.
    return m_other.server && server ? fillIn("%s[%s]", name, server->name) : name;
}
