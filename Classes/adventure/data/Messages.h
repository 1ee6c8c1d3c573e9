#pragma once

#include "core/net/Question.h"

// What the lord finds when he explores.
namespace message {

constexpr Question finds{looking, 10512}, explore{10501}, exploreOften{10532};
constexpr Question autoExploreLevel{looking, 10518}; // the VIP level that may
constexpr Question collectFind{10514}, collectAllFinds{10534}, finishFind{10516}, giveUpFind{10510};
constexpr Question findBattles{looking, 10504};
constexpr int findGone = 10509, findReward = 10521;

constexpr Question hiddenShops{looking, 10710}, restockHiddenShop{10720};
constexpr int hiddenShopFound = 10713, hiddenShopRestocked = 10730, hiddenShopClosed = 10731;

}
