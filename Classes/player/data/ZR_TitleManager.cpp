/*
 * Reads the table of titles once and finds a title by its id, from which a lord's portrait
 * follows. lordFace() falls back to a standard picture for his sex when the title is unknown.
 */
#include "player/data/ZR_TitleManager.h"

#include "core/text/Tables.h"

ZR_TitleManager::ZR_TitleManager()
{
    eachRow("xml/title.xml", [this](Row row) {
        const int id = int(row.number("titleId"));
        // If an id appears twice, the first row stays.
        m_titles.try_emplace(id, ZR_TitleTemplete{.id = id,
                                                  .name = std::string(row["titleName"]),
                                                  .levelNeed = int(row.number("level_need")),
                                                  .rankNeed = int(row.number("rank_need")),
                                                  .manFace = std::string(row["mface"]),
                                                  .manCard = std::string(row["mcard"]),
                                                  .womanFace = std::string(row["fface"]),
                                                  .womanCard = std::string(row["fcard"])});
    });
}

const ZR_TitleTemplete* ZR_TitleManager::getTitleByID(int id) const
{
    const auto title = m_titles.find(id);
    return title == m_titles.end() ? nullptr : &title->second;
}

const std::string& lordFace(int title, int sex)
{
    // Static because the function returns a reference, which has to outlive the call.
    static const std::string man = "lord_man_1.png", woman = "lord_woman_1.png";
    const auto* known = ZR_TitleManager::getInstance()->getTitleByID(title);
    // Gives the card picture, not the one from face(). A sex other than 1 counts as woman here
    // too.
    return known ? known->card(sex) : sex == 1 ? man : woman;
}
