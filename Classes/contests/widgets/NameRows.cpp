#include "contests/widgets/NameRows.h"

#include "contests/data/ZR_OnesData.h"
#include "player/data/Lord.h"

#include "engine/nodes/List.h"
#include "engine/nodes/View.h"

namespace {

std::string halfARow(const Lord& lord)
{
    const std::string mark = serverMark(lord.server);
    return shortName(lord.name, mark.empty() ? 10 : 6) + mark;
}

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
        BIND(m_pLabelDes);
        if (!line.isHeading) BIND(m_pLabelDes2);
        open(line.isHeading ? "ccbfiles/obj_king_rp_unit5.ccbi" : "ccbfiles/obj_king_rp_unit6.ccbi");
        m_pLabelDes->setText(line.first);
        if (m_pLabelDes2) m_pLabelDes2->setText(line.second);
    }
};

}

void showNames(List& list, const std::vector<NameGroup>& groups)
{
    std::vector<NameLine> lines;
    for (const auto& [heading, lords] : groups) {
        lines.push_back({heading, "", true});
        for (size_t i = 0; i < lords.size(); i += 2)
            lines.push_back({halfARow(lords[i]), i + 1 < lords.size() ? halfARow(lords[i + 1]) : ""});
    }
    list.show(std::move(lines), [](auto& line, int) { return make<ZR_NodeUnitOnesShow>(line); });
}
