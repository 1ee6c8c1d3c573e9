/*
 * Shows one skill of a general, where a fixed table turns the slot into a title, a hint on how to
 * wake it and the quality it takes.
 */
#include "generals/widgets/ZR_NodeGerSkillDetail.h"

#include "generals/data/ZR_SkillManager.h"

#include "core/text/Grade.h"

ZR_NodeGerSkillDetail::ZR_NodeGerSkillDetail(size_t slot, int skillID, int quality)
{
    static constexpr struct {
        const char *title, *activity;
        int quality;
    } kinds[] = {
        {"普通攻击：", "", 0},           {"必杀技：", "", 0},
        {"登场技：", "+2(精英)激活", 2}, {"觉醒技：", "+5(觉醒)激活", 5},
        {"神将技：", "+10(神)激活", 10}, {"无双技：", "+15(无双)激活", 15},
        {"极限技：", "+20(极)激活", 20},
    };
    BIND(skillname, skillactivity, skilldes);
    open("ccbfiles/obj_general_skill.ccbi");
    const ZR_SkillData* skill = ZR_SkillManager::getInstance()->getSkillDataByID(skillID);
    // The table's length is the bound: slot 7 or an unknown skill leaves the labels as the layout
    // has them.
    if (!skill || slot >= std::size(kinds)) return;

    const auto& kind = kinds[slot];
    skillname->setText(kind.title + skill->skillName);
    skillactivity->setText(kind.activity);
    skilldes->setText(skill->skillDescription);
    // Slot 3 needs quality 5, so at 4 its three labels stay in the asleep colour.
    for (const auto& label : {skillname, skillactivity, skilldes})
        label->setColor(quality >= kind.quality ? awakeColor : asleepColor);
}
