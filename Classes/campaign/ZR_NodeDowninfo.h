#pragma once

#include "campaign/data/ZR_ChapterManager.h"
#include "ui/ZR_LayerWindow.h"

class List;

// The battles of a chapter, in any of the three lines. After a victory the next one unlocks before the lord's eyes; who
// has all stars takes the chapter's reward, and who has won the last battle is led to the next chapter.
class ZR_NodeDowninfo : public ZR_LayerWindow
{
public:
    explicit ZR_NodeDowninfo(uint16_t chapter);

    void onResetWnd() override;
    bool isPlaying() const override { return m_isOpening || ZR_LayerWindow::isPlaying(); }

private:
    void showChapter(uint16_t id);
    void goToNeighbour(int step);
    void scrollToNewest(float seconds);
    void playNewOpen();

    void tellNews(const ZR_ChapterManager::Victory& victory);
    void offerReward();
    void showNextChapter();

    uint16_t m_chapter = 0;
    int m_nowDungeon = 0;       // when it was last looked at
    bool m_isCompleted = false; // the chapter, just now
    uint16_t m_unlocking = 0;   // the battle whose lock is still to spring
    bool m_isOpening = false;   // the next battle, before his eyes

    Ref<Sprite> m_pField;
    Ref<Label> chapterText;
    Ref<Node> m_pBefore, m_pNext, m_pPerfectNode;
    Ref<List> scrollsize;
};
