/*
 * Shows the ranking for one of the stars, of today or yesterday. The tabs and day buttons all go
 * through ask(), which remembers the choice and sends the request. onResetWnd draws from
 * ZR_EventData2 and must cope with a ranking there that belongs to another star than the chosen
 * one.
 */
#include "raids/HuaRongRank.h"

#include "core/text/Text.h"
#include "player/data/Lord.h"
#include "raids/data/ZR_EventData2.h"

HuaRongRank::HuaRongRank()
{
    constexpr const char* stars[] = {"onStarOneListClick", "onStarTowListClick", "onStarThreeListClick",
                                     "onStarFourListClick"};
    for (size_t i = 0; i < m_tabs.size(); ++i) {
        bind("starItem" + std::to_string(i), m_tabs[i]);
        // The order of the names matters, as index i asks for star i + 1. Changing the star keeps
        // the day, and changing the day keeps the star.
        click(stars[i], [this, i] { ask(m_ofYesterday, int(i) + 1); });
    }
    for (size_t i = 0; i < m_places.size(); ++i) {
        const std::string number = std::to_string(i);
        bind("m_pUserName" + number, m_places[i].name);
        bind("m_pScore" + number, m_places[i].score);
        bind("m_pReward" + number, m_places[i].reward);
    }
    BIND(m_pTextList, m_pTodayMenu, m_pYesdayMenu);
    click("onYesTayMenu", [this] { ask(true, m_star); });
    click("onTodayClick", [this] { ask(false, m_star); });
    click("onRankCloseClick", [this] { removeFromParent(); });
    follow<ZR_EventData2>();
    open("ccbfiles/gui_huarong_rank.ccbi");
    // At least 1, so that a tab is selected even when the stored star is 0.
    ask(false, std::max(1, ZR_EventData2::getInstance()->star));
}

void HuaRongRank::ask(bool ofYesterday, int star)
{
    m_ofYesterday = ofYesterday;
    m_star = star;
    ZR_EventData2::getInstance()->cs_hron_rank_list(ofYesterday, star);
}

void HuaRongRank::onResetWnd()
{
    const auto& road = *ZR_EventData2::getInstance();
    const auto& ranking = m_ofYesterday ? road.yesterday : road.today;
    m_pTextList->setText(m_ofYesterday ? "昨日排行" : "今日排行");
    // Only the button that leads to the other day is visible.
    m_pTodayMenu->setVisible(m_ofYesterday);
    m_pYesdayMenu->setVisible(!m_ofYesterday);
    for (size_t i = 0; i < m_tabs.size(); ++i) m_tabs[i]->setSelected(int(i) + 1 == m_star);
    for (size_t i = 0; i < m_places.size(); ++i) {
        const auto& [name, score, reward] = m_places[i];
        // If star 3 is chosen while the ranking is still that of star 2, the names stay blank
        // instead of showing the wrong lords. Once they match, a ranking of two lords fills two
        // places and marks the others as vacant.
        const bool isKnown = ranking.star == m_star, isTaken = isKnown && i < ranking.roles.size();
        name->setText(isTaken   ? shortName(ranking.roles[i].name, 10)
                      : isKnown ? "虚位以待"
                                : "",
                      isTaken ? Color{255, 255, 255} : faintText);
        score->setText(isTaken ? fillIn("%d关", ranking.roles[i].score) : "");
        // Depends only on star and place, so it is shown without waiting for the ranking.
        reward->setText(road.getReward(m_star, i));
    }
}
