#pragma once

#include "core/Store.h"

#include <map>
#include <string>

struct ZR_SkillData {
    std::string skillName, skillDescription;
    std::string brushName; // in the characters that the brush knows
};

// The skills that generals have, by the ids in their table.
class ZR_SkillManager : public Store<ZR_SkillManager>
{
public:
    ZR_SkillManager();

    const ZR_SkillData* getSkillDataByID(int id) const; // null when there is none

private:
    std::map<int, ZR_SkillData> m_skills;
};
