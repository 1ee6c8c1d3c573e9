#include "player/home/ZR_SceneMain.h"

#include "player/home/ZR_LayerMain.h"
#include "player/home/ZR_LayerMap.h"
#include "player/home/ZR_LayerRoleInfoHeader.h"
#include "player/settings/ZR_LayerSettingMain.h"

#include "items/widgets/Reward.h"
#include "player/widgets/ZR_LayerWarningHeader.h"

#include "events/data/AchieveManager.h"
#include "events/data/DailyRewards.h"
#include "events/data/ZR_MoneyEevntManager.h"
#include "player/data/Badges.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_SDKManager.h"
#include "player/data/ZR_ServerList.h"
#include "team/data/ZR_TeamData.h"

#include "core/text/Grade.h"
#include "ui/message/ZR_Message.h"

#include "engine/Scheduler.h"
#include "engine/files/Settings.h"

#include <algorithm>
#include <ranges>

namespace {

constexpr int commandBarTag = 107;

// Every page that enterLayer() opens. A page whose window doesn't exist yet says so.
struct Page {
    int main;
    bool hasHeader;
    Ref<ZR_LayerWindow> (*open)(int sub) = nullptr;
};
const Page pages[] = {
    {1, true, [](int) -> Ref<ZR_LayerWindow> { return make<ZR_LayerMain>(); }},
    {2, true},  // campaign and adventure
    {3, true},  // contests between players
    {4, false}, // lineup
    {5, false}, // shop
    {6, false}, // events
    {7, true, [](int) -> Ref<ZR_LayerWindow> { return make<ZR_LayerSettingMain>(); }},
    {8, true},  // friends
    {9, true},  // challenges
    {10, true}, // mail
    {11, true}, // chat with a friend, over the page that is open
    {12, true}, // achievements
};

// Which tab is lit on a page.
int tabOf(int main)
{
    constexpr int pagesOfTabs[] = {1, 9, 4, 2, 5, 6};
    const auto found = std::ranges::find(pagesOfTabs, main);
    return found == std::end(pagesOfTabs) ? -1 : static_cast<int>(found - pagesOfTabs);
}

}

void goTo(int main, int sub)
{
    if (auto* running = ZR_SceneMain::running()) return running->enterLayer(main, sub);
    const auto scene = ZR_SceneMain::scene();
    director::popToRootScene();
    director::replaceScene(scene);
    ZR_SceneMain::running()->enterLayer(main, sub);
}

void showHeader(bool shown)
{
    if (auto* running = ZR_SceneMain::running()) running->show_role_info(shown);
}

Ref<Scene> ZR_SceneMain::scene()
{
    touches::setEnabled(true);
    const auto scene = make<Scene>();
    const auto main = make<ZR_SceneMain>();
    scene->add(main, 0, kTag);
    return scene;
}

ZR_SceneMain* ZR_SceneMain::running()
{
    Scene* scene = director::runningScene();
    return scene ? dynamic_cast<ZR_SceneMain*>(scene->child(kTag)) : nullptr;
}

ZR_SceneMain::ZR_SceneMain()
{
    scheduler::setTimeScale(1); // a battle may have left it higher

    for (int i = 0; i < 6; ++i) bind("button" + std::to_string(i), m_buttons[i]);
    bind("m_pNodeEnergyEffect", m_pNodeEnergyEffect);
    bind("m_pNodeFB", "m_pFBNumber", m_fb);
    click("onMainClicked", [this] { press({1, 0}); });
    click("onPVEClicked", [this] { press({9, 0, true}); });
    click("onTeamClicked", [this] {
        ZR_TeamData::getInstance()->curIndex = 0;
        ZR_TeamData::getInstance()->nowGer = 0;
        press({4, 27});
    });
    click("onRoleClicked", [this] { onQiyuCallBack(); });
    click("onShopClicked", [this] { press({5, 32}); });
    click("onOtherClicked", [this] { press({6, 0}); });
    click("onPVPClicked", [this] { press({8, 9}); });
    on(11006, &ZR_SceneMain::sc_daily_draw);

    if (Node* bar = open("ccbfiles/gui_main_command.ccbi")) {
        bar->setZ(50);
        bar->tag = commandBarTag;
    }
    const auto map = make<ZR_LayerMap>();
    add(map, -1);
    m_header = make<ZR_LayerRoleInfoHeader>();
    add(m_header, 100);
    add(make<ZR_LayerWarningHeader>(), 10086);

    AchieveManager::getInstance()->loginCheckAchieve();
    enterLayer(1, 0);
    countDailyClaims();
    sendInviteCode();
    every("recovery", 1, [this](float) { tickOfRecovery(); });
    tickOfRecovery();
}

void ZR_SceneMain::onEnter()
{
    ZR_LayerWindow::onEnter();
    will_go_next_layer();
}

