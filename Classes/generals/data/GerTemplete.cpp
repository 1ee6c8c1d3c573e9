/*
 * Builds the record of one kind of general from its table row, with talents, skills and destinies
 * from the rows inside it, and reads and prints single attributes.
 */
#include "generals/data/GerTemplete.h"

#include "core/text/Text.h"
#include "core/text/ZR_GameInfo.h"

ZR_DestinyAttribute readAttribute(Row row)
{
    const int type = int(row.number("Type"));
    return {type, float(row.real("Value")),
            ZR_GameInfo::GetConfigValue("general_atrribute.xml", uint16_t(type), "Name")};
}

std::string ZR_DestinyAttribute::amountOf(int type, float value)
{
    const bool isShare = type == 13 || type == 14 || type == 17 || type == 18; // in hundredths of a percent
    // A value of 1230 prints as "12%" for type 13 and as "1230" for type 11.
    return isShare ? fillIn("%.0f%%", value / 100) : fillIn("%.0f", value);
}

GerTemplete::GerTemplete(Row row)
    : gerTypeID(uint16_t(row.number("gertypeid"))), gerName(row["gername"]), brushName(row["brush"]),
      gerDescription(row["gerdescription"]), gerFace(row["gerface"]), gerCard(row["gercard"]),
      gerStar(uint8_t(row.number("gestar"))), gerKingdom(uint8_t(row.number("gerkingdom"))),
      isMan(row["gerSex"] == "true"), strikesArmy(row["skillrange"] == "army"),
      gerAttack(uint32_t(row.number("gerAttack"))), gerHpMax(uint32_t(row.number("gerHpMax")))
{
    // The order matters: a column's index here becomes the index in `rankCosts`, which is later
    // looked up by a tier's place in the list of tiers.
    static constexpr const char* steps[] = {"rankjingying", "rankjuexing", "rankshen", "rankwushuang",
                                            "rankji"};
    for (size_t tier = 0; tier < rankCosts.size(); ++tier)
        rankCosts[tier] = uint16_t(row.number(steps[tier]));
    superGer = {uint16_t(row.number("superstar")), uint16_t(row.number("superstar2"))};

    for (Row talent : row.first("Atrributes")) talentList.push_back(readAttribute(talent));

    const Row skills = row.first("skills");
    // Slots count from 0 but tags from 1, so slot 0 reads "skill1" and slot 6 "skill7".
    for (size_t slot = 0; slot < skillIDs.size(); ++slot)
        skillIDs[slot] = int(skills.first("skill" + std::to_string(slot + 1)).number("skillID"));

    size_t slot = 0;
    // A sixth destiny is passed over, since it would be written past the end of the array.
    for (Row destiny : row.first("destinys"))
        if (slot < destinyIDs.size()) destinyIDs[slot++] = int(destiny.number("destinyID"));
}
