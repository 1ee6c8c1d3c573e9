#include "player/widgets/Supplies.h"

#include "core/net/SocketClient.h"
#include "core/text/Text.h"

#include "engine/nodes/Label.h"

void showSupply(kBuyTimesType kind, Label& left, std::string_view leftText, Label& next,
                std::string_view nextText)
{
    const Supply& supply = ZR_RoleData::getInstance()->supply(kind);
    left.setText(fill(leftText, supply.left, supply.max));

    if (supply.left >= supply.max) {
        next.stop("supply");
        return next.setText("已满");
    }
    const auto count = [&next, until = supply.nextTime, text = std::string(nextText)](float) {
        const int64_t seconds =
            std::max<int64_t>(0, int64_t{until} - SocketClient::getInstance()->getServerTime());
        next.setText(fill(text, seconds / 60, seconds % 60));
    };
    next.every("supply", 1, count);
    count(0);
}
