/*
 * Holds the game's main scene and changes the pages in it. goTo checks the gate, showPage makes
 * sure that the scene is running, and enterLayer finds the page in the contents table, makes its
 * window and puts it in place of the old one. m_main, m_sub and m_page remember what is open, and
 * the lit tab, the music and the handling of repeated presses depend on them. Two timers look for
 * news of a rise and refresh the command bar, and onEnter carries out what was left to do while
 * another scene was running.
 */
#include "player/home/ZR_SceneMain.h"

#include "player/home/ZR_LayerMain.h"
#include "player/home/ZR_LayerMap.h"
#include "player/home/ZR_LayerRoleInfoHeader.h"
#include "player/settings/ZR_LayerSettingMain.h"

#include "contests/ZR_LayerPVP.h"
#include "contests/data/ZR_EmperorDataManager.h"
#include "contests/data/ZR_KingDataManager.h"
#include "events/ZR_LayerAllEvent.h"
#include "events/rewards/AchieveNews.h"
#include "events/rewards/ZR_LayerAchieve.h"
#include "events/shop/ZR_ShopMainView.h"
#include "raids/ZR_LayerDugeonAll.h"
#include "raids/ZR_LayerMainCampaign.h"
#include "social/chat/ZR_LayerChatMain.h"
#include "social/friends/ZR_LayerFriend.h"
#include "social/friends/ZR_LayerFriendChat.h"
#include "social/mail/ZR_MailEdit.h"
#include "social/mail/ZR_MailMainView.h"

#include "items/widgets/Reward.h"
#include "player/widgets/ZR_LayerNewFuncTip.h"
#include "player/widgets/ZR_LayerRoleLevelUp.h"
#include "player/widgets/ZR_LayerWarningHeader.h"
#include "social/widgets/LetterRow.h"
#include "team/ZR_LayerGerEquipment.h"
#include "team/ZR_LayerGerTeam.h"

#include "adventure/data/ZR_ExplorerManager.h"
#include "events/data/AchieveManager.h"
#include "events/data/DailyRewards.h"
#include "events/data/ZR_MoneyEevntManager.h"
#include "player/data/Badges.h"
#include "player/data/Rise.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_ServerList.h"
#include "social/data/Invitation.h"
#include "team/data/ZR_TeamData.h"

#include "core/ZR_Audio.h"
#include "core/text/Grade.h"
#include "ui/Hail.h"
#include "ui/Over.h"
#include "ui/message/ZR_Message.h"
#include "ui/message/ZR_MessageList.h"

#include "engine/Scheduler.h"

#include <algorithm>

