#pragma once

#include "adventure/data/ZR_ExplorerManager.h"
#include "ui/ZR_LayerWindow.h"

class List;

// What exploring has brought, over the adventure's map. A tap goes on; beside it the tap also does what it hits, so that
// the next step into the wilderness is a touch away.
class ExploreGains : public ZR_LayerWindow
{
public:
    bool hit(Point) const override { return true; }
    bool touchBegan(const Touch&) override { return close(); }

protected:
    // `read` shows what comes next, and says whether there is anything.
    explicit ExploreGains(std::function<bool()> read);
    void present(std::string_view file, const Explored& gains);

private:
    bool close(); // whether the tap has done its work with that

    bool m_isOpen = false;
    std::function<bool()> m_read;
    Ref<Node> m_pSize;
    Ref<Label> m_pRoleExp, m_pCoin;
};

// Of one step. A levy or a treasure that he has come upon is collected at once, unless it takes its time.
class ZR_LayerAdventureReward : public ExploreGains
{
public:
    ZR_LayerAdventureReward(const Explored& gains, std::function<bool()> read);

private:
    void showYield(const ZR_ExplorerData& found);
    void tellCollected(bool isCollected);

    Ref<Label> m_pNodeFull, m_pItemName, m_pItemNote, m_pCrit;
    Ref<Node> m_pItem, m_pItemNode, m_pGetWords, m_pNodeCrit;
};

// Of as many as he had strength for.
class ZR_LayerAdventureRewardAll : public ExploreGains
{
public:
    ZR_LayerAdventureRewardAll(const Explored& gains, std::function<bool()> read);

private:
    void show(const std::vector<ZR_ExplorerData>& found);

    Ref<List> m_pContainer;
};
