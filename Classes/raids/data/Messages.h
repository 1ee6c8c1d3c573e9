/*
 * Gives names to the numbers of the raid and road messages, so that stores and screens don't
 * repeat them. A Question holds the number that is sent followed by the numbers that may answer
 * it; plain ints are answers to compare with or messages to listen for. The two raids fill one
 * struct, which lets the same code serve both.
 */
#pragma once

#include "core/net/Question.h"

// The raids on one great foe, and the roads that a lord rides alone.
namespace message {

// Both raids speak alike, each with its own numbers.
struct Raid {
    // The values below are given by field name, and C++ wants them in the order declared here, so
    // a new field needs its place in both lists.
    Question openTime, come, lastReport, currentStanding, drum, fight, wakeUp, callOthers;
    int wonReport, standing; // among the answers: the others bring nothing new
    int leave;
    int state, life, hits, drums, over, ranking; // come unasked
};
constexpr Raid hulao{.openTime = Question{looking, 11250},
                     .come = Question{looking, 11201},
                     .lastReport = {looking, 11211, 11212, 11213, 11214},
                     .currentStanding = {looking, 11216, 11217, 11218},
                     .drum = Question{11205},
                     .fight = Question{11231},
                     .wakeUp = Question{11241},
                     .callOthers = Question{11243},
                     .wonReport = 11213,
                     .standing = 11218,
                     .leave = 11204,
                     .state = 11203,
                     .life = 11220,
                     .hits = 11221,
                     .drums = 11224,
                     .over = 11225,
                     .ranking = 11227};
// Each number is hulao's plus 1200: fight is 11231 there and 12431 here.
constexpr Raid nanman{.openTime = Question{looking, 12450},
                      .come = Question{looking, 12401},
                      .lastReport = {looking, 12411, 12412, 12413, 12414},
                      .currentStanding = {looking, 12416, 12417, 12418},
                      .drum = Question{12405},
                      .fight = Question{12431},
                      .wakeUp = Question{12441},
                      .callOthers = Question{12443},
                      .wonReport = 12413,
                      .standing = 12418,
                      .leave = 12404,
                      .state = 12403,
                      .life = 12420,
                      .hits = 12421,
                      .drums = 12424,
                      .over = 12425,
                      .ranking = 12427};
constexpr int raidBegins = 12501; // or ends

// These stand before the questions because the questions use them as answers.
constexpr int huarongWaits = 11302, huarongClosed = 11303, huarongRoad = 11305, huarongRefused = 11306;
constexpr Question huarong{looking, 11301, huarongWaits, huarongClosed, huarongRoad},
    huarongTime{looking, 11360};
// huarongRoad also answers the question for the state above, so its number alone doesn't tell
// whether a ride was asked for. ZR_LayerHuaRong keeps a flag for that.
constexpr Question rideOut{11304, huarongRoad, huarongRefused};
constexpr Question fightOnRoad{11331}, buyCourage{11321}, turnCard{11370};
constexpr Question huarongRank{looking, 11351}, huarongToday{looking, 11313},
    huarongYesterday{looking, 11311};
// Not among the answers of any question here, so it has to be listened for by itself.
constexpr int huarongOver = 11341;

constexpr Question changban{looking, 13403}, fightAtChangban{13405}, encourageAtChangban{13407},
    changbanReward{13409};

constexpr Question godDuels{looking, 12701}; // how many are left
// The second number of the ten duels is an answer that differs from the one sent.
constexpr Question chooseForGod{12703}, challengeGod{12705}, challengeGodTenTimes{12707, 12709};

}
