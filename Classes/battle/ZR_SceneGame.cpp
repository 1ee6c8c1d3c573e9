/*
 * Plays a recorded fight as a scene and then hands over to the result. The constructor builds
 * field, names and manager; walkIn brings the armies in, startFight lets the manager play the
 * record frame by frame, and player_ani_over and delayOver end it. The winner is fixed in the
 * record, so skipping shortens what is seen but doesn't change who has won. The time scale belongs
 * to the whole program: keepPace sets it, and onExit must put it back.
 */
#include "battle/ZR_SceneGame.h"

#include "core/Dice.h"
#include "core/ZR_Audio.h"
#include "core/net/Questions.h"
#include "core/text/Tables.h"
#include "core/text/Text.h"
#include "player/data/ZR_RoleData.h"
#include "ui/message/ZR_Message.h"

#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "engine/files/Settings.h"

namespace {

// Layouts of the ground, of what stands on it, and of what hangs before it.
struct Map {
    std::string bottom = "ccbfiles/obj_battle_bottom.ccbi", field = "ccbfiles/gui_battle_main.ccbi",
                up = "ccbfiles/obj_battle_up.ccbi";
};

// 0 is any.
Map findMap(int id)
{
    std::vector<Map> maps;
    eachRow("xml/chapter/maps.xml", [&](Row row) {
        if (id == 0 || row.number("id") == id)
            maps.push_back({std::string(row["bottom"]), std::string(row["ccb"]), std::string(row["up"])});
    });
    // If several rows fit, one is drawn by lot; dice counts from 1, hence the step back to an
    // index. If none fits, the default layouts are used.
    return maps.empty() ? Map() : maps[size_t(dice(int(maps.size()))) - 1];
}

constexpr float heraldSeconds = 0.7f;

// Whether the lord has chosen double speed, which either rank opens.
std::string speedSetting() { return fillIn("speedup%u", ZR_RoleData::getInstance()->uid); }
bool mayDouble()
{
    const auto* role = ZR_RoleData::getInstance();
    return role->vipLevel >= role->speedX2VipLv || role->level >= role->speedX2Lv;
}

std::vector<RewardTempleteValue> gainsOf(const Battle& battle)
{
    std::vector<RewardTempleteValue> gains;
    std::visit(
        [&gains](const auto& outcome) {
            // Outcomes without a gains method compile too, and yield an empty list.
            if constexpr (requires { outcome.gains(); }) gains = outcome.gains();
        },
        battle.outcome);
    std::erase_if(gains, [](auto& gain) { return gain.number == 0; });
    return gains;
}

}

void playBattle(Battle battle)
{
    // Read first, because the battle is moved away below.
    const bool isReplay = std::holds_alternative<outcome::Replay>(battle.outcome);
    const auto* before = ZR_SceneGame::running();
    // Comes before the check for a running fight, so late gains are shown even while another fight
    // goes on.
    if (questions::isTooLate()) return showRewards(gainsOf(battle)); // nobody waits for it any more
    // A fight still being played isn't interrupted: the new one is dropped.
    if (before && !before->isOver()) return;
    const auto game = make<ZR_SceneGame>(std::move(battle));
    if (!game) return;
    const auto scene = make<Scene>();
    scene->add(game);
    // A finished fight gives up its place, so that fights in a row don't pile up on the stack of
    // scenes.
    if (before)
        director::replaceScene(scene);
    else
        director::pushScene(scene, isReplay);
}

ZR_SceneGame* ZR_SceneGame::running()
{
    if (const Scene* scene = director::runningScene())
        for (const auto& child : scene->children())
            if (auto* game = dynamic_cast<ZR_SceneGame*>(child.get())) return game;
    return nullptr;
}

// The gains are read from m_battle, since the parameter has been moved from by then; m_battle must
// therefore be declared before m_gains.
ZR_SceneGame::ZR_SceneGame(Battle battle) : m_battle(std::move(battle)), m_gains(untold(gainsOf(m_battle)))
{
    bind("a", m_a);
    bind("b", m_b);
    bind("boss", m_boss);
    bind("cao", m_cao);
    BIND(m_pNodePosOwn, m_pNodePosArmy);
    bind("morehide", m_morehide);
    bind("moreshow", m_moreshow);
    BIND(m_pNodeJump);
    bind("skip", m_skip.open);
    bind("noSkip", m_skip.closed);
    bind("skipFrom", m_skipFrom);
    BIND(m_pNodeSpeedX1, m_pNodeSpeedX2);
    bind("double", m_double.open);
    bind("noDouble", m_double.closed);
    bind("doubleFrom", m_doubleFrom);
    BIND(m_pNodeOtherRole, m_pNodeRole, m_pOtherRoleName, m_pOtherRoleLevel, m_pRoleName, m_pRoleLevel,
         m_pNodeDungeon, m_pLabelDungeonLevel);
    click("goMainMenu", [this] { goMainMenu(); });
    click("onButX2", [this] { onButX2(); });
    click("onButX1", [this] { setDouble(false); });
    openMap();
    if (failed()) return;

    m_pNodeJump->setVisible(false);
    showNames();
    loadArmy();
    // The saved wish counts only while double speed is open to him.
    showSpeed(mayDouble() && settings::getBool(speedSetting()));
    m_skip.show(maySkip());
    m_double.show(mayDouble());
    const auto* pve = std::get_if<outcome::Pve>(&m_battle.outcome);
    m_skipFrom->setVisible(pve && pve->countsStars); // else no stars will ever open it
    m_doubleFrom->setText(fillIn("%d级开启", ZR_RoleData::getInstance()->speedX2Lv));
    // Needs the manager that loadArmy has made, as does the rehearsal below.
    every("walk in", 0.1f, [this](float) { walkIn(); });
    every("rehearse", 0.05f, [this](float) { m_manager->rehearse(*m_unseen); });
}

