/*
 * Masks and checks what an edit box holds before it is sent, empties the box afterwards, and keeps
 * the send button disabled for a while.
 */
#include "social/widgets/Talk.h"

#include "core/OCandCppHelper.h"
#include "core/text/Text.h"
#include "core/text/ZR_DirtyWordsCheck.h"
#include "ui/message/ZR_Message.h"

#include <cmath>

void mask(EditBox* line)
{
    std::string text = line->text();
    ZR_DirtyWordsCheck::getInstance()->replaceDirtys(text);
    line->setText(text);
}

void sayFull() { ZR_Message::toast(getText(10000213)); }

std::string sayable(EditBox* line)
{
    mask(line);
    const std::string text = line->text();
    if (!text.empty() && OCandCppHelper::safeContentChect(text)) return text;
    ZR_Message::toast(getText(text.empty() ? 10000663 : 50000131));
    return {};
}

std::function<void()> emptyOnceSaid(EditBox* line)
{
    // The text is remembered when this is called, so call it while the box still holds the line
    // being sent.
    return bound(line, [line, typed = line->text()] {
        if (line->text() != typed) return;
        line->setText("");
        if (line->onChanged) line->onChanged();
    });
}

void rest(Button* send, float seconds)
{
    const auto show = [send](float left) {
        send->setEnabled(left <= 0);
        // Rounded up, so that 0.2 seconds left still reads 1 and never 0 on a resting button.
        send->setTitle(fillIn(getText(10000665), int(std::ceil(left))), Button::Disabled);
    };
    show(seconds);
    send->every("rest", 0.2f, [send, show, seconds](float passed) mutable {
        show(seconds -= passed);
        if (seconds <= 0) send->stop("rest");
    });
}