void ZR_SceneMain::enterLayer(int main, int sub)
{
    m_main = main;
    m_sub = sub;
    const auto page = std::ranges::find(pages, main, &Page::main);
    const bool isKnown = page != std::end(pages);
    if (isKnown && !page->open) return ZR_Message::toast("主公，此功能尚未开放");
    updateButton();
    show_role_info(!isKnown || page->hasHeader);
    if (!isKnown) return;
    const auto window = page->open(sub);
    if (ZR_LayerWindow* shown = getSubLayer())
        shown->replaceLayer(window, true);
    else
        pushLayer(window, false);
    scheduler::after(0, bound(this, [this] { delete_drop_msg(); }));
}

void ZR_SceneMain::show_role_info(bool shown) { m_header->setVisible(shown); }

// Information that was opened over the page before.
void ZR_SceneMain::delete_drop_msg()
{
    for (const int tag : {100888000, 100886000, 100887000})
        if (Scene* on = Node::scene()) on->removeChildren(tag);
}

void ZR_SceneMain::press(Tab tab)
{
    const bool isOpen = m_main == tab.main && (tab.ignoresSub || m_sub == tab.sub);
    const double now = scheduler::realTime();
    if (isOpen && now < m_pressedAt + 1) return;
    m_pressedAt = now;
    enterLayer(tab.main, tab.sub);
}

void ZR_SceneMain::onQiyuCallBack()
{
    if (ZR_RoleData::getInstance()->admits(Feature::Adventure)) press({2, 10});
}

void ZR_SceneMain::onAchieveCallBack() { press({12, 0, true}); }

void ZR_SceneMain::updateButton()
{
    for (int i = 0; i < 6; ++i)
        if (m_buttons[i]) m_buttons[i]->setSelected(i == tabOf(m_main));
}

void ZR_SceneMain::update_fb_times() { m_fb.show(openChallenges()); }

void ZR_SceneMain::tickOfRecovery()
{
    // Free energy that he hasn't looked at yet.
    constexpr const char* looked[] = {"isClickEnergy1_1", "isClickEnergy2_1"};
    const uint32_t now = SocketClient::getInstance()->getServerTime();
    bool waits = false;
    for (int i = 0; i < 2; ++i) {
        const auto& gift = ZR_MoneyEevntManager::getInstance()->energyGifts[i];
        if (gift.startTime > now || gift.enTime <= now) continue;
        waits = gift.isGet != 2 && !settings::getBool(looked[i]);
        break;
    }
    m_pNodeEnergyEffect->setVisible(waits);
    update_fb_times();
}

// Where the result of a battle has sent him.
void ZR_SceneMain::will_go_next_layer()
{
    switch (std::exchange(ZR_RoleData::getInstance()->willShowLayer, NoTip)) {
    case NoTip: break;
    case RecruitGeneralTip: return enterLayer(5, 32);
    case RecruitItemTip: return enterLayer(6, 0);
    case LevelUpTip: return enterLayer(5, 29);
    case AdventureTip: return enterLayer(2, 10);
    case GeneralsTip:
    case EquipmentTip: return ZR_Message::toast("主公，此功能尚未开放"); // the bag
    }
}

// ---- Rewards of the day: they are fetched one by one, and told together.

void ZR_SceneMain::countDailyClaims() { m_dailyClaims = DailyRewards::getInstance()->waiting(); }

void ZR_SceneMain::sc_daily_draw(SerBuffer& reply)
{
    if (reply.u8() != 1) return;
    --m_dailyClaims;
    if (!DailyRewards::getInstance()->fetchesAll) return;

    const int kind = reply.u8(), id = reply.u8();
    if (const RewardTemplete* templete = DailyRewards::getInstance()->find(kind, id))
        for (const auto& reward : templete->rewards | std::views::take(4))
            if (const RewardLook look(reward); !look.name.empty())
                m_dailyRewards.push_back({"恭喜主公您获得了:", look.text(), gradeColor(4)});
    if (m_dailyClaims > 0 || m_dailyRewards.empty()) return;
    ZR_MessageList::showMessageDetail(std::exchange(m_dailyRewards, {}), 0.1f, this);
    dirty();
}

// ---- The code of the friend who has invited him, typed before he had a role.

void ZR_SceneMain::sendInviteCode()
{
    const std::string code = std::exchange(ZR_ServerList::getInstance()->inviteCode, {});
    if (code.empty()) return;
    once(11821, &ZR_SceneMain::sc_invite_code);
    Request(11820).text(code).sendAndWait(20);
}

void ZR_SceneMain::sc_invite_code(SerBuffer& reply)
{
    ZR_Message::removeWait();
    if (reply.u8() != 1) {
        ZR_Message::box("邀请码", "好友邀请码不正确。您可以在设置的邀请有礼中重新输入！");
        return;
    }
    ZR_Message::toast("邀请码验证成功");
    ZR_RoleData::getInstance()->invitation.isInputInviteCode = true;
    ZR_RoleData::getInstance()->invitation.code = reply.text();
}
