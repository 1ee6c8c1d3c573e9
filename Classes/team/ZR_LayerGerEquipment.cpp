/*
 * Shows one general at a time with his gear, destinies and aid, and leads to the windows that
 * change them. A reset gathers the uids of fighters and helpers, hands them to the carousel, then
 * draws the strip and the sheet. ZR_TeamData::nowGer is what carousel, strip and sheet agree on,
 * so whoever changes it must call showPortraits and showHim afterwards. The buttons look up nowGer
 * when pressed, and whether he fights or helps decides where they lead.
 */
#include "team/ZR_LayerGerEquipment.h"

#include "generals/ZR_LayerGerEnhance.h"
#include "generals/ZR_LayerGerUpdate.h"
#include "generals/ZR_LayerStarGer.h"
#include "generals/ZR_NodeGerList.h"
#include "generals/data/Messages.h"
#include "generals/data/ZR_StarGerManager.h"
#include "generals/widgets/GerCarousel.h"
#include "generals/widgets/ZR_LayerGeneralinfo.h"
#include "generals/widgets/ZR_NodeGer.h"
#include "items/ZR_LayerListEquipChange.h"
#include "items/data/ItemManager.h"
#include "items/widgets/ZR_NodeItem.h"
#include "player/data/Pages.h"
#include "player/data/ZR_RoleData.h"
#include "team/ZR_LayerAidGerBatBox.h"
#include "team/ZR_LayerAidGerBox.h"
#include "team/data/ZR_TeamData.h"
#include "team/widgets/ZR_NodeGerAid.h"

#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

#include "engine/nodes/List.h"

#include <algorithm>

// Returns a reference, so an assignment to nowGer() writes to the shared team data and not to a
// copy.
static uint64_t& nowGer() { return ZR_TeamData::getInstance()->nowGer; }

ZR_LayerGerEquipment::ZR_LayerGerEquipment()
{
    BIND(m_pNodeScroller, scrollSize);
    Ref<Node> m_pSpLeft, m_pSpRight;
    BIND(m_pSpLeft, m_pSpRight);
    click("onStripBackClicked", [this] { turnStrip(*m_pNodeScroller, -1); });
    click("onStripOnClicked", [this] { turnStrip(*m_pNodeScroller, 1); });
    BIND(m_pPlate, m_pDeeds, m_pNobody);
    bindAid();
    clickDeeds();
    open("ccbfiles/gui_equip_gerneral.ccbi");
    showArrows(*m_pNodeScroller, m_pSpLeft, m_pSpRight);

    m_cards = make<GerCarousel>(scrollSize->size());
    // The uid is stored first because both redraws read nowGer.
    m_cards->onTurned = [this] {
        nowGer() = m_cards->uid();
        showPortraits();
        showHim();
    };
    scrollSize->add(m_cards);
    follow<ZR_TeamData, ZR_GerManager, ItemManager, ZR_RoleData>();
    play("open");
}

void ZR_LayerGerEquipment::bindAid()
{
    constexpr const char *fighters[] = {"m_pNodeTreasure", "m_pMainGerCmd", "m_pMainHP"},
                         *helpers[] = {"m_pNodeLibox", "m_pNodeLiCmd", "m_pLiHP"};
    // The two name lists run in parallel: entry i of each is bound in the same step, and showHim
    // shows one group and hides the other.
    for (size_t i = 0; i < m_fighters.size(); ++i) {
        bind(fighters[i], m_fighters[i]);
        bind(helpers[i], m_helpers[i]);
    }
    BIND(m_pAidAddAtk, m_pAidAddHp);
    // The order must stay that of LiBox::Kind (Special 0, Attack 1, HP 2), as showAid indexes the
    // same array by kind.
    auto& [special, attack, hp] = m_bonuses;
    bind("m_pNodeSpecial", special.icon);
    bind("m_pSpecailName", special.name);
    bind("m_pLabelIsAcive", special.value);
    bind("m_pNodeAddAtk", attack.icon);
    bind("m_pAddAttakName", attack.name);
    bind("m_pLabelAddAttak", attack.value);
    bind("m_pNodeAddHp", hp.icon);
    bind("m_pAddHpName", hp.name);
    bind("m_pLabelHp", hp.value);
    BIND(m_pLabelFigterCovert, m_pAidAddAtkLi, m_pAidAddHpLi);
}

