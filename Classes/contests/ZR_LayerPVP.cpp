#include "contests/ZR_LayerPVP.h"

#include "guild/mining/ZR_LayerMining.h"

static constexpr Hub::Door doors[] = {{page::ladder}, {page::robbery},
                                      {page::king},   {page::emperor},
                                      {page::ones},   {page::mining, Hub::open<ZR_LayerMining>}};

ZR_LayerPVP::ZR_LayerPVP(int type) : Hub("ccbfiles/gui_main_pvp_0.ccbi", doors, type) {}
