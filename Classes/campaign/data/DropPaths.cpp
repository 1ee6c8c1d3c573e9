/*
 * Looks up one item or general in xml/dropinfo.xml and flattens its ways into a single list.
 */
#include "campaign/data/DropPaths.h"

#include "core/text/Tables.h"

std::optional<std::vector<ItemPatchPath>> get_patch_msg(const RewardTempleteValue& thing)
{
    const std::string_view key = thing.type == RewardTempleteValue::General ? "gerID" : "itemID";
    std::optional<std::vector<ItemPatchPath>> paths;
    eachRow("xml/dropinfo.xml", [&](Row things) {
        for (const Row row : things) {
            if (!row.has(key) || row.number(key) != thing.valueID) continue;
            // A row that matches but holds no ways still gives an empty list, while null is left
            // for a thing without a row.
            if (!paths) paths.emplace();
            for (const Row path : row) {
                // A campaign way gives one entry for each battle under it, another kind exactly
                // one.
                const int kind = int(path.number("typeID"));
                if (kind != ItemPatchPath::campaign) paths->push_back({kind});
                for (const Row place : path)
                    if (kind == ItemPatchPath::campaign)
                        paths->push_back({kind, uint16_t(place.number("dungeonID"))});
            }
        }
    });
    return paths;
}
