/*
 * Builds one line of an event from an Offer: names are bound, then the layout of that kind is
 * opened, and only then are texts, rewards, price and button filled in.
 */
#include "events/OfferRow.h"

#include "items/widgets/Reward.h"

#include "engine/nodes/View.h"

#include <fmt/format.h>

namespace {

class OfferRow : public View
{
public:
    explicit OfferRow(const Offer& offer)
    {
        Ref<Label> m_pMutilCollect, m_pCancollect;
        Ref<Button> m_pCollectBt;
        Ref<Node> m_pRewards, m_pPrice;
        BIND(m_pMutilCollect, m_pCancollect, m_pCollectBt, m_pRewards);
        if (!offer.price.empty()) BIND(m_pPrice);
        click("onClickCollect", offer.take);
        open(fmt::format("ccbfiles/obj_event_unit_{}.ccbi", offer.layout));

        m_pMutilCollect->setText(offer.condition);
        m_pCancollect->setText(offer.left);
        m_pRewards->setContent(rewardRow(offer.rewards, offer.room));
        // Still null when there is no price, because it was not bound then.
        if (m_pPrice) {
            m_pPrice->setContent(priceRow(offer.price));
            leanOnArrow(*m_pPrice, *m_pRewards);
        }
        m_pCollectBt->setEnabled(offer.canTake);
    }

private:
    // What he gives ends at the arrow, and what he gets begins there.
    static void leanOnArrow(Node& price, Node& rewards)
    {
        // Sets things against the right edge: in a price node 300 wide, a thing 120 wide gets x =
        // 180. The height stays as it was laid out.
        for (const auto& given : price.children())
            given->setPosition(price.size().width - given->size().width, given->position().y);
        for (const auto& got : rewards.children()) got->setPosition(0, got->position().y);
    }
};

}

Ref<Node> offerRow(const Offer& offer) { return make<OfferRow>(offer); }
