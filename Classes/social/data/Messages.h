/*
 * Gives the social code the numbers of its messages. Those wrapped in a Question are sent as
 * requests whose reply can be awaited, and some carry a tag, looking or saying. Bare ints stand
 * for one-way traffic.
 */
#pragma once

#include "core/net/Question.h"

// Letters, talk, friends and invitations.
namespace message {

constexpr Question letters{looking, 11401}, olderLetters{looking, 11430}, reports{looking, 11501},
    olderReports{looking, 11510};
constexpr Question unread{looking, 11420};
constexpr int newLetter = 11531;
constexpr Question writeLetter{saying, 11410}, deleteLetter{11408}, takeLetterReward{11406},
    befriendByLetter{11440};
constexpr Question reportReplay{looking, 11520};

constexpr Question talk{saying, 12601}, recentTalk{looking, 12608};
constexpr int said = 12603;
constexpr Question muted{looking, 12606};
constexpr int mute = 12604, unmute = 12605;

constexpr Question friends{looking, 11701}, searchLord{looking, 11703}, proposeFriendship{11705},
    answerFriendship{11707}, deleteFriend{11709};
constexpr Question sayToFriend{saying, 11713}, sendEnergy{11715}, drawEnergy{11717}, drawAllEnergy{11719};
// The two run in opposite directions: friendWords is heard from the server, friendWordsKept is
// sent back once those words are stored.
constexpr int friendWords = 11711, friendWordsKept = 11712;
constexpr int friendCame = 11754, friendLeft = 11755, drawsLeft = 11756;

constexpr Question invitation{looking, 11801}, enterInvitationCode{11820}, invitedGuests{looking, 11830};

}
