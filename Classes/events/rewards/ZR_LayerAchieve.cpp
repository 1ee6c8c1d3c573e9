/*
 * Shows the achievements of one chapter at a time, with a badge on each tab for what waits there.
 * The constructor wires the tabs, picks the first and asks the server for the lists; onResetWnd
 * then draws whatever AchieveManager holds.
 */
#include "events/rewards/ZR_LayerAchieve.h"

#include "events/data/AchieveManager.h"
#include "events/rewards/ZR_NodeAchieveCell.h"
#include "player/data/Pages.h"

ZR_LayerAchieve::ZR_LayerAchieve()
{
    std::array<Ref<Button>, 5> btn;
    BIND(btn);
    // The layout counts its nodes from 1, the array from 0.
    for (size_t i = 0; i < m_pTip.size(); ++i)
        bind("m_pTipNode" + std::to_string(i + 1), "m_pTipText" + std::to_string(i + 1), m_pTip[i]);
    BIND(m_pTableContainer);
    click("onCloseClick", [] { goTo(page::home); });
    open("ccbfiles/gui_main_achievement.ccbi");
    m_chapters.set({btn.begin(), btn.end()}, [this](int) {
        // Only a change of chapter scrolls back to the start; onResetWnd by itself doesn't.
        onResetWnd();
        m_pTableContainer->scrollToStart();
    });
    m_chapters.show(0);
    follow<AchieveManager>();
    AchieveManager::getInstance()->getAchieveListsFromServer();
}

void ZR_LayerAchieve::onResetWnd()
{
    auto* manager = AchieveManager::getInstance();
    for (size_t i = 0; i < m_pTip.size(); ++i) m_pTip[i].show(manager->getActivedAchieveNumber(int(i)));
    const auto achieves = manager->ofPage(m_chapters.chosen());
    // The handler keeps its own copy of the list, so a tapped row i still means the achievement
    // drawn there.
    m_pTableContainer->onTouched = [achieves](int i) {
        AchieveManager::getInstance()->getReward(achieves[size_t(i)]);
    };
    m_pTableContainer->show(achieves, [](auto& achieve, int) { return make<ZR_NodeAchieveCell>(achieve); });
}
