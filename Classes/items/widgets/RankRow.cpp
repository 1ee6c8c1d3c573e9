/*
 * Builds a line of a ranking from one of two layouts, depending on whether there are rewards to
 * show. RankLine does its work in the constructor and keeps no fields; rankRow hands it out as a
 * plain Node.
 */
#include "items/widgets/RankRow.h"

#include "items/widgets/Reward.h"

#include "engine/nodes/View.h"

#include <algorithm>
#include <array>

namespace {

constexpr Color shades[] = {{255, 211, 74}, {232, 240, 255}, {255, 154, 90}, {183, 162, 122}};

class RankLine : public View
{
public:
    RankLine(int place, std::string_view name, std::string_view score,
             const std::vector<RewardTempleteValue>& rewards)
    {
        Ref<Node> shine;
        std::array<Ref<Node>, 2> m_pRewards; // a place for two, and one for three
        Ref<Label> ranknum, rolename, mark;
        BIND(shine, ranknum, rolename, mark);
        if (!rewards.empty()) BIND(m_pRewards);
        open(rewards.empty() ? "ccbfiles/obj_rank_line.ccbi" : "ccbfiles/obj_rank.ccbi");

        // Place 2 takes the second shade, place 7 the last, which serves for everything from 4 on.
        const Color shade = shades[std::clamp(place, 1, 4) - 1];
        shine->setVisible(place <= 3);
        shine->setColor(shade);
        ranknum->setText(place > 0 ? std::to_string(place) : "-", shade);
        rolename->setText(name);
        mark->setText(score);
        if (!rewards.empty()) {
            // Serves as an index: two rewards go to node 0, three to node 1, and the other node is
            // hidden. More than three aren't shown.
            const bool isWide = rewards.size() > 2;
            m_pRewards[isWide]->setContent(rewardRow(rewards, 3));
            m_pRewards[!isWide]->setVisible(false);
        }
    }
};

}

Ref<Node> rankRow(int place, std::string_view name, std::string_view score,
                  const std::vector<RewardTempleteValue>& rewards)
{
    return make<RankLine>(place, name, score, rewards);
}