namespace {

// Every page that enterLayer() opens.
struct Content {
    int main;
    bool hasHeader;
    // May give null for a sub that the page doesn't have; enterLayer then leaves everything as it
    // was.
    Ref<ZR_LayerWindow> (*open)(int sub);
    ZR_Audio::Music music = ZR_Audio::Hall;
};
// For windows that take no sub. The home screen gets its own later, when enterLayer calls
// enterSubLayer.
template <class Window>
Ref<ZR_LayerWindow> open(int)
{
    return make<Window>();
}
template <class Window>
Ref<ZR_LayerWindow> openAt(int sub)
{
    return make<Window>(sub);
}
// Two windows share this main: any sub but that of the lineup opens the equipment.
Ref<ZR_LayerWindow> openLineup(int sub)
{
    if (sub == page::lineup.sub) return make<ZR_LayerGerTeam>();
    return make<ZR_LayerGerEquipment>();
}
// Looked up by main. A page without a row here can't be opened by enterLayer and has no music of
// its own.
constexpr Content contents[] = {
    {page::home.main, true, open<ZR_LayerMain>},
    {page::campaign.main, true, openAt<ZR_LayerMainCampaign>, ZR_Audio::Map},
    {page::ladder.main, true, openAt<ZR_LayerPVP>},
    {page::lineup.main, false, openLineup},
    {page::charge.main, false, openAt<ZR_ShopMainView>, ZR_Audio::Market},
    {page::events.main, false, openAt<ZR_LayerAllEvent>},
    {page::settings.main, true, open<ZR_LayerSettingMain>},
    {page::friends.main, true, open<ZR_LayerFriend>},
    {page::challenges.main, true, open<ZR_LayerDugeonAll>},
    {page::mail.main, true, open<ZR_MailMainView>},
    {page::friendChat.main, true, open<ZR_LayerFriendChat>},
    {page::achievements.main, true, open<ZR_LayerAchieve>},
};

void playMusicOf(int main)
{
    const auto content = std::ranges::find(contents, main, &Content::main);
    if (content != std::end(contents)) ZR_Audio::getInstance()->playMusic(content->music);
}

// The command bar's tabs, from left to right.
constexpr struct {
    const char* click;
    Page page;
} tabs[] = {
    {"onMainClicked", page::home},      {"onPVEClicked", page::challenges}, {"onTeamClicked", page::general},
    {"onRoleClicked", page::adventure}, {"onShopClicked", page::boxes},     {"onOtherClicked", page::events},
    {"onPVPClicked", page::friends},
};

// Which one is lit on a page: the one that leads there. Who fights on the map has come through the challenges, not by
// exploring.
int tabOf(int main, int sub)
{
    // The ladder counts as a challenge too, so it lights the second tab, number 1. A map with the
    // adventure's sub keeps its main for the search below.
    const bool isMap = main == page::campaign.main && sub != page::adventure.sub;
    if (isMap || main == page::ladder.main) main = page::challenges.main;
    for (const Page& fromHome : {page::settings, page::mail, page::achievements})
        if (main == fromHome.main) main = page::home.main;
    const auto found = std::ranges::find(tabs, main, [](auto& tab) { return tab.page.main; });
    // With -1 no tab is lit.
    return found == std::end(tabs) ? -1 : int(found - tabs);
}

}

void goTo(Page page)
{
    // Where the gate doesn't admit him, he stays where he is.
    if (!ZR_RoleData::getInstance()->admits(page.gate)) return;
    switch (page.gate) {
    // The two contests are entered through their managers, not through the contents table.
    case Feature::King: return ZR_KingDataManager::getInstance()->goToContest();
    case Feature::Emperor: return ZR_EmperorDataManager::getInstance()->goToContest();
    default: showPage(page);
    }
}

void showPage(Page page)
{
    if (!ZR_SceneMain::running()) {
        const auto scene = ZR_SceneMain::makeScene();
        // Scenes stacked above the root go first, so that the new scene takes the place of the
        // root and nothing old is left beneath it.
        director::popToRootScene();
        director::replaceScene(scene);
    }
    // Relies on running() finding the new scene as soon as replaceScene has returned.
    ZR_SceneMain::running()->enterLayer(page.main, page.sub);
}

void showHeader(bool shown)
{
    if (auto* running = ZR_SceneMain::running()) running->show_role_info(shown);
}

void writeLetter(std::string_view recipient)
{
    // A letter lies over a page of the main scene, so that scene has to be there first.
    if (!ZR_SceneMain::running()) showPage(page::home);
    if (auto* shown = ZR_SceneMain::running()->getSubLayer()) shown->pushLayer(make<ZR_MailEdit>(recipient));
}

Ref<Scene> ZR_SceneMain::makeScene()
{
    const auto scene = make<Scene>();
    const auto main = make<ZR_SceneMain>();
    // The tag is how running() finds this node again.
    scene->add(main, 0, kTag);
    scene->add(make<ZR_LayerChatMain>(), 1);
    scene->add(make<AchieveNews>(), 100);
    return scene;
}

// Null while another scene runs, such as a fight, so callers have to check.
ZR_SceneMain* ZR_SceneMain::running()
{
    Scene* scene = director::runningScene();
    return scene ? dynamic_cast<ZR_SceneMain*>(scene->child(kTag)) : nullptr;
}

