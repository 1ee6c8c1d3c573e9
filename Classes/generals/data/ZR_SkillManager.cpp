/*
 * Reads the skill table once, at construction, into a map by id that is only searched afterwards.
 * Of rows with the same id the first stays.
 */
#include "generals/data/ZR_SkillManager.h"

#include "core/text/Tables.h"

ZR_SkillManager::ZR_SkillManager()
{
    eachRow("xml/skill/skill.xml", [this](Row row) {
        const std::string name(row["skillName"]), brush(row["brush"]);
        m_skills.try_emplace(
            int(row.number("skillID")),
            ZR_SkillData{name, std::string(row["skillDescription"]), brush.empty() ? name : brush});
    });
}

const ZR_SkillData* ZR_SkillManager::getSkillDataByID(int id) const
{
    const auto found = m_skills.find(id);
    return found == m_skills.end() ? nullptr : &found->second;
}
