/*
 * Keeps a carousel of item cards and a name label in step with the item that a derived window
 * works on. Such a window calls openWith once, while it is built, and then showCards at each
 * refresh. hailRank relies on the place that openWith has bound.
 */
#include "items/ItemWindow.h"

#include "items/widgets/ZR_ItemCard.h"

#include "core/ZR_Audio.h"
#include "core/text/Grade.h"

namespace {

// Light round a card, which goes by itself.
class RankLight : public View
{
public:
    RankLight()
    {
        open("ccbfiles/efc_itemrankup_2.ccbi");
        run(wait(1.5f) + removeSelf());
    }
};

Ref<Node> cardOf(uint64_t uid)
{
    const ItemData* item = ItemManager::getInstance()->getItemDataByUID(uid);
    return item ? make<ZR_ItemCard>(*item) : nullptr;
}

}

ItemWindow::ItemWindow(uint64_t uid) : CardWindow(uid)
{
    click("onCloseClick", [this] { popLayer(); });
}

void ItemWindow::openWith(std::string_view file, std::string_view cards, std::string_view name)
{
    bind(cards, m_place);
    bind(name, m_name);
    open(file);
    addCards(*m_place, make<CardCarousel>(m_place->size(), cardOf));
}

// The item in view stays in the row even when leavesOut would drop it, so the row is not empty. An
// item without a template counts as gone, so a caller that gets a result may use its template
// unchecked.
const ItemData* ItemWindow::showCards(const std::function<bool(const ItemData&)>& leavesOut)
{
    const ItemData* shown = item();
    if (!shown || !shown->templete()) {
        popLayer();
        return nullptr;
    }

    std::vector<uint64_t> uids;
    for (const auto& item : ItemManager::getInstance()->itemsOf(shown->templete()->kind()))
        if (item == shown || !leavesOut || !leavesOut(*item)) uids.push_back(item->itemUID);
    // Needs the class name in front: the method here hides the one of the base class.
    CardWindow::showCards(std::move(uids));
    m_name->setText(shown->realName(), gradeColor(shown->grade()));
    return shown;
}

void ItemWindow::hailRank(std::string_view timeline)
{
    const auto light = make<RankLight>();
    light->setPosition(m_place->size().width / 2, m_place->size().height / 2);
    m_place->add(light, 2);
    ZR_Audio::getInstance()->playSound(ZR_Audio::RankUp);
    playRise(timeline);
}
