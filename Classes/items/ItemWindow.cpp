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

}

ItemWindow::ItemWindow(uint64_t uid) : m_uid(uid)
{
    click("onCloseClick", [this] { popLayer(true); });
}

void ItemWindow::openWith(std::string_view file, std::string_view cards, std::string_view name)
{
    bind(cards, m_place);
    bind(name, m_name);
    open(file);
    m_cards = make<CardCarousel>(m_place->size());
    m_cards->onTurned = [this] {
        m_uid = m_cards->uid();
        after(m_cards->speed, [this] { dirty(); }); // when its card lies still
    };
    m_place->add(m_cards);
}

const ItemData* ItemWindow::showCards(const std::function<bool(const ItemData&)>& leavesOut)
{
    const auto* items = ItemManager::getInstance();
    const ItemData* shown = item();
    if (!shown || !shown->templete()) {
        popLayer(true);
        return nullptr;
    }

    std::vector<uint64_t> uids;
    for (const auto& item : items->itemsOf(shown->templete()->kind()))
        if (item == shown || !leavesOut || !leavesOut(*item)) uids.push_back(item->itemUID);
    m_cards->show(std::move(uids), m_uid, [items](uint64_t uid) -> Ref<Node> {
        const ItemData* item = items->getItemDataByUID(uid);
        return item ? make<ZR_ItemCard>(*item) : nullptr;
    });
    m_name->setText(shown->realName(), gradeColor(shown->grade()));
    return shown;
}

void ItemWindow::hailRank(std::string_view timeline)
{
    const auto light = make<RankLight>();
    light->setPosition(m_place->size().width / 2, m_place->size().height / 2);
    m_place->add(light, 2);
    ZR_Audio::getInstance()->playSound(ZR_Audio::RankUp);
    playUndisturbed(timeline);
}
