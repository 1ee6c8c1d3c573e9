#include "Gallery.h"

#include "events/data/ZR_MoneyEevntManager.h"
#include "events/data/ZR_OnlineRewardData.h"
#include "player/data/ZR_TutorialManager.h"
#include "player/home/ZR_SceneMain.h"
#include "player/login/ZR_SceneLoading.h"

static Ref<Node> home()
{
    const auto main = make<ZR_SceneMain>();
    main->tag = ZR_SceneMain::kTag;
    return main;
}

// Free energy at noon, and the reward for staying can be taken.
static Ref<Node> homeWithGifts()
{
    ZR_MoneyEevntManager::getInstance()->energyGifts[0] = {0, ~0u};
    ZR_OnlineRewardData::getInstance()->readyTime = 0;
    return home();
}

static const Exhibits player{
    {"ZR_LayerMain", home, "lord12", askForEverything},
    {"ZR_LayerMain newcomer", [] { return ZR_TutorialManager::getInstance()->skipTutorial(), home(); },
     "newcomer", askForEverything},
    {"ZR_LayerMain gifts", homeWithGifts, "lord12", askForEverything},
    {"ZR_LayerMain lord60", home, "lord60", askForEverything},
};
