#include "social/widgets/LetterRow.h"

#include "core/text/Text.h"
#include "ui/Countdown.h"
#include "ui/RichBox.h"

#include <algorithm>

LetterRow::LetterRow(int kind, std::string_view text, uint32_t sent, Deeds deeds)
{
    constexpr const char* names[] = {"Take", "Agree", "Refuse", "Reply", "Replay", "BeatBack", "Delete"};
    std::array<Ref<Button>, std::size(names)> buttons;
    Ref<Sprite> m_pEnvelope;
    Ref<Label> Time;
    Ref<Node> RichBoxPosition;
    for (size_t i = 0; i < buttons.size(); ++i) {
        bind(names[i], buttons[i]);
        click(std::string("OnClick") + names[i], [deeds](Button& button) {
            const auto deed = std::ranges::find(deeds, button.title()->text(), &Deed::title);
            if (deed != deeds.end()) deed->done();
        });
    }
    bind("m_pEnvelope", m_pEnvelope);
    bind("Time", Time);
    bind("RichBoxPosition", RichBoxPosition);
    open("ccbfiles/obj_mail_type.ccbi");

    for (const auto& button : buttons)
        button->setVisible(std::ranges::count(deeds, button->title()->text(), &Deed::title) > 0);
    m_pEnvelope->setPicture(fill("letter_%d.png", kind));
    Time->setText(daysAgo(sent));
    arrange();
    RichBoxPosition->setContent(make<RichBox>(RichBoxPosition->size(), text));
}
