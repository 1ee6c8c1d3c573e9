/*
 * Takes a name for a new guild and sends the request to found it, paid in gold or silver. The
 * constructor asks the server for both prices, and the redraw shows them once GuildRanking has
 * them. A click on either price runs create(), which sends nothing until name, prices, purse and
 * wording have passed.
 */
#include "guild/ZR_LayerCreatGuild.h"

#include "guild/GuildWindow.h"
#include "guild/data/GuildRanking.h"
#include "player/data/Purchases.h"
#include "player/widgets/Price.h"

#include "core/OCandCppHelper.h"
#include "core/text/ZR_DirtyWordsCheck.h"
#include "ui/message/ZR_Message.h"

ZR_LayerCreatGuild::ZR_LayerCreatGuild()
{
    BIND(TeamName, Gold, Silver);
    click("onCloseClick", [this] { popLayer(); });
    click("onSilverClick", [this] { create(false); });
    click("onGoldClick", [this] { create(true); });
    open("ccbfiles/gui_coalition_create_01.ccbi");
    follow<GuildRanking, ZR_RoleData>();
    TeamName->onEnded = [this] { dropBlanks(*TeamName); };
    GuildRanking::getInstance()->cs_family_create_consume();
}

void ZR_LayerCreatGuild::onResetWnd()
{
    const auto* guilds = GuildRanking::getInstance();
    for (const auto& price : {Gold, Silver})
        price->setVisible(guilds->GuildCreateGold > 0); // else it is still to come
    showGoldPrice(*Gold, guilds->GuildCreateGold);
    showPrice(*Silver, guilds->GuildCreateCoin,
              ZR_RoleData::getInstance()->coin >= int64_t(guilds->GuildCreateCoin));
}

void ZR_LayerCreatGuild::create(bool byGold)
{
    // This ends the entry, so the blanks are dropped before the name is read.
    keyboard::close();
    auto* guilds = GuildRanking::getInstance();
    const auto* role = ZR_RoleData::getInstance();
    const std::string& name = TeamName->text();
    if (name.empty()) return ZR_Message::toast("主公，联盟名字不能为空哦");
    // A gold price of 0 means that neither price has come. Without this line the purse would be
    // held against 0 and pass.
    if (guilds->GuildCreateGold == 0) return guilds->cs_family_create_consume();
    if (byGold && role->allGold() < guilds->GuildCreateGold)
        return offerCharge({}, "主公您的元宝不足是否需要充值");
    if (!byGold && role->coin < int64_t(guilds->GuildCreateCoin))
        return static_cast<void>(ZR_Message::box("", "主公您的银两不足，不能创建这个联盟"));
    // The two checks answer opposite ways: checkDatabuf() is true for a bad name,
    // safeContentChect() for a good one.
    if (ZR_DirtyWordsCheck::getInstance()->checkDatabuf(name) || !OCandCppHelper::safeContentChect(name))
        return static_cast<void>(ZR_Message::box("错误", "含有非法字符，请修改联盟的名字"));
    guilds->cs_family_create(name, byGold);
}
