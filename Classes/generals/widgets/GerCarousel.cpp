/*
 * Gives the card ring its maker of cards, which looks each general up by uid and returns null for
 * one who is gone.
 */
#include "generals/widgets/GerCarousel.h"

#include "generals/data/ZR_GerManager.h"
#include "generals/widgets/ZR_NodeGerCard.h"

static Ref<Node> cardOf(uint64_t uid)
{
    const GerData* general = ZR_GerManager::getInstance()->getGerDataByUID(uid);
    return general ? make<ZR_NodeGerCard>(*general, besideItsName) : nullptr;
}

GerCarousel::GerCarousel(Size view) : CardCarousel(view, cardOf) {}
