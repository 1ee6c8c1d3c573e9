/*
 * Shows the drill windows for aides and the comparison of two teams. Drills are asked of the local
 * server before the window opens, so that it finds their results; the other lord's team is either
 * asked for or put together by hand.
 */
#include "Gallery.h"

#include "team/ZR_LayerAidGerBatBox.h"
#include "team/ZR_LayerAidGerBox.h"
#include "team/ZR_SceneTeamCompare.h"

static ZR_TeamData& team() { return *ZR_TeamData::getInstance(); }

static const Exhibits drills{
    {"ZR_LayerAidGerBox", [] { return make<ZR_LayerAidGerBox>(0); }, "lord60"},
    {"ZR_LayerAidGerBox drilled", [] { return make<ZR_LayerAidGerBox>(1); }, "lord60", {}, {"免费操练"}},
    {"ZR_LayerAidGerBox paid", [] { return make<ZR_LayerAidGerBox>(0); }, "lord60",
     [] {
         // The first place is locked before the others are drilled one by one.
         team().cs_ger_lieu_lock_clo(1, LiBox::Special);
         for (const int place : {2, 3, 4}) // those that are free
             team().cs_ger_lieu_refresh_clo(place, ZR_TeamData::Drill::Single);
     }},
    {"ZR_LayerAidGerBatBox", [] { return make<ZR_LayerAidGerBatBox>(0); }, "lord60"},
    {"ZR_LayerAidGerBatBox full", [] { return make<ZR_LayerAidGerBatBox>(0); }, "lord60",
     [] { team().cs_ger_lieu_refresh_clo(2, ZR_TeamData::Drill::Batch); }},
};

// As the local server has him, too: a touch on one of his six asks it for all about them.
static Ref<Node> beside()
{
    ZR_DataTeamCompare other{2003, "江东小霸王孙伯符之义弟周", 58, 181656};
    // All six get level 55, which the tap on "Lv.55" below relies on.
    for (const uint16_t kind : {69, 86, 103, 10, 27, 44}) other.generals.emplace_back(kind, 5, 55);
    return make<ZR_SceneTeamCompare>(other);
}

// The first entry opens nothing itself: the answer to its request has to bring the window.
static const Exhibits lineups{
    {"ZR_SceneTeamCompare", [] { return nullptr; }, "lord60", [] { team().cs_ger_view_other(2003); }},
    {"ZR_SceneTeamCompare fewer", beside},
    {"ZR_LayerEqCompare", beside, "lord60", {}, {"Lv.55"}},
    {"ZR_LayerEqCompare own", beside, "lord12", {}, {"张飞"}},
};
