#pragma once

#include "ui/ZR_LayerWindow.h"

class List;

// All ways to fight, each behind its banner: the command bar's second tab. A seal says where there is fighting now, a lock
// from which level on a mode is open.
class ZR_LayerDugeonAll : public ZR_LayerWindow
{
public:
    ZR_LayerDugeonAll();

private:
    Ref<List> myScollerView;
};