void ZR_SceneGame::openMap()
{
    const Map map = findMap(m_battle.map);
    open(map.field);
    if (failed()) return;
    m_unseen = make<Node>();
    add(m_unseen, -2);
    // A little larger than the screen, so that no edge is seen when the ground trembles.
    constexpr float more = 0.03f;
    // On a screen 1000 wide the ground becomes 1030 wide and moves 15 to the left, so that 15 hang
    // over on either side.
    const auto ground = make<Node>();
    ground->setScale(1 + more);
    ground->setPosition(size().width * -more / 2, size().height * -more / 2);
    add(ground, -1);
    // Without its scenery a fight is still a fight.
    if (const auto bottom = layout::read(map.bottom).root) ground->add(bottom);
    if (map.up.empty()) return;
    if (const auto up = layout::read(map.up).root) add(up, 300);
}

void ZR_SceneGame::showNames()
{
    const auto plate = [](Node& plate, Label& name, Label& level, const std::string& who, int rank) {
        // Without a name the whole plate is hidden; with a name but level 0, just the level.
        plate.setVisible(!who.empty());
        name.setText(who);
        level.setText(fillIn("Lv.%d", rank));
        level.setVisible(rank > 0);
    };
    plate(*m_pNodeRole, *m_pRoleName, *m_pRoleLevel, m_battle.ownName, m_battle.ownLevel);
    plate(*m_pNodeOtherRole, *m_pOtherRoleName, *m_pOtherRoleLevel, m_battle.otherName, m_battle.otherLevel);

    const auto* pve = std::get_if<outcome::Pve>(&m_battle.outcome);
    const int dungeon = pve ? pve->dungeonLevel : 0;
    m_pLabelDungeonLevel->setText(std::to_string(dungeon));
    m_pNodeDungeon->setVisible(dungeon > 0);
}

void ZR_SceneGame::loadArmy()
{
    // Homes 0 to 5 are the player's side, 6 to 11 the other.
    game_action_manager::Field field{.stage = this, .ground = m_a[0]->parent()};
    for (size_t i = 0; i < 6; ++i) {
        field.home[i] = m_a[i]->position();
        field.home[i + 6] = m_b[i]->position();
    }
    // Must follow the loop above, which would overwrite it. A boss at position -2 stands at
    // m_boss[1] instead of the common place.
    for (const p_fighter& fighter : m_battle.fight.fighters)
        if (fighter.isBoss && fighter.position < 0)
            field.home[size_t(slotOf(fighter.position))] = m_boss[size_t(-fighter.position - 1)]->position();
    for (size_t i = 0; i < field.before.size(); ++i) field.before[i] = m_cao[i]->position();
    field.side = {m_pNodePosOwn->position(), m_pNodePosArmy->position()};
    m_manager = std::make_unique<game_action_manager>(m_battle.fight, std::move(field));
}

// One of each army at a time.
void ZR_SceneGame::walkIn()
{
    // Empty places cost no time. With fighters at 0 and 3, the first call sends in 0, the second
    // passes over 1 and 2 and sends in 3, and the third runs on to 6, which means that this army
    // is complete.
    const auto next = [this](int first, int& at) {
        while (at < 6 && !m_manager->getActorByindex(first + at)) ++at;
        if (at < 6) m_manager->getActorByindex(first + at++)->enter();
    };
    next(0, m_walked[0]);
    next(6, m_walked[1]);
    // The shorter army waits here for the longer one; then the timer stops, so the herald is
    // called once.
    if (m_walked[0] < 6 || m_walked[1] < 6) return;
    stop("walk in");
    play("ready");
    after(heraldSeconds, [this] {
        // A record without actions has nothing to play and goes straight to its end.
        if (m_battle.fight.actions.empty()) return player_ani_over();
        play("start");
        after(heraldSeconds, [this] { startFight(); });
    });
}

