#include "social/widgets/LetterRow.h"

#include "core/text/Text.h"
#include "ui/Countdown.h"
#include "ui/RichBox.h"

#include "engine/nodes/List.h"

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
    RichBoxPosition->setContent(
        make<RichBox>(RichBoxPosition->size(), "<prop FFEFE3C8-12>" + std::string(text)));
}

static LetterRow::Deeds deedsFor(const sMailCell& mail, kmMailsTable table)
{
    auto* letters = ZR_MailData::getInstance();
    const auto remove = [letters, table, uid = mail.uid] { letters->cs_mail_delete(table, uid); };
    switch (mail.type) {
    case sMailCell::Notice: return {{"删除", remove}};
    case sMailCell::Reward:
        return {{"领取", [letters, table, uid = mail.uid] { letters->cs_mail_draw_reward(table, uid); }}};
    case sMailCell::FriendRequest:
    case sMailCell::FriendRequest2:
        return {{"同意", [letters, table, uid = mail.uid] { letters->cs_mail_agree_friend(table, uid); }},
                {"拒绝", remove}};
    case sMailCell::Letter:
    case sMailCell::UnsignedLetter:
        return {{"回信", [name = mail.senderName] { writeLetter(name); }}, {"删除", remove}};
    case sMailCell::LadderReport:
    case sMailCell::RobReport: {
        LetterRow::Deeds deeds{
            {"回放", [letters, table, uid = mail.uid] { letters->cs_hist_replay(table, uid); }}};
        if (mail.canBeatBack()) deeds.push_back({"反击", [letters, mail] { letters->beatBack(mail); }});
        return deeds;
    }
    }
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
    list.showRows(count ? count + 1 : 0, [mails, count, table](int index) -> Ref<Node> {
        if (index == count) return make<ZR_MailSelectMore>(table);
        const sMailCell& mail = mails[size_t(index)];
        return make<LetterRow>(mail.type, mail.content(), mail.time, deedsFor(mail, table));
    });
}
