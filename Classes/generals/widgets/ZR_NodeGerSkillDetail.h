#pragma once

#include "engine/nodes/View.h"

// One skill in a general's information: its kind, name and description, yellow once his rank has awakened it.
class ZR_NodeGerSkillDetail : public View
{
public:
    // The slot in the table of generals, from 0 for the plain attack to 6.
    ZR_NodeGerSkillDetail(size_t slot, int skillID, int quality);

private:
    Ref<Label> skillname, skillactivity, skilldes;
};
