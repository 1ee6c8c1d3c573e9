/*
 * Builds the settings page from rows that the server chooses and carries out what they switch.
 * onResetWnd matches the server's row numbers with a table of makers. Music, sound and the screen
 * lock are kept in the local settings and passed on to the audio or the platform at once, while
 * the night mute lives in LordSettings and is changed by a request. The simple rows open a window,
 * ask for a code or log out. Closing the page flushes the local settings.
 */
#include "player/settings/ZR_LayerSettingMain.h"

#include "core/OCandCppHelper.h"
#include "core/ZR_Audio.h"
#include "engine/files/Settings.h"
#include "generals/ZR_LayerShowPic.h"
#include "player/data/LordSettings.h"
#include "player/data/Pages.h"
#include "player/data/ZR_SDKManager.h"
#include "player/data/ZR_ServerList.h"
#include "player/login/ZR_SceneRegist.h"
#include "social/invitations/ZR_LayerInviteHelp.h"
#include "ui/message/ZR_Message.h"

namespace {

// A row with one button.
class ButtonRow : public View
{
public:
    ButtonRow(std::string_view file, std::string_view selector, std::function<void()> clicked)
    {
        // The handler is registered before the layout is opened, an order that the other views
        // here keep too.
        click(selector, std::move(clicked));
        open(file);
    }
};

// The row of the settings that keeps the screen on, and reminders silent at night.
class ZR_NodeUnitLock : public ZR_LayerWindow
{
public:
    ZR_NodeUnitLock();

    void onResetWnd() override;

private:
    void setLockScreen(bool on);
    void setNightMute(bool on);

    // Each is named for what it does.
    Ref<Button> m_pLockScreenOpen, m_pLockScreenClose, TimeTipOpen, TimeTipClose;
};

ZR_NodeUnitLock::ZR_NodeUnitLock()
{
    BIND(m_pLockScreenOpen, m_pLockScreenClose, TimeTipOpen, TimeTipClose);
    click("onLockScreenOpenClick", [this] { setLockScreen(true); });
    click("onLockScreenCloseClick", [this] { setLockScreen(false); });
    click("onTimeTipOpenClick", [this] { setNightMute(true); });
    click("onTimeTipCloseClick", [this] { setNightMute(false); });
    open("ccbfiles/obj_setting_unit07.ccbi");
    // Redraws the row when LordSettings change. setNightMute counts on this and asks for no redraw
    // itself.
    follow<LordSettings>();
}

void ZR_NodeUnitLock::onResetWnd()
{
    const bool isLit = settings::getBool("LockScreen"), isMute = LordSettings::getInstance()->isPushNightMute;
    // Of each pair, the button that would change the present state is visible: while the screen is
    // kept on, that is Close.
    m_pLockScreenOpen->setVisible(!isLit);
    m_pLockScreenClose->setVisible(isLit);
    TimeTipOpen->setVisible(!isMute);
    TimeTipClose->setVisible(isMute);
}

void ZR_NodeUnitLock::setLockScreen(bool on)
{
    // Stored before the redraw, because onResetWnd reads the setting back and knows nothing of the
    // argument.
    settings::set("LockScreen", on);
    OCandCppHelper::setLockSceen(on);
    dirty();
}

void ZR_NodeUnitLock::setNightMute(bool on)
{
    // Nothing is switched in this row: the buttons follow isPushNightMute in the store, not the
    // press.
    LordSettings::getInstance()->cs_role_push_setting(LordSettings::NightMute, on);
}

// The row of the settings that switches music and sounds.
class ZR_NodeUnitMusic : public View
{
public:
    ZR_NodeUnitMusic();

private:
    void setMusic(bool on);
    void setSound(bool on);
    void refresh();