void ZR_SceneGame::startFight()
{
    const auto* pve = std::get_if<outcome::Pve>(&m_battle.outcome);
    // With bestStars from 0 to 2 the button is seen, but goMainMenu answers it with a message;
    // below 0 it stays hidden.
    m_pNodeJump->setVisible(!pve || pve->bestStars >= 0);
    showDetails(false);
    touch.enabled = true;
    everyFrame("fight", [this](float seconds) {
        // Asked in each frame, since the manager's own pace may change during the fight. When
        // nothing is left to play, player_ani_over also stops this call.
        const bool goesOn = m_manager->go_to_play(seconds);
        goesOn ? keepPace() : player_ani_over();
    });
}

bool ZR_SceneGame::touchBegan(const Touch&)
{
    showDetails(!m_showsDetails);
    return false;
}

void ZR_SceneGame::showDetails(bool shown)
{
    m_showsDetails = shown;
    for (const auto& [hint, isTrue] : {std::pair(m_morehide, !shown), {m_moreshow, shown}}) {
        hint->stopActions();
        hint->run(fadeTo(0.2f, isTrue ? 255 : 0));
    }
    m_manager->each([shown](ZR_NodeShow& fighter) { fighter.setDetailShow(shown); });
}

void ZR_SceneGame::onButX2()
{
    if (mayDouble()) return setDouble(true);
    ZR_Message::toast(fillIn("主公升级到VIP%d可以使用加速功能", ZR_RoleData::getInstance()->speedX2VipLv));
}

void ZR_SceneGame::setDouble(bool on)
{
    settings::set(speedSetting(), on);
    showSpeed(on);
    keepPace();
}

void ZR_SceneGame::showSpeed(bool isDouble)
{
    // Which node is visible is itself the state: keepPace reads m_pNodeSpeedX1 to learn whether
    // time runs double.
    m_pNodeSpeedX1->setVisible(isDouble);
    m_pNodeSpeedX2->setVisible(!isDouble);
}

// Time itself is this scene's alone, as long as it is on stage.
void ZR_SceneGame::keepPace()
{
    // The player's wish multiplies the manager's pace: 2 times 0.5 gives 1. Once the fight is over
    // the wish counts as 1.
    const float wish = m_pNodeSpeedX1->visible() && !m_isOver ? 2 : 1;
    scheduler::setTimeScale(wish * m_manager->pace());
}

bool ZR_SceneGame::maySkip() const
{
    constexpr int wonEasily = 3;
    const auto* pve = std::get_if<outcome::Pve>(&m_battle.outcome);
    // Against the game's armies he must have won with three stars before; any other fight may be
    // skipped.
    return !pve || pve->bestStars >= wonEasily;
}

void ZR_SceneGame::goMainMenu()
{
    // A press during the cheers would otherwise end the fight a second time.
    if (m_isOver) return;
    if (!maySkip()) return ZR_Message::toast("主公，当前战况不明，不能跳过战斗。");
    m_manager->stop_all_action();
    player_ani_over(0.5f);
}

void ZR_SceneGame::player_ani_over(float cheers)
{
    stop("fight");
    // Set before keepPace, which would otherwise keep double speed for the cheers, and before the
    // result, so that playBattle may open the next fight.
    m_isOver = true;
    touch.enabled = false;
    keepPace();
    m_manager->each([isWon = m_battle.fight.isWon](ZR_NodeShow& fighter) {
        // Both sides are compared with the outcome: after a victory the own slots cheer, after a
        // defeat the others.
        if (isOwnSlot(fighter.slot()) == isWon) fighter.cheer();
    });
    after(cheers, [this] { delayOver(); });
}

void ZR_SceneGame::delayOver()
{
    ZR_Audio::getInstance()->playMusic(m_battle.isVictory() ? ZR_Audio::Won : ZR_Audio::Lost, false);
    for (const auto& gone : {m_pNodeSpeedX1, m_pNodeSpeedX2, m_pNodeJump, m_morehide, m_moreshow})
        gone->setVisible(false);
    m_gains->clear();
    showResult(m_battle, m_manager->summary());
}

void ZR_SceneGame::onEnter()
{
    View::onEnter();
    // Coming back on stage after the end starts neither the fight's pace nor its music again.
    if (m_isOver) return;
    keepPace();
    // One boss on either side is enough for the boss music.
    const bool hasBoss = std::ranges::any_of(m_battle.fight.fighters, &p_fighter::isBoss);
    ZR_Audio::getInstance()->playMusic(hasBoss ? ZR_Audio::Boss : ZR_Audio::Fight);
}

// Wherever the player goes, neither the pace of the fight nor its music goes with him.
void ZR_SceneGame::onExit()
{
    View::onExit();
    scheduler::setTimeScale(1);
    ZR_Audio::getInstance()->playMainMusic();
}
