/*
 * Edits the guild's notice in a single field and sends it to the server. Whenever an entry ends,
 * bad words are replaced and blanks dropped, and publish() relies on this by closing the keyboard
 * first.
 */
#include "guild/ZR_LayerGuildDeclaration.h"

#include "guild/data/Messages.h"
#include "guild/data/ZR_GuildDataManager.h"

#include "core/text/ZR_DirtyWordsCheck.h"
#include "ui/message/ZR_Message.h"

ZR_LayerGuildDeclaration::ZR_LayerGuildDeclaration()
{
    BIND(TeamAD);
    click("onChangeClicked", [this] { publish(); });
    click("Cannel", [this] { popLayer(); });
    click("onCloseClicked", [this] { popLayer(); });
    open("ccbfiles/gui_coalition_bulletin_01.ccbi");

    TeamAD->setText(ZR_GuildDataManager::getInstance()->guild.GuildNotice);
    // In UTF-8 that is ten common Chinese characters of 3 bytes each.
    TeamAD->maxBytes = 30; // the server takes no more
    TeamAD->onFull = [] { ZR_Message::toast("不能再输入了"); };
    TeamAD->onEnded = [this] {
        std::string text = TeamAD->text();
        ZR_DirtyWordsCheck::getInstance()->replaceDirtys(text);
        TeamAD->setText(text);
        TeamAD->setPlaceholder("请输入内容");
        // Works on the field itself, so it has to follow setText(), which would bring the blanks
        // back.
        dropBlanks(*TeamAD);
    };
}

void ZR_LayerGuildDeclaration::publish()
{
    keyboard::close(); // the text is checked then
    if (TeamAD->text().empty()) return ZR_Message::toast("主公，联盟公告不能为空哦");
    ZR_GuildDataManager::getInstance()->cs_family_change_notice(TeamAD->text());
    expect(message::writeGuildNotice, [this] { popLayer(); });
}
