#pragma once

#include "player/data/ZR_RoleData.h"

class Label;

// What the lord has left today of fights or robberies, and how long it is until he gets one more.
void showAttempts(kBuyTimesType kind, Label& left, std::string_view leftText, Label& next,
                  std::string_view nextText);
