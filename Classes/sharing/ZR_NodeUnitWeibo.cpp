/*
 * Shows one of two nodes, depending on whether a microblog is bound and its login still holds.
 * Logins and logouts go through WeiboManager, whose onChanged marks the row dirty, so that
 * onResetWnd chooses again.
 */
#include "sharing/ZR_NodeUnitWeibo.h"

#include "sharing/data/WeiboManager.h"

ZR_NodeUnitWeibo::ZR_NodeUnitWeibo()
{
    BIND(m_pNodeNotLogin, m_pNodeHasLogin, m_pTextLock);
    click("onSinaLoginClick", [] { WeiboManager::getInstance()->sinaLogin(); });
    click("onTCLoginClick", [] { WeiboManager::getInstance()->tcLogin(); });
    click("onLogOutClick", [] {
        auto* weibo = WeiboManager::getInstance();
        weibo->getWeiboType() == WeiboManager::Sina ? weibo->sinaLogout() : weibo->tcLogout();
    });
    open("ccbfiles/obj_setting_unit01.ccbi");
    WeiboManager::getInstance()->onChanged = bound(this, [this] { dirty(); });
}

void ZR_NodeUnitWeibo::onResetWnd()
{
    const auto kind = WeiboManager::getWeiboType();
    // The stored kind isn't enough: with Sina stored but its authorisation expired, both flags are
    // false and the login node returns.
    const bool isSina = kind == WeiboManager::Sina && WeiboManager::isSinaLogin();
    const bool isTencent = kind == WeiboManager::Tencent && WeiboManager::isTCLogin();
    m_pTextLock->setText(isSina ? "已经绑定了 新浪微博。" : "已经绑定了 腾讯微博。");
    m_pNodeHasLogin->setVisible(isSina || isTencent);
    m_pNodeNotLogin->setVisible(!isSina && !isTencent);
}
