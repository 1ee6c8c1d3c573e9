#pragma once

#include "social/mail/data/ZR_MailData.h"

#include "engine/nodes/View.h"

class List;

// A letter or a report in a list: what it says, when it came, and what can be done about it.
//     make<LetterRow>(7, text, report.time, LetterRow::Deeds{{"回放", replay}, {"反击", beatBack}})
class LetterRow : public View
{
public:
    struct Deed {
        std::string_view title; // of one of the row's buttons: 领取, 同意, 拒绝, 回信, 回放, 反击, 删除
        std::function<void()> done;
    };
    using Deeds = std::vector<Deed>;

    // `kind` chooses the envelope, 1 to 8; the text may have colours: see RichBox.
    LetterRow(int kind, std::string_view text, uint32_t sent, Deeds deeds);
};

// The letters or reports of one table, with all that can be done about them, and at their end a button that asks for older
// ones. Whoever shows them follows ZR_MailData.
void showLetters(List& list, kmMailsTable table);

// Opens a letter to another lord in place of the page that is open, and leads back there. (ZR_MailEdit)
void writeLetter(std::string_view recipient);
