#include "contests/ZR_LayerKingAddBuffer.h"

#include "contests/data/ZR_KingDataManager.h"
#include "core/text/Text.h"

ZR_LayerKingAddBuffer::ZR_LayerKingAddBuffer()
{
    auto* contest = ZR_KingDataManager::getInstance();
    bind("m_pDetail", m_pDetail);
    click("onBufferOneClick", [contest] { contest->cs_king_buff(ZR_KingDataManager::ForReputation); });
    click("onBufferTowClick", [contest] { contest->cs_king_buff(ZR_KingDataManager::ForGold); });
    click("onDetailCloseClick", [this] { popLayer(); });
    follow<ZR_KingDataManager>();
    open("ccbfiles/gui_king_addbuff.ccbi");
}

void ZR_LayerKingAddBuffer::onResetWnd()
{
    const auto* contest = ZR_KingDataManager::getInstance();
    m_pDetail->setText(
        fillIn("本轮激励：+%d%%战斗力(最大+100%%)\n%s", contest->bufferLevel * 10, contest->courage()));
    arrange();
}
