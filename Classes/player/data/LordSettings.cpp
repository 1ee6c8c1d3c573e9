/*
 * Sends the lord's settings, gift codes and complaints to the server and takes in the answers.
 * Typed text goes through send(), which turns empty input away with a toast before anything is
 * asked.
 */
#include "player/data/LordSettings.h"

#include "core/RewardTempleteValue.h"
#include "player/data/Messages.h"
#include "ui/message/ZR_Message.h"

LordSettings::LordSettings()
{
    on(message::settings, [this](SerBuffer& reply) { rows = reply.list(reply.u16(), &SerBuffer::u8); });
}

void LordSettings::readPushSettings(SerBuffer& reply)
{
    reply.u8(); // whether duels are reported, which has no switch
    const bool isMute = reply.u8() == 1;
    // A reply cut short keeps the old value, though changed() goes out in either case.
    if (reply.ok()) isPushNightMute = isMute;
    changed();
}

void LordSettings::cs_role_setting() { Request(message::settings).send(); }

void LordSettings::cs_role_push_setting(PushSetting kind, bool on)
{
    ask(Request(message::setSetting).u8(kind).u16(on), 15, [=, this](SerBuffer& reply) {
        // Taken over only once the server has accepted it, so a refused switch keeps its old value
        // here. The other kinds aren't kept by this step.
        if (accepted(reply) && kind == NightMute) isPushNightMute = on;
    });
}

void LordSettings::send(const Question& what, const std::string& text, Heard answered)
{
    if (text.empty()) return ZR_Message::toast("输入为空");
    ask(Request(what).text(text), 60, std::move(answered));
}

void LordSettings::cs_gift_request(const std::string& code)
{
    send(message::giftCode, code, [](SerBuffer& reply) {
        static constexpr Refusal why[] = {{2, "此礼物码已经被使用！"},
                                          {3, "礼品码无效"},
                                          {4, "您不能重复领取同类型礼品"},
                                          {5, "未知错误"},
                                          {6, "请求超时"},
                                          {Refusal::Other, "检查网络"}};
        if (!accepted(reply, why)) return;
        // Not used, but it stands before the rewards.
        reply.u16();
        const auto gift = readRewards(reply);
        // A valid code may bring nothing to show, and then the toast tells him that it worked.
        if (gift.empty()) ZR_Message::toast("礼品码使用成功！");
        showRewards(gift);
    });
}

void LordSettings::cs_secret(const std::string& words)
{
    send(message::complaint, words, [](SerBuffer& reply) {
        // With any other result the server's own words follow in the reply, and the box shows them
        // as they are.
        if (readResult(reply) == 1) return ZR_Message::toast("成功");
        ZR_Message::box(" ", reply.text());
    });
}
