/*
 * Gives the message numbers by which the event stores ask the server and hear from it. A Question
 * is sent as a Request, and the stores also use some of those marked looking with on(), to hear
 * answers that refill a whole page. The plain ints are numbers without a question of their own:
 * rebatesChanged, for one, is a notice that is listened for.
 */
#pragma once

#include "core/net/Question.h"

// Shops, events, tasks and rewards.
namespace message {

constexpr Question goodsBought{looking, 10701}, buyGoods{10704};
constexpr Question boxes{looking, 12007}, openBox{12001}, openBoxes{12011}, recruit{12003};
constexpr Question recruitTokens{looking, 14101}, recruitByToken{14103};

constexpr Question dailyRewards{looking, 11001}, takeDailyReward{11005};
constexpr int dailyRewardsChanged = 11004, dailyRewardReady = 11007;
constexpr Question onlineReward{looking, 14401}, takeOnlineReward{14403};
constexpr Question tasks{looking, 13601}, takeTaskReward{13603};
constexpr Question achievements{looking, 14501}, takeAchievementReward{14505};
constexpr int achievementChanged = 14504;
constexpr Question achievementsDone{looking, 14507, 14507}; // answered by its own number

constexpr Question activities{looking, 11901}, activity{looking, 11910}, takeActivityReward{11920};
constexpr int activityReady = 11940, activityProgress = 11941;
constexpr Question meals{looking, 11943}, eatMeal{10126};
constexpr Question emperorSigns{looking, 11945}, takeSignReward{11947}, sign{11949};
constexpr Question rebates{looking, 11951}, takeRebate{11955};
constexpr int rebatesChanged = 11958;
constexpr Question levelRace{looking, 11959}, levelRaceRanking{looking, 11962};
constexpr Question welcomeBack{looking, 14001}, takeWelcomeBack{14004};
constexpr int welcomeBackVip = 14006, welcomeBackDay = 14007;

// The third number of treasures is that of its answer, as with achievementsDone: asked as 13001,
// it is answered as 13003.
constexpr Question treasureHouse{looking, 13004}, treasures{looking, 13001, 13003}, search{13006},
    searchTen{13009}, newTreasures{13011}, openChest{13013}, searchRanking{looking, 13016},
    takeSearchReward{13018}, chestRewards{looking, 13020};
constexpr int searchOver = 13024;

constexpr Question firecrackers{looking, 13101}, lightFirecrackers{13106}, firecrackerRanking{looking, 13108},
    takeFirecrackerReward{13111};
// Of these two, firecrackersChanged comes from the server and leaveFirecrackers goes to it.
constexpr int firecrackersChanged = 13104, leaveFirecrackers = 13105;

constexpr Question oracle{looking, 13901}, askOracle{13903}, changeOracle{13905}, takeOracle{13907};

}
