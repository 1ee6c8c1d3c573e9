#include "events/rewards/ZR_LayerAchieve.h"

#include "events/data/AchieveManager.h"
#include "events/rewards/ZR_NodeAchieveCell.h"

#include "engine/Director.h"
#include "ui/Hail.h"

ZR_LayerAchieve::ZR_LayerAchieve()
{
    std::array<Ref<Button>, 5> btn;
    bind("btn", btn);
    for (size_t i = 0; i < m_pTip.size(); ++i)
        bind("m_pTipNode" + std::to_string(i + 1), "m_pTipText" + std::to_string(i + 1), m_pTip[i]);
    bind("m_pTableContainer", m_pTableContainer);
    open("ccbfiles/gui_main_achievement.ccbi");
    m_chapters.set({btn.begin(), btn.end()}, [this](int) {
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
    m_pTableContainer->onTouched = [achieves](int i) {
        AchieveManager::getInstance()->getReward(achieves[size_t(i)]);
    };
    m_pTableContainer->show(achieves, [](auto& achieve, int) { return make<ZR_NodeAchieveCell>(achieve); });
}

AchieveNews::AchieveNews()
{
    followResponseObjects(this, {AchieveManager::getInstance()}, [this] { showSoon(); });
}

void AchieveNews::onEnter()
{
    Node::onEnter();
    removeAllChildren(); // he has left during one, and is told again
    showSoon();
}

// The server tells what a fight has achieved just before the fight itself. By now that has opened, and the news waits.
void AchieveNews::showSoon()
{
    after(
        0.5f, [this] { showNextReward(); }, "news");
}

void AchieveNews::showNextReward()
{
    const auto& news = AchieveManager::getInstance()->news;
    if (news.empty() || !children().empty()) return;
    if (isHailing()) return showSoon();
    const auto row = make<ZR_NodeAchieveCell>(news.front());
    const Size stage = director::designSize();
    row->setPosition((stage.width - row->size().width) / 2, (stage.height - row->size().height) / 2);
    add(row);
    row->popupAsAchieve(bound(this, [this] {
        removeAllChildren();
        auto& news = AchieveManager::getInstance()->news;
        if (!news.empty()) news.pop_front(); // all may have been loaded anew meanwhile
        showNextReward();
    }));
}
