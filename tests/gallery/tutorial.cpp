/*
 * Shows the tutorial at chosen steps over the real home scene, and the story dialog in its styles.
 * For a step, the progress is set first, then the home is made and put on the running scene, and
 * last the page the step belongs to is pushed. Dialog entries need none of this and return their
 * node.
 */
#include "Gallery.h"

#include "contests/ZR_PvpTable.h"
#include "engine/Director.h"
#include "generals/ZR_LayerGerUpdate.h"
#include "generals/ZR_NodeGerList.h"
#include "player/data/ZR_TutorialManager.h"
#include "player/home/ZR_SceneMain.h"
#include "player/widgets/ZR_LayerTutorialDialog.h"

// A newcomer who has come so far, on one of the home's pages.
static std::function<Ref<Node>()> after(int step, const std::function<Ref<ZR_LayerWindow>()>& page = {})
{
    // Captures by value, which also copies the page function; a reference to the default or
    // temporary argument would dangle by the time the closure runs.
    return [=] {
        // Steps from 200 on belong to channel 1, those below to channel 0: 22 goes to 0 and 200 to
        // 1.
        ZR_TutorialManager::getInstance()->change_tutorial_cannel(step < 200 ? 0 : 1, step);
        const auto main = make<ZR_SceneMain>();
        director::runningScene()->add(main, 0, ZR_SceneMain::kTag);
        // The page is made only now, when the home scene is already on stage under its tag.
        if (page) main->getSubLayer()->pushLayer(page());
        return nullptr;
    };
}

static std::function<Ref<Node>()> story(bool left, int style)
{
    return [=] {
        return make<ZR_LayerTutorialDialog>(
            "主公天资过人，已深得用兵之道。前路漫漫，愿主公招贤纳士，早日一统天下！", left, style);
    };
}

static const Exhibits tutorial{
    {"ZR_LayerTutorial words", after(0), "newcomer"},
    {"ZR_LayerTutorial free place", after(1), "newcomer"},
    {"ZR_LayerTutorial list", after(22, [] { return make<ZR_NodeGerList>(ZR_NodeGerList::Fights, 1); }),
     "newcomer"},
    {"ZR_LayerTutorial tab", after(2), "newcomer"},
    {"ZR_LayerTutorial level", after(13, [] { return make<ZR_LayerGerUpdate>(1, GerCarousel::Everybody); }),
     "newcomer"},
    {"ZR_LayerTutorial close", after(14, [] { return make<ZR_LayerGerUpdate>(1, GerCarousel::Everybody); }),
     "newcomer"},
    {"ZR_LayerTutorial ladder", after(200, [] { return make<ZR_PvpTable>(); }), "newcomer"},
    {"ZR_LayerTutorialDialog", story(false, 1)},
    {"ZR_LayerTutorialDialog long",
     [] {
         return make<ZR_LayerTutorialDialog>(
             "奇遇探索中，可以开启隐藏的珍品铺，纳贤堂，神兵铺，可以买到各种武将，装备，道具，"
             "主公可以使用刷新令来刷新店铺的商品，自动刷新时间到时也会自动更新商品",
             true, 1);
     }},
    {"ZR_LayerTutorialDialog Wei", story(true, 2)},
    {"ZR_LayerTutorialDialog Shu", story(false, 3)},
    {"ZR_LayerTutorialDialog Wu", story(true, 4)},
};
