/*
 * Ties each page constant to what opens it and hands the list to Hub with the layout and the type.
 * Only page::ones has two windows behind it: openOnes() asks isBeforeLists() with each call, so
 * the choice follows the contest's state at that moment.
 */
#include "contests/ZR_LayerPVP.h"

#include "contests/ZR_LayerEmperor.h"
#include "contests/ZR_LayerKing.h"
#include "contests/ZR_LayerOnesFight.h"
#include "contests/ZR_LayerOnesJonin.h"
#include "contests/ZR_PvpTable.h"
#include "contests/ZR_TreasureRobTable.h"
#include "guild/mining/ZR_LayerMining.h"

static void openOnes(Hub& hub)
{
    ZR_OnesData::getInstance()->isBeforeLists() ? Hub::open<ZR_LayerOnesJonin>(hub)
                                                : Hub::open<ZR_LayerOnesFight>(hub);
}

// Static storage keeps the list valid for as long as a Hub may use it.
static constexpr Hub::Door doors[] = {{page::ladder, Hub::open<ZR_PvpTable>},
                                      {page::robbery, Hub::open<ZR_TreasureRobTable>},
                                      {page::king, Hub::open<ZR_LayerKing>},
                                      {page::emperor, Hub::open<ZR_LayerEmperor>},
                                      {page::ones, openOnes},
                                      {page::mining, Hub::open<ZR_LayerMining>}};

ZR_LayerPVP::ZR_LayerPVP(int type) : Hub("ccbfiles/gui_main_pvp_0.ccbi", doors, type) {}
