/*
 * Lists what has happened in the guild, in the order in which GuildLogArray holds it, each row as
 * tall as its text needs.
 */
#include "guild/ZR_LayerGuildLog.h"

#include "guild/data/ZR_GuildDataManager.h"

#include "ui/Countdown.h"

namespace {

class ZR_NodeGuildLog : public View
{
public:
    explicit ZR_NodeGuildLog(const ZR_GuildLogTemplete& line)
    {
        Ref<Label> m_pGuildLogTime, m_pGuildLogContent;
        BIND(m_pGuildLogTime, m_pGuildLogContent);
        open("ccbfiles/obj_coalitionlist_unit02.ccbi");

        m_pGuildLogTime->setText(dateText("%Y-%m-%d %H:%M:%S", line.GuildLogTime));
        // Measured while the label still has the layout's text, which counts as one line. If that
        // is 24 high and the real text 72, the row grows by 48.
        const float oneLine = m_pGuildLogContent->textSize().height;
        m_pGuildLogContent->setText(line.GuildLogText);
        arrange(size().height + m_pGuildLogContent->textSize().height - oneLine);
    }
};

}

ZR_LayerGuildLog::ZR_LayerGuildLog()
{
    BIND(m_pLogTabNode);
    click("onCloseClick", [this] { popLayer(); });
    open("ccbfiles/gui_coalitionlist_03.ccbi");
}

void ZR_LayerGuildLog::showGuild()
{
    m_pLogTabNode->show(ZR_GuildDataManager::getInstance()->GuildLogArray,
                        [](auto& line, int) { return make<ZR_NodeGuildLog>(line); });
}