ZR_SceneMain::ZR_SceneMain()
{
    // button0, button1 and so on stand in the order of tabs, as updateButton compares their index
    // with that of tabOf.
    for (size_t i = 0; i < m_buttons.size(); ++i) bind("button" + std::to_string(i), m_buttons[i]);
    BIND(m_pNodeEnergyEffect);
    bind("m_pNodeFB", "m_pFBNumber", m_fb);
    for (const auto& tab : tabs) click(tab.click, [this, page = tab.page] { press(page); });
    on(&ZR_SceneMain::tellFetched);

    // From back to front: the map at -1, this bar at 50, the header at 100 and the news at 10086.
    if (Node* bar = open("ccbfiles/gui_main_command.ccbi")) bar->setZ(50);
    const auto map = make<ZR_LayerMap>();
    add(map, -1);
    m_header = make<ZR_LayerRoleInfoHeader>();
    add(m_header, 100);
    m_news = make<ZR_LayerWarningHeader>();
    add(m_news, 10086);

    AchieveManager::getInstance()->loginCheckAchieve();
    ZR_ExplorerManager::getInstance()->cs_explore_collect_left();
    // This node isn't in a scene yet. The home page needs none, but the friend chat would, as
    // enterLayer adds it to scene().
    enterLayer(page::home.main, 0);
    every("rise", 0.2f, [this](float) { tellRise(); });
    every("recovery", 1, [this](float) { tickOfRecovery(); });
    // The timer's first call is a second away; this one sets the bar right from the start.
    tickOfRecovery();
}

void ZR_SceneMain::onEnter()
{
    playMusicOf(m_main); // a fight has had its own
    ZR_LayerWindow::onEnter();
    sendInviteCode();
    // Comes last because it may open another page.
    will_go_next_layer();
}

void ZR_SceneMain::enterLayer(int main, int sub)
{
    const auto content = std::ranges::find(contents, main, &Content::main);
    if (content == std::end(contents)) return;
    const auto window = content->open(sub);
    if (!window) return; // it has no such part

    // The page beneath stays the open one: m_main, the tab, the music and the header don't change.
    // An earlier chat is removed by its tag, so there is one at most.
    if (main == page::friendChat.main) { // lies over the page that is open
        constexpr int z = 7, tag = 111;
        scene()->removeChildren(tag);
        return scene()->add(window, z, tag);
    }
    // m_main and m_sub have to be set before updateButton, which reads both.
    m_main = main;
    playMusicOf(main);
    m_sub = sub;
    updateButton();
    show_role_info(content->hasHeader);
    m_page = window.get();
    // There is no page yet when the constructor calls, so the first window is opened and later
    // ones replace what is shown.
    if (ZR_LayerWindow* shown = getSubLayer())
        shown->replaceLayer(window, true);
    else
        openOver(window);
    // Only now, with the home screen in its place, can it open a window of its own.
    if (auto* home = dynamic_cast<ZR_LayerMain*>(window.get())) home->enterSubLayer(sub);
    // Put off until this call has returned, by which time the new page is in place.
    scheduler::after(0, bound(this, [this] { delete_drop_msg(); }));
}

void ZR_SceneMain::show_role_info(bool shown)
{
    m_header->setVisible(shown);
    m_news->standBelowHeader(shown);
}

// What was opened over the page before.
void ZR_SceneMain::delete_drop_msg()
{
    // The constructor's enterLayer may come this far without a scene.
    if (Scene* on = scene()) on->removeChildren(overTag);
}

void ZR_SceneMain::press(Page tab)
{
    // The page counts as open only while no further window lies on it; otherwise the tab leads
    // straight back to it.
    const bool isOpen = m_main == tab.main && m_sub == tab.sub && getSubLayer() == m_page.get();
    const double now = scheduler::realTime();
    // A press at 10.0 makes one at 10.5 do nothing, while one at 11.0 opens the page afresh. The
    // ignored press doesn't move m_pressedAt, so fast tapping can't prolong the wait.
    if (isOpen && now < m_pressedAt + 1) return;
    m_pressedAt = now;
    // Has to happen before goTo makes the window, so that the page begins with the first general.
    if (tab.main == page::general.main) ZR_TeamData::getInstance()->nowGer = 0;
    goTo(tab);
}

