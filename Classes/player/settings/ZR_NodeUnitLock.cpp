/*
 * Two switches, each a pair of buttons of which one is visible at a time. The screen lock is kept
 * in the local settings and takes effect at once, while the night mute is asked of ZR_RoleData.
 * onResetWnd draws both from the stored values, not from what was pressed.
 */
#include "player/settings/ZR_NodeUnitLock.h"

#include "core/OCandCppHelper.h"
#include "engine/files/Settings.h"
#include "player/data/ZR_RoleData.h"

ZR_NodeUnitLock::ZR_NodeUnitLock()
{
    bind("m_pLockScreenOpen", m_pLockScreenOpen);
    bind("m_pLockScreenClose", m_pLockScreenClose);
    bind("TimeTipOpen", TimeTipOpen);
    bind("TimeTipClose", TimeTipClose);
    click("onLockScreenOpenClick", [this] { setLockScreen(true); });
    click("onLockScreenCloseClick", [this] { setLockScreen(false); });
    click("onTimeTipOpenClick", [this] { setNightMute(true); });
    click("onTimeTipCloseClick", [this] { setNightMute(false); });
    open("ccbfiles/obj_setting_unit07.ccbi");
    on(10151, &ZR_NodeUnitLock::dirty);
}

void ZR_NodeUnitLock::onResetWnd()
{
    const bool isLit = settings::getBool("LockScreen"), isMute = ZR_RoleData::getInstance()->isPushNightMute;
    m_pLockScreenOpen->setVisible(!isLit);
    m_pLockScreenClose->setVisible(isLit);
    TimeTipOpen->setVisible(!isMute);
    TimeTipClose->setVisible(isMute);
}

void ZR_NodeUnitLock::setLockScreen(bool on)
{
    settings::set("LockScreen", on);
    OCandCppHelper::setLockSceen(on);
    dirty();
}

void ZR_NodeUnitLock::setNightMute(bool on)
{
    // Nothing is redrawn here, unlike in setLockScreen: the buttons follow isPushNightMute the
    // next time onResetWnd reads it.
    ZR_RoleData::getInstance()->cs_role_push_setting(ZR_RoleData::NightMute, on);
}
