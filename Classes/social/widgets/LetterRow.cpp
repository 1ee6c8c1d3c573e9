/*
 * Fills a list with the rows of one mail table. showLetters copies the table, asks deedsFor what
 * the type of each letter allows, and passes both on to a LetterRow, which shows just the buttons
 * for those deeds and grows with its text and gifts. A button calls ZR_MailData with what it
 * captured when the row was made; nothing here changes the mailbox directly. Where older letters
 * are known to exist, a last row asks for them.
 */
#include "social/widgets/LetterRow.h"

#include "items/widgets/Reward.h"
#include "social/friends/data/ZR_FriendManager.h"

#include "core/text/Text.h"
#include "ui/Countdown.h"
#include "ui/RichBox.h"

#include "engine/nodes/List.h"

LetterRow::LetterRow(int kind, std::string_view text, uint32_t sent, const Deeds& deeds,
                     std::span<const RewardTempleteValue> gifts)
{
    // The order must match LetterRow::Deed, since Deed(i) is looked up for names[i]: index 5 has
    // to be BeatBack in both.
    constexpr const char* names[] = {"Take", "Agree", "Refuse", "Reply", "Replay", "BeatBack", "Delete"};
    std::array<Ref<Button>, std::size(names)> buttons;
    Ref<Sprite> m_pEnvelope;
    Ref<Label> Time;
    Ref<Node> RichBoxPosition, m_pGifts;
    for (size_t i = 0; i < buttons.size(); ++i) {
        bind(names[i], buttons[i]);
        if (const auto deed = deeds.find(Deed(i)); deed != deeds.end())
            click(std::string("OnClick") + names[i], deed->second);
    }
    BIND(m_pEnvelope, Time, RichBoxPosition, m_pGifts);
    open("ccbfiles/obj_mail_type.ccbi");

    for (size_t i = 0; i < buttons.size(); ++i) buttons[i]->setVisible(deeds.contains(Deed(i)));
    m_pEnvelope->setPicture(fillIn("letter_%d.png", kind));
    Time->setText(daysAgo(sent));

    constexpr float margin = 9;
    const auto words =
        make<RichBox>(Size{RichBoxPosition->size().width, 0}, "<prop FFEFE3C8-12>" + std::string(text));
    const auto things = rewardRow(gifts);
    // The layout's height is the least a row gets. A text 100 high needs 118 with both margins,
    // and the gifts add their height to that.
    const float ownHeight = std::max(size().height, words->size().height + 2 * margin);
    arrange(ownHeight + things->size().height);
    words->setPosition(0, -words->size().height); // below its place
    RichBoxPosition->add(words);
    m_pGifts->add(things);
}

static LetterRow::Deeds deedsFor(const sMailCell& mail, kmMailsTable table)
{
    using enum LetterRow::Deed;
    auto* letters = ZR_MailData::getInstance();
    // The uid is captured by value, as the click comes long after `mail` has gone out of reach.
    const auto remove = [letters, table, uid = mail.uid] { letters->cs_mail_delete(table, uid); };
    switch (mail.type) {
    case sMailCell::Notice: return {{Delete, remove}};
    case sMailCell::Reward:
        return {{Take, [letters, table, uid = mail.uid] { letters->cs_mail_draw_reward(table, uid); }}};
    case sMailCell::FriendRequest:
    case sMailCell::FriendRequest2:
        if (ZR_FriendManager::getInstance()->is_friend(mail.sender)) return {{Delete, remove}}; // by now
        return {{Agree, [letters, table, uid = mail.uid] { letters->cs_mail_agree_friend(table, uid); }},
                {Refuse, remove}};
    case sMailCell::Letter:
    case sMailCell::UnsignedLetter:
        return {{Reply, [name = mail.senderName] { writeLetter(name); }}, {Delete, remove}};
    case sMailCell::LadderReport:
    case sMailCell::RobReport: {
        LetterRow::Deeds deeds{
            {Replay, [letters, table, uid = mail.uid] { letters->cs_hist_replay(table, uid); }}};
        if (mail.canBeatBack()) deeds.emplace(BeatBack, [letters, mail] { letters->beatBack(mail); });
        return deeds;
    }
    }
    // A type that the switch doesn't know gives a row without buttons.
    return {};
}

namespace {

class ZR_MailSelectMore : public View
{
public:
    explicit ZR_MailSelectMore(kmMailsTable table)
    {
        click("OnClickMore", [table] {
            auto* letters = ZR_MailData::getInstance();
            // Tables 1 to 3 hold letters, 4 and 5 reports, and each group has its own request.
            table < kmMailsPvp ? letters->cs_mail_more(table) : letters->cs_hist_more(table);
        });
        open("ccbfiles/obj_list_more.ccbi");
    }
};

}

void showLetters(List& list, kmMailsTable table)
{
    const auto mails = ZR_MailData::getInstance()->getMails(table);
    const int count = int(mails.size());
    const bool hasOlder = ZR_MailData::getInstance()->hasOlder(table);
    // hasOlder counts as one more row: 12 letters make 13 rows, and index 12 is the button. The
    // rows are made from the captured copy, so an index stays valid when the mailbox changes.
    list.showRows(count + hasOlder, [mails, count, table](int index) -> Ref<Node> {
        if (index == count) return make<ZR_MailSelectMore>(table);
        const sMailCell& mail = mails[size_t(index)];
        // A type of 0 or 9 takes envelope 1 or 8, while deedsFor still gets the real type.
        const int envelope = std::clamp<int>(mail.type, sMailCell::Notice, sMailCell::RobReport);
        return make<LetterRow>(envelope, mail.content(), mail.time, deedsFor(mail, table), mail.rewards);
    });
}
