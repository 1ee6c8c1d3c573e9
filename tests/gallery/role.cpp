/*
 * Shows the lord's own windows: header, details, level-up, settings, notices and the tips for
 * newly opened functions. Entries name a loader such as loadRole, which sends the requests whose
 * answers fill the singletons the windows read. Some entries then overwrite those singletons to
 * reach a rare state, which has to happen before the window is made. Helpers that return null have
 * put their content on the running scene, or had it put there, by themselves.
 */
#include "Gallery.h"

#include "engine/Director.h"
#include "generals/data/ZR_GerManager.h"
#include "player/data/LordSettings.h"
#include "player/data/Purchases.h"
#include "player/data/Rise.h"
#include "player/home/ZR_LayerRoleDetail.h"
#include "player/home/ZR_LayerRoleInfoHeader.h"
#include "player/home/ZR_LayerSBView.h"
#include "player/login/ZR_LayerNoticeSub.h"
#include "player/login/ZR_SceneNotice.h"
#include "player/settings/ZR_LayerSettingMain.h"
#include "player/widgets/ZR_LayerNewFuncTip.h"
#include "player/widgets/ZR_LayerNewFuncTipDivine.h"
#include "player/widgets/ZR_LayerRoleLevelUp.h"
#include "player/widgets/ZR_LayerWarningHeader.h"
#include "team/data/ZR_TeamData.h"

// Sends five requests: role, currency, settings, generals and team places. Windows that join
// several of these would otherwise be made with part of their data still at its defaults.
static void loadRole()
{
    auto* role = ZR_RoleData::getInstance();
    role->cs_role_info();
    role->cs_currency_info();
    LordSettings::getInstance()->cs_role_setting();
    ZR_GerManager::getInstance()->cs_ger_info();
    ZR_TeamData::getInstance()->cs_ger_pos_list();
}

// News on their way, in the middle of the strip.
static Ref<Node> broadcast(const Request& push)
{
    const auto strip = make<ZR_LayerWarningHeader>();
    // The strip joins the scene before the push is heard, so it is already there when the news
    // comes.
    director::runningScene()->add(strip);
    hear(push);
    // 110 frames of 0.1 are 11 seconds, enough to bring the text to the middle of its run.
    for (int i = 0; i < 110; ++i) director::frame(0.1f);
    return nullptr;
}

static void loadNotices() { ZR_PublicNoticeData::getInstance()->cs_message_notice(); }

// The tip for the part of the game that opens at this level.
static Ref<Node> newFunction(int level)
{
    // Sets the lord to the level and marks everything up to the level below as told. For 12 the
    // mark is 11, so just the openings of level 12 are still to be announced.
    ZR_RoleData::getInstance()->level = level;
    Rise::getInstance()->openingsToldUpTo = level - 1;
    // Called for its effect; the result is dropped and the tip doesn't come back as a node.
    ZR_LayerNewFuncTip::getIsGoNewTip();
    return nullptr;
}

// Notes the values from before the rise, then makes the window. The new level is the one the role
// holds at that time, so it should lie above the argument.
static Ref<ZR_LayerWindow> risenFrom(int level)
{
    Rise::getInstance()->add({.level = level, .energy = 7, .discovery = 3});
    return make<ZR_LayerRoleLevelUp>();
}

static const Exhibits role{
    {"ZR_LayerRoleInfoHeader", [] { return make<ZR_LayerRoleInfoHeader>(); }, "lord12", loadRole},
    {"ZR_LayerRoleDetail", [] { return make<ZR_LayerRoleDetail>(); }, "lord12", loadRole},
    {"ZR_LayerRoleDetail lord60", [] { return make<ZR_LayerRoleDetail>(); }, "lord60", loadRole},
    {"ZR_LayerRoleDetail rich",
     [] {
         // The largest values the display may have to hold: 2'147'483'647 is the top of a signed
         // 32-bit number and 255 that of a byte. Energy is even above its own maximum. With a long
         // name as well, this shows whether the layout has room.
         auto* role = ZR_RoleData::getInstance();
         role->name = "齐天大圣孙悟空到此一游";
         role->gold = role->coin = role->reputation = role->goldUsed = 2'147'483'647;
         role->energy = {.left = 9999, .max = 255};
         role->discovery.left = role->pvp.left = role->plunder.left = role->randomPvpTimes = 255;
         return make<ZR_LayerRoleDetail>();
     },
     "lord60", loadRole},
    {"ZR_LayerRoleLevelUp", [] { return risenFrom(11); }, "lord12", loadRole},
    {"ZR_LayerRoleLevelUp much",
     [] {
         // The lord is lifted to 18 first, so the window tells of a rise over four levels, from
         // 14.
         ZR_RoleData::getInstance()->level = 18;
         return risenFrom(14);
     },
     "lord12", loadRole},
    {"ZR_LayerRewardMore",
     [] {
         // The gift is asked for before the settings open, so the reward pop-up comes together
         // with that page.
         LordSettings::getInstance()->cs_gift_request("taoyuan");
         return make<ZR_LayerSettingMain>();
     },
     "lord12", loadRole},
    {"ZR_LayerSettingMain", [] { return make<ZR_LayerSettingMain>(); }, "lord12", loadRole},
    {"ZR_LayerSettingMain secret",
     [] {
         const auto settings = make<ZR_LayerSettingMain>();
         // Calls the click handler directly, which opens the secret part without a touch.
         settings->onSecretClick();
         return settings;
     },
     "lord12", loadRole},
    {"ZR_NodeUnitRegist",
     [] {
         const auto row = make<ZR_NodeUnitRegist>();
         row->setPosition(17, 300);
         return row;
     }},
    {"ZR_SceneNotice", [] { return make<ZR_SceneNotice>(); }, "lord12", loadNotices},
    {"ZR_LayerNoticeSub",
     [] { return make<ZR_LayerNoticeSub>(ZR_PublicNoticeData::getInstance()->pages.front()); }, "lord12",
     loadNotices},
    {"ZR_LayerWarningHeader", [] { return broadcast(Request(30002).text("孙伯符").u16(12).u16(0).u16(65)); }},
    {"ZR_LayerWarningHeader booty",
     [] { return broadcast(Request(10212).text("关云长").u32(205).u8(1).u16(2).u16(1)); }},
    {"offerTimes",
     [] {
         offerTimes(kBuyTimesPvp);
         return nullptr;
     },
     "lord12", loadRole},
    {"ZR_LayerSBView", [] { return make<ZR_LayerSBView>(); }},
    {"ZR_LayerNewFuncTipDivine", [] { return make<ZR_LayerNewFuncTipDivine>(); }},
    {"ZR_LayerNewFuncTip 5", [] { return newFunction(5); }},
    {"ZR_LayerNewFuncTip 10", [] { return newFunction(10); }},
    {"ZR_LayerNewFuncTip 12", [] { return newFunction(12); }},
    {"ZR_LayerNewFuncTip 15", [] { return newFunction(15); }},
    {"ZR_LayerNewFuncTip 20", [] { return newFunction(20); }},
    {"ZR_LayerNewFuncTip 22", [] { return newFunction(22); }},
    {"ZR_LayerNewFuncTip 25", [] { return newFunction(25); }},
    {"ZR_LayerNewFuncTip 28", [] { return newFunction(28); }},
    {"ZR_LayerNewFuncTip 30", [] { return newFunction(30); }},
    {"ZR_LayerNewFuncTip 32", [] { return newFunction(32); }},
    {"ZR_LayerNewFuncTip 35", [] { return newFunction(35); }},
    {"ZR_LayerNewFuncTip 50", [] { return newFunction(50); }},
};
