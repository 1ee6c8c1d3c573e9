/*
 * Shows the windows for binding accounts, sharing and inviting, and the settings row that tells
 * which account is bound. The row takes its state from a stored setting.
 */
#include "Gallery.h"

#include "engine/files/Settings.h"
#include "sharing/ZR_LayerWebChatInvite.h"
#include "sharing/ZR_LayerWeiboBand.h"
#include "sharing/ZR_LayerWeiboShare.h"
#include "sharing/ZR_LayerYYBLogin.h"
#include "sharing/ZR_NodeUnitWeibo.h"
#include "sharing/data/WeiboManager.h"

static Ref<Node> row(WeiboManager::Kind bound)
{
    // The result is dropped on purpose: the manager should exist before the setting is written, so
    // that nothing done at its creation comes after that.
    WeiboManager::getInstance();
    // Must precede the row, which is made without being told the kind.
    settings::set("LastWeiboType", int(bound));
    const auto row = make<ZR_NodeUnitWeibo>();
    row->setPosition(17, 300);
    return row;
}

static const Exhibits sharing{
    {"ZR_LayerWeiboBand",
     [] { return make<ZR_LayerWeiboBand>("绑定微博", "绑定微博，可得元宝50。请选择："); }},
    {"ZR_LayerWeiboShare",
     [] { return make<ZR_LayerWeiboShare>(WeiboManager::getRandmessage(0, WeiboManager::Sina)); }},
    {"ZR_LayerWebChatInvite",
     [] { return make<ZR_LayerWebChatInvite>("A7K2Q9", "我在[3区赤壁之战 ]等你！"); }},
    {"ZR_LayerYYBLogin", [] { return make<ZR_LayerYYBLogin>(); }},
    {"ZR_NodeUnitWeibo", [] { return row(WeiboManager::None); }},
    {"ZR_NodeUnitWeibo bound", [] { return row(WeiboManager::Tencent); }},
};
