/*
 * Turns an item's kind, level and rank into the texts that lists and windows show, with names and
 * icons from a configuration table; attributesRising() sets what an item gives now beside what it
 * would give later.
 */
#include "items/data/ItemAttribute.h"

#include "core/text/Text.h"
#include "core/text/ZR_GameInfo.h"

static const std::string& told(int type, std::string_view what)
{
    return ZR_GameInfo::GetConfigValue("itematrribute.xml", uint16_t(type), what);
}

const std::string& ItemAttribute::name() const { return told(type, "Name"); }
const std::string& ItemAttribute::icon() const { return told(type, "Icon"); }

std::string ItemAttribute::attrConvertToDesValue() const
{
    constexpr int absorb = 13, damageBack = 14; // in hundredths of a percent
    // For these two types 440 becomes "4.40%"; other values are rounded to whole numbers.
    const bool isShare = type == absorb || type == damageBack;
    return isShare ? fillIn("%.2f%%", value / 100) : fillIn("%.0f", value);
}

std::string ItemAttribute::attrConvertToDes() const { return name() + "：" + attrConvertToDesValue(); }

std::vector<ItemAttribute> attributesOf(const ItemTemplete& kind, int level, int rank)
{
    std::vector<ItemAttribute> attributes;
    for (const auto& [type, value] : kind.attributes) {
        const ItemAttribute attribute{type, kind.getAtrribute(type, level, rank)};
        // A value of zero or a type without a name gets no entry, so the result can be shorter
        // than kind.attributes.
        if (attribute.value != 0 && !attribute.name().empty()) attributes.push_back(attribute);
    }
    return attributes;
}

std::vector<ItemAttribute> attributesOf(const ItemData& item)
{
    const ItemTemplete* kind = item.templete();
    return kind ? attributesOf(*kind, item.itemLevel, item.itemRank) : std::vector<ItemAttribute>();
}

std::vector<std::string> attributesRising(const ItemData& item, const ItemTemplete& becomes, int level,
                                          int rank)
{
    std::vector<std::string> lines;
    const ItemTemplete* kind = item.templete();
    if (!kind) return lines;
    for (const auto& then : attributesOf(becomes, level, rank)) {
        const ItemAttribute now{then.type, kind->getAtrribute(then.type, item.itemLevel, item.itemRank)};
        const std::string value = then.attrConvertToDesValue();
        // The shown texts are compared, not the values: 100.2 and 100.4 both read "100", so the
        // line gets no arrow. What `becomes` doesn't give has no line at all.
        const bool rises = value != now.attrConvertToDesValue();
        lines.push_back(rises ? now.attrConvertToDes() + "→" + value : now.attrConvertToDes());
    }
    return lines;
}
