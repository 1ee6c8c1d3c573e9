/*
 * Gives names to the message numbers of the ladder, the robberies and the contests, so that those
 * who send and those who wait share them. A Question can be handed to expect(), as the robbery
 * windows do with victims and rob; the plain numbers stand for single messages.
 */
#pragma once

#include "core/net/Question.h"

// The ladder, the robbery of treasures, and the great contests.
namespace message {

constexpr Question ladder{looking, 10801}, duel{10804}, firstEight{looking, 10806}, firstEightReplay{looking, 10809};

constexpr Question treasurePieces{looking, 10901}, victims{looking, 10904}, rob{10907},
    composeTreasure{10909};
constexpr int treasurePiecesChanged = 10911;

// Declared ahead of enterKing, which is built from both numbers, so a change here reaches it too.
constexpr int kingContest = 12102, kingContestWaits = 12103;
constexpr Question enterKing{looking, 12101, kingContest, kingContestWaits};
constexpr Question signUpForKing{12110}, encourageForKing{12120};
constexpr Question kingReplay{looking, 12140}, kingFights{looking, 12150}, kingRanking{looking, 12160};
constexpr int leaveKing = 12106, kingFight = 12130;

constexpr Question emperorTime{looking, 12801}, enterEmperor{looking, 12803}, emperorFights{looking, 12807},
    emperorReplay{looking, 12817};
constexpr Question emperorBets{looking, 12810}, emperorBetPlace{looking, 12815}, betOnEmperor{12813};
constexpr int leaveEmperor = 12809, emperorFight = 12806, emperorFightsOver = 12820;

constexpr Question onesContest{looking, 12920}, signUpForOnes{12910}, onesNames{looking, 12924};
constexpr Question onesFights{looking, 12903}, onesReplay{looking, 12905}, onesSupporters{looking, 12932},
    supportOne{12930};
constexpr int enterOnes = 12922, leaveOnes = 12923, onesFight = 12901, onesLastFights = 12907;

}
