#include "contests/widgets/NameRows.h"

#include "contests/widgets/LordHead.h"

#include "engine/nodes/List.h"
#include "engine/nodes/View.h"

namespace {

struct NameLine {
    std::string first, second;
    bool isHeading = false;
};

class ZR_NodeUnitOnesShow : public View
{
public:
    explicit ZR_NodeUnitOnesShow(const NameLine& line)
    {
        Ref<Label> m_pLabelDes, m_pLabelDes2;
        bind("m_pLabelDes", m_pLabelDes);
        if (!line.isHeading) bind("m_pLabelDes2", m_pLabelDes2);
        open(line.isHeading ? "ccbfiles/obj_king_rp_unit5.ccbi" : "ccbfiles/obj_king_rp_unit6.ccbi");
        constexpr size_t halfARow = 10;
        m_pLabelDes->setText(line.isHeading ? line.first : shortName(line.first, halfARow));
        if (m_pLabelDes2) m_pLabelDes2->setText(shortName(line.second, halfARow));
        arrange();
    }
};

}

void showNames(List& list, const std::vector<NameGroup>& groups)
{
    std::vector<NameLine> lines;
    for (const auto& [heading, names] : groups) {
        lines.push_back({heading, "", true});
        for (size_t i = 0; i < names.size(); i += 2)
            lines.push_back({names[i], i + 1 < names.size() ? names[i + 1] : ""});
    }
    list.show(std::move(lines), [](auto& line, int) { return make<ZR_NodeUnitOnesShow>(line); });
}
