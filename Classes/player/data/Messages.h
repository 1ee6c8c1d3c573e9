#pragma once

#include "core/net/Question.h"

// The lord: how he comes into being, what he has, and what he buys of it.
namespace message {

// His first steps
constexpr Question createLord{10003};
constexpr int hasCodes = 10017; // new lords may enter an invitation's
constexpr Question chooseFirstGeneral{10182};
constexpr Question storyFight{10184};
constexpr Question guideState{looking, 10153}, guideStateReached{10155};

// What he has
constexpr Question lord{looking, 10101};
constexpr Question otherLord{looking, 10137};
constexpr Question settings{looking, 10124}, setSetting{10150};
constexpr Question currencies{looking, 14201};
constexpr int level = 10107, experience = 10108, silver = 10109, reputation = 10110, gold = 10111,
              bonusGold = 10112, vipLevel = 10113, title = 10121, currency = 14204;
constexpr int energy = 10114, searches = 10115, duels = 10116, robberies = 10117, randomDuels = 10118,
              openPlaces = 10122, limits = 10186;

// What he buys
constexpr Question buyTimes{10105};
constexpr int timesBought = 10132;
constexpr Question silverPrice{looking, 10128}, silverStroke{looking, 10135}, buySilverStroke{10133};
constexpr Question openPlace{10530}; // on the adventure's map
constexpr Question takePill{14303};
constexpr Question payReceipt{owed, 10190};
constexpr int paid = 10196, offersTaken = 10131;
constexpr Question monthCard{looking, 13301}, buyMonthCard{13303}, takeMonthCardGift{13305},
    buyMonthCardBag{13307};

// What he is told, and what he tells
constexpr Question notice{looking, 10302};
constexpr int newsText = 10301, newsTemplate = 10307, newsFilled = 10308, newsBooty = 10212,
              newsBestCard = 30001, newsPromotion = 30002, newsRefining = 30003, newsTreasureRefining = 30004;
constexpr Question giftCode{12201}, complaint{saying, 10330}; // entered in the settings
constexpr Question reviewGift{looking, 12203}, takeReviewGift{12205};
constexpr int deviceToken = 10180; // for reminders

}
