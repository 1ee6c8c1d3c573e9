#include "events/rewards/AchieveNews.h"

#include "events/data/AchieveManager.h"
#include "events/rewards/ZR_NodeAchieveCell.h"
#include "player/data/Rise.h"

#include "engine/Director.h"
#include "ui/Hail.h"
#include "ui/message/Notice.h"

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
    const auto next = bound(this, [this, newLevelWaits = Rise::getInstance()->hold()] {
        removeAllChildren();
        auto& news = AchieveManager::getInstance()->news;
        if (!news.empty()) news.pop_front(); // all may have been loaded anew meanwhile
        showNextReward();
    });
    row->popupAsAchieve(next);
    endByTap(*row, next);
}
