/*
 * Announces one find and offers the way to it. It ends in one of two ways: a tap on the picture
 * calls `go`, while OK or the disappearance of the encounter calls `m_closed`, and never both.
 */
#include "adventure/ZR_NodeAdventureDetail.h"

#include "core/ZR_Audio.h"
#include "core/text/Text.h"

#include <algorithm>

ZR_NodeAdventureDetail::ZR_NodeAdventureDetail(const ZR_ExplorerData& found, std::function<void()> go,
                                               std::function<void()> closed)
    : m_id(found.id), m_closed(std::move(closed))
{
    // Locals are enough for these, as open() fills them and nothing outside the constructor uses
    // them.
    Ref<ScaleNine> m_pBox;
    Ref<Sprite> m_pChapterCard;
    Ref<Label> m_pChapterName, m_pDescribe;
    Ref<Node> m_pNodeGoing;
    std::array<Ref<Node>, 5> stars;
    BIND(m_pBox, m_pChapterCard, m_pChapterName, m_pDescribe, m_pNodeGoing);
    bind("star", stars);
    click("onChapterClick", [this, go = std::move(go)] {
        // `go` lives in this handler, so the pop-up must outlast its own removal until the call is
        // done.
        const Ref<ZR_NodeAdventureDetail> alive(this);
        removeFromParent();
        go();
    });
    click("onOKClick", [this] { close(); });
    // Only asks. The pop-up closes in onResetWnd, once the encounter has left the manager's list.
    click("onGiveUpCilck", [this] { ZR_ExplorerManager::getInstance()->cs_explore_giveup(m_id); });
    follow<ZR_ExplorerManager>();
    open("ccbfiles/gui_main_adventure_3.ccbi");

    m_pChapterCard->setPicture(found.chapterCard);
    m_pChapterName->setText(found.name);
    m_pDescribe->setText(found.description);
    for (int i = 0; i < int(stars.size()); ++i) stars[i]->setVisible(i < found.chapterrate);
    m_pNodeGoing->setVisible(!found.hasYield());
    const auto shop = std::ranges::find(ZR_ExplorerData::shops, found.id) - ZR_ExplorerData::shops.begin();
    // The frames of the shops begin at 3: the first shop gets "pic_bkg_023_03.png", the third
    // "pic_bkg_023_05.png". For anything else the index is past the end and isn't used.
    if (found.isShop()) m_pBox->setPicture(fillIn("pic_bkg_023_0%d.png", 3 + shop));
    after(0, [this] { play("find"); });
    ZR_Audio::getInstance()->playEffect("rare.ogg");
}

void ZR_NodeAdventureDetail::onResetWnd()
{
    if (!ZR_ExplorerManager::getInstance()->getExplorerDataByID(m_id)) close();
}

void ZR_NodeAdventureDetail::close()
{
    // Already removed, by `go` or an earlier close, so m_closed isn't called again.
    if (!parent()) return;
    const Ref<ZR_NodeAdventureDetail> alive(this);
    removeFromParent();
    m_closed();
}
