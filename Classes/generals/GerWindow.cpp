/*
 * Gives windows about one general his name, his strength now and afterwards, and the ring of cards
 * to turn through. He is looked up by m_uid at each use instead of being kept, so he may have gone
 * between two calls. showCards picks the ring, which can widen from the lineup to everybody.
 */
#include "generals/GerWindow.h"

#include "player/data/ZR_RoleData.h"
#include "team/data/ZR_TeamData.h"

#include "core/text/Text.h"
#include "ui/Lines.h"

#include <algorithm>

GerWindow::GerWindow(uint64_t uid, GerCarousel::Who who) : CardWindow(uid), m_who(who), m_ring(who)
{
    BIND(m_pCard, m_pGerName, m_pExpBar, m_pTextLevel, m_pTextAttack, m_pTextLife);
    click("onCloseClick", [this] { close(); });
    showHeader(true);
}

GerData* GerWindow::general() const { return ZR_GerManager::getInstance()->getGerDataByUID(m_uid); }

void GerWindow::showName(const GerData& general)
{
    const GerLook look(general);
    m_pGerName->setText(look.name(), look.color());
}

std::string GerWindow::rise(const char* what, int64_t now, int64_t then)
{
    return now == then ? fillIn("%s：%d", what, now) : fillIn("%s：%d→%d", what, now, then);
}

void GerWindow::showStrength(const GerData& general, int nextLevel, int nextQuality)
{
    // Both sides come from strengthAt, so they differ through level and quality alone.
    const auto now = general.strengthAt(general.gerLevel, general.gerQuality),
               then = general.strengthAt(nextLevel, nextQuality);
    showLine(*m_pTextLevel, rise("等级", general.gerLevel, nextLevel));
    showLine(*m_pTextAttack, rise("攻击", now.attack, then.attack));
    showLine(*m_pTextLife, rise("生命", now.hpMax, then.hpMax));
}

// A page of the lineup that has led here turns to him then.
void GerWindow::close()
{
    auto* team = ZR_TeamData::getInstance();
    // m_who still tells where the window was opened from, which m_ring doesn't once it has
    // widened.
    if (m_who == GerCarousel::Lineup && team->checkInTeam(general())) team->nowGer = m_uid;
    popLayer();
}

// The class is named because this addCards hides the one of CardWindow.
void GerWindow::addCards() { CardWindow::addCards(*m_pCard, make<GerCarousel>(m_pCard->size())); }

static std::vector<uint64_t> ring(GerCarousel::Who who, const std::function<bool(const GerData&)>& leavesOut)
{
    std::vector<uint64_t> uids;
    const auto add = [&](const Ref<GerData>& general) {
        // Empty slots are passed over, and without a filter everybody stays in.
        if (general && !(leavesOut && leavesOut(*general))) uids.push_back(general->gerID);
    };
    if (who == GerCarousel::Lineup) {
        for (const auto& slot : ZR_TeamData::getInstance()->slots) add(slot.ger);
    } else {
        for (const auto& general : ZR_GerManager::getInstance()->getGerDataArray()) add(general);
    }
    return uids;
}

// A general outside the lineup is shown among everybody, and so is whoever the player turns to from him.
const GerData* GerWindow::showCards(const std::function<bool(const GerData&)>& leavesOut)
{
    auto uids = ring(m_ring, leavesOut);
    // This also happens when leavesOut has taken him out of the lineup's ring. The wider ring is
    // kept in m_ring, so later calls stay with it, even for a general of the lineup.
    if (m_ring == GerCarousel::Lineup && !std::ranges::count(uids, m_uid))
        uids = ring(m_ring = GerCarousel::Everybody, leavesOut);
    CardWindow::showCards(std::move(uids));
    return general();
}