void ZR_LayerGerEquipment::clickDeeds()
{
    // Weapons take places 1 to 4 and treasures 5 to 8, so onBao2Click asks for place 6.
    for (int i = 1; i <= 4; ++i) {
        click("onWeapon" + std::to_string(i) + "Click", [this, i] { choose(i); });
        click("onBao" + std::to_string(i) + "Click", [this, i] { choose(i + 4); });
    }
    // The leading :: picks the free function that takes a uid; the plain name would find the
    // inherited member.
    click("onCardClick", [] { ::showGeneral(nowGer()); });
    click("onTeamClick", [] { goTo(page::lineup); });
    click("onAddHpClick", [this] { openOver(make<ZR_LayerGerAidHelp>()); });
    click("onStarClick", [this] { openStars(); });
    click("onResetClickLi", [this] { drill(); });
    // The fighter's and the helper's buttons differ only in the suffix and share their handlers;
    // exchange() finds out for itself which of the two he is.
    for (const std::string who : {"", "Li"}) {
        click("onChangeClick" + who, [this] { exchange(); });
        click("onLevelUpClick" + who,
              [this] { pushLayer(make<ZR_LayerGerUpdate>(nowGer(), GerCarousel::Lineup)); });
        click("onQualityUpClick" + who,
              [this] { pushLayer(make<ZR_LayerGerEnhance>(nowGer(), GerCarousel::Lineup)); });
    }
}

void ZR_LayerGerEquipment::onResetWnd()
{
    showHeader(false);
    // Gathered anew on each reset, since generals may have come or gone. Fighters go in before
    // helpers, and the strip relies on this same order.
    m_generals.clear();
    const auto add = [this](const auto& place) {
        if (place.ger) m_generals.push_back(place.ger->gerID);
    };
    std::ranges::for_each(ZR_TeamData::getInstance()->slots, add);
    std::ranges::for_each(ZR_TeamData::getInstance()->aides, add);
    m_cards->show(m_generals, nowGer());
    // The carousel has the last word: its uid is read back so that the strip and the sheet
    // describe the card it stands on.
    nowGer() = m_cards->uid();
    showPortraits();
    showHim();
}

void ZR_LayerGerEquipment::turnTo(uint64_t uid)
{
    // A uid outside the list, or the one already shown, changes nothing. Otherwise the position
    // found is also the card's index, because the carousel was filled from this very list.
    const auto found = std::ranges::find(m_generals, uid);
    if (found == m_generals.end() || uid == nowGer()) return;
    nowGer() = uid;
    m_cards->turnTo(int(found - m_generals.begin()));
    showPortraits();
    showHim();
}

// First those who are there, then places for more.
void ZR_LayerGerEquipment::showPortraits()
{
    std::vector<Square> squares;
    // Each uid is captured by value, as the square is made later than this loop runs.
    for (const uint64_t uid : m_generals) squares.push_back([this, uid] { return portraitOf(uid); });
    std::ranges::move(placesForMore(), std::back_inserter(squares));

    // The carousel's index fits the strip only because the generals come first. With 7 of them,
    // squares 0 to 6 match cards 0 to 6, and the places for more begin at 7. The squares are
    // copied into the callback, since the local vector ends with this method.
    showStrip(*m_pNodeScroller, int(squares.size()), m_cards->index(),
              [squares](int index) { return squares[size_t(index)](); });
}

Ref<Node> ZR_LayerGerEquipment::portraitOf(uint64_t uid)
{
    const GerData* general = ZR_GerManager::getInstance()->getGerDataByUID(uid);
    if (!general) return nullptr;
    // The list holds only fighters and helpers, so one without a position in the lineup must be a
    // helper.
    const bool fights = ZR_TeamData::getInstance()->getGerPosByGerID(uid) >= 0;
    return make<ZR_NodeGerAid>(
        *general, ZR_NodeGerAid::Marks{.fights = fights, .helps = !fights, .isChosen = uid == nowGer()},
        [this, uid] { turnTo(uid); });
}

