#pragma once

#include "player/data/ZR_RoleData.h"

class Label;

// What the lord has left today of what he uses up, and how long it is until he gets one more:
//     showSupply(kBuyTimesPvp, *rest_count, "剩余次数:%d/%d", *rest_recovery, "下次恢复：%s");
void showSupply(kBuyTimesType kind, Label& left, std::string_view leftText, Label& next,
                std::string_view nextText);
