#include "ui/Countdown.h"

#include "core/net/SocketClient.h"
#include "core/text/Text.h"

#include "engine/nodes/Label.h"

#include <fmt/core.h>

std::string clockText(int64_t seconds)
{
    seconds = std::max<int64_t>(seconds, 0);
    return fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

void countDown(Label* label, uint32_t until, std::function<void()> atZero, std::string_view text)
{
    if (!label) return;
    const auto show = [label, until, text = std::string(text)] {
        const int64_t left = int64_t(until) - SocketClient::getInstance()->getServerTime();
        label->setText(fill(text, clockText(left)));
        return left > 0;
    };
    stopCountDown(label);
    if (!show()) return;
    label->every("countdown", 1, [label, show, atZero = std::move(atZero)](float) {
        if (show()) return;
        stopCountDown(label);
        if (atZero) atZero();
    });
}

void stopCountDown(Label* label)
{
    if (label) label->stop("countdown");
}
