/*
 * Checks that one finger on a row's button can do two things: drag the list when it moves, press
 * the button when it doesn't. The generals are loaded first, then the window is shown on a small
 * screen and its list is searched for in the tree of nodes, so that its offset can be read before
 * and after the drag.
 */
#include "Player.h"

#include "engine/Director.h"
#include "engine/nodes/List.h"
#include "generals/ZR_LayerGerUnion.h"
#include "generals/data/ZR_GerManager.h"

// Goes depth first and returns the first list it meets, or null when the branch has none.
static List* findList(Node& node)
{
    if (auto* list = dynamic_cast<List*>(&node)) return list;
    for (const auto& child : node.children())
        if (List* list = findList(*child)) return list;
    return nullptr;
}

TEST_F(PlayerTest, ALongListIsDraggedByTheButtonsOfItsRowsWhichATapPresses)
{
    director::setDesignSize({320, 480});
    connect();
    auto* generals = ZR_GerManager::getInstance();
    generals->cs_ger_info();
    for (int i = 0; i < 1000 && generals->getGerDataArray().empty(); ++i) {
        server.poll(1);
        director::frame(0);
    }
    const auto scene = make<Scene>();
    scene->add(make<ZR_LayerGerUnion>());
    director::runScene(scene);
    see("关羽");
    const List* list = findList(*scene);
    ASSERT_TRUE(list);

    const Rect button = see("升级")->worldBox();
    // Five moves of 10 make 50. More than 20 of them must reach the list, which leaves room for
    // the way a finger goes before it counts as dragging.
    Point finger{button.x + button.width / 2, button.y + button.height / 2};
    const float before = list->offset().y;
    touches::began(0, finger);
    for (int step = 0; step < 5; ++step) {
        finger.y += 10;
        touches::moved(0, finger);
        pass(0.1f);
    }
    touches::ended(0, finger);
    pass(0.1f);
    EXPECT_GT(list->offset().y, before + 20);
    EXPECT_FALSE(isShown("武将升级"));

    tap("升级");
    see("武将升级");
}