// Those of aid come into sight once the lineup has all of its own.
auto ZR_LayerGerEquipment::placesForMore() -> std::vector<Square>
{
    const auto* team = ZR_TeamData::getInstance();
    // Builds the action for a touch, with kind and place copied into it, because it runs long
    // after the loop that made it.
    const auto choose = [this](ZR_NodeGerList::PlaceKind kind, int place) {
        return [this, kind, place] { pushLayer(make<ZR_NodeGerList>(kind, place)); };
    };
    std::vector<Square> squares;
    for (int i = 0; i < int(team->slots.size()); ++i)
        if (team->isPlaceFree(i))
            squares.push_back([=] { return freePlace(choose(ZR_NodeGerList::Fights, i)); });
    // A nonzero result means that the lineup still has a place to come. That one is shown as
    // locked, and the return keeps the places of aid out of the strip.
    if (const int next = team->nextPlaceFrom()) {
        squares.push_back([next] { return lockedPlace(next); });
        return squares;
    }
    for (int i = 0; i < int(team->aides.size()); ++i) {
        const auto& aide = team->aides[size_t(i)];
        if (!aide.ger) squares.push_back([=] { return freePlaceOfAid(i, choose(ZR_NodeGerList::Helps, i)); });
        // Tested after the square was added, so the first place beyond the lord's level is still
        // shown and the later ones are not. At level 30, with lock levels 20, 30, 40 and 50, the
        // loop reaches the first three and stops.
        if (ZR_RoleData::getInstance()->level < aide.lockLevel) break;
    }
    return squares;
}

void ZR_LayerGerEquipment::showHim()
{
    const auto* team = ZR_TeamData::getInstance();
    const GerData* general = ZR_GerManager::getInstance()->getGerDataByUID(nowGer());
    m_pPlate->setVisible(general != nullptr);
    m_pDeeds->setVisible(general != nullptr);
    m_pNobody->setVisible(!general);
    // With nobody to show, the sheet's old texts stay, but the plate and the deeds around them
    // have just been hidden.
    if (!general) return;
    showGeneral(*general);
    showDestinies(*general, [=](auto& destiny) { return team->IsUnLockDestiny(destiny, general); });
    for (int place = 1; place <= 8; ++place)
        showWorn(place, ItemManager::getInstance()->getWornItem(nowGer(), place));
    showLimits(ZR_RoleData::getInstance()->level);

    // Negative for a fighter. Exactly one of the two groups of nodes is visible, and showAid needs
    // a valid place, so it runs for helpers only.
    const int aide = team->getLiPosByGerID(nowGer());
    for (const auto& part : m_fighters) part->setVisible(aide < 0);
    for (const auto& part : m_helpers) part->setVisible(aide >= 0);
    if (aide >= 0) showAid(aide);
    const auto bonus = team->getAidBonus();
    m_pAidAddAtk->setText("(" + percentText(bonus.attack) + ")");
    m_pAidAddHp->setText("(" + percentText(bonus.hp) + ")");
}

void ZR_LayerGerEquipment::showAid(int place)
{
    const auto& aide = ZR_TeamData::getInstance()->aides[size_t(place)];
    for (size_t i = 0; i < m_bonuses.size(); ++i) {
        const auto* box = aide.boxes[i].templete();
        const Bonus& bonus = m_bonuses[i];
        // The special box holds no percentage: its value names the general wanted, and the value
        // label serves as the sign that he is active. The continue keeps it out of the percentage
        // texts below.
        if (i == LiBox::Special) {
            bonus.value->setVisible(aide.isActive());
            const GerLook wanted(uint16_t(aide.boxes[i].value()));
            bonus.icon->setContent(wanted ? make<ZR_NodeGer>(wanted) : nullptr);
            bonus.name->setText(aide.boxes[i].ofWhom(), gradeColor(aide.boxes[i].star()));
            continue;
        }
        // A box that the table lacks clears icon, name and number, or those of the helper shown
        // before would remain. A value of 1800 reads "+18.0%".
        bonus.icon->setContent(box ? make<ZR_NodeItem>(box->icon, box->star, true) : nullptr);
        bonus.name->setText(box ? box->name : "", gradeColor(aide.boxes[i].star()));
        bonus.value->setText(box ? percentText(box->value) : "", gradeColor(aide.boxes[i].star()));
    }
    m_pLabelFigterCovert->setText(percentText(aide.getFighterChange()));
    m_pAidAddAtkLi->setText("(" + percentText(aide.bonus(LiBox::Attack)) + ")");
    m_pAidAddHpLi->setText("(" + percentText(aide.bonus(LiBox::HP)) + ")");
}

