#pragma once

#include "social/mail/data/ZR_MailData.h"

#include "engine/nodes/View.h"

#include <map>

class List;

// A letter or a report in a list, as high as its text: what it says, when it came, what it brings, and what can be done
// about it.
//     make<LetterRow>(7, text, report.time, LetterRow::Deeds{{LetterRow::Replay, replay}})
class LetterRow : public View
{
public:
    enum Deed { Take, Agree, Refuse, Reply, Replay, BeatBack, Delete }; // each has its button
    using Deeds = std::map<Deed, std::function<void()>>;

    // `kind` chooses the envelope, 1 to 8; the text may have colours: see RichBox.
    LetterRow(int kind, std::string_view text, uint32_t sent, const Deeds& deeds,
              std::span<const RewardTempleteValue> gifts = {});
};

// The letters or reports of one table, with all that can be done about them, and at their end a button that asks for older
// ones. Whoever shows them follows ZR_MailData.
void showLetters(List& list, kmMailsTable table);

// Opens a letter to another lord in place of the page that is open, and leads back there. (ZR_MailEdit)
void writeLetter(std::string_view recipient);
