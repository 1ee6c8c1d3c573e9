/*
 * Lists the modes of play as cells, each leading to its page. The table decides their order, and
 * for each one the layout, the page and the click name used in that layout. A cell shows a lock by
 * the page's gate and a seal while fights are going on; the lock follows the data, while the seal
 * is also checked every second.
 */
#include "raids/ZR_LayerDugeonAll.h"

#include "contests/data/ZR_EmperorDataManager.h"
#include "contests/data/ZR_KingDataManager.h"
#include "generals/data/ZR_GerManager.h"
#include "player/data/Badges.h"
#include "player/data/ZR_RoleData.h"
#include "raids/data/ZR_EventData2.h"
#include "raids/data/ZR_EventManager.h"

#include "engine/nodes/List.h"

namespace {

struct Mode {
    const char* file;
    Page page;
    const char* button = "onNormalClick";
    // The default reads page, so page must be declared before it. A row names a feature of its own
    // only where the seal depends on something other than the gate.
    Feature live = page.gate; // whose fights its seal tells of
};
const std::vector<Mode> modes = {
    {"obj_dgzhanyi", page::campaign, "onNormalClickZY"},             // ZR_LayerPVEZY
    {"obj_pvpzhengba", page::ladder},                                // ZR_LayerPVPZB
    {"obj_dghulao", page::huLao, "onNormalClickhl", Feature::HuLao}, // ZR_LayerPVEHL
    {"obj_dghuarong", page::huaRong, "onNormalClickhrd"},            // ZR_LayerPVEHR
    {"obj_pvphuangquan", page::king},                                // ZR_LayerPVPHQ
    {"obj_dgnanman", page::nanMan, "onNormalClicknm"},               // ZR_LayerPVENM
    {"obj_pvpchengdi", page::emperor},                               // ZR_LayerPVPCD
    {"obj_dgshenjiang", page::challengeGod},
    {"obj_dgchangban", page::changBan},
    {"obj_dgzhanbu", page::divining},
    {"obj_pvpkuafu", page::ones},
    {"obj_pvpwakuang", page::mining},
};

class ModeCell : public ZR_LayerWindow
{
public:
    explicit ModeCell(const Mode& mode) : m_gate(mode.page.gate), m_live(mode.live)
    {
        BIND(m_pNodeFight, m_pOnLock, m_pTTFLV);
        click(mode.button, [page = mode.page] { goTo(page); });
        open(std::string("ccbfiles/") + mode.file + ".ccbi");
        follow<ZR_RoleData, ZR_GerManager, ZR_EventManager, ZR_EventData2, ZR_KingDataManager,
               ZR_EmperorDataManager>();
        // A contest's moment comes without a word from the server.
        every("clock", 1, [this](float) { showFight(); });
    }

    void onResetWnd() override
    {
        const auto* role = ZR_RoleData::getInstance();
        m_pOnLock->setVisible(!role->isOpen(m_gate));
        m_pTTFLV->setText(role->openHint(m_gate));
        showFight();
    }

private:
    void showFight()
    {
        // The old visibility is read before it is overwritten, so that the animation starts only
        // when the seal appears and not anew every second. The :: is needed because the local
        // isLive already hides the function in its own initializer.
        const bool isLive = ::isLive(m_live), wasLive = m_pNodeFight->visible();
        m_pNodeFight->setVisible(isLive);
        if (isLive && !wasLive) play("fight");
    }

    Feature m_gate, m_live;
    Ref<Node> m_pNodeFight, m_pOnLock;
    Ref<Label> m_pTTFLV;
};

}

ZR_LayerDugeonAll::ZR_LayerDugeonAll()
{
    BIND(myScollerView);
    open("ccbfiles/gui_main_dungeonlist.ccbi");
    // The cells appear in the table's order, so moving a row there moves its cell.
    myScollerView->show(modes, [](auto& mode, int) { return make<ModeCell>(mode); });
    play("open");
}
