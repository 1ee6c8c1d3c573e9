/*
 * Lets a member give silver or gold to his guild in three measures, and shows the guild's progress
 * and a log of what was given. One table ties each measure's name to its type, and both the
 * constructor and the redraw walk it to reach the labels. GuildGifts holds the terms of each
 * measure, the day's allowance and the log. give() tests a click against these and the purse
 * before a request goes out.
 */
#include "guild/ZR_LayerGuildContribution.h"

#include "guild/data/GuildGifts.h"
#include "guild/data/ZR_GuildDataManager.h"
#include "player/data/Purchases.h"
#include "player/widgets/Price.h"

#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

#include <ranges>

namespace {

struct Measure {
    std::string name;
    int type;
};
// The name completes the names in the layout: "Low" gives m_pGuildLowCoin and
// onLowContributionClicked. The place in this table is also the index into m_ways, so the two must
// stay equally long.
const std::array<Measure, 3> measures{{{"Low", 1001}, {"Medium", 1002}, {"High", 1003}}};

GuildGifts* store() { return GuildGifts::getInstance(); }

// needsSilver picks the purse. Having exactly the price is enough.
bool affords(const ZR_GuildContributionTemplete& way)
{
    const auto* role = ZR_RoleData::getInstance();
    return (way.needsSilver ? role->coin : role->allGold()) >= int64_t(way.NeedValue);
}

// Empty for a measure that isn't known here.
std::string textOf(const ZR_GuildContributionLogTemplete& line)
{
    // Type 0 is no gift but a rise in level, and ContributionRoleName then carries the new level
    // instead of a lord's name.
    if (line.TypeID == 0) return fillIn("恭喜！联盟升至%s级", line.ContributionRoleName);
    const auto* way = store()->getContribution(line.TypeID);
    if (!way) return {};
    return fillIn("%s 捐献了%d%s，\n获得声望%d，联盟建设+%d", line.ContributionRoleName, way->NeedValue,
                  way->needsSilver ? "银两" : "元宝", way->ReputationGet, way->ContributionGet);
}

}

ZR_LayerGuildContribution::ZR_LayerGuildContribution()
{
    BIND(m_pGuildLevel, m_pGuildContribution, m_pExperience, m_pScrolledMessage);
    for (size_t i = 0; i < measures.size(); ++i) {
        const auto& [name, type] = measures[i];
        bind("m_pGuild" + name + "Coin", m_ways[i].coin);
        bind("m_pGuild" + name + "Money", m_ways[i].money);
        bind("m_pGuild" + name + "Reputation", m_ways[i].reputation);
        bind("m_pGuild" + name + "Contribution", m_ways[i].contribution);
        click("on" + name + "ContributionClicked", [this, type] { give(type); });
    }
    click("onCloseClicked", [this] { popLayer(); });
    open("ccbfiles/gui_coalitionlist_conmand.ccbi");
    follow<GuildGifts>();
}

// The order of the tests decides what he is told: a used-up day comes before an empty purse. Lack
// of gold leads to the offer to charge, lack of silver to a question about exchanging coins.
void ZR_LayerGuildContribution::give(int type)
{
    const auto* way = store()->getContribution(type);
    if (!way) return;
    if (!store()->getGuildCanContribution()) return ZR_Message::toast("今日建设次数已用尽，请明天再进行建设");
    if (affords(*way)) return store()->cs_family_do_contribute(type);
    if (!way->needsSilver) return offerCharge({}, "主公您的元宝不足是否需要充值");
    ZR_Message::box(
        {.title = "", .text = "主公您的银两不足是否需要招财", .yes = "招财", .no = "取消", .then = [] {
             goTo(page::coinExchange);
         }});
}

void ZR_LayerGuildContribution::showGuild()
{
    const auto* guild = ZR_GuildDataManager::getInstance();
    const int level = guild->guild.GuildLevel;
    const auto progress = guild->progress();
    m_pGuildLevel->setText(guild->isHighest(level) ? "联盟等级: 满级" : fillIn("联盟等级: %d", level));
    m_pGuildContribution->setText(fillIn("联盟建设: %d/%d", progress.done, progress.whole));
    m_pExperience->setPercent(progress.percent());
    for (size_t i = 0; i < measures.size(); ++i)
        if (const auto* way = store()->getContribution(measures[i].type)) {
            m_ways[i].coin->setPicture(way->needsSilver ? "coin_silver.png" : "coin_gold.png");
            // Once the day's allowance is used up, the price shows as out of reach even with a
            // full purse.
            showPrice(*m_ways[i].money, way->NeedValue, store()->getGuildCanContribution() && affords(*way));
            m_ways[i].reputation->setText(fillIn("+%d", way->ReputationGet));
            m_ways[i].contribution->setText(fillIn("+%d", way->ContributionGet));
        }
    arrange();
    // Read after arrange(), so that the rows get the width the list has then.
    const float width = m_pScrolledMessage->size().width;
    std::vector<std::string> log;
    for (const auto& line : store()->ContributionLogArray | std::views::reverse) // the newest first
        log.push_back(textOf(line));
    // Gifts of an unknown measure have come out empty and would stand as blank rows.
    std::erase(log, "");
    m_pScrolledMessage->show(log, [width](const std::string& text, int) {
        const auto label = make<Label>(text);
        label->setAlign(Align::Left);
        label->setBox({width, 31});
        return label;
    });
}
