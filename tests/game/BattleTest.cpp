#include "core/text/Tables.h"
#include "engine/files/Files.h"
#include "engine/layout/Layout.h"

#include <gtest/gtest.h>

TEST(Battle, EveryActionHasItsMovementsAndEffects)
{
    files::addSearchPath("Resources/");
    files::addSearchPath("build/resources/");
    const auto fighter = layout::read("ccbfiles/anm_general.ccbi");
    ASSERT_TRUE(fighter.root);
    eachRow("xml/action/action.xml", [&](Row action) {
        for (const char* name : {"actionName", "actionFlipName"})
            EXPECT_TRUE(!action.has(name) || fighter.timelines->has(action[name])) << action[name];
        for (Row effect : action) {
            const auto shown = layout::read("ccbfiles/" + std::string(effect["effectName"]));
            ASSERT_TRUE(shown.root) << effect["effectName"];
            EXPECT_TRUE(shown.timelines->has("Default Timeline")) << effect["effectName"];
        }
    });
}
