#include "generals/GerWindow.h"

#include "player/data/ZR_RoleData.h"
#include "team/data/ZR_TeamData.h"

#include "core/text/Text.h"
#include "ui/Lines.h"

GerWindow::GerWindow(uint64_t uid, GerCarousel::Who who) : m_uid(uid), m_who(who)
{
    bind("m_pCard", m_pCard);
    bind("m_pGerName", m_pGerName);
    bind("m_pExpBar", m_pExpBar);
    bind("m_pTextLevel", m_pTextLevel);
    bind("m_pTextAttack", m_pTextAttack);
    bind("m_pTextLife", m_pTextLife);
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
    return now == then ? fill("%s：%d", what, now) : fill("%s：%d→%d", what, now, then);
}

void GerWindow::showStrength(const GerData& general, int nextLevel, int nextQuality)
{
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
    if (m_who == GerCarousel::Lineup && team->checkInTeam(general())) team->nowGer = m_uid;
    popLayer(true);
}

void GerWindow::addCards(std::function<void()> turned)
{
    m_cards = make<GerCarousel>(m_pCard->size(), m_who);
    m_cards->onTurned = [this, turned = std::move(turned)] {
        m_uid = m_cards->uid();
        if (turned) turned();
        after(m_cards->speed, [this] { dirty(); }); // when his card lies still
    };
    m_pCard->add(m_cards);
}

const GerData* GerWindow::showCards(std::function<bool(const GerData&)> leavesOut)
{
    m_cards->show(m_uid, std::move(leavesOut));
    m_uid = m_cards->uid();
    return general();
}
