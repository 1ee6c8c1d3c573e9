/*
 * Checks which tutorial step comes next for the state that the server reports, and at which number
 * a chapter ends. The fixture writes a step table and adds its folder to the search paths before
 * it asks for the manager. The tests then send states through `hearState`, as message 10154, and
 * read the outcome from `next()` or `getStatusID`.
 */
#include "Upstairs.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_TutorialManager.h"

#include "engine/files/Files.h"

// A table of its own: 1, 2 and 99 one after the other, a circle of 5 and 6, and two steps of the contests.
class Tutorial : public StoreTest
{
protected:
    Tutorial()
    {
        files::write("xml/tutorial/tutorial.xml", R"(<steps>
            <step id="1" tagid="2001"/> <step id="2" tagid="12" previd="1"/> <step id="99" tagid="13" previd="2"/>
            <step id="5" tagid="15" previd="6"/> <step id="6" tagid="16" previd="5"/>
            <step id="203" tagid="12" previd="202"/> <step id="213" tagid="14" previd="203"/>
        </steps>)");
        files::addSearchPath(folder.path(""));
        tutorial = ZR_TutorialManager::getInstance();
    }
    ~Tutorial() override { files::clearSearchPaths(); }

    // A `result` of 1 is consent. With 2 the state is refused and the one before stays in force.
    static void hearState(int channel, int state, int result = 1)
    {
        hear(Request(10154).u16(uint16_t(state)).u8(uint8_t(result)).u8(uint8_t(channel)));
    }

    // The step that waits for its place on the screen; 0 when none does.
    int next() const
    {
        const auto* step = tutorial->next();
        return step ? step->id : 0;
    }

    ZR_TutorialManager* tutorial;
};

TEST_F(Tutorial, GoesOnWhereTheServerSaysThatItWasLeft)
{
    struct Case {
        const char* story;
        int channel, state, next;
    };
    // The cases share one manager, so each state has to replace the last, and `next()` follows the
    // channel heard last. State 2 leads to 99, whose `previd` is 2. 57 is no step, and 5 and 6
    // only name each other, so both begin again at 1.
    for (const auto& [story, channel, state, step] :
         {Case{"from the start", 0, 0, 1},
          {"in the middle", 0, 2, 99},
          {"it is over", 0, 100, 0},
          {"the table has lost the step", 0, 57, 1},
          {"the table leads in a circle", 0, 6, 1},
          {"the contests begin", 1, 0, 203},
          {"between their chapters", 1, 209, 0},
          {"the second one needs nothing of the first", 1, 210, 213},
          {"the adventure has no steps", 2, 0, 0}}) {
        hearState(channel, state);
        EXPECT_EQ(next(), step) << story;
    }
    hearState(0, 1);
    hearState(1, 0, 2);
    hearState(3, 0);
    EXPECT_EQ(next(), 2) << "neither a refusal nor a channel that doesn't exist changes anything";
}

TEST_F(Tutorial, EndsAChapterWithItsLastStepOrByChoice)
{
    const struct {
        int channel, state;
        bool skips;
        int end;
    } cases[] = {{0, 1, false, 2},     {0, 2, false, 100},  {0, 1, true, 100},   {1, 200, false, 209},
                 {1, 210, false, 250}, {1, 205, true, 209}, {1, 230, true, 250}, {2, 0, true, 300}};
    for (const auto& [channel, state, skips, end] : cases) {
        hearState(channel, state);
        // `next()` is null for the adventure, which has no steps, so showing nothing and then
        // skipping must still end it at 300.
        tutorial->show(tutorial->next());
        if (skips)
            tutorial->skipTutorial();
        else
            tutorial->triggerComplete();
        EXPECT_EQ(tutorial->getStatusID(channel), end) << "from " << state;
        EXPECT_FALSE(tutorial->step());
    }
}

TEST_F(Tutorial, LeavesAGrownLordAlone)
{
    // At level 11 the states 209 and 5 go straight to the ends of their channels.
    ZR_RoleData::getInstance()->level = 11;
    hearState(1, 209);
    hearState(0, 5);
    EXPECT_EQ(tutorial->getStatusID(1), 250);
    EXPECT_EQ(tutorial->getStatusID(0), 100);
}