// ---- What can be done for him.

void ZR_LayerGerEquipment::choose(int place)
{
    // Places 1 to 4 are open from the start. For 5 to 8 the lord's level counts: place 6 looks at
    // treasuresFrom[1]. The test of place <= 4 must come first, as it keeps the index from going
    // below 0.
    const bool isOpen = place <= 4 || ZR_RoleData::getInstance()->level >= treasuresFrom[size_t(place - 5)];
    if (isOpen && nowGer()) pushLayer(make<ZR_LayerListEquipChange>(nowGer(), place));
}

void ZR_LayerGerEquipment::exchange()
{
    const auto* team = ZR_TeamData::getInstance();
    // The lineup is asked first; only one who is not in it is looked for among the helpers.
    if (const int place = team->getGerPosByGerID(nowGer()); place >= 0)
        return pushLayer(make<ZR_NodeGerList>(ZR_NodeGerList::Fights, place));
    const int place = team->getLiPosByGerID(nowGer());
    // The question is put only if checkBatDataRefresh holds for his place, since && stops before
    // it otherwise. Once it is put, the exchange is dropped.
    if (place < 0 || (team->checkBatDataRefresh(place) && mustChooseDrill("不换将"))) return;
    pushLayer(make<ZR_NodeGerList>(ZR_NodeGerList::Helps, place));
}

// A batch of drills waits until one of its sets is kept.
bool ZR_LayerGerEquipment::mustChooseDrill(const char* no)
{
    // This is the place where the sets wait, which need not be that of the general shown. A
    // negative one means none wait, and the caller may go on.
    const int place = ZR_TeamData::getInstance()->getRefreshGerIndex();
    if (place < 0) return false;
    ZR_Message::box({.title = "温馨提示:",
                     .text = "有批量刷新出的属性尚未选择，是否现在去选择？",
                     .yes = "选择属性",
                     .no = no,
                     .then = bound(this, [this, place] { pushLayer(make<ZR_LayerAidGerBatBox>(place)); })});
    // True says that the question was put, not how it was answered. The caller stops either way,
    // and what it was about to do is not taken up again after the choice.
    return true;
}

void ZR_LayerGerEquipment::drill()
{
    // Asked before his place is looked up, so sets waiting for another place hold up this drill
    // too.
    if (mustChooseDrill("不操练")) return;
    if (const int place = ZR_TeamData::getInstance()->getLiPosByGerID(nowGer()); place >= 0)
        pushLayer(make<ZR_LayerAidGerBox>(place));
}

void ZR_LayerGerEquipment::openStars()
{
    auto* stars = ZR_StarGerManager::getInstance();
    const GerData* general = ZR_GerManager::getInstance()->getGerDataByUID(nowGer());
    if (!general) return;
    // A quality equal to gerRank is enough.
    if (general->gerQuality < stars->gerRank) return ZR_Message::toast(getText(50000052));

    // The first one opens by itself.
    constexpr int first = 1;
    // Copied, so that all later steps concern the same general even if nowGer changes before the
    // replies come.
    const uint64_t uid = general->gerID;
    const auto show = [this, uid] { pushLayer(make<ZR_LayerStarGer>(uid)); };
    stars->cs_gerstar_info(uid);
    // Each step waits for the reply to the one before. With a star already open the window comes
    // after the first reply; with none, star 1 is opened, then put to use, and only then does the
    // window come.
    expect(message::stars, [=, this] {
        if (stars->openNum > 0) return show();
        stars->cs_gerstar_openone(first, uid);
        expect(message::openStar, [=, this] {
            stars->cs_gerstar_active(first, uid);
            expect(message::useStar, show);
        });
    });
}

ZR_LayerGerAidHelp::ZR_LayerGerAidHelp()
{
    click("onCloseClicked", [this] { popLayer(); });
    open("ccbfiles/gui_ger_helpinfo.ccbi");
}
