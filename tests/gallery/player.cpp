#include "Gallery.h"

#include "player/ZR_SceneLoading.h"
#include "player/ZR_SceneMain.h"
#include "player/data/ZR_TutorialManager.h"

static Ref<Node> home()
{
    const auto main = make<ZR_SceneMain>();
    main->tag = ZR_SceneMain::kTag;
    return main;
}

static const Exhibits player{
    {"ZR_LayerMain", home, "lord12", askForEverything},
    {"ZR_LayerMain newcomer", [] { return ZR_TutorialManager::getInstance()->skipTutorial(), home(); }, "newcomer",
     askForEverything},
    {"ZR_LayerMain lord60", home, "lord60", askForEverything},
};
