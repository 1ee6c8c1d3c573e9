#pragma once

#include "adventure/data/ZR_ExplorerManager.h"

#include "engine/nodes/View.h"

// Something that was found, on the adventure's map: its stars and its time. It hops when its yield is ready.
class ZR_NodeDungeonCooinate : public View
{
public:
    // `house`: the picture of a hidden shop.
    ZR_NodeDungeonCooinate(const ZR_ExplorerData& found, const Sprite* house, std::function<void()> tapped);
    void appear(bool isNews); // with a flourish, or just so
    void onEnter() override;

private:
    void tick();
    void showReady();

    ZR_ExplorerData m_found;
    bool m_isReady = false, m_hasAppeared = false;
    Ref<Node> m_pNodeCloseTime, m_pNodeEndTime;
    Ref<Label> closeTime, closeTime1;
    Ref<ProgressBar> timebar, timebar1;
};

// A clearing where something can still be found, and one that gold opens.
Ref<Node> emptyPlace();
Ref<Node> lockedPlace();
