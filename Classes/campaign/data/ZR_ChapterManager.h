#pragma once

#include "core/RewardTempleteValue.h"
#include "core/Store.h"
#include "core/net/Question.h"
#include "player/data/Pages.h"

#include <optional>

// A battle of the campaign, and how the lord has fared there.
struct ZR_DungeonData {
    uint16_t id = 0;
    std::string name;
    int needPass = 0; // the battle that opens it
    int costEnergy = 0;
    int leftTimes = 0, maxTimes = 0; // today
    int stars = 0;                   // 0: not won yet
    std::array<uint16_t, 2> drops{}; // items
    uint16_t icon = 0;               // the general who leads there
    int level = 0;
    std::string bossPosition; // as sc_fight::read takes it
};

struct ZR_ChapterData {
    uint16_t id = 0;
    std::string section, name, adviceText;
    uint16_t boss = 0;
    int needLevel = 0, needPass = 0;        // of the lord, and the chapter that opens it
    int coin = 0, gold = 0, reputation = 0; // for winning all its battles with three stars
    bool isPerfect = false, isRewarded = false;
    int map = 0; // where it is fought
    std::vector<ZR_DungeonData> dungeons;
};

// One of the three lines of chapters, and all that sets it apart from the other two.
struct CampaignLine {
    const char* name;
    Page page;
    const char* table;
    Question challenge;                           // asks for a fight
    const char *chapterRow, *dungeonRow, *reward; // layouts

    std::vector<ZR_ChapterData> chapters = {};
    int nowChapter = 0, nowDungeon = 0; // the first that hasn't been won

    bool isPassed(const ZR_ChapterData& chapter) const { return chapter.id < nowChapter; }
    bool isReached(const ZR_ChapterData& chapter) const; // opened by the one before and by the lord's level
    bool isOpen(const ZR_DungeonData& dungeon) const { return dungeon.needPass < nowDungeon; }
};

// The campaign: its chapters, how far the lord has come, and what each fight and each sweep changes there.
class ZR_ChapterManager : public Store<ZR_ChapterManager>
{
public:
    ZR_ChapterManager();

    std::array<CampaignLine, 3> lines;
    const CampaignLine* lineOfPage(int sub) const; // the second number of its page

    // Where a chapter or a battle lies. No two lines share a number.
    struct Place {
        CampaignLine* line = nullptr;
        ZR_ChapterData* chapter = nullptr;
        ZR_DungeonData* dungeon = nullptr;
        explicit operator bool() const { return line; }
    };
    Place getChapterDataByID(int chapter);
    Place getDungeonDataByID(int dungeon);

    // Words about the next chapter, if his level keeps it closed, and after the last one about the next line.
    std::string whatOpensNext(const CampaignLine& line) const;

    void cs_battle_progress();
    void cs_battle_info(uint16_t chapter); // stars and times of its battles
    void cs_battle_perfect_reward(uint16_t chapter);
    // These tell the lord what he lacks, and then show what has happened.
    void cs_battle_challenge(uint16_t dungeon);
    void offerSweep(uint16_t dungeon); // asks first, since all of today's times go
    void cs_battle_dungeon_raids(uint16_t dungeon);

    // The last victory, until a window has told the lord what follows from it.
    struct Victory {
        uint16_t completed = 0; // a chapter that he has never won before
    };
    std::optional<Victory> victory;

private:
    void sc_battle_progress(SerBuffer& reply);
    void sc_battle_info(SerBuffer& reply);
    void bringAttempts();
    void won(const Place& place, int stars);
};

// The chapter's reward for three stars in each of its battles has been given.
struct ChapterRewarded {
    uint16_t chapter;
    std::vector<RewardTempleteValue> rewards;
    auto& gains() const { return rewards; }
};
