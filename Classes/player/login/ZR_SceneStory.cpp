/*
 * Tells one part of the story and then takes the new player a step further. After the opening
 * animation tell looks up the part's words and shows them in a dialog, whose end calls
 * onStoryOver; there the part decides what follows. Hulao alone comes back here: goOn marks the
 * fight as over, and the next redraw brings Kingdoms.
 */
#include "player/login/ZR_SceneStory.h"

#include "core/text/Tables.h"
#include "engine/Director.h"
#include "player/data/FirstSteps.h"
#include "player/data/ZR_ServerList.h"
#include "player/widgets/ZR_LayerTutorialDialog.h"

ZR_SceneStory::ZR_SceneStory(kStoryPart part) : m_part(part)
{
    open("ccbfiles/dlg_start_" + std::to_string(part) + ".ccbi");
    playOpening([this] { tell(); });
}

Ref<Scene> ZR_SceneStory::makeScene(kStoryPart part)
{
    auto scene = make<Scene>();
    scene->add(make<ZR_SceneStory>(part));
    return scene;
}

void ZR_SceneStory::tell()
{
    std::string words;
    bool isLeft = false;
    eachRow("xml/tutorial/tutorial_init.xml", [&](Row row) {
        if (row.number("id") == m_part) {
            words = row["text"];
            isLeft = row.number("isleft") == 1;
        }
    });
    // A part without words goes straight on, so the story doesn't stop at an empty dialog.
    if (words.empty()) return onStoryOver();
    parent()->add(make<ZR_LayerTutorialDialog>(words, isLeft, 1, bound(this, [this] { onStoryOver(); })), 4);
}

void ZR_SceneStory::onStoryOver()
{
    switch (m_part) {
    case Turbans: return makeLord();
    case Alliance: return chooseFirstGeneral();
    case Hulao: return cs_role_demo_fight(this, [this] { goOn(); });
    case Kingdoms: startLoading();
    }
}

// With or without the fight.
void ZR_SceneStory::goOn()
{
    m_hasFought = true;
    dirty();
}

// Off stage a redraw waits for the return, which is the end of the fight.
void ZR_SceneStory::onResetWnd()
{
    // A redraw can also come before the fight, when the flag is still false and the scene must
    // stay.
    if (m_hasFought) director::replaceScene(makeScene(Kingdoms));
}
