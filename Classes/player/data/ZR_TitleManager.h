#pragma once

#include "core/Store.h"

#include <map>
#include <string>

struct ZR_TitleTemplete {
    int id = 0;
    std::string name;
    int levelNeed = 0, rankNeed = 0; // what the title asks for: a level, and a place on the ladder

    // A lord's portrait, by his sex: 1 man, otherwise woman.
    const std::string& face(int sex) const { return sex == 1 ? manFace : womanFace; }
    const std::string& card(int sex) const { return sex == 1 ? manCard : womanCard; }

    std::string manFace, manCard, womanFace, womanCard;
};

// The portrait of any lord, also of one whose title the table lacks.
const std::string& lordFace(int title, int sex);

// The titles of lords, from 白丁 on. They give every lord his portrait.
class ZR_TitleManager : public Store<ZR_TitleManager>
{
public:
    ZR_TitleManager();
    const ZR_TitleTemplete* getTitleByID(int id) const; // null when there is none

private:
    std::map<int, ZR_TitleTemplete> m_titles;
};
