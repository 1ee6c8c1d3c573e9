/*
 * Builds the small squares that stand for generals and places, and the strip they are shown in. A
 * square is a portrait with its marks, a free place, one locked by level, or one to be opened for
 * reputation; freePlaceOfAid picks among the last three. showStrip lays squares out four to a
 * width, while turnStrip and showArrows page through them.
 */
#include "team/widgets/ZR_NodeGerAid.h"

#include "player/data/ZR_RoleData.h"
#include "team/data/ZR_TeamData.h"

#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

#include "engine/nodes/List.h"

ZR_NodeGerAid::ZR_NodeGerAid(const GerLook& general, Marks marks, std::function<void()> touched)
{
    Ref<Sprite> sprite_face, sprite_quality, m_pElite;
    Ref<Node> m_pNodeMainGer, m_pNodeLiGer, m_pNodeSelect, m_pNodActive, m_pmenu;
    // Names and clicks are tied before open, which loads the layout and fills them; the nodes can
    // be used only after it.
    BIND(sprite_face, sprite_quality, m_pElite, m_pNodeMainGer, m_pNodeLiGer, m_pNodeSelect, m_pNodActive,
         m_pmenu);
    Ref<Button> button;
    BIND(button);
    click("onIconClick", touched);
    open("ccbfiles/obj_gerportrait_skipper.ccbi");
    // touched was copied into click and not moved, because it is tested once more here.
    m_pmenu->touch.deaf = !touched;
    m_pNodeMainGer->setVisible(marks.fights);
    m_pNodeLiGer->setVisible(marks.helps);
    m_pNodeSelect->setVisible(marks.isChosen);
    button->setSelected(marks.isChosen); // like the tab that is open
    m_pNodActive->setVisible(marks.isActive);
    // An empty look still gets its marks, but has no kind to take pictures from.
    if (!general) return;
    sprite_face->setPicture(general.kind->gerFace);
    sprite_quality->setPicture(general.frames().cardFrame1);
    m_pElite->setVisible(m_pElite->setPicture(general.tierFrame()));
}

namespace {

class EmptyPlace : public View
{
public:
    EmptyPlace(std::string_view file, std::string_view info, std::function<void()> touched)
    {
        Ref<Label> m_pInfo;
        // Tied only when there is a text, so m_pInfo stays null for layouts used without one.
        if (!info.empty()) BIND(m_pInfo);
        if (touched) click("onIconClick", std::move(touched));
        open(file);
        if (m_pInfo) m_pInfo->setText(info);
    }
};

void offerUnlock(int place)
{
    const auto cost = [place] { return ZR_TeamData::getInstance()->aides[size_t(place)].reputation; };
    if (ZR_RoleData::getInstance()->reputation < cost()) return ZR_Message::toast("声望不足");
    // place counts from 0 here and from 1 in the request: place 2 asks for number 3.
    ZR_Message::box({.title = "解锁",
                     .yes = "解锁",
                     .no = "取消",
                     .then = [place] { ZR_TeamData::getInstance()->cs_ger_lieu_untie(place + 1); },
                     .asks = [cost] { return fillIn("主公解锁需要%d声望，是否解锁？", cost()); }});
}

}

Ref<Node> freePlace(std::function<void()> touched)
{
    return make<EmptyPlace>("ccbfiles/obj_gerportrait_add.ccbi", "", std::move(touched));
}

Ref<Node> lockedPlace(int level)
{
    return make<EmptyPlace>("ccbfiles/obj_gerportrait_locked.ccbi", fillIn("%d级\n开启", level), nullptr);
}

Ref<Node> freePlaceOfAid(int place, std::function<void()> touched)
{
    const auto& aide = ZR_TeamData::getInstance()->aides[size_t(place)];
    // The level is tested first, so a place above the player's level looks locked even if
    // isUnlocked is set.
    if (ZR_RoleData::getInstance()->level < aide.lockLevel) return lockedPlace(aide.lockLevel);
    if (aide.isUnlocked) return freePlace(std::move(touched));
    return make<EmptyPlace>("ccbfiles/obj_gerassistant_untieprestige.ccbi",
                            fillIn("解锁\n%d\n声望", aide.reputation), [place] { offerUnlock(place); });
}

void showStrip(List& strip, int count, int chosen, const std::function<Ref<Node>(int)>& makeSquare)
{
    const Size cell{strip.size().width / 4, strip.size().height};
    strip.showRows(count, [cell, makeSquare](int index) {
        const auto row = make<Node>();
        row->setSize(cell);
        row->setContent(makeSquare(index));
        return row;
    });
    strip.leadTo(chosen, 0.1f);
}

void turnStrip(List& strip, int way)
{
    // Moves by one full width, four squares: from 0 with a width of 400, way 1 leads to -400 and
    // way -1 back again. limited keeps it from running past the ends.
    const float x = strip.offset().x - float(way) * strip.size().width;
    strip.setOffset(strip.limited({x, 0}), 0.2f);
}

void showArrows(List& strip, Ref<Node> back, Ref<Node> on)
{
    // Looked at before each drawing, so the arrows follow every movement of the strip. The strip
    // is held by reference, as the callback is its own.
    strip.beforeDraw([&strip, back, on] {
        back->setVisible(strip.offset().x < strip.highestOffset().x);
        on->setVisible(strip.offset().x > strip.lowestOffset().x);
    });
}
