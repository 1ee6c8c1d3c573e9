/*
 * Builds the details window as one scrolling column, its parts made separately and handed over
 * together. The look supplies what holds for the kind, and the optional general adds what is true
 * of the player's own. showGeneral and showGeneralKind are the ways in, by uid and by kind.
 */
#include "generals/widgets/ZR_LayerGeneralinfo.h"

#include "campaign/widgets/ZR_LayerDropShow.h"
#include "generals/widgets/ZR_LayerGeneralInformation.h"
#include "generals/widgets/ZR_LayerGeneraldestiny.h"
#include "generals/widgets/ZR_NodeGerCard.h"
#include "generals/widgets/ZR_NodeGerSkillDetail.h"
#include "ui/Over.h"

#include "engine/nodes/ScrollView.h"

#include <algorithm>

namespace {

// A heading with a text below it.
class Passage : public View
{
public:
    Passage(std::string_view file, std::string_view member, std::string_view text)
    {
        Ref<Label> label;
        // Bound before open, which sets it; without such a label in the layout only the heading
        // remains.
        bind(member, label);
        open(file);
        if (!label) return;
        label->setText(text);
    }
};

class Head : public View
{
public:
    Head(const GerLook& look, const GerData* general)
    {
        Ref<Node> card, destinies;
        BIND(card, destinies);
        open("ccbfiles/obj_general_head.ccbi");
        card->add(make<ZR_NodeGerCard>(look, besideItsName));
        destinies->add(make<ZR_LayerGeneraldestiny>(look, general));
    }
};

// What he brings with him beside attack and HP.
std::string talentsOf(const GerTemplete& kind)
{
    std::string text;
    for (const auto& talent : kind.talentList)
        if (talent.type > 2) text += talent.name + " +" + talent.amount() + " ";
    return text.empty() ? "无" : text;
}

}

ZR_LayerGeneralinfo::ZR_LayerGeneralinfo(const GerLook& look, const GerData* general)
{
    if (!look) {
        fail();
        return;
    }
    BIND(m_pSkillScoller);
    click("onCloseClick", [this] { popQuietly(); });
    const RewardTempleteValue kind{RewardTempleteValue::General, look.kind->gerTypeID, 1};
    Ref<Node> ways;
    bind("m_pDropBut", ways);
    // Captured by value, because the click comes long after the constructor's local is gone.
    click("onDropClick", [kind] { show_drop_items_info(kind); });
    open("ccbfiles/gui_main_generalinfo.ccbi");
    ways->setVisible(hasWays(kind));

    // The order here is the order in the window.
    std::vector<Ref<Node>> parts{
        make<Head>(look, general),
        make<Passage>("ccbfiles/obj_general_gift.ccbi", "gift_name", talentsOf(*look.kind))};
    for (size_t slot = 0; slot < look.kind->skillIDs.size(); ++slot)
        if (const int skill = look.kind->skillIDs[slot])
            parts.push_back(make<ZR_NodeGerSkillDetail>(slot, skill, look.quality));
    parts.push_back(make<ZR_LayerGeneralInformation>(look, general));
    std::string story = look.kind->gerDescription;
    // Done on a copy, as the kind's own text is shared by all who show it.
    std::ranges::replace(story, '\r', '\n');
    parts.push_back(make<Passage>("ccbfiles/obj_general_introduce.ccbi", "m_pdiscribe", story));
    m_pSkillScoller->show(parts, 5);
}

void showGeneral(uint64_t uid)
{
    // A uid that is no longer owned opens nothing.
    if (const GerData* general = ZR_GerManager::getInstance()->getGerDataByUID(uid))
        showDetails(make<ZR_LayerGeneralinfo>(*general, general));
}

void showGeneralKind(uint16_t typeID) { showDetails(make<ZR_LayerGeneralinfo>(typeID)); }