    Ref<Button> musicOpen, musicClose, soundOpen, soundClose; // each is named for what it does
};

ZR_NodeUnitMusic::ZR_NodeUnitMusic()
{
    BIND(musicOpen, musicClose, soundOpen, soundClose);
    click("onMusicOnClick", [this] { setMusic(true); });
    click("onMusicOffClick", [this] { setMusic(false); });
    click("onSoundOnClick", [this] { setSound(true); });
    click("onSoundOffClick", [this] { setSound(false); });
    open("ccbfiles/obj_setting_unit06.ccbi");
    refresh();
}

void ZR_NodeUnitMusic::setMusic(bool on)
{
    // Stored the other way round: on = true writes musicOff = false, and refresh turns it back.
    // The sound is kept in the same way.
    settings::set("musicOff", !on);
    ZR_Audio::getInstance()->setBackGrondOpen(on);
    refresh();
}

void ZR_NodeUnitMusic::setSound(bool on)
{
    settings::set("soundOff", !on);
    ZR_Audio::getInstance()->setEffectsoundOpen(on);
    refresh();
}

// Reads both switches back from the settings, so the row keeps no state of its own that could
// differ from them. It must run after each change, as nothing else redraws this view.
void ZR_NodeUnitMusic::refresh()
{
    const bool music = !settings::getBool("musicOff"), sound = !settings::getBool("soundOff");
    musicOpen->setVisible(!music);
    musicClose->setVisible(music);
    soundOpen->setVisible(!sound);
    soundClose->setVisible(sound);
}

void askForCode()
{
    ZR_Message::edit("输入礼品码", "点击输入", "确定",
                     [](const std::string& code) { LordSettings::getInstance()->cs_gift_request(code); });
}

void askToLogOut()
{
    // Only a yes logs out; no step is given for a no, which leaves the game as it is.
    ZR_Message::box({.title = "切换账号",
                     .text = "主公要退出游戏，更换账号吗？",
                     .yes = "切换",
                     .no = "取消",
                     .then = [] { ZR_SDKManager::getInstance()->goLogout(); }});
}

}

ZR_LayerSettingMain::ZR_LayerSettingMain()
{
    BIND(panel);
    click("onSoldClick", [] { goTo(page::home); });
    open("ccbfiles/gui_main_setting.ccbi");
    // A change in LordSettings, such as another set of rows, rebuilds the panel.
    follow<LordSettings>();
}

// The rows set their values without flushing; doing it once here covers all the changes made while
// the page was open.
ZR_LayerSettingMain::~ZR_LayerSettingMain() { settings::flush(); }

void ZR_LayerSettingMain::onResetWnd()
{
    // What the server calls each row. Others, which this client doesn't have, leave no gap.
    constexpr int invitations = 2, giftCodes = 3;
    // Makers instead of finished nodes: a row is built only when the panel asks for it, and one
    // that the server didn't name isn't built at all.
    std::map<int, std::function<Ref<Node>()>> rows = {
        {invitations,
         [this] {
             return make<ButtonRow>("ccbfiles/obj_setting_unit02.ccbi", "onRewardDetailClick",
                                    [this] { pushLayer(make<ZR_LayerInviteHelp>()); });
         }},
        {giftCodes,
         [] { return make<ButtonRow>("ccbfiles/obj_setting_unit03.ccbi", "onCodeRewardClick", askForCode); }},
        {6, [] { return make<ZR_NodeUnitMusic>(); }},
        {7, [] { return make<ZR_NodeUnitLock>(); }},
        {9,
         [] { return make<ButtonRow>("ccbfiles/obj_setting_unit09.ccbi", "onUNRegistClick", askToLogOut); }},
        {10,
         [this] {
             return make<ButtonRow>("ccbfiles/obj_setting_unit10.ccbi", "onShowPicClick",
                                    [this] { pushLayer(make<ZR_LayerShowPic>()); });
         }},
    };
    // These two rows depend on hasCodes. Taking out their makers is enough, since the filter below
    // drops any kind that has none.
    if (!ZR_ServerList::getInstance()->hasCodes)
        for (const int row : {invitations, giftCodes}) rows.erase(row);
    // A copy, because the filter removes from it and the store's list must stay whole for later
    // redraws. If the server names 3, 5 and 6 while hasCodes is false, only 6 remains, and the
    // order of what remains is the server's.
    auto kinds = LordSettings::getInstance()->rows;
    std::erase_if(kinds, [&](int kind) { return !rows.contains(kind); });
    // The map is captured by copy, as the local one ends with this method while the list may ask
    // for a row later. at finds a maker each time, because the filter has left only kinds that the
    // map contains.
    panel->show(kinds, [rows](int kind, int) { return rows.at(kind)(); });
}

void ZR_LayerSettingMain::onSecretClick()
{
    ZR_Message::edit("彩蛋", "你好", "确定",
                     [](const std::string& words) { LordSettings::getInstance()->cs_secret(words); });
}

ZR_NodeUnitRegist::ZR_NodeUnitRegist()
{
    click("onRegistClick", [this] {
        // The settings page above this row opens the window; with no such page the press does
        // nothing. ZR_SceneRegist is made with its default arguments, hence in the guest's form,
        // which on closing returns to the settings.
        if (auto* settings = above<ZR_LayerSettingMain>(this)) settings->pushLayer(make<ZR_SceneRegist>());
    });
    open("ccbfiles/obj_setting_unit08.ccbi");
}