void ZR_SceneMain::updateButton()
{
    for (int i = 0; i < std::ssize(m_buttons); ++i)
        m_buttons[size_t(i)]->setSelected(i == tabOf(m_main, m_sub));
}

void ZR_SceneMain::update_fb_times() { m_fb.show(openChallenges()); }

void ZR_SceneMain::tickOfRecovery()
{
    // The place of page::adventure in tabs, counted from 0. It has to change with their order.
    constexpr size_t adventure = 3;
    m_buttons[adventure]->setOpacity(ZR_RoleData::getInstance()->isOpen(Feature::Adventure) ? 255 : 110);
    m_pNodeEnergyEffect->setVisible(ZR_MoneyEevntManager::getInstance()->mealWaits());
    update_fb_times();
}

// As soon as nothing else lies over the page, and he presses nothing.
void ZR_SceneMain::tellRise()
{
    auto* rise = Rise::getInstance();
    if (m_main == page::home.main) rise->isVisiting = false;
    if (!rise->mayBeTold() || !(rise->isNews() || ZR_LayerNewFuncTip::isDue())) return;
    const Node& bar = *m_buttons.front();
    // The middle of the first tab serves as a probe: if it can't be touched, something lies over
    // the page. The timer tries again 0.2 seconds later.
    const Rect place = bar.worldBox();
    const bool isFree = touches::enabled() && !touches::isPressed(*scene()) && !isHailing() &&
                        touches::isInSight(bar, {place.x + place.width / 2, place.y + place.height / 2});
    if (!isFree) return;
    // The rise goes first; a tip that is due as well waits for a later call.
    if (rise->isNews())
        hail([] { return make<ZR_LayerRoleLevelUp>(); });
    else
        ZR_LayerNewFuncTip::getIsGoNewTip();
}

// Where the result of a battle has sent him.
void ZR_SceneMain::will_go_next_layer()
{
    // Taken out as it is read, or each return to this scene would send him there again.
    switch (std::exchange(ZR_RoleData::getInstance()->willShowLayer, NoTip)) {
    case NoTip: break;
    case RecruitGeneralTip: return goTo(page::boxes);
    case RecruitItemTip: return goTo(page::events);
    case LevelUpTip: return goTo(page::ingots);
    case AdventureTip: return goTo(page::adventure);
    case GeneralsTip: return goTo(page::bagGenerals);
    case EquipmentTip: return goTo(page::bagEquipment);
    }
}

// ---- Rewards of the day: they are fetched one by one, and told together.

void ZR_SceneMain::tellFetched(const DayFetched& fetched)
{
    std::vector<ZR_MessageList::Line> lines;
    for (const auto& reward : fetched.rewards)
        if (const RewardLook look(reward); !look.name.empty())
            lines.push_back({"恭喜主公您获得了:", look.text(), gradeColor(4)});
    if (!lines.empty()) ZR_MessageList::showMessageDetail(lines, 0.1f, this);
}

// ---- The code of the friend who has invited him, typed before he had a role.

void ZR_SceneMain::sendInviteCode()
{
    // The code is cleared before the answer comes, so it is sent once, even if the scene is
    // entered again. After a wrong code he has to type it anew in the settings.
    const std::string code = std::exchange(ZR_ServerList::getInstance()->inviteCode, {});
    if (code.empty()) return;
    Invitation::getInstance()->cs_invite_input_invite_code(code, [](int result) {
        if (result == 1) return ZR_Message::toast("邀请码验证成功");
        ZR_Message::box("邀请码", "好友邀请码不正确。您可以在设置的邀请有礼中重新输入！");
    });
}
